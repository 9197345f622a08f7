/*
 * Runs small invented stories through the story manager and checks which steps are entered, in
 * which order, and what waits, is dropped or counts as told. The constructor hands StoryTest a
 * list of ids, conditions and steps; NoteTrigger steps report their text through a static callback
 * into Notes, which the tests compare. A step without seconds needs a Touch, one with seconds ends
 * by itself. UntilFree marks the point from which another story may begin.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Stories from the first step to the last, and what may interrupt them.</summary>
public sealed class PlaybackTests : StoryTest
{
    const string Any = "logic: 'story', param1: '1'";

    public PlaybackTests() : base("new",
        ("11", Any, """
            <Node name="a"><NoteTrigger text="a" isTalkTrigger="yes" seconds="0.1"/></Node>
            <Node name="b"><NoteTrigger text="b" isTalkTrigger="yes" save_end_trigger="yes"/></Node>
            <Node name="c"><NoteTrigger text="c" seconds="0.1"/></Node>
            """),
        ("12", Any, """<Node name="x"><NoteTrigger text="x" seconds="0.5"/></Node>"""),
        ("13", Any, """<Node name="y"><NoteTrigger text="y"/></Node>"""),
        ("14", Any, ""),
        ("15", "logic: 'story', param1: '11|12'", """<Node name="z"><NoteTrigger text="z" seconds="0"/></Node>"""),
        ("16", Any,
            """<Node name="r"><NoteTrigger text="r" goes_on="yes"/></Node><Node name="s"><NoteTrigger text="s" seconds="0.1"/></Node>"""),
        ("17", Any, """
            <Node name="t"><NPCTalkTrigger diary_id="1" resource_id="25001"/></Node>
            <Node name="u"><NPCAssistantTrigger diary_id="1"/></Node>
            <Node name="v"><UIButtonTrigger diary_id="1" button_name="btn_task"/></Node>
            <Node name="w"><NoteTrigger text="w" seconds="0.1"/></Node>
            """),
        ("18", Any + ", mapId: '1'", """<Node name="h"><NoteTrigger text="h" seconds="0.1"/></Node>"""))
    {
        // The callback is static and outlives a test, so it is replaced and not added to;
        // otherwise notes would go on reaching the lists of earlier tests as well.
        NoteTrigger.Told = text => Notes.Add(text);
        Notes.Clear();
    }

    /// <summary>
    /// Ending takes a while, so this waits for the task to complete before the caller looks at the
    /// result.
    /// </summary>
    void Cancel()
    {
        var end = Stories.ForceEndCurrentStory();
        Until(() => end.IsCompleted, 5);
    }

    /// <summary>
    /// Step b has no time, so it holds the story until the touch; the 60 steps before would reveal
    /// a second entry. Three rounds show that a story told before runs in the same way again.
    /// </summary>
    [Fact]
    public void Each_step_is_entered_once_also_the_second_time_and_the_menu_leaves_for_the_talk()
    {
        for (int i = 0; i < 3; i++)
        {
            Notes.Clear();
            Assert.True(Stories.TriggerStoryById("11"));
            Until(() => Notes.Count == 2, 5);
            Step(60);
            Assert.False(IsMenuOpen);
            Assert.Equal(["a", "b"], Notes);
            Touch();
            UntilFree(5);
            Assert.Equal(["a", "b", "c"], Notes.Take(3));
        }
        Assert.True(Account.IsTold("11"));
    }

    /// <summary>
    /// The checkpoint is the end of b, which carries save_end_trigger. Broken off during b, the
    /// story is still due and the check at login starts it again; broken off during c, it counts as
    /// told and that check finds nothing.
    /// </summary>
    [Fact]
    public void A_story_counts_as_told_from_its_checkpoint_on()
    {
        Stories.TriggerStoryById("11");
        Until(() => Notes.Count == 2, 5);
        Cancel();
        Assert.False(Stories.IsCurrentStoryPlaying());
        Assert.False(Account.IsTold("11"));
        UntilFree(5); // no other story followed, so the menu comes back by itself, and stories may begin again

        Notes.Clear();
        Assert.True(Stories.CheckTiggeredWhenRelogin());
        Until(() => Notes.Count == 2, 5);
        Step(30); // the menu is on its way out
        Touch();
        Until(() => Notes.Count == 3, 5);
        Cancel();
        Assert.True(Account.IsTold("11"));
        UntilFree(5);
        Assert.False(Stories.CheckTiggeredWhenRelogin());
    }

    /// <summary>
    /// Story 18 belongs to map 1. Triggered once the window of the journey is up, it must leave no
    /// note on map 101 and then begin by itself on the way back.
    /// </summary>
    [Fact]
    public void What_begins_while_the_player_leaves_is_told_when_he_is_back()
    {
        PlayerMap.Of(Account, "101").Info.status = QMConfig.MAP_STATUS_UNLOCK;
        moduleMap.SwitchMap("101", force: false);
        Until(static () => Window<SwitchSceneView>() is { isShow: true });
        Assert.True(Stories.TriggerStoryById("18"));
        Until(() => MapManager.CurMapId == 101 && !Stories.IsCurrentStoryPlaying(), 10);
        UntilFree(5);
        Assert.Empty(Notes);
        moduleMap.SwitchMap("1", force: false);
        Until(() => Notes is ["h"], 10);
        Assert.Equal(1, MapManager.CurMapId);
    }

    /// <summary>
    /// Refused stories are remembered once, however often they are asked for, and the one already
    /// playing is not told again. 15 names 11 and 12 in its condition, so z comes last, without
    /// being triggered.
    /// </summary>
    [Fact]
    public void What_comes_meanwhile_waits_for_its_turn_once()
    {
        Assert.True(Stories.TriggerStoryById("11"));
        for (int i = 0; i < 3; i++)
        {
            Assert.False(Stories.TriggerStoryById("11"));
            Assert.False(Stories.TriggerStoryById("12"));
            Assert.False(Stories.TriggerStoryById("14")); // has no asset
        }
        Until(() => Notes.Count == 2, 5);
        Step(30); // the menu is on its way out
        Touch();
        UntilFree(10);
        Assert.Equal(["a", "b", "c", "x", "z"], Notes); // the last one waited for both
    }

    /// <summary>A lesson would otherwise come a day late, when the player has found out by himself.</summary>
    [Fact]
    public void Whoever_has_missed_several_stories_hears_them_one_after_the_other()
    {
        int lesson = ModuleSlot.GUIDE_ID.ToInt(); // was broken off, and Annie has left since
        foreach (int missed in (int[])[lesson, 18, 12]) Stories.InitStory(missed);
        Assert.True(Stories.CheckTiggeredWhenRelogin());
        UntilFree(10);
        // The stories come in the order in which they were registered, 18 before 12, and the
        // lesson is passed over without holding them up.
        Assert.Equal(["h", "x"], Notes);
    }

    /// <summary>
    /// The True for story 12 is the point: the empty story has left nothing behind that would
    /// refuse the next one.
    /// </summary>
    [Fact]
    public void A_story_without_an_asset_holds_nobody()
    {
        Stories.TriggerStoryById("14");
        UntilFree(5);
        Assert.True(Stories.TriggerStoryById("12"));
        UntilFree(5);
        Assert.Equal(["x"], Notes);
    }

    /// <summary>
    /// The story is ended right after it was triggered, with no step between, so x must never be
    /// noted. The refused 11 stays due and starts at the next check, until Clear ends it and lets
    /// nothing follow.
    /// </summary>
    [Fact]
    public void A_story_that_is_dropped_while_it_loads_never_begins()
    {
        Stories.TriggerStoryById("12");
        Stories.ForceEndCurrentStory().Forget();
        Assert.False(Stories.TriggerStoryById("11")); // refused, but due
        UntilFree(5);
        Assert.Equal([], Notes);
        Assert.True(Stories.CheckTiggeredWhenRelogin());
        Until(() => Now == "11");
        Stories.Clear();
        Never(Stories.IsCurrentStoryPlaying, 1);
    }

    /// <summary>
    /// The first three steps of 17 name a diary page that isn't open, so they are skipped and w is
    /// reached without a touch. The second round shows that skipping doesn't depend on a first run.
    /// </summary>
    [Fact]
    public void What_belongs_to_a_closed_page_is_left_out_every_time()
    {
        for (int i = 0; i < 2; i++)
        {
            Notes.Clear();
            Stories.TriggerStoryById("17");
            Until(() => Notes.Count > 0, 5);
            UntilFree(5);
        }
    }

    /// <summary>
    /// r has neither a time nor a touch to end it. Only goes_on lets s begin and the story finish.
    /// </summary>
    [Fact]
    public void A_step_in_the_background_holds_nobody_up()
    {
        Stories.TriggerStoryById("16");
        UntilFree(5);
        Assert.Equal(["r", "s"], Notes);
    }

    [Fact]
    public void Prizes_are_claimed_before_a_story_begins()
    {
        bool isClaimed = false;
        ClaimRewardsView.Show([new() { ItemId = 1001, ItemNum = 1 }], show_mask: true, () => isClaimed = true, QMConfig.MAPITEM_TYPE_ITEM);
        var prizes = Opened<ClaimRewardsView>();
        Assert.False(Stories.TriggerStoryById("12"));
        Step(60);
        Assert.Equal([], Notes);
        prizes.Hide();
        bool isBegun = false;
        // The |= keeps the first success. Asking at every poll must still tell the story just
        // once, which the single x at the end proves.
        Until(() => isBegun |= Stories.TriggerStoryById("12"), 10); // it is asked for again while it still waits
        Assert.True(isClaimed);
        UntilFree();
        Assert.Equal(["x"], Notes);
    }
}
