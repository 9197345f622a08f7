/*
 * Takes freighters through their round of LOADING, AWAY, RETURNED and LOADING again, partly by
 * module calls and partly by taps in the order window. Load stocks the account and submits each
 * crate of a ship; a full ship sails, Later(DAY) or a paid hurry brings it home, and emptying its
 * crates starts the next round. Status changes arrive with replies, so tests wait for them with
 * Until before they go on. The last but one test runs whole voyages with random faults and windows
 * and keeps its own count of what should come in.
 */
using Newtonsoft.Json.Linq;
using Town.Server;

namespace Town.Tests;

/// <summary>The freighters: whatever the player taps while they come and go, every crate is filled once and emptied once.</summary>
public sealed class FreighterTests : GameTest
{
    public FreighterTests() : base(sampleWorld: true)
    {
        Start();
        Enter("freight");
    }

    static string Id(int index) => moduleTpl.GetFreighterIdByIndex(index)!;

    /// <summary>
    /// Looks the record up at each call, so that loops and Until see a new status or order as soon
    /// as the module has it.
    /// </summary>
    static FreighterData Ship(int index) => moduleFreighter.GetFreighterDataByTplId(Id(index))!;

    /// <summary>
    /// Gives a plain task a result, so that Wait can take it. True means only that the task has
    /// ended, not that the server agreed; an exception still comes through the await.
    /// </summary>
    static async Task<bool> Done(Task task)
    {
        await task;
        return true;
    }

    /// <summary>
    /// Adds the full cargo of all ships on top of what is there, crate by crate, so that two crates
    /// asking for the same good don't compete for it.
    /// </summary>
    void Stock()
    {
        foreach (var crate in Enumerable.Range(0, moduleFreighter.GetFreighterCount()).SelectMany(static i => Ship(i).order))
            Account.Give(crate.itemId, crate.num);
        Step(5);
    }

    /// <summary>
    /// Submits filled crates too and doesn't notice refusals, so a caller has to check the status
    /// afterwards.
    /// </summary>
    void Load(int index)
    {
        Stock();
        for (int i = 0; i < Ship(index).order.Length; i++)
            Wait(Done(moduleFreighter.FreighterOrderSubmit(Id(index), i, useTicket: false, autoBuy: false)));
    }

    FreighterOrderView Window()
    {
        FreighterOrderView.Show();
        var window = Opened<FreighterOrderView>();
        Step(20);
        return window;
    }

