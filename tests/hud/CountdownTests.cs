/*
 * Checks notices and timers that change because time passes, with no action by the player. Step
 * moves the game on by frames, about 60 to a second, and each test compares what is shown before
 * and after a moment is reached. EndsIn and Hold set that moment relative to Now.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What runs out while the player looks elsewhere.</summary>
public sealed class CountdownTests : MenuTest
{
    static bool IsTold => Menu!.obj_countdown.group.Node.Active;

    [Fact]
    public void The_end_of_a_rift_is_told_of_once_in_each_of_its_last_three_times()
    {
        foreach (var (left, isTold) in ((int, bool)[])[(40000, false), (20000, true), (18500, false), (17000, true), (3700, false),
            (3000, true), (100, false), (0, false)])
        {
            // EndsIn subtracts the template's rewardTime from the start, so that the given number
            // of seconds is what remains. A value in the same span as the one before stays silent:
            // 18500 after 20000, 3700 after 17000, 100 after 3000.
            EndsIn("401", left);
            Step(70);
            Assert.Equal((left, isTold), (left, IsTold));
            Step(60 * 12);
            // The notice leaves by itself within twelve seconds.
            Assert.False(IsTold);
        }
        // What was told about map 401 must not silence the notice for another map.
        EndsIn("402", 3000);
        Step(70);
        Assert.True(IsTold);
    }

    /// <summary>Opens a yawn whose prize can still be taken for the given number of seconds.</summary>
    static void EndsIn(string mapId, int left) => moduleRift.Take(new()
    {
        mapId = mapId, status = RespCommon.MapRiftData.RUNNING, keyId = "1",
        time = Now + left - moduleTpl.GetRiftKeyTpl("1")!.rewardTime
    });

    [Fact]
    public void A_research_ticket_leaves_when_its_time_is_over()
    {
        var research = moduleResearchCenter;
        int told = 0;
        research.RegistListener(ModuleResearchCenter.EVENT_RESEARCHCENTER_UPDATE, (_, _) => told++);
        research.Hold(new() { tplId = "1", endTime = Now + 3 });
        research.Hold(new() { tplId = "2", endTime = Now + 3600 });
        // The tuple is evaluated from left to right and told is read last, so an event raised by
        // the two queries would be counted too.
        Assert.Equal(("1 2", "0:03", 2), (Tickets(), research.GetTicketRemainTime("1"), told));
        Step(60 * 4);
        Assert.Equal(("2", "0:00", 3), (Tickets(), research.GetTicketRemainTime("1"), told));
        // Asking again for a ticket that is gone must not raise the event once more.
        Assert.Equal(("0:00", 3), (research.GetTicketRemainTime("1"), told));

        string Tickets() => string.Join(' ', research.GetResearchList().Select(static ticket => ticket.tplId));
    }

    [Fact]
    public void A_chest_that_rests_says_for_how_long_from_the_start_and_when_tapped()
    {
        CloseWindows();
        var town = PlayerMap.Home(Account);
        // The log's cell is out of the fog, and removing the log frees it for the chest.
        var log = MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 31001 && !data.IsInFog());
        town.Remove($"{log.id}");
        var chest = town.New("55031", MapManager.Instance.Pos2Index(log.logic_pos), type: QMConfig.MAPITEM_TYPE_CHEST);
        chest.activeTime = Account.Now + 3600;
        town.Change(chest);
        Step(30);
        foreach (bool isTold in (bool[])[true, false, true])
        {
            Assert.Equal(isTold, Windows.HUDController!.Node.All<HudActiveTimeInfo>() is [{ lbl_desc.Value: not "" }]);
            // Each tap switches the text: shown at the start, hidden after the first tap, back
            // after the second.
            MapManager.Instance.OnClickSceneObj(MapManager.Instance.GetGameObjectData(chest.itemId.ToInt())!.mBaseGameObject);
            Step(5);
        }
    }
}
