/*
 * Plays the two visits to other people's forts, the cannon and the dig, from the first tap to the
 * payment. The tickets of both classes put the player where SelectSlotView opens the SlotMapView
 * of a target instead of the machine. A shot or dig goes through moduleSlot to the server, the
 * outcome appears in SlotAttackResultView, and Truth tells what was really paid. Some tests tap
 * the windows, others call moduleSlot directly to check its rules without them. Server.Faults
 * makes the next request of a given name late or refused, so it has to be set before the action
 * that sends it.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The cannon at other people's forts: what is shown is what is paid, and once.</summary>
public sealed class CannonTests() : SlotTest("pillows#2")
{
    [Fact]
    public void One_shot_hits_one_room_and_pays_once()
    {
        moduleSlot.SelectSlotView();
        var fort = Arrive<SlotMapView>();
        // The target is kept here because moduleSlot lets go of it once the result is confirmed,
        // and its rooms are still read after the shot.
        var target = moduleSlot.GetCurTargetData()!;
        long before = Truth.actualMoney;
        string room = moduleSlot.GetBuildingTplByIndex(2)!.id;
        int damage = moduleSlot.GetTargetBuildingData(room)!.damage;
        // Three quick taps must count as one shot; a second one would show in the damage or in the
        // balance below.
        Tap(fort.buildings[2].btn_attack, times: 3);
        Until(static () => Window<SlotAttackResultView>() is not null, 10);
        var result = moduleSlot.GetCurAttackResult()!;
        // A blocked shot pays 500 and leaves the room as it was, an open one pays 1500 and adds
        // one point of damage. Either may happen, so the expectation follows the result.
        Assert.Equal(result.blocked == 0 ? (1500, damage + 1) : (500, damage),
            (result.amount, target.buildingData.First(one => one.tplId == room).damage));
        Until(static () => !ModuleSlot.IsBlockingInput, 10);
        Step(60);
        Assert.Equal((UtilsFunc.Number(result.amount), before + result.amount),
            (Window<SlotAttackResultView>()!.lbl_result.Value, Truth.actualMoney));
        // The shot is used up even while the result window is still open, so another one gets no
        // result.
        Assert.Null(Wait(moduleSlot.AttackSlotMachinePlayer(room)));
        Tap(Window<SlotAttackResultView>()!.btn_confirm);
        Assert.Equal(Truth.actualMoney, Arrive<SlotView>().main.cash);
        Assert.Null(moduleSlot.GetCurTargetData());
    }

    [Fact]
    public void A_ranking_that_comes_late_fills_no_other_list()
    {
        SlotRankView.Show();
        var window = Opened<SlotRankView>();
        Step(30);
        string[] street = Rows();
        Assert.NotEmpty(street);
        // Only the request for the global list is held up. The player is back at the group's list
        // when its answer arrives, and the rows must still be those from the beginning.
        Server.Faults.Next("getOperationRankData", Fault.Late(1));
        Tap(window.tglGlobal.obj);
        Tap(window.tglGroup.obj);
        Step(60);
        Assert.Equal(street, Rows());

        string[] Rows() => [.. window.group_rank_scroll.Node.All<Text>().Select(static text => text.Value)];
    }

    [Fact]
    public void The_cannon_can_be_turned_to_who_was_here()
    {
        moduleSlot.SelectSlotView();
        Arrive<SlotMapView>();
        var rivals = Wait(moduleSlot.GetCachedRevengeData())!;
        string aim = moduleSlot.GetCurTargetData()!.playerId;
        // The current target is left out, because turning the cannon to it again is refused.
        var owed = rivals.First(rival => rival.type == RespSlot.Revenge.OWED && rival.playerId != aim);
        Assert.False(Wait(moduleSlot.GetSlotMachineTargetById("nobody")));
        Assert.False(Wait(moduleSlot.GetSlotMachineTargetById(aim))); // it points there already
        Assert.True(Wait(moduleSlot.GetSlotMachineTargetById(owed.playerId)));
        Assert.Equal(owed.name, moduleSlot.GetCurTargetData()!.name);
        Assert.NotNull(Wait(moduleSlot.AttackSlotMachinePlayer("3101")));
        // The shot settles the debt, so this player may no longer be listed as OWED.
        Assert.DoesNotContain(Wait(moduleSlot.GetCachedRevengeData())!,
            rival => rival.playerId == owed.playerId && rival.type == RespSlot.Revenge.OWED);
    }

    /// <summary>The shot has been paid, only nobody saw it: there is no second one to wait for.</summary>
    [Fact]
    public void Who_is_called_away_after_the_shot_comes_back_to_the_machine()
    {
        moduleSlot.SelectSlotView();
        Tap(Arrive<SlotMapView>().buildings[0].btn_attack);
        // Waiting for the result makes sure the shot has been answered; the windows are closed
        // before anyone could confirm it.
        Until(static () => moduleSlot.GetCurAttackResult() is not null, 5);
        GUIManager.Instance.HideLayouts([GUIManager.Instance.MainMenuType]);
        Step(120);
        moduleSlot.SelectSlotView();
        Arrive<SlotView>();
    }

    [Fact]
    public void A_shot_without_an_answer_leads_back_to_the_machine()
    {
        moduleSlot.SelectSlotView();
        var fort = Arrive<SlotMapView>();
        Server.Faults.Next("attackSlotMachinePlayer", Fault.Refuse(-1006));
        Tap(fort.buildings[0].btn_attack);
        Arrive<SlotView>();
        // The fort has to be gone as well, not merely covered by the machine.
        Assert.Null(Window<SlotMapView>());
    }
}

/// <summary>Digging three holes in somebody's garden.</summary>
public sealed class RaidTests() : SlotTest("pillows#3")
{
    [Fact]
    public void Three_holes_pay_what_lay_in_them()
    {
        moduleSlot.SelectSlotView();
        var garden = Arrive<SlotMapView>();
        long before = Truth.actualMoney;
        foreach (int spot in (int[])[0, 4, 2])
        {
            // A dig blocks input while it plays, and a tap during that time would be lost.
            Until(static () => !ModuleSlot.IsBlockingInput, 10);
            // The second tap falls on a hole that is already being dug and must not use up another
            // try.
            Tap(garden.thief_spots[spot].spot, times: 2);
        }
        Until(static () => Window<SlotAttackResultView>() is not null, 15);
        int found = moduleSlot.GetTotalSteal();
        Until(static () => !ModuleSlot.IsBlockingInput, 10);
        Step(60);
        Assert.Equal((UtilsFunc.Number(found), before + found), (Window<SlotAttackResultView>()!.lbl_result.Value, Truth.actualMoney));
        // Spot 1 was never opened, so the refusal can only come from the three digs being used up.
        Assert.Equal(-1, Wait(moduleSlot.StealSlotMachinePlayerMoney(1)));
    }

    /// <summary>Even while the tools of the last dig lie about.</summary>
    [Fact]
    public void A_place_to_dig_answers_wherever_it_is_touched()
    {
        moduleSlot.SelectSlotView();
        foreach (var place in Arrive<SlotMapView>().thief_spots)
            foreach (int x in (int[])[-60, 0, 40, 80])
            {
                // The point is given in the spot's own space and taken through the canvas camera
                // to the screen, so that whatever lies on top takes part in the hit test.
                var at = Canvas.Of(place.Node)!.Camera!.ToScreen(place.spot.ToWorld(new(x, 40, 0)));
                Assert.Equal(place.spot, PointerEvents.Handler<IClick>(PointerEvents.Hit(new(at.X, at.Y))));
            }
    }

    [Fact]
    public void Nobody_is_told_what_lies_in_a_hole_before_it_is_open()
    {
        int[] dug = [];
        foreach (int spot in (int[])[0, 1, 2])
        {
            // Closed holes are listed by their index. The client gives them the remaining amounts
            // from largest to smallest, so the order says nothing about the real places.
            int[] closed = [.. Enumerable.Range(0, 6).Except(dug).Select(moduleSlot.GetCashInSpot)];
            Assert.Equal(closed.OrderDescending(), closed); // the client knows how much there is, not where
            Assert.Equal(moduleSlot.GetCurTargetData()!.money, closed.Sum() + dug.Sum(moduleSlot.GetCashInSpot));
            // The dig is awaited first and only then is the spot added to dug. The server's answer
            // is the sum of all holes opened so far, not that of the last one alone.
            Assert.Equal(Wait(moduleSlot.StealSlotMachinePlayerMoney(spot)), (dug = [.. dug, spot]).Sum(moduleSlot.GetCashInSpot));
        }
        Assert.Equal(moduleSlot.GetCurTargetData()!.money, Enumerable.Range(0, 6).Sum(moduleSlot.GetCashInSpot));
    }

    [Fact]
    public void Nobody_digs_beside_the_garden_or_twice_in_a_hole()
    {
        // Spots run from 0 to 5, so -1 and 6 lie just outside on either side.
        Assert.Equal(-1, Wait(moduleSlot.StealSlotMachinePlayerMoney(-1)));
        Assert.Equal(-1, Wait(moduleSlot.StealSlotMachinePlayerMoney(6)));
        Assert.True(Wait(moduleSlot.StealSlotMachinePlayerMoney(3)) >= 0);
        Assert.Equal(-1, Wait(moduleSlot.StealSlotMachinePlayerMoney(3)));
        // Of four attempts only the one at spot 3 counted, 3 - 1 = 2; refusals cost no try.
        Assert.Equal(2, moduleSlot.GetStealLeftCount());
    }

    [Fact]
    public void A_dig_that_fails_leads_back_to_town()
    {
        moduleSlot.SelectSlotView();
        var garden = Arrive<SlotMapView>();
        Server.Faults.Next("stealSlotMachinePlayerMoney", Fault.Refuse(-1006));
        Tap(garden.thief_spots[1].spot);
        Until(static () => IsInTown, 10);
        Never(static () => !IsInTown, 5); // nothing of the dig has gone on
        // A dig refused by the server leaves all three tries.
        Assert.Equal(3, moduleSlot.GetStealLeftCount());
    }
}
