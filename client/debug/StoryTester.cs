namespace Town;

/// <summary>Tells any story at once, and goes on in it whatever it waits for. The main menus keep it hidden from players.</summary>
public sealed class StoryTester : Component
{
    public TextInput input_story_id;
    public Node btn_story_trigger, btn_story_end;

    protected override void OnCreated()
    {
        btn_story_trigger.OnTap(() => { if (input_story_id.Text != "") StoryDataManager.Instance.TriggerStoryById(input_story_id.Text); });
        btn_story_end.OnTap(static () => StoryDataManager.Instance.ForceEnterNextTrigger(false));
    }
}
