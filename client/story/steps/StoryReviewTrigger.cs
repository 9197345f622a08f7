namespace Town;

/// <summary>Shows pictures one after the other (lantern slides). The step is over when their window closes, for whatever reason.</summary>
public sealed class StoryReviewTrigger : StoryTrigger
{
    public string reviewId = "";

    static StoryDataManager Stories => StoryDataManager.Instance;

    public override bool IsTalkTrigger() => true;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (moduleTpl.GetStoryReviewTpl(reviewId) is null)
        {
            Log.Error($"there are no slides {reviewId}");
            OnEndTrigger();
            return;
        }
        bool isOpen = false;
        StoryReviewView.Show(reviewId, window =>
        {
            isOpen = true;
            window.closed = OnEndTrigger;
            if (is_end) window.Hide();
            // A tap on the button changes the slide. It doesn't end the step.
            else
            {
                Stories.current_button_name = StoryReviewView.NEXT;
                Stories.is_button_dragging_trigger = true;
            }
        });
        StartRoutine(WaitFor(() => isOpen, "the lantern slides"));
    }

    public override void OnEndTrigger()
    {
        if (is_end) return;
        Stories.current_button_name = "";
        Stories.is_button_dragging_trigger = false;
        if (is_cancel) GUIManager.Instance.HideLayout(LayoutType.StoryReviewView);
        base.OnEndTrigger();
    }
}