    [Fact]
    public void When_nobody_comes_for_a_day_Fern_asks_again()
    {
        var fern = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        // The second round, a day later, shows that the first request doesn't keep Fern from
        // asking again.
        for (int day = 0; day < 2; day++)
        {
            HabitAttribute.Run(fern);
            Assert.True(fern.RowOf<FriendData>().freighterHelp > fern.Now);
            Server.World.Ahead += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void The_later_record_of_a_ship_counts()
    {
        // Doubles the first ship's record at the end of the reply. The clone keeps its id but gets
        // another name, so the name tells which of the two the module kept.
        moduleNet.RegistHandler("getFreighterData", static body =>
        {
            var ships = (JArray)body!["data"]!;
            ships.Add(ships[0].DeepClone());
            ships[^1]!["nameId"] = "later";
        });
        Assert.True(Wait(moduleFreighter.OnGameInit()));
        Assert.Equal("later", Ship(0).nameId);
    }

    [Fact]
    public void Ships_are_bought_in_their_order_from_their_level_on()
    {
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Assert.Equal((2, true, false),
            (moduleFreighter.GetFreighterCount(), moduleFreighter.IsFreighterUnlock(Id(1)), moduleFreighter.IsFreighterUnlock(Id(2))));
        var window = Window();
        Assert.True(window.items[2].obj_lock.Active);
        Tap(window.items[2].btn_unlock);
        Wait(Done(moduleFreighter.UnlockFreighter(Id(2)))); // the server refuses as well, as the level is too low
        Assert.Equal((2, gold), (moduleFreighter.GetFreighterCount(), Account.Finance(QMConfig.PRICE_TYPE_MONEY)));
        Account.GiveExperience(10_000);
        Step(5);
        gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY); // levels bring some
        // Two taps must buy one ship: the gold spent has to equal the price exactly once.
        Tap(window.items[2].btn_unlock, times: 2);
        Until(() => moduleFreighter.GetFreighterCount() == 3, 5);
        Assert.Equal(moduleTpl.GetFreighterTpl(Id(2))!.money, gold - Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        var last = window.items[2].port_order_uiitems[4].Node;
        // The card opens at a crate that is still moving, and must end up at the crate's place
        // once the ship lies still.
        Tap(last); // the ship is still coming in
        Step(150);
        Assert.Equal(last.Position, window.deal_info_item.Node.Position);
        Assert.Equal(5, window.items[2].port_order_uiitems.Count(static crate => crate.Node.Active));
    }

    [Fact]
    public void A_full_ship_sails_comes_home_with_a_gift_in_each_crate_and_is_loaded_anew()
    {
        Stock();
        int tickets = Account.Count("1604"), first = Account.Count(Ship(0).order[0].itemId);
        // A ticket stands in for the goods: one ticket goes, and the count of the crate's good
        // stays as it was.
        Wait(Done(moduleFreighter.FreighterOrderSubmit(Id(0), 0, useTicket: true, autoBuy: false)));
        Assert.Equal((tickets - 1, first), (Account.Count("1604"), Account.Count(Ship(0).order[0].itemId)));
        // Submitting the same crate again must not take a second ticket.
        var again = moduleFreighter.FreighterOrderSubmit(Id(0), 0, useTicket: true, autoBuy: false);
        Wait(Done(again));
        Assert.Equal(tickets - 1, Account.Count("1604"));
        Load(0);
        Until(() => Ship(0).status == FreighterData.AWAY, 5);
        Assert.True(moduleFreighter.GetFreighterSpeedCostById(Id(0)) > 0);

        Later(DAY);
        Assert.Equal(FreighterData.RETURNED, Ship(0).status);
        Refused(ErrorCodes.TOO_LATE, new ReqSpeedFreighter(Id(0), useItem: false)); // she has come home by herself
        Assert.True(moduleFreighter.GetHasReward());
        var window = Window();
        // Tea is drunk at once, so it can't be counted.
        ItemData[] gifts = [.. Ship(0).rewards.Select(static crate => crate[0])],
            kept = [.. gifts.Where(static gift => moduleTpl.GetItemTpl(gift.itemId)!.autoUse == 0)];
        int[] before = [.. kept.Select(gift => Account.Count(gift.itemId))];
        // Each gift has to be another item, or the sums below would be wrong: two crates with 3 of
        // one item would add 6, while each is expected to add 3.
        Assert.Equal(gifts.Length, gifts.DistinctBy(static gift => gift.itemId).Count());
        // Taps each crate twice, to show that its gift is handed out once.
        for (int i = 0; i < gifts.Length; i++) Tap(window.items[0].port_order_uiitems[i].Node, times: 2);
        Until(() => Ship(0).status == FreighterData.LOADING, 10);
        Assert.Equal(kept.Zip(before, static (gift, owned) => owned + gift.num), kept.Select(gift => Account.Count(gift.itemId)));
        // Progress lists the crates already dealt with, so it must start empty for the new cargo.
        Assert.Empty(Ship(0).progress);
    }

    [Fact]
    public void A_finger_drawn_across_the_crates_empties_them_all()
    {
        Load(0);
        Until(() => Ship(0).status == FreighterData.AWAY, 5);
        Later(DAY);
        var window = Window();
        // Lets the ship come to rest, since the places of the crates are measured once and the
        // stroke follows them.
        Step(60);
        // The row can hold more crates than there are rewards, so only those with a gift are
        // taken.
        Vector2[] crates = [.. window.items[0].port_order_uiitems.Take(Ship(0).rewards.Length)
            .Select(static crate => Hand.PlaceOf(crate.Node)!.Value)];
        window.StartRoutine(Hand.Stroke(crates[0], crates[1..]));
        Until(() => Ship(0).status == FreighterData.LOADING, 10);
    }

    [Fact]
    public void A_slow_click_on_a_crate_opens_its_card_also_after_it_has_brought_a_gift_home()
    {
        Load(0);
        Until(() => Ship(0).status == FreighterData.AWAY, 5);
        Later(DAY);
        var window = Window();
        foreach (var gift in window.items[0].port_order_uiitems.Take(Ship(0).rewards.Length)) Tap(gift.Node);
        Until(() => Ship(0).status == FreighterData.LOADING, 10);
        Step(60 * 5); // until the ship is back at the pier
        window.StartRoutine(Hand.Hold(Hand.PlaceOf(window.items[0].port_order_uiitems[0].Node)!.Value, default));
        // A crate that still counted as a gift would open the item's tip here. None may appear,
        // and the card of the crate has to open instead.
        Never(static () => Window<ItemTipsView>() is not null, 0.4f);
        Until(() => window.deal_info_item.Node.Active, 2);
    }

    [Fact]
    public void What_is_told_about_a_gift_stays_when_another_crate_is_empty()
    {
        Load(0);
        Until(() => Ship(0).status == FreighterData.AWAY, 5);
        Later(DAY);
        var crates = Window().items[0].port_order_uiitems;
        // The delayed reply leaves time to lay a finger on the second crate while the first is
        // still being emptied.
        Server.Faults.Next("getFreighterReward", Fault.Late(1));
        Tap(crates[0].Node);
        Input.Feed(TouchPhase.Began, Hand.PlaceOf(crates[1].Node)!.Value);
        Until(static () => Window<ItemTipsView>() is not null, 1);
        // Proves that the reply is still on its way when the tip opens; otherwise the test would
        // not cover the case it is meant for.
        Assert.Empty(Ship(0).progress);
        // Matches a list with the single entry 0, the index of the first crate.
        Until(() => Ship(0).progress is [0], 5);
        Step(30);
        Assert.NotNull(Window<ItemTipsView>());
        Input.Feed(TouchPhase.Ended, Hand.PlaceOf(crates[1].Node)!.Value);
    }

    [Fact]
    public void A_ship_comes_home_at_once_for_gems_or_hourglasses()
    {
        Load(0);
        Load(1);
        Until(() => Ship(0).status == FreighterData.AWAY && Ship(1).status == FreighterData.AWAY, 5);
        var window = Window();
        // The price is read from the window, so the test also checks that the player pays what he
        // was shown. The first ship takes gems, the second 5 hourglasses.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), clocks = Account.Count("1501"),
            price = window.items[0].lbl_gem_num.Value.ToInt();
        Tap(window.items[0].btn_speed);
        Tap(window.items[1].btn_use_item);
        Until(() => Ship(0).status == FreighterData.RETURNED && Ship(1).status == FreighterData.RETURNED, 5);
        Assert.Equal((gems - price, clocks - 5), (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Account.Count("1501")));
    }

    [Fact]
    public void A_crate_that_somebody_else_fills_counts_after_the_thanks()
    {
        Wait(Done(moduleFreighter.SetFreighterHelp(Id(0), 1)));
        // The second request must not replace the first, so the index stays 1.
        Wait(Done(moduleFreighter.SetFreighterHelp(Id(0), 2))); // a ship can ask for help with one crate at a time
        Assert.Equal(1, Ship(0).helpInfo!.idx);
        Later(600);
        Until(() => moduleFreighter.GetIsSendAllThanksLetter(), 5);
        // The crate has been filled by somebody, but it doesn't count as submitted until the
        // thanks are sent by a tap.
        Assert.False(moduleFreighter.GetIsSubmit(0, 1));
        var window = Window();
        Tap(window.items[0].port_order_uiitems[1].Node, times: 2);
        Until(() => moduleFreighter.GetIsSubmit(0, 1), 5);
        Assert.False(moduleFreighter.GetIsSendAllThanksLetter());
    }

    [Fact]
    public void The_card_of_a_crate_counts_what_comes_in_and_what_another_ship_takes()
    {
        var window = Window();
        var crate = Ship(0).order[0];
        Tap(window.items[0].port_order_uiitems[0].Node);
        // The label has to follow in both directions: with 4 owned and 6 wanted it reads 5/6 and
        // then 4/6.
        foreach (int more in (int[])[1, -1])
        {
            Account.Give(crate.itemId, more);
            Step(5);
            Assert.Equal($"{Account.Count(crate.itemId)}/{crate.num}", window.deal_info_item.lbl_num.Value);
        }
    }

    /// <summary>The window opens and closes at random, and some replies are late or refusals.</summary>
    [Fact]
    public void A_ship_at_home_is_seen_and_no_fresh_crate_counts_as_filled()
    {
        Account.GiveExperience(10_000);
        Step(5);
        Wait(Done(moduleFreighter.UnlockFreighter(Id(2))));
        Until(() => moduleFreighter.GetFreighterCount() == 3, 5);
        var dice = new Random(3);
        // Here TOWN_LONG only has to be set, whatever its value. The counter clocks is the test's
        // own account of hourglasses: it starts with the present stock and grows by those found in
        // the rewards.
        int voyages = Environment.GetEnvironmentVariable("TOWN_LONG") is not null ? 20 : 2, clocks = Account.Count("1501"),
            expected = 0, claimed = 0;
        for (int voyage = 0; voyage < voyages; voyage++)
            for (int ship = 0; ship < 3; ship++)
            {
                Disturb();
                while (Ship(ship).status == FreighterData.LOADING) Load(ship);
                Disturb();
                Later(DAY);
                Assert.Equal(FreighterData.RETURNED, Ship(ship).status);
                expected += Ship(ship).rewards.Length;
                clocks += Ship(ship).rewards.Sum(static crate => crate[0].itemId == "1501" ? crate[0].num : 0);
                // Goes round the crates until the ship is loading again. With 5 crates, round 5 is
                // back at index 5 % 5 = 0, so a crate whose claim was refused gets another turn.
                for (int round = 0; Ship(ship).status == FreighterData.RETURNED; round++)
                {
                    // One claim in three is disturbed, half of these by a refusal and half by a
                    // delay of up to 3.
                    if (dice.Next(3) == 0)
                        Server.Faults.Next("getFreighterReward",
                            dice.Next(2) == 0 ? Fault.Refuse(ErrorCodes.SERVER) : Fault.Late(dice.NextDouble() * 3));
                    if (Wait(moduleFreighter.GetFreighterReward(Id(ship), round % Ship(ship).rewards.Length))) claimed++;
                    Disturb();
                }
                Assert.Empty(Ship(ship).progress);
                Assert.NotEmpty(Ship(ship).order);
            }
        // Hourglasses have to match to the piece, so a gift lost or given twice shows up here.
        Assert.Equal(clocks, Account.Count("1501"));
        // Claims reported as successful may fall short because of the faults, but more of them
        // than crates would mean that one was emptied twice.
        Assert.InRange(claimed, expected / 2, expected);

        // Closes the window in half of the calls, lets up to 89 steps pass and then, in half of
        // the calls, opens it and checks the ships. It waits 300 steps first, so that arriving
        // ships have reached the pier, where X is 0. Ships that are away are skipped.
        void Disturb()
        {
            if (dice.Next(2) == 0) Window<FreighterOrderView>()?.GoBack();
            Step(dice.Next(90));
            if (dice.Next(2) != 0) return;
            var window = Window();
            Step(60 * 5);
            foreach (var (i, row) in window.items.Index())
                if (Ship(i).status != FreighterData.AWAY)
                    Assert.Equal((true, 0f), (row.obj_ship_root.Active, row.obj_ship_root.LocalPosition.X));
        }
    }

    [Fact]
    public void Whoever_taps_a_crate_while_the_reward_for_another_flies_over_it_opens_it()
    {
        var window = Window();
        var crate = window.items[0].port_order_uiitems[1].Node;
        // Starts the animation by hand with the crate as both start and target, so that the reward
        // stays over it during the check.
        window.Node.All<RewardFlyAnimationPart>(inactiveToo: true)[0].FlyOver(window.pool_reward,
            [new("2", QMConfig.MAPITEM_TYPE_ITEM, 5)], crate.Position, rest: 5, _ => crate.Position);
        Step(30);
        // The reward must still be there, or the hit below would prove nothing.
        Assert.NotEmpty(window.pool_reward.All<RewardItemEx>());
        // If nothing is hit the result is null, which fails the check as well.
        Assert.True(PointerEvents.Hit(Hand.PlaceOf(crate)!.Value)?.IsBelow(crate));
    }
}
