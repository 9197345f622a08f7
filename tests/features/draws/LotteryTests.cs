/*
 * Plays the booth by tapping its start button and then a chest, and compares the gains with the
 * reward library that moduleFriend lists for that chest. The player begins with 13 clovers, enough
 * for two draws at 5 each. Other tests let gems replace missing clovers, or make the server refuse
 * a request and check that the window can still be left.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The clover booth: one prize for five clovers, in a window that can always be closed.</summary>
public sealed class LotteryTests() : MenuTest("fair")
{
    const string CLOVER = "1602";

    LotteryView OpenLottery()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        LotteryView.Show();
        return Opened<LotteryView>();
    }

    [Fact]
    public void Each_draw_pays_what_the_chosen_chest_held()
    {
        var view = OpenLottery();
        foreach (int chest in (int[])[4, 0])
        {
            int clovers = Account.Owns(CLOVER);
            // The second tap must not cost another five clovers.
            Tap(view.btn_start, times: 2);
            Step(150);
            // Taken after the start was paid and before a chest is opened, so the differences are
            // the prize alone. Distinct is needed because libraries share items and a dictionary
            // refuses a key twice.
            var before = Libraries().SelectMany(static library => library.rewardIds).Distinct().ToDictionary(static id => id, Account.Owns);
            Tap(view.reward_chests[chest].obj_unreceived.Node, times: 2);
            Tap(view.reward_chests[2].obj_unreceived.Node); // too late
            Until(() => view.btn_start.Active, 15);
            // The list has the order of the chests, so the index that was tapped also finds the
            // library it held.
            var won = moduleTpl.GetRewardLib(moduleFriend.GetFriendRemainList()[chest])!;
            Assert.Equal(clovers - 5, Account.Owns(CLOVER));
            // Items that didn't increase are dropped, and the rest are put in the library's order,
            // since the dictionary has an order of its own.
            Assert.Equal(won.rewardIds.Zip(won.rewardNums), before.Select(id => (id.Key, Account.Owns(id.Key) - id.Value))
                .Where(static gain => gain.Item2 > 0).OrderBy(gain => Array.IndexOf(won.rewardIds, gain.Key)));
            Assert.Equal(4, view.reward_chests.Count(static other => other.obj_received.Active));
        }
        Tap(view.btn_start); // three clovers are left
        // Two clovers are missing, at 2 gems each.
        Assert.Equal("4", Opened<FriendLotteryAutoBuyView>().lbl_gem_count.Value);
    }

    static IEnumerable<TplRewardLib> Libraries() => Settings.FriendLotteryRewardIds.Select(static id => moduleTpl.GetRewardLib(id)!);

    [Fact]
    public void Gems_stand_in_for_missing_clovers()
    {
        // Leaves 3 of the 13 clovers.
        Account.Pay(CLOVER, 10);
        Step(5);
        var view = OpenLottery();
        int gems = Account.Owns(QMConfig.PRICE_TYPE_SUPERMONEY);
        Tap(view.btn_start);
        var shop = Opened<FriendLotteryAutoBuyView>();
        shop.GoBack();
        Step(30);
        // Closing the offer spends no gems and begins no draw, so the status is still 0.
        Assert.Equal((gems, 0), (Account.Owns(QMConfig.PRICE_TYPE_SUPERMONEY), moduleFriend.GetLotteryStatus()));
        Tap(view.btn_start);
        Tap(Opened<FriendLotteryAutoBuyView>().btn_buy);
        Step(30);
        // The 2 bought clovers and the 3 at hand are all spent on the draw, which has now begun.
        Assert.Equal((gems - 4, 0, 1),
            (Account.Owns(QMConfig.PRICE_TYPE_SUPERMONEY), Account.Owns(CLOVER), moduleFriend.GetLotteryStatus()));
    }

    /// <summary>Whether the server refuses the start or a chest, the window still works and closes afterwards.</summary>
    [Fact]
    public void Nobody_stays_locked_in_the_theatre()
    {
        var view = OpenLottery();
        Server.Faults.Next("startFriendLottery", Fault.Refuse(ErrorCodes.NOT_THERE));
        Tap(view.btn_start);
        view.GoBack();
        Until(static () => Window<LotteryView>() is null or { isShow: false }, 5);

        // Begins a draw without the window, so the next tap on start meets one that is already
        // running.
        Wait(moduleFriend.FriendLottery(0)); // the server had begun the draw after all
        view = OpenLottery();
        Tap(view.btn_start);
        Step(150);
        Server.Faults.Next("getFriendLotteryReward", Fault.Refuse(ErrorCodes.NOT_THERE));
        Tap(view.reward_chests[1].obj_unreceived.Node);
        Step(200);
        // The refused chest must lie there unopened again, and not stay hidden as if it had been
        // taken.
        Assert.True(view.reward_chests[1].obj_unreceived.Node.Active);
        view.GoBack();
        Until(static () => Window<LotteryView>() is null or { isShow: false }, 5);
    }
}
