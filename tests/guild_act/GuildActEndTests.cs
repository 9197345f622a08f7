/*
 * Checks how the prizes at the end of a guild contest season reach the player: the place in the
 * round, the chests, the season ranking, and a letter for what was left lying. Tests that play the
 * scenes open a view, wait for it to run, and then ask moduleGuildAct whether the prize is still
 * due. Tests about letters move Server.World.Ahead instead and step the game so that the new time
 * takes effect. The views share the state in moduleGuildAct, so a prize fetched in one place is
 * gone in the next.
 */
using Town.Server;
using static Town.RespCommon;

namespace Town.Tests;

/// <summary>The last day of a season of the guild contest: every prize comes once, by hand or by post.</summary>
public sealed class GuildActEndTests() : MenuTest("quay")
{
    static string Own => moduleGuild.GetGuildId();

    /// <summary>
    /// Scores fall by 190 a row from 3000, so fifteen rows end at 3000 - 190 * 14 = 340 and agree
    /// with their ranks. Every second row has an empty scoreList, so the replay also meets boats
    /// without daily scores. An own of -1 matches no row, and a count of 0 gives an empty list.
    /// </summary>
    static RespGuildActGroupRankData[] Boats(int count, int own) =>
        [.. Enumerable.Range(0, count).Select(row => new RespGuildActGroupRankData
        {
            rank = row + 1, guildId = row == own ? Own : $"far-{row}", score = 3000 - 190 * row, scoreList = row % 2 == 0 ? [100] : []
        })];

    /// <summary>
    /// The view is asked for its Auto tab, but the page is taken from the Match slot, so callers
    /// rely on the view having picked the race.
    /// </summary>
    GuildActPageMatch Race()
    {
        GuildActView.Show((int)GuildActView.Tab.Auto);
        return Opened<GuildActView>().tabPages[(int)GuildActView.Tab.Match].Get<GuildActPageMatch>()!;
    }

    void TakePlace(GuildActPageMatch page)
    {
        Until(() => page.panelReward.Node.Active, 40);
        Assert.False(page.maskScroll.ActiveSelf);
        Tap(page.panelReward.rewardMask, times: 3);
    }

