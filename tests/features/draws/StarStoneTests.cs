/*
 * Puts star stones into a well and fetches them at an exit, both through the module's calls and
 * with taps on the window. The module's data tells what waits and what was fetched, while the
 * account tells what the player really owns. Stones leave in the order in which they went in, and
 * some frames are stepped before the exit is read again.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Star stones: each comes out again once, also when several wait for the same exit.</summary>
public sealed class StarStoneTests() : MenuTest("fair")
{
    const string WELL = "23302", EXIT = "23303", YELLOW = "3301", GREEN = "3302";

    int Owned(string item) => Account.Owns(item);

    [Fact]
    public void Two_stones_leave_by_one_exit_one_after_the_other()
    {
        Assert.True(Wait(moduleStarStone.PutStarStoneToWell("1", WELL, YELLOW)));
        Assert.True(Wait(moduleStarStone.PutStarStoneToWell("1", WELL, GREEN)));
        Assert.False(Wait(moduleStarStone.PutStarStoneToWell("1", WELL, YELLOW))); // there was only one
        Step(20);
        // Both stones have left the bag, but the exit offers the one that went in first.
        Assert.Equal((YELLOW, 0, 0), (moduleStarStone.GetItemIdByBuildingId("1", EXIT), Owned(YELLOW), Owned(GREEN)));
        int gems = Owned(QMConfig.ITEM_SUPERMONEY), deeds = Owned("1502");
        // The status is false while a stone waits at the exit and turns true as soon as it is
        // fetched; the next stone then takes its place within the twenty frames below.
        Assert.False(moduleStarStone.GetStatusByBuildingId(EXIT));
        Assert.True(Wait(moduleStarStone.getStarStoneReward("1", EXIT)));
        Assert.True(moduleStarStone.GetStatusByBuildingId(EXIT));
        Step(20);
        Assert.Equal((GREEN, gems + Account.Need<TplRewardLib>(YELLOW).Brings("superMoney")),
            (moduleStarStone.GetItemIdByBuildingId("1", EXIT), Owned(QMConfig.ITEM_SUPERMONEY)));
        Assert.True(Wait(moduleStarStone.getStarStoneReward("1", EXIT)));
        Assert.False(Wait(moduleStarStone.getStarStoneReward("1", EXIT)));
        Assert.Equal(("", deeds + 1), (moduleStarStone.GetItemIdByBuildingId("1", EXIT), Owned("1502")));
        // Fetched stones stay in the list, marked with 1.
        Assert.Equal([1, 1], moduleStarStone.GetStarStoneData()!.statusList);
    }

    /// <summary>What was fetched makes room, what still waits doesn't.</summary>
    [Fact]
    public void The_well_holds_three()
    {
        Account.Give(YELLOW, 5);
        foreach (bool isTaken in (bool[])[true, true, true, false])
            Assert.Equal(isTaken, Wait(moduleStarStone.PutStarStoneToWell("1", WELL, YELLOW)));
        // One stone of the sample account and five given make six; three went in, and the refused
        // fourth try took nothing.
        Assert.Equal(3, Owned(YELLOW));
        Assert.True(Wait(moduleStarStone.getStarStoneReward("1", EXIT)));
        Assert.True(Wait(moduleStarStone.PutStarStoneToWell("1", WELL, YELLOW)));
        // Three zeros and no 1: the new stone has pushed out the fetched entry, so the list
        // doesn't grow beyond three.
        Assert.Equal([0, 0, 0], moduleStarStone.GetStarStoneData()!.statusList);
    }

    [Fact]
    public void The_back_key_puts_the_stones_away_and_says_no_to_gems()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        ((BuildGameObject)MapManager.Instance.GetGameObjectData(WELL.ToInt())!.mBaseGameObject!).OnClick();
        Opened<StarStoneView>();
        EventManager.Instance.PostEvent(EventConfig.EVENT_ESCAPE);
        Until(static () => Window<StarStoneView>() is null, 2);
        Assert.Null(Window<ConfirmView>()); // it does not ask whether to leave the game
        SettingManager.Instance.CurGemCostTips = true;
        // The callback fails the test, so the back key has to close the question without running
        // it.
        CostGemConfirmView.Show(1, static () => Assert.Fail("spent"));
        Opened<CostGemConfirmView>();
        EventManager.Instance.PostEvent(EventConfig.EVENT_ESCAPE);
        Until(static () => Window<CostGemConfirmView>() is null, 2);
    }

    /// <summary>Drops stones from the small window into the well, as a finger does.</summary>
    [Fact]
    public void Quick_taps_drop_one_stone_after_the_other()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        var well = (BuildGameObject)MapManager.Instance.GetGameObjectData(WELL.ToInt())!.mBaseGameObject!;
        well.OnClick();
        var view = Opened<StarStoneView>();
        Step(60); // until the map has made room for the window
        Assert.Equal(BaseGameObject.ToCanvas(well.GetCenterWorldPos()).X, view.spr_bg.LocalPosition.X, 5f); // its tail points at the well
        // ToArray fixes both places before the first tap, so the second finger doesn't follow a
        // stone that has moved meanwhile.
        foreach (var place in view.drag_items[..2].Select(static stone => Hand.PlaceOf(stone.Node)!.Value).ToArray())
            foreach (var phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Ended])
            {
                Input.Feed(phase, place);
                Step(5);
            }
        Until(static () => moduleStarStone.GetStarStoneData()?.starstoneList is [YELLOW, GREEN], 5);
        Tap(view.drag_items[2].Node); // there are none of these
        Assert.Equal(2, moduleStarStone.GetStarStoneData()!.starstoneList.Length);
        Opened<ItemTipsWithGoView>();
        // The note is still open during this tap, which must not close the window of the well.
        ClickAt(Hand.PlaceOf(view.drag_items[1].Node)!.Value);
        Step(30);
        Assert.True(view.isShow); // the note about one stone covers the others
    }
}
