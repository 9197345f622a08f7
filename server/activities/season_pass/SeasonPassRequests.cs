namespace Town.Server;

/// <summary>The season pass (Night Almanac): points of the daily tasks raise its level.
/// Each level has a free reward, and another one for those who have paid.</summary>
static class SeasonPassRequests
{
    /// <summary>What a point of the daily tasks is worth here, and how many levels come with the dearest edition.</summary>
    const int POINT = 20, READ_ALOUD = 10;

    [Kept("Town.Server.AlmanacRequests+Almanac")]
    sealed class SeasonPass
    {
        /// <summary>The id of the run in the calendar that the pass belongs to.</summary>
        public string schedule = "";
        public SeasonPassData? pass;
    }

    static SeasonPassData Need(Account account, string seasonId, int? status = null) =>
        account.Get<SeasonPass>().pass is { isShowEnd: 0 } pass && pass.seasonId == seasonId && (status ?? pass.status) == pass.status
            ? pass
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqGetSeasonPassData>]
    static RespSeasonPassData GetAll(Account account)
    {
        Turn(account);
        return new() { list = account.Get<SeasonPass>().pass is { isShowEnd: 0 } pass ? [pass] : [] };
    }

    [Request<ReqCheckSeasonPass>]
    static void Check(Account account) => Turn(account);

    [EverySecond]
    static void Turn(Account account)
    {
        var now = ScheduleRequests.Running(account).FirstOrDefault(run => run.actTpl is { logic: QMConfig.LOGIC_ACTIVITY_SEASONPASS } act
            && act.minLevel <= account.Record.level && run.status != ActivityState.PENDING
            && account.Tables.Row<TplSeasonPass>(act.seasonId) is not null);
        var kept = account.Get<SeasonPass>();
        bool isGone = kept.pass is not null && account.Recall<TplSeasonPass>(kept.pass.seasonId) is null;
        if (kept.pass is not null && (isGone || kept.schedule != now?.scheduleId))
        {
            // If the calendar was changed, players keep the season that they have begun.
            if (!isGone && kept.pass.status == SeasonPassData.RUNNING && account.Now < kept.pass.endTime) return;
            PutAway(account, kept);
        }
        if (now is null) return;
        if (kept.pass is null && now.status == ActivityState.RUNNING)
        {
            kept.schedule = now.scheduleId;
            kept.pass = new()
            {
                seasonId = now.actTpl!.seasonId ?? "", startTime = now.startTime, endTime = now.endTime,
                status = SeasonPassData.RUNNING, level = 1
            };
            account.Push(new RespSeasonPassCreate { data = kept.pass });
        }
        if (kept.pass is { status: SeasonPassData.RUNNING } pass && now.status != ActivityState.RUNNING)
        {
            pass.status = SeasonPassData.ENDED;
            account.Push(new RespSeasonPassUpdate { seasonId = pass.seasonId, status = pass.status });
        }
    }

    /// <summary>Ends a pass. Prizes that were earned and never claimed come by letter.</summary>
    static void PutAway(Account account, SeasonPass kept)
    {
        var pass = kept.pass!;
        if (pass.isShowEnd == 0) account.SendUnclaimed(TakeUnclaimed(account, pass));
        account.Push(new RespSeasonPassRemove { seasonId = pass.seasonId });
        kept.schedule = "";
        kept.pass = null;
    }

    /// <summary>Gives the prizes of all open pages that haven't been claimed. Returns null if there are none.</summary>
    static RespCommon.RewardsInfo? GiveUnclaimed(Account account, SeasonPassData pass) =>
        TakeUnclaimed(account, pass) is { Count: > 0 } pages ? account.Give(pages, Causes.SeasonPass) : null;

    /// <summary>Returns the open pages with prizes that haven't been claimed. From now on they count as claimed.</summary>
    static List<TplSeasonPassReward> TakeUnclaimed(Account account, SeasonPassData pass)
    {
        if (account.Recall<TplSeasonPass>(pass.seasonId) is not { } season) return [];
        List<TplSeasonPassReward> pages = [];
        for (int level = pass.normalRewardLevel + 1; level <= pass.level; level++) pages.Add(PassPages.Free(account.Tables, season, level));
        for (int level = pass.advanceRewardLevel + 1; level <= pass.level && pass.IsGolden; level++)
            pages.Add(PassPages.Golden(account.Tables, season, level));
        pages.RemoveAll(static page => page.rewardIds is []);
        if (pages is []) return [];
        pass.normalRewardLevel = pass.level;
        if (pass.IsGolden) pass.advanceRewardLevel = pass.level;
        return pages;
    }

    [Request<ReqGetSeasonPassReward>]
    static RespGetSeasonPassReward Claim(Account account, string seasonId)
    {
        var pass = Need(account, seasonId);
        var rewards = GiveUnclaimed(account, pass) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        return new()
        {
            seasonId = seasonId, normalRewardLevel = pass.normalRewardLevel, advanceRewardLevel = pass.advanceRewardLevel, rewards = rewards
        };
    }

    [Request<ReqBuySeasonPassLevel>]
    static void BuyPages(Account account, string seasonId, int toLevel)
    {
        var pass = Need(account, seasonId, SeasonPassData.RUNNING);
        var season = account.Need<TplSeasonPass>(seasonId);
        if (toLevel <= pass.level || toLevel > pass.level + PassPages.MOST_AT_ONCE
                || (!pass.IsGolden && toLevel > PassPages.Length(account.Tables, season.advanceRewardGroupId)))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, season.levelupCost * (toLevel - pass.level), Causes.SeasonPassLevel);
        pass.level = toLevel;
    }

    [Request<ReqSetSeasonPassShowEnd>]
    static void CloseBook(Account account, string seasonId)
    {
        var pass = Need(account, seasonId, SeasonPassData.ENDED);
        GiveUnclaimed(account, pass);
        pass.isShowEnd = 1;
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What != Deeds.DailyTask || account.Get<SeasonPass>().pass is not { status: SeasonPassData.RUNNING } pass) return;
        pass.exp += POINT * deed.Count;
        Read(account, pass);
    }

    /// <summary>Turns the pages that the points pay for. Without the golden edition there is a last one: there points are saved.</summary>
    static void Read(Account account, SeasonPassData pass)
    {
        var season = account.Need<TplSeasonPass>(pass.seasonId);
        int last = pass.IsGolden ? int.MaxValue : PassPages.Length(account.Tables, season.advanceRewardGroupId);
        while (pass.exp >= season.levelupExp && season.levelupExp > 0 && pass.level < last)
        {
            pass.exp -= season.levelupExp;
            pass.level++;
        }
        account.Push(new RespSeasonPassUpdate
        {
            seasonId = pass.seasonId, exp = pass.exp, level = pass.level, isAdvance = pass.isAdvance, isExtra = pass.isExtra
        });
    }

    /// <summary>Sells the paid edition, the dearest one, or the upgrade from one to the other.</summary>
    [Sale(Purchases.SEASON_PASS, Causes.PayTimeLimit)]
    static Func<RespCommon.RewardsInfo?> Sell(Account account, TplPayGoods goods, string[] words)
    {
        var pass = Need(account, words.ElementAtOrDefault(0) ?? "", SeasonPassData.RUNNING);
        var season = account.Need<TplSeasonPass>(pass.seasonId);
        bool isExtra = (goods.id == season.extraPayGoodsId && !pass.IsGolden)
            || (goods.id == season.upgradePayGoodsId && pass is { isAdvance: not 0, isExtra: 0 });
        if (!isExtra && (goods.id != season.payGoodsId || pass.IsGolden)) throw new RefusedException(ErrorCodes.NO_MORE);
        return () =>
        {
            if (isExtra)
            {
                pass.isExtra = 1;
                pass.level += READ_ALOUD;
            }
            else pass.isAdvance = 1;
            Read(account, pass);
            return isExtra ? account.Give(season.extraRewardIds, season.extraRewardNums, season.extraRewardTypes, Causes.SeasonPass) : null;
        };
    }

    /// <summary>On page seven, with something to claim.</summary>
    [Prepared("gallery"), Prepared("almanac")]
    static void WithSeasonPass(Account account)
    {
        account.GrowTo(12);
        account.BeginAct("almanac");
        Turn(account);
        if (account.Get<SeasonPass>().pass is { } pass)
        {
            pass.level = 7;
            pass.exp = 60;
            pass.normalRewardLevel = 5;
        }
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
    }
}
