namespace Town;

/// <summary>Plays any story at once, and goes on whatever it waits for. Nobody sees it unless a script shows it.</summary>
public sealed class StoryTester : Component
{
    public TextInput input_story_id;
    public Node btn_story_trigger, btn_story_end;

    protected override void OnCreated()
    {
        // Unlike a tap, a click also counts while a story is playing.
        btn_story_trigger.Get<Button>()!.Clicked += () =>
        {
            if (input_story_id.Text != "") StoryDataManager.Instance.TriggerStoryById(input_story_id.Text);
        };
        btn_story_end.Get<Button>()!.Clicked += static () => StoryDataManager.Instance.ForceEnterNextTrigger(false);
    }
}
