/*
 * Warns of the coming end of the season and keeps the time left up to date. SetData marks the
 * warning as seen, picks colour, text and buttons from the state of the pass, and calls
 * UpdatePerSecond itself, so that the countdown is filled at once.
 */
namespace Town;

/// <summary>Says that the season ends in a week, or within a day, and shows the prizes that are still ahead.</summary>
public sealed class SeasonPassCountDownView : LayoutBase
{
    const string PLAIN = "845f42", LATE = "cf3b2b";

    public Node btn_certain, btn_unlock, btn_upextra;
    public Text lbl_countdown_desc, lbl_reward_desc;
    public GridView gv_reward;

    /// <summary>
    /// Kept in a field because UpdatePerSecond builds the coloured text anew each time.
    /// </summary>
    string color = PLAIN;

    /// <summary>
    /// The two warnings have separate keys, so that having seen the one for a week does not count
    /// for the one for a day.
    /// </summary>
    public static string SeenAs(bool oneday) => oneday ? "oneday_" : "sevendays_";

    public static void Show(bool oneday) => Open<SeasonPassCountDownView>(view => view.SetData(oneday));

    [Sample("pass-ends")] static void ShowSample() => Show(oneday: true);

    protected override void OnCreated()
    {
        btn_certain.OnTap(Hide);
        btn_unlock.OnTap(SeasonPassBuyAdvanceView.Show);
        btn_upextra.OnTap(SeasonPassUpExtraView.Show);
    }

    void SetData(bool oneday)
    {
        if (moduleSeasonPass.GetSeasonPassData() is not { } pass) return;
        ModuleSeasonPass.SetSeen(SeenAs(oneday), pass);
        color = oneday ? LATE : PLAIN;
        lbl_reward_desc.Value = UtilsFunc.I18n(pass.level < moduleSeasonPass.GetAdvanceLength(pass.seasonId)
            ? "ui.seasonpass.outofreward"
            : "ui.seasonpass.upgrade.reward");
        var ahead = moduleSeasonPass.GetOutOfPrintReward();
        gv_reward.Show<SeasonPassUIItem>(ahead.Count, (cell, i) => cell.SetData(ahead[i], tipsTop: false, isAdvance: true));
        foreach (var part in (Node[])[lbl_reward_desc.Node, gv_reward.Node.Parent!]) part.SetActive(ahead.Count > 0);
        btn_unlock.SetActive(!ModuleSeasonPass.IsUnlocked(pass));
        // The extra edition is offered as an upgrade only to owners of the advance edition:
        // isAdvance 1 with isExtra 0 shows the button, 0 with 0 does not.
        btn_upextra.SetActive(pass is { isAdvance: not 0, isExtra: 0 });
        UpdatePerSecond();
    }

    /// <summary>Shows the time that is left, and closes the window when the season has ended.</summary>
    public override void UpdatePerSecond()
    {
        int left = TimeManager.Instance.GetRemainTime(moduleSeasonPass.GetSeasonPassRemainTime());
        lbl_countdown_desc.Value =
            UtilsFunc.I18n("ui.seasonpass.end1", $"<color=#{color}>{UtilsFunc.FormatCooldownTime(left)}</color>");
        if (left <= 0) Expire();
    }
}
