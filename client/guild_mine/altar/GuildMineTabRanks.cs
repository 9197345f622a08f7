/*
 * Shows a ranking of guilds beside the player's own guild, and once the season is over has an owed
 * prize handed over. GuildMineTabRank holds the whole sequence: opening the tab or an activity
 * update starts SetData, which waits for Fetch, fills the ranking and then claims. Its subclasses
 * supply the request, the prize bands, the check for an owed prize and the claim itself.
 */
namespace Town;

/// <summary>A ranking of guilds. After the season it scrolls to the player's own, and hands over what that has won.</summary>
public abstract class GuildMineTabRank : GuildMineTabBase
{
    public GuildRanking ranking;

    bool _isWaiting;

    protected abstract bool IsOwed { get; }

    protected abstract Task<RespCommon.RespGuildMineRankData[]?> Ask();

    protected abstract RespCommon.ActRankRewardList[]? Bands { get; }

    protected abstract Task<bool> Claim();

    protected override void OnEnabled()
    {
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () => SetData().Forget());
        ranking.Clear();
        SetData().Forget();
    }

    async Task SetData()
    {
        // A call that comes while a fetch is running is dropped. The tab can be closed or gone by
        // the time the answer arrives, so both are checked after the wait.
        if (_isWaiting || await Fetch() is not { } rows || !this.Exists() || !Node.Active) return;
        var guild = moduleGuild;
        // Rows without a positive place are left out, such as the closing row with place -1 in the
        // global list. The own guild goes in separately with place 0, or as null for a player
        // without a guild.
        ranking.Show([.. rows.Where(static row => row.rank > 0).Select(static row =>
                new RankedGuild(row.rank, row.guildId, row.name, row.badge, row.guildLevel, $"{row.score}", row.isDismiss != 0))],
            Bands,
            guild.IsJoined() ? new(0, guild.GetGuildId(), guild.GetGuildName(), guild.GetGuildBadgeOrDefault(), guild.GetGuildLevel(),
                $"{moduleGuildMine.GetScoreData()?.score ?? 0}") : null);
        // IsOwed reads the score data that Fetch reloads after the season, so this has to stay
        // behind it.
        if (IsOver && IsOwed) await ranking.HandOver(Claim);
    }

    async Task<RespCommon.RespGuildMineRankData[]?> Fetch()
    {
        using var waiting = Meanwhile.On(on => _isWaiting = on);
        if (IsOver) await moduleGuildMine.GuildGetMineRewardData(); // the season may have ended while the window was open
        return await Ask();
    }
}

/// <summary>The ranking among the guilds of the same group.</summary>
public sealed class GuildMineTabGroup : GuildMineTabRank
{
    protected override bool IsOwed => moduleGuildMine.GetScoreData() is { rankStatus: 1 };

    protected override RespCommon.ActRankRewardList[]? Bands => moduleGuildMine.GetGuildMineGroupReward()?.ToArray();

    protected override async Task<RespCommon.RespGuildMineRankData[]?> Ask()
    {
        await moduleGuild.CheckPush();
        return await moduleGuildMine.GetGuildMineGroupRankData();
    }

    public override void OnViewHide() => moduleGuild.CancelPush();

    protected override Task<bool> Claim() => moduleGuildMine.GuildMineGetGroupRankReward();
}

/// <summary>The ranking among all guilds.</summary>
public sealed class GuildMineTabGlobal : GuildMineTabRank
{
    protected override bool IsOwed => moduleGuildMine.GetScoreData() is { globalStatus: 1 };

    protected override RespCommon.ActRankRewardList[]? Bands =>
        moduleActivity.GetRankRewardTpl(moduleActivity.GetActivityGuildMineData(getMap: false)?.scheduleId ?? "",
            QMConfig.ACTIVITY_RANK_TYPE_GLOBAL)?.list;

    protected override Task<RespCommon.RespGuildMineRankData[]?> Ask() => moduleGuildMine.GetGuildMineGlobalRankData();

    protected override Task<bool> Claim() => moduleGuildMine.GuildMineGetGlobalRankReward();
}
