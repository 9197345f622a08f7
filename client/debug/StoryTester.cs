namespace Town;

/// <summary>Plays any story at once, and goes on whatever it waits for. Only writers have this on the screen:
/// <c>./play --account writer</c>.</summary>
public sealed class StoryTester : Component
{
    /// <summary>The packer's list of what it has packed, which it writes last.</summary>
    const string STAMPS = ".stamps";

    public TextInput input_story_id;
    public Node btn_story_trigger, btn_story_end;

    /// <summary>When the content that the client has read was packed, and which story to play once it has read newer content.</summary>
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

    /// <summary>Plays a story. If newer content has been packed, the client restarts first to read it.</summary>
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
