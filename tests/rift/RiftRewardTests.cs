/*
 * Covers what rifts pay besides their chests: shop goods, presents for films, chains of events and
 * milestones. A test changes the server's account or clock through There or Pass, which then step
 * frames so that moduleRift on the client can catch up. After that it claims through moduleRift or
 * sends a request itself. Claims are mostly made twice, as only the first may succeed. The last
 * tests look at the order and the closing of windows.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What else rifts bring: the shop, the book, the milestones.</summary>
public sealed class RiftRewardTests : GameTest
{
    public RiftRewardTests() : base(sampleWorld: true)
    {
        Start();
        Enter("rift");
    }

    /// <summary>
    /// Acts on the server directly and steps ten frames, so that the client has the news before
    /// anything is asserted.
    /// </summary>
    void There(Action happens)
    {
        happens();
        Step(10);
    }

    /// <summary>
    /// Moves only the server's clock, then leaves 120 frames for the client to notice what has
    /// changed with the time.
    /// </summary>
    void Pass(TimeSpan time)
    {
        Server.World.Ahead += time;
        Step(120);
    }

    int Coins => Account.Count(ModuleRift.ShopCoinId);

    [Fact]
    public void Goods_run_out_and_better_ones_come_with_what_was_spent()
    {
        There(() => Account.Give(ModuleRift.ShopCoinId, 5000));
        var before = moduleRift.GetGoodsList();
        var limits = Account.Tables.Sorted<TplRiftShopLib>().Where(static shelf => shelf.costLimit > 0).ToArray();
        // Without any shelf that has a limit, the next check would pass without proving anything
        // and Min below would throw.
        Assert.NotEmpty(limits);
        Assert.DoesNotContain(before, good => Array.Exists(limits, shelf => shelf.libId == good.libId));
        // Buys out one good after another until the smallest limit is reached. The good with the
        // film and those that need a garden level are skipped. The list is read again on each
        // round, and a good with nothing left is not found again.
        while (moduleRift.GetGoodsList().Find(good => good.id != moduleRift.baseTpl.GetAdGoodsTpl().id && good.unlockGardenMaxLevel == 0
                && moduleRift.GetRemainCount(good) > 0) is { } good
            && moduleRift.shopCost < limits.Min(static shelf => shelf.costLimit))
        {
            int left = moduleRift.GetRemainCount(good), coins = Coins;
            // With 3 left, both 4 and -1 are refused without touching the coins; then all 3 are
            // bought, and the coins fall by three times the price.
            Assert.False(Wait(moduleRift.BuyRiftGoods(good.id, left + 1)));
            Assert.False(Wait(moduleRift.BuyRiftGoods(good.id, -1)));
            Assert.Equal(coins, Coins);
            Assert.True(Wait(moduleRift.BuyRiftGoods(good.id, left)));
            Assert.Equal((coins - left * good.costNum, 0), (Coins, moduleRift.GetRemainCount(good)));
        }
        Assert.Contains(moduleRift.GetGoodsList(), good => Array.Exists(limits, shelf => shelf.libId == good.libId));
    }

    [Fact]
    public void The_card_of_a_good_closes_when_the_week_takes_it_away()
    {
        RiftShopView.Show();
        Opened<RiftShopView>();
        // Lets weeks pass until the last good on the list is really gone. As long as it stays on
        // offer its card must stay open too, so closing the card every week would also fail.
        for (bool isThere = true; isThere;)
        {
            var good = moduleRift.GetGoodsList()[^1];
            RiftShopBuyView.Show(good);
            var card = Opened<RiftShopBuyView>();
            Pass(TimeSpan.FromDays(7));
            isThere = moduleRift.GetGoodsList().Contains(good);
            Assert.Equal(isThere, card.isShow);
        }
    }

    [Fact]
    public void Each_film_gives_one_present_and_a_day_has_only_a_few()
    {
        var rules = moduleRift.baseTpl;
        // No film has been watched yet, so there is no present to fetch.
        Assert.False(Wait(moduleRift.RiftShopAdReward()));
        for (int film = 0; film < rules.riftShopAdTimes; film++)
        {
            Assert.True(moduleRift.adCanBuyNow);
            Assert.True(Wait(moduleRift.RiftShopAdFinish()));
            Assert.Equal((true, false), (moduleRift.adWatched, Wait(moduleRift.RiftShopAdFinish())));
            // Both requests are under way before either is awaited, so the second can't rely on
            // the first being finished.
            var first = moduleRift.RiftShopAdReward();
            var second = moduleRift.RiftShopAdReward();
            Assert.Equal((true, false), (Wait(first), Wait(second)));
            Assert.False(Wait(moduleRift.RiftShopAdFinish()));
            // The pause is waited out after the last film as well. The refusal that follows the
            // loop therefore comes from the used-up number of films, not from the pause.
            Pass(TimeSpan.FromSeconds(rules.riftShopAdCd + 1));
        }
        Assert.Equal(0, moduleRift.adRemainTimes);
        Assert.False(Wait(moduleRift.RiftShopAdFinish()));
        Pass(TimeSpan.FromDays(1));
        Assert.True(moduleRift.adRemainTimes > 0 && moduleRift.adCanBuyNow);
    }

    [Fact]
    public void A_complete_chain_of_events_pays_once()
    {
        var type = Account.Tables.Sorted<TplRiftEventType>().First(static row => row.type == QMConfig.RIFT_EVENT_CHAIN);
        var reward = new ReqGetMapRiftEventTypeReward(type.id);
        string[] events = [.. Account.Tables.Sorted<TplRiftEventChapter>().Where(chapter => chapter.chainId == type.id)
            .SelectMany(static chapter => chapter.eventIds)];
        foreach (string id in events)
        {
            // The sample account may know some events already. For the others the reward is
            // refused right up to the last one.
            if (moduleRift.GetRiftEventHistory(id) is not null) continue;
            Refused(ErrorCodes.TOO_EARLY, reward);
            There(() => RiftEvents.Meet(Account, id));
            Assert.NotNull(moduleRift.GetRiftEventHistory(id));
        }
        // Read after the events, so that only the reward itself can change the count. The second
        // request is refused with the same code as one that comes too early.
        int before = Account.Count(type.rewardIds[0]);
        Ask(reward);
        Refused(ErrorCodes.TOO_EARLY, reward);
        Assert.Equal(before + type.rewardNums[0], Account.Count(type.rewardIds[0]));
    }

    [Fact]
    public void Whoever_is_among_the_first_at_a_milestone_is_on_its_list()
    {
        // Only rows with a number of players keep a list of the first, and the id of the row
        // serves as the number of the chapter.
        var milestone = Account.Tables.Sorted<TplRiftGlobalReward>().Last(static row => row.playerNum > 0);
        int chapter = milestone.id.ToInt();
        There(() => RiftMilestones.Reach(Account, chapter));
        // The list reaches the client some time after the milestone, so its arrival has to be
        // awaited.
        Until(() => moduleRift.GetRiftMilestoneTopPlayerData(chapter) is not null, 5);
        Assert.Contains(moduleRift.GetRiftMilestoneTopPlayerData(chapter)!, player => player.playerId == Account.Id);
        Assert.True(moduleRift.CanGetAnyRiftGlobalReward());
        Assert.True(moduleRift.CanClaimRiftFirstFinishReward(chapter));
        // There are two separate prizes, one for finishing and one for being among the first.
        // Nothing is left to claim only after both were taken.
        Assert.Equal((true, false),
            (Wait(moduleRift.GetMapRiftFirstFinishReward(chapter)), Wait(moduleRift.GetMapRiftFirstFinishReward(chapter))));
        Assert.False(moduleRift.CanClaimRiftFirstFinishReward(chapter));
        Assert.Equal((true, false),
            (Wait(moduleRift.GetMapRiftTopFinishReward(chapter)), Wait(moduleRift.GetMapRiftTopFinishReward(chapter))));
        Assert.False(moduleRift.CanGetAnyRiftGlobalReward());
    }

    /// <summary>First comes the chest, then the report, then the prize: none of them covers another.</summary>
    [Fact]
    public void The_prize_for_the_first_waits_until_the_last_chest_was_seen()
    {
        int chapter = Account.Tables.Sorted<TplRiftGlobalReward>().Last(static row => row.playerNum > 0).id.ToInt(),
            last = moduleRift.baseTpl.rewardIndexs[^1];
        LoadMap(1);
        There(() =>
        {
            // Puts the player one chest before the milestone. With chests at 1, 3 and 4 this means
            // five finished maps and chest 3 taken, so chest 4 is due and claiming it completes
            // the chapter.
            var rift = Rifts.Of(Account).rift;
            rift.finishChapterNum = chapter - 1;
            rift.rewardIdx = moduleRift.baseTpl.rewardIndexs[^2];
            rift.finishMapList =
                [.. Enumerable.Range(0, last + 1).Select(_ => new RespCommon.MapRiftData.MapInfo { mapId = "401", time = Account.Now })];
            // The record was changed behind the client's back, so it has to be pushed for the view
            // to know of it.
            Account.Push(new RespUpdateMapRiftData { data = rift });
        });
        ChapterView.Show(static view => view.canvasTab.SwitchTab(ChapterItemTabs.TabType.Rift));
        Until(static () => Window<ClaimRewardsView>() is { isShow: true });
        // A window that was never created gives null, which counts as not shown.
        Assert.NotEqual(true, Window<RiftGlobalRewardView>()?.isShow);
        Window<ClaimRewardsView>()!.Hide();
        Until(static () => Window<RiftReportView>() is { isShow: true });
        Assert.NotEqual(true, Window<RiftGlobalRewardView>()?.isShow);
        Window<RiftReportView>()!.Hide();
        Until(static () => Window<RiftGlobalRewardView>() is { isShow: true });
    }

    [Fact]
    public void A_report_that_cannot_be_loaded_closes_instead_of_speaking_of_no_chain()
    {
        // Refuses only this one request, so the rest of the game goes on normally.
        Server.Faults.Each = static op => op == "getMapRiftReport" ? Fault.Refuse(-1006) : null;
        RiftReportView.Show();
        Until(static () => Window<RiftReportView>() is { isShow: true });
        // The window appears first and has to close by itself once the refusal is there.
        Until(static () => Window<RiftReportView>() is not { isShow: true }, 30);
    }
}
