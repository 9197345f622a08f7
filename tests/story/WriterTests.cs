/*
 * Plays a one-node story from the tester panel of the main menu, ends it, and plays it again after
 * the packed content got a newer stamp. Each telling adds a note, and the waits count these.
 */
namespace Town.Tests;

/// <summary>Authors can try out their stories in the running game.</summary>
public sealed class WriterTests : StoryTest
{
    public WriterTests() : base("writer", ("11", "logic: 'mine', param1: '7'", """<Node name="a"><NoteTrigger text="a"/></Node>"""))
    {
        NoteTrigger.Told = text => Notes.Add(text);
        Notes.Clear();
    }

    static StoryTester Panel => ((MainMenuView)ZOZire.moduleView.GetLayout(LayoutType.MainMenuView)!).test_story_part;

    [Fact]
    public void Tells_any_story_and_reads_first_what_was_packed_since()
    {
        Assert.True(Panel.Node.Active);
        Panel.input_story_id.Text = "11";
        Tap(Panel.btn_story_trigger);
        Until(static () => Notes.Count == 1, 5);
        Tap(Panel.btn_story_end);
        UntilFree(10);

        Content.File(".stamps", "newer");
        Tap(Panel.btn_story_trigger);
        // The newer stamp makes this tap restart the game, so the writer has to enter again; the
        // second note then comes without another tap.
        Until(static () => Windows.IsInit && CoroutineManager.instance.Exists() && !ZOZire.moduleMap.hasEntered, 20);
        Enter("writer");
        LoadMap(1);
        Windows.ShowMainMenu();
        Until(static () => Notes.Count == 2, 20);
        Touch();
        UntilFree(10);
    }
}
