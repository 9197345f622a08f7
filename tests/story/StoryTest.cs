using Town.Pack;

namespace Town.Tests;

/// <summary>Base of tests that begin in the town, with stories that the test writes itself.</summary>
public abstract class StoryTest : GameTest
{
    protected static StoryDataManager Stories => StoryDataManager.Instance;

    protected static GUIManager Windows => GUIManager.Instance;

    /// <summary>Notes that the stories of the test have made.</summary>
    protected static List<string> Notes { get; } = [];

    /// <param name="stories">Rows of the table of stories, by id; each has the steps of its asset in "steps".</param>
    protected StoryTest(string ticket, params (string Id, string Row, string Steps)[] stories) : base(sampleWorld: true)
    {
        Notes.Clear();
        Content.Table("StoryTemplate",
            $"{{ {string.Join(", ", stories.Select(static story => $"\"{story.Id}\": {{ id: '{story.Id}', resName: 'story_{story.Id}', {story.Row} }}"))} }}");
        foreach (var (id, _, steps) in stories)
            if (steps != "") Write($"story_{id}", $"<Node name=\"story_{id}\"><StoryTriggerManager/>{steps}</Node>");
        Start();
        Until(() => Windows.IsInit);
        Enter(ticket);
        LoadMap(1);
        Windows.ShowMainMenu();
        Until(() => IsMenuOpen);
        Step(40);
    }

    void Write(string name, string text)
    {
        var bundle = new BundleWriter();
        bundle.Add(new("template", name, name + ".xml"), text);
        Content.File(Job.Bundles + name, bundle.Finish());
    }

    protected static bool IsMenuOpen => moduleView.GetLayout(LayoutType.MainMenuView) is MainMenuView { isShow: true };

    protected static string Now => Stories.GetCurrentStoryConfig()?.id ?? "";

    /// <summary>Waits until the player is free again: no story plays or waits, and the menu is there.</summary>
    protected void UntilFree(float seconds = 60)
    {
        Until(() => !Stories.IsCurrentStoryPlaying() && !Stories.skip_all_story && IsMenuOpen && !Windows.IsBusy, seconds);
        Never(Stories.IsCurrentStoryPlaying, 1);
        Assert.False(Stories.IsMapTargetAwaited);
        Assert.Equal("", Stories.current_button_name);
    }

    /// <summary>Taps the screen, in its middle if no place is given.</summary>
    protected void Touch(Vector2? at = null) => ClickAt(at ?? new(Screen.Width / 2f, Screen.Height / 2f));
}
