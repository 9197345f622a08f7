namespace Town;

/// <summary>An evening with lantern slides.</summary>
public sealed class StoryReviewTrigger : StoryTrigger
{
    public string reviewId = "";

    bool _isListening;

    public override bool IsTalkTrigger() => true;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (ZOZire.moduleTpl.GetStoryReviewTpl(reviewId) is null)
        {
            Log.Error($"there are no slides {reviewId}");
            OnEndTrigger();
            return;
        }
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, _OnUIClosed);
        _isListening = true;
        StoryReviewView.Show(reviewId, _ =>
        {
            if (is_end) GUIManager.Instance.HideLayout(LayoutType.StoryReviewView);
            else (StoryDataManager.Instance.current_button_name, StoryDataManager.Instance.is_button_dragging_trigger) = (StoryReviewView.NEXT, true); // a tap on it turns a slide, and ends nothing
        });
        StartRoutine(WaitFor(static () => GUIManager.Instance.GetLayoutData(LayoutType.StoryReviewView)?.LayoutIntance is not null, "the lantern slides"));
    }

    void _OnUIClosed(object?[] args)
    {
        if (args is [LayoutData { layout_type: LayoutType.StoryReviewView }, ..]) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        StopListening();
        (StoryDataManager.Instance.current_button_name, StoryDataManager.Instance.is_button_dragging_trigger) = ("", false);
        if (is_cancel) GUIManager.Instance.HideLayout(LayoutType.StoryReviewView);
        base.OnEndTrigger();
    }

    void StopListening()
    {
        if (_isListening) EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, _OnUIClosed);
        _isListening = false;
    }

    protected override void OnDisabled() => StopListening();
}