    [Theory]
    [InlineData(15, 0)]
    [InlineData(15, 7)]
    [InlineData(15, 14)]
    [InlineData(15, -1)] // the list lacks the player's boat
    [InlineData(0, -1)]
    public void Wherever_the_own_boat_lies_the_round_is_raced_again_and_the_place_is_paid_once(int boats, int own)
    {
        // The remembered list is replaced before the view opens, and its stage is set to the
        // current one so that the two belong together. Coins are read before the race because the
        // taps in TakePlace lead to the payment.
        moduleGuildAct.lastShowGroupRank = Boats(boats, own);
        moduleGuildAct.stageWhenGroupRank = moduleGuildAct.GetCurrentStageInfo();
        int coins = moduleGuildAct.GetActCoin();
        var page = Race();
        TakePlace(page);
        Assert.False(moduleGuildAct.HasGroupReward());
        Assert.Null(Wait(moduleGuildAct.GuildGetActivityGroupRankReward()));
        Assert.True(moduleGuildAct.GetActCoin() > coins);
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy);
        Race();
        Never(() => page.panelReward.Node.Active, 2);
    }

    [Fact]
    public void After_the_place_come_the_chests_and_the_prizes_of_the_season()
    {
        TakePlace(Race());
        var chests = Opened<GuildActRewardView>();
        Until(() => chests.txtCollect.Value == UtilsFunc.I18n("ui.guild.act.match.reward.click"), 30);
        Tap(chests.rewardMask, times: 5);
        Until(() => !chests.isShow, 20);
        // The chests are paid by now while the ranking prize is still due: that one waits until
        // GuildActRankView is shown.
        Assert.Equal((false, true), (moduleGuildAct.HasScoreReward(), moduleGuildAct.HasGlobalReward()));
        Assert.Null(Wait(moduleGuildAct.GuildGetActivityScoreReward()));

        GuildActRankView.Show();
        Until(static () => !moduleGuildAct.HasGlobalReward(), 30);
        Assert.False(Wait(moduleGuildAct.GuildGetActivityGlobalRankReward()));
        Until(() => !Opened<GuildActRankView>().ranking.rewardMask.ActiveSelf, 5);
    }

    [Fact]
    public void Whoever_leaves_early_still_sees_what_the_boat_has_won()
    {
        CloseWindows();
        var page = Race();
        // The running animation shows that the scene is under way but not finished. Hiding the
        // view at this point must still bring up the claim window, which Thank waits for.
        Until(() => page.animLevelup.Node.Active, 40);
        Windows.HideLayout(LayoutType.GuildActView);
        Thank();
        GuildActRewardView.Show(-1);
        var chests = Opened<GuildActRewardView>();
        Until(() => chests.items[0].panelReward.Active, 10);
        Assert.Single(chests.items[0].won, static prize => prize.Node.Active); // they come out one after the other
        chests.Hide();
        Thank();

        // Checks both that the claim window opens and that it goes away without a tap. Waiting for
        // null alone would also pass if it had not opened at all.
        void Thank()
        {
            Opened<ClaimRewardsView>();
            Until(static () => Window<ClaimRewardsView>() is null, 10);
        }
    }

    [Fact]
    public void A_ranking_closed_too_early_pays_the_next_time()
    {
        GuildActRankView.Show();
        // Hidden straight after opening, the view has no time to fetch the prize. The 300 steps
        // give a late payment the chance to show before the prize is checked as still due.
        Opened<GuildActRankView>().Hide();
        Step(300);
        Assert.True(moduleGuildAct.HasGlobalReward());
        GuildActRankView.Show();
        Until(static () => !moduleGuildAct.HasGlobalReward(), 30);
    }

    [Fact]
    public void What_nobody_fetches_comes_by_post_before_the_next_season()
    {
        int letters() => Account.Ask(new ReqGetMailList()).data.Count(static mail => mail.mailId == "3909");
        int before = letters();
        Server.World.Ahead += TimeSpan.FromHours(23);
        Step(180);
        Assert.Equal((ModuleGuildAct.SeasonStatus.Truce, 3, true),
            (moduleGuildAct.GetSeasonStatus(), moduleGuildAct.GetActIndex(), moduleGuildAct.HasGroupReward()));
        const string sold = "3030003";
        // One purchase gives the shop a count to forget: once the new season has begun,
        // GetGoodsBuyCount must be back at 0.
        Account.Give(ModuleGuildAct.CoinItemId, 20);
        Step(5);
        Assert.True(Wait(moduleGuildAct.GuildBuyShopItem(sold)));
        var last = Places();
        // 167 hours and then 1 make seven days. The stop an hour before the end lets the game run
        // in the old season once more before round 1 of the new one.
        foreach (int hours in (int[])[7 * 24 - 1, 1])
        {
            Server.World.Ahead += TimeSpan.FromHours(hours);
            Step(180);
        }
        Assert.Equal((ModuleGuildAct.SeasonStatus.Active, 1, 0),
            (moduleGuildAct.GetSeasonStatus(), moduleGuildAct.GetActIndex(), moduleGuildAct.GetGoodsBuyCount(sold)));
        Assert.Equal(before + 1, letters());
        Assert.Equal(last, Places()); // until the first round is over, those of last season are shown

        (string, long)[] Places() =>
            [.. Wait(moduleGuildAct.GuildGetActivityGlobalRankData(QMConfig.GUILD_ACT_GLOBAL_RANK_ALL))!
                .Select(static row => (row.name, row.score))];
    }

    [Fact]
    public void Whoever_leaves_on_Tuesday_is_paid_by_post_and_not_again()
    {
        int letters() => Account.Ask(new ReqGetMailList()).data.Count(static mail => mail.mailId == "3909");
        int before = letters();
        // The first Remove brings the letter. Coming back and leaving again must not bring a
        // second, nor must the 23 hours that follow, so the count stays at before + 1.
        var guild = Account.Guild!;
        guild.Remove(Account);
        guild.Add(Account);
        guild.Remove(Account);
        Assert.Equal(before + 1, letters());
        Server.World.Ahead += TimeSpan.FromHours(23);
        Step(180);
        Assert.Equal(before + 1, letters());
    }

    [Fact]
    public void The_stall_sells_as_many_as_it_has_to_those_who_may_have_them()
    {
        var goods = moduleTpl.GetGuildGoodsByLibId(moduleGuildAct.GetActTpl()!.goodsLibId)!;
        // Goods without a level demand but with a limited count, so that a refusal comes down to
        // coins or stock: the first try has no coins, the last one finds the stock used up.
        var buoy = goods.First(static row => row is { guildLevel: 0, level: 0, count: > 0 });
        Assert.False(Wait(moduleGuildAct.GuildBuyShopItem(buoy.id)));
        Account.Give(ModuleGuildAct.CoinItemId, 200);
        Step(5);
        for (int i = 0; i < buoy.count; i++) Assert.True(Wait(moduleGuildAct.GuildBuyShopItem(buoy.id)));
        Assert.Equal((0, 200 - buoy.count * buoy.cost), (moduleGuildAct.GetRemainCount(buoy), moduleGuildAct.GetActCoin()));
        Assert.False(Wait(moduleGuildAct.GuildBuyShopItem(buoy.id)));
        Account.Guild!.Sign.level = 1;
        Assert.False(Wait(moduleGuildAct.GuildBuyShopItem(goods.First(static row => row.guildLevel > 1).id)));
    }

    [Fact]
    public void Everybody_has_a_place_and_a_door()
    {
        var all = Wait(moduleGuildAct.GuildGetActivityGlobalRankData(QMConfig.GUILD_ACT_GLOBAL_RANK_ALL))!;
        Assert.Equal(-1, all[^1].rank);
        Assert.Contains(all, static row => row.guildId == Own && row.score > 0);
        // The last row, with rank -1, is left out of the order check. OrderByDescending is stable,
        // so rows with equal scores keep their places and ties don't upset the comparison.
        Assert.Equal([.. all[..^1].OrderByDescending(static row => row.score)], all[..^1]);
        Assert.Equal(all[0].name, Wait(moduleGuild.CacheGetGuildInfo(all[0].guildId))!.guildInfo.name);
        Assert.NotEmpty(Wait(moduleGuildAct.GuildGetAchievement(all[0].guildId))!);
    }
}
