namespace Town;

/// <summary>Tells any story at once, and goes on in it whatever it waits for. Only writers have it on the screen:
/// <c>./play --account writer</c>.</summary>
public sealed class StoryTester : Component
{
    /// <summary>The list of what was packed, written last.</summary>
    const string STAMPS = ".stamps";

    public TextInput input_story_id;
    public Node btn_story_trigger, btn_story_end;

    /// <summary>What the client has read, and what it shall tell once it has read the newest.</summary>
    static DateTime _read;
    static string _next = "";

    public static bool IsForWriters => ZOZire.moduleUser?.ticket.StartsWith("writer", StringComparison.Ordinal) == true;

    static DateTime Packed => File.GetLastWriteTimeUtc(Path.Combine(Folders.Content, STAMPS));

    protected override void OnCreated()
    {
        btn_story_trigger.OnTap(() => Tell(input_story_id.Text));
        btn_story_end.OnTap(static () => StoryDataManager.Instance.ForceEnterNextTrigger(false));
        if (_next == "") _read = Packed;
    }

    protected override void OnEnabled()
    {
        if (_next == "") return;
        (input_story_id.Text, _next, _read) = (_next, "", Packed);
        TimerManager.Instance.DelayCallFunc(_ => { if (this.Exists()) Tell(input_story_id.Text); }, 1);
    }

    /// <summary>Whatever was packed since is read first.</summary>
    static void Tell(string story)
    {
        if (story == "") return;
        if (Packed == _read) StoryDataManager.Instance.TriggerStoryById(story);
        else
        {
            _next = story;
            EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        }
    }
}
