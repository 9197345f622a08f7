/*
 * Disturbs stories while they play and checks that they are still told in the end. Six rows, 11 to
 * 16, each begin when something with the same id is mined, and run through a note, a button that
 * ends by itself and a delay. One test mixes requests with random interference, one takes the
 * server away, and one mutes the stories while something becomes due. UntilFree then shows that
 * control is back with the player.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Whatever happens in the middle of stories, each is told once, never two at a time,
/// and the game comes back to the player.</summary>
public sealed class StoryTroubleTests : StoryTest
{
    const string Steps = """
        <Node name="a"><NoteTrigger text="{0}" isTalkTrigger="yes" seconds="0.2"/></Node>
        <Node name="b"><UIButtonTrigger button_name="btn_setting" auto_end="yes" waitting_time="1"/></Node>
        <Node name="c"><DelayTrigger delayTime="100"/></Node>
        """;

    public StoryTroubleTests() : base("new",
        [.. Enumerable.Range(11, 6).Select(static id => ($"{id}", $"logic: 'mine', param1: '{id}'", Steps.Replace("{0}", $"{id}")))])
    {
        NoteTrigger.Told = text => Notes.Add(text);
        Notes.Clear();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Random_moments_leave_nothing_behind(int seed)
    {
        var dice = new Random(seed);
        var asked = new HashSet<int>();
        // The dice give 0 to 11, and 0 to 4 ask for a story: about 417 requests in 1000 rounds, or
        // 69 for each id. So 11 is as good as sure to be asked for, which the refusal of "11" at
        // the end relies on.
        for (int i = 0; i < 1000; i++)
        {
            int id = dice.Next(11, 17);
            switch (dice.Next(12))
            {
                case < 5:
                    asked.Add(id);
                    Stories.CheckMineStory($"{id}");
                    break;
                case 5: Stories.ForceEndCurrentStory().Forget(); break;
                case 6: Stories.ForceEnterNextTrigger(false); break;
                case 7: Windows.ShowLayout(LayoutType.BagView); break;
                case 8: Windows.HideLayout(LayoutType.BagView); break;
                case 9: Stories.CheckEndTrigger(false); break;
                case 10: Touch(new(dice.Next(Screen.Width), dice.Next(Screen.Height))); break;
                default: Step(dice.Next(60)); break;
            }
            Step(dice.Next(4));
        }
        Until(static () => !Stories.IsCurrentStoryPlaying() && !Stories.skip_all_story, 120);
        Windows.HideLayouts(GUIManager.AllMainMenuViews, immediately: false); // a tap may have opened anything
        Step(60);
        UntilFree(10);
        while (Stories.CheckTiggeredWhenRelogin()) UntilFree(60); // a story that was interrupted is told on the next map
        // Where looks at each id only when the loop reaches it, so a story told in the meantime is
        // skipped.
        foreach (int id in asked.Where(id => !Stories.IsStoryFinish(id)))
        {
            Assert.True(Stories.CheckMineStory($"{id}"));
            UntilFree(60);
        }
        Assert.All(asked, static id => Assert.True(Stories.IsStoryFinish(id)));
        Assert.False(Stories.CheckMineStory("11"));
        Assert.Empty(Windows.HUDController!.GuildPanel.All<UIFingerAnim>());
    }

    [Fact]
    public void A_cut_line_ends_the_story_and_the_next_load_tells_it_again()
    {
        Stories.CheckMineStory("12");
        Until(static () => Stories.current_button_name != "", 10);
        StopServer();
        StartServerAgain();
        // The first telling has to be over before Now is read, or the next wait would pass on the
        // story that was cut.
        Until(static () => !Stories.IsCurrentStoryPlaying(), 60);
        Until(static () => Now == "12", 120);
        UntilFree(60);
        Assert.True(Stories.IsStoryFinish(12));
    }

    [Fact]
    public void What_became_due_while_nobody_was_listening_is_told_after_the_next_load()
    {
        // The test doesn't take this back. UntilFree waits for the flag to be false, so the game
        // itself has to clear it.
        Stories.skip_all_story = true;
        Account.Did(Deeds.Mine, "1", "13");
        Step(10);
        Assert.False(Stories.IsStoryFinish(13));
        LoadMap(1);
        Until(static () => Now == "13", 10);
        UntilFree(60);
        Assert.True(Account.IsTold("13"));
    }
}
