/*
 * Lists the members of the guild with their score, tasks and deleted tasks in this round, and sums
 * up two of these columns. Show opens the window and _SetData fetches badge level, rows and league
 * in turn, then fills the totals and hands each row to a GuildActItemMember cell.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>How much each member has done for the guild's score in this round.</summary>
public sealed class GuildActMemberView : LayoutBase
{
    public Node mask, btnClose, txtNoData, imageScore, imageDelete;
    public LoopList scrollCtrl;
    public GuildItemBadge badge;
    public Text txtScore, txtDelete;
    public GuildActTipsSimple tipsScore, tipsDelete;

    public static void Show() => Open<GuildActMemberView>(static view => view._SetData().Forget());

    protected override void OnCreated()
    {
        imageScore.OnTap(() => tipsScore.Show(imageScore));
        imageDelete.OnTap(() => tipsDelete.Show(imageDelete));
        txtScore.Value = txtDelete.Value = ""; // not known yet
    }

    async Task _SetData()
    {
        txtNoData.SetActive(false);
        badge.SetData(moduleGuild.GetGuildBadge(), await Here(moduleGuildAct.GetGuildJoinLevel(-1)));
        // A null answer counts as no rows: both sums become 0 and the notice for an empty list
        // appears.
        var (rows, level) =
            (await Here(moduleGuildAct.GuildGetTaskStatistics()) ?? [], await Here(moduleGuildAct.GetGuildJoinLevelTpl(-1)));
        txtScore.Value = $"{rows.Sum(static row => row.score)}";
        txtDelete.Value = $"{rows.Sum(static row => row.delTaskTimes)}";
        txtNoData.SetActive(rows.Length == 0);
        scrollCtrl.Show<GuildActItemMember>(rows.Length, (cell, i) => cell.SetData(rows[i], level));
    }
}

/// <summary>A member, and what they have done.</summary>
public sealed class GuildActItemMember : Component
{
    public Text txtLevel, txtName, txtTask, txtScore, txtDelete;

    public void SetData(RespGuildActTaskStastic row, TplGuildActivityLevel? level)
    {
        txtLevel.Value = $"{row.level}";
        txtName.Value = row.name;
        txtScore.Value = $"{row.score}";
        txtDelete.Value = $"{row.delTaskTimes}";
        // Tasks against the limit, which is the league's number plus those bought: 7 with 10 and 2
        // gives "7/12". Without a league only the bought ones count.
        txtTask.Value = $"{row.getTaskNum}/{(level?.getTaskNum ?? 0) + row.buyTaskNum}";
        // Both looks are set explicitly, so a cell filled again for another member does not keep
        // the old one.
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(row.playerId == moduleUser.userId ? "self" : "other");
        Node.Grey(row.status == QMConfig.GUILD_ACT_JOIN_STATUS_EXIT);
    }
}
