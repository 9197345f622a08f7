/*
 * Pages through the finished rounds of a season. The base class loads the records in _SetData and
 * moves with Turn, which checks the range and calls ShowPage; GuildActDataView uses this as it is,
 * while GuildActSummaryView adds a last page with the total. GuildActItemData and
 * GuildActItemSummary only display what they are given.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>The rounds that are over, one to a page.</summary>
public abstract class GuildActRoundsView : LayoutBase
{
    public Node mask, btnClose, btnLeft, btnRight, txtNoData;
    public Text txtTitle;
    public GuildActItemData page;

    int _index;

    /// <summary>
    /// By round, counted from 0. A round may be missing, so readers have to cope with gaps.
    /// </summary>
    protected Dictionary<int, RespGuildActHistory> Rounds { get; private set; } = [];

    protected virtual int Pages => moduleGuildAct.FinishedRounds;

    protected override void OnCreated()
    {
        btnLeft.OnTap(() => Turn(_index - 1));
        btnRight.OnTap(() => Turn(_index + 1));
    }

    public override void OnShow()
    {
        // Hidden until the records arrive, so the window does not show pages from an earlier
        // opening.
        foreach (var part in (Node[])[txtNoData, btnLeft, btnRight, txtTitle.Node, page.Node]) part.SetActive(false);
    }

    protected async Task _SetData()
    {
        // Has to be loaded before Turn, because ShowPage reads it.
        Rounds = await Here(moduleGuildAct.GetRounds()) ?? [];
        txtNoData.SetActive(Pages < 1);
        if (Pages > 0) Turn(0);
    }

    void Turn(int index)
    {
        // This check is what stops the arrows at both ends; the grey below only shows it.
        if (index < 0 || index >= Pages) return;
        _index = index;
        foreach (var part in (Node[])[btnLeft, btnRight]) part.SetActive(Pages > 1);
        btnLeft.Grey(index == 0);
        btnRight.Grey(index == Pages - 1);
        txtTitle.Node.SetActive(true);
        ShowPage(index);
    }

    protected virtual void ShowPage(int index)
    {
        txtTitle.Value = UtilsFunc.I18n("ui.guild.act.season.stastic.week", index + 1);
        page.Node.SetActive(true);
        // With records for rounds 0 and 3 only, round 1 takes the league of round 3, and round 4
        // the guild's present one.
        page.SetData(Rounds.GetValueOrDefault(index), LevelIn(index));
    }

    /// <summary>The league in which the guild competed in a round.
    /// Without a record of it, that is the league of the next round that has one.</summary>
    int LevelIn(int round) =>
        Rounds.Where(entry => entry.Key >= round).OrderBy(static entry => entry.Key).Select(static entry => entry.Value.level)
            .FirstOrDefault(moduleGuild.GetGuildLevel());
}

/// <summary>What the guild has done round by round.</summary>
public sealed class GuildActDataView : GuildActRoundsView
{
    public static void Show() => Open<GuildActDataView>(static view => view._SetData().Forget());
}

/// <summary>What the guild has done round by round, and on the last page the season's total.</summary>
public sealed class GuildActSummaryView : GuildActRoundsView
{
    public GuildActItemSummary panelSum;

    /// <summary>
    /// The extra page is the total, so there is a page even before any round is over.
    /// </summary>
    protected override int Pages => moduleGuildAct.FinishedRounds + 1;

    [Sample("regatta-summary")] public static void Show() => Open<GuildActSummaryView>(static view => view._SetData().Forget());

    public override void OnShow()
    {
        base.OnShow();
        panelSum.Node.SetActive(false);
    }

    protected override void ShowPage(int index)
    {
        bool isSum = index == Pages - 1;
        page.Node.SetActive(!isSum);
        panelSum.Node.SetActive(isSum);
        if (!isSum)
        {
            base.ShowPage(index);
            return;
        }
        txtTitle.Value = UtilsFunc.I18n("ui.guild.act.season.history.score.month");
        // The index of the last page equals the number of finished rounds, so the filter leaves
        // out a round still running: with 3 finished, rounds 0 to 2 count.
        panelSum.SetData(Rounds.Where(entry => entry.Key < index).ToDictionary());
    }
}

/// <summary>A round: what the guild has done, what that has brought, and how it adds up.</summary>
public sealed class GuildActItemData : Component
{
    public Text txtScore, txtChest, txtAmount, txtRank, txtGuild, txtDelete, txtLost, txtTotal;
    public Node imageChest, imageAmount;
    public GuildActTipsSimple tipsChest, tipsAmount;

    protected override void OnCreated()
    {
        imageChest.OnTap(() => tipsChest.Show(imageChest));
        imageAmount.OnTap(() => tipsAmount.Show(imageAmount));
    }

    public void SetData(RespGuildActHistory? round, int guildLevel)
    {
        // A round without a record becomes a page of zeros, but the league still supplies the
        // number of chests to be had.
        round ??= new() { level = guildLevel };
        txtScore.Value = UtilsFunc.Number(round.score);
        txtAmount.Value = $"{round.playerNum}";
        txtDelete.Value = UtilsFunc.Number(round.delTaskTimes);
        txtChest.Value = $"{Math.Max(0, round.scoreRewardNum)}/{moduleTpl.GetGuildActivityLevelTpl(round.level)?.scoreRewardNum ?? 0}";
        // The format writes the sign out: 5 becomes "+5", -5 becomes "-5" and 0 stays "0".
        txtRank.Value = $"{round.resRankReward:+0;-0;0}";
        txtGuild.Value = $"{round.resPlayer:+0;-0;0}";
        // Stored as a positive loss and negated for display: 3 becomes "-3".
        txtLost.Value = $"{-round.resDelTask:+0;-0;0}";
        txtTotal.Value = ModuleGuildAct.Points(round.resTotalScore);
    }
}

/// <summary>The season's total, for which the two best rounds count.</summary>
public sealed class GuildActItemSummary : Component
{
    public Text[] txtWeeks, txtScores, txtRanks;
    public Node[] imageIcons;
    public Text txtTotalScore;

    public void SetData(Dictionary<int, RespGuildActHistory> rounds)
    {
        // The counted rounds, best first; those without points never count. With totals of 40, 0,
        // 70 and 55 and two counted, this is [2, 3] and the sum is 125.
        int[] best = [.. rounds.Where(static entry => entry.Value.resTotalScore > 0)
            .OrderByDescending(static entry => entry.Value.resTotalScore).Take(GuildContest.COUNTED_ROUNDS)
            .Select(static entry => entry.Key)];
        txtTotalScore.Value = ModuleGuildAct.Points(best.Sum(round => rounds[round].resTotalScore));
        for (int i = 0; i < txtWeeks.Length; i++)
        {
            // The place among the counted rounds, or -1. In that example round 2 gets "1" and
            // gold, round 3 "2" and silver, and the others neither number nor icon.
            int index = Array.IndexOf(best, i);
            txtWeeks[i].Value = UtilsFunc.I18n("ui.guild.act.season.history.week", i + 1);
            txtScores[i].Value = ModuleGuildAct.Points(rounds.GetValueOrDefault(i)?.resTotalScore ?? 0);
            txtRanks[i].Value = index < 0 ? "" : $"{index + 1}";
            imageIcons[i].SetActive(index >= 0);
            if (index >= 0) imageIcons[i].Get<Styles>()?.Apply(index == 0 ? "gold" : "silver");
        }
    }
}
