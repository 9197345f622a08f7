/*
 * Shows the ranking of all guilds and then, in the reward time, hands over the season's prizes.
 * _SetData fills the list first, since the handover plays on it; a null answer ends it early, with
 * nothing settled.
 */
namespace Town;

/// <summary>How all guilds stand in the season. After the last round its prizes are handed over here.</summary>
public sealed class GuildActRankView : LayoutBase
{
    public Node mask, btnClose;
    public GuildRanking ranking;

    public static void Show() => Open<GuildActRankView>(static view => view._SetData().Forget());

    public override void OnShow() => ranking.Clear();

    async Task _SetData()
    {
        if (await Here(moduleGuildAct.GuildGetActivityGlobalRankData(QMConfig.GUILD_ACT_GLOBAL_RANK_ALL)) is not { } rows) return;
        var guild = moduleGuild;
        var bands = moduleActivity.GetRankRewardTpl(moduleGuildAct.GetScheduleInfo()?.scheduleId ?? "",
            QMConfig.ACTIVITY_RANK_TYPE_GLOBAL)?.list;
        // Rows without a positive rank are left out. The player's own guild goes along separately
        // with rank 0 and no points, or null without a guild.
        ranking.Show([.. rows.Where(static row => row.rank > 0).Select(static row => new RankedGuild(row.rank, row.guildId, row.name,
                row.badge, row.guildLevel, ModuleGuildAct.Points(row.score), row.isDismiss != 0))],
            bands,
            guild.IsJoined() ? new(0, guild.GetGuildId(), guild.GetGuildName(), guild.GetGuildBadgeOrDefault(), guild.GetGuildLevel(),
                ModuleGuildAct.Points(0)) : null);
        if (!moduleGuildAct.IsGetRewardTime()) return;
        // Without a prize this settles at once; otherwise only when HandOver returns true.
        if (!moduleGuildAct.HasGlobalReward() || await ranking.HandOver(moduleGuildAct.GuildGetActivityGlobalRankReward))
            moduleGuildAct.SetSettled(ModuleGuildAct.RewardType.GlobalRank);
    }
}
