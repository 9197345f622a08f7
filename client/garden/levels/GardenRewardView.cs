/*
 * Lets the player claim the weekly hamper, or shows the progress to the next level once it is
 * taken. Refresh does all the drawing: SetData calls it on opening, and the garden's update event
 * calls it again while the window is in use, so it must undo whatever the other state has set. A
 * claim goes through AskToClaim, which puts a question first if better plants are at hand, and
 * then to Claim, which hands over to the chest animation and opens this window again afterwards.
 */
namespace Town;

/// <summary>The garden's weekly reward, a hamper. The better the garden grows, the more is in it.</summary>
public sealed class GardenRewardView : LayoutBase
{
    public Node mask, btn_close, btn_help, fx_reward, btn_claim, obj_progress, obj_exp_down, mask_exp_down, img_exp_down, obj_lvl_slider;
    public Image img_reward_big, img_reward_slider, img_bg;
    public Text txt_lvl, txt_exp, txt_exp_down, txt_remain_time, txt_lvl_slider, txt_progress;
    public Slider sld_exp;

    /// <summary>The question whether the player wouldn't rather plant something first.</summary>
    public Node obj_confirm, obj_confirm_mask, btn_confirm_claim, btn_confirm_close, btn_confirm_cancel;
    public Image img_confirm_cur_reward, img_confirm_max_reward;
    public Text txt_confirm_cur_lvl, txt_confirm_max_lvl;

    GemCountdown _next;

    public override bool HideMainMenu => true;

    /// <summary>
    /// A level without a row gives null. Refresh then closes the window, while ShowProgress takes a
    /// missing next row as the top level.
    /// </summary>
    static TplGardenPrestigeLevel? Row(int level) => moduleTpl.GetGardenPrestigeLevelTpl(level);

    public static void Show() => Open<GardenRewardView>(static view => view.SetData());

    protected override void OnCreated()
    {
        _next = new(txt_remain_time, null, static _ => 0, UtilsFunc.formatH2M2S2Timer(0));
        btn_help.OnTap(static () => HelpItemView.Show("ui.garden.reward.help"));
        moduleView.BindTipsInWindow(img_exp_down, obj_exp_down);
        mask_exp_down.Closes(obj_exp_down);
        // These three close only the question; the window below stays open.
        foreach (var way in (Node[])[btn_confirm_close, btn_confirm_cancel, obj_confirm_mask])
            way.LeadsBack(() => obj_confirm.SetActive(false));
    }

    public override void OnShow() => Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, Refresh);

    public void SetData()
    {
        // The question must be closed before Refresh, which would otherwise fill an open one anew.
        foreach (var part in (Node[])[obj_exp_down, fx_reward, obj_confirm]) part.SetActive(false);
        Refresh();
    }

    public void Refresh()
    {
        GUIManager.Instance.HideLayout(LayoutType.CommonRewardTipsView);
        if (moduleGarden.GetBaseData() is not { } garden || Row(garden.level) is not { } row)
        {
            Hide();
            return;
        }
        bool isTaken = garden.rewardStatus == Gardening.HAMPER_TAKEN;
        txt_lvl.Value = $"{garden.level}";
        txt_exp.Value = $"{garden.effectiveExp}";
        // The arrow shows how far the effective points lie below the full ones: 500 and 420 give
        // ↓80. If they are equal, it is hidden.
        img_exp_down.SetActive(garden.exp != garden.effectiveExp);
        txt_exp_down.Value = $"↓{garden.exp - garden.effectiveExp}";
        img_reward_big.SetTexture(row.chestIcon);
        img_bg.SetTexture(row.bg);
        btn_claim.SetActive(!isTaken);
        fx_reward.SetActive(!isTaken);
        obj_progress.SetActive(isTaken);
        if (isTaken) ShowProgress(garden, row);
        else
        {
            // An earlier Refresh may have bound the tip to pressing the hamper. It has to go,
            // because a tap now claims; ShowProgress does the reverse.
            EventListener.Get(img_reward_big.Node).onPress = null;
            // The handler holds on to this row, so it is bound anew at each Refresh. Otherwise a
            // tap after a change of level would still claim by the old row.
            foreach (var way in (Node[])[btn_claim, img_reward_big.Node]) way.OnTap(() => AskToClaim(row));
        }
        // The garden may have changed under the question.
        if (isTaken || Better(row) is not { } better) obj_confirm.SetActive(false);
        else if (obj_confirm.ActiveSelf) Ask(row, better);
        _next.Reset();
        // Fills in the remaining time at once instead of leaving it to the next frame.
        Update();
    }

    void ShowProgress(RespGarden.BaseData garden, TplGardenPrestigeLevel row)
    {
        // Null at the top level. The small hamper then shows the current row, the text says MAX
        // and the bar is full.
        var next = Row(garden.level + 1);
        img_reward_big.Node.OnTap((Action?)null);
        Explain(img_reward_big, row, "curlevel");
        Explain(img_reward_slider, next ?? row, next is null ? "curlevel" : "nextlevel");
        img_reward_slider.SetTexture((next ?? row).chestIcon);
        txt_lvl_slider.Value = $"{(next ?? row).level}";
        txt_progress.Value = next is null ? "MAX" : $"{garden.effectiveExp}/{next.levelUpExp}";
        // The cast keeps the fraction, which a division of whole numbers would lose: 300 of 400
        // points give 0.75. A next level that needs 0 points counts as full, which also avoids
        // dividing by 0.
        sld_exp.Value = next is { levelUpExp: > 0 } ? garden.effectiveExp / (float)next.levelUpExp : 1;
        obj_lvl_slider.SetActive(next is not null);
    }

    /// <summary>Makes a hamper say what is in it while it is pressed.</summary>
    static void Explain(Image hamper, TplGardenPrestigeLevel row, string which) =>
        moduleView.BindCommonRewardTips(hamper.Node, row.WeeklyRewards, UtilsFunc.I18n("ui.garden.rewardtips.text.title"),
            UtilsFunc.I18n($"ui.garden.rewardtips.text.{which}", row.level));

    void AskToClaim(TplGardenPrestigeLevel row)
    {
        if (Better(row) is { } better) Ask(row, better);
        else Claim(row);
    }

    /// <summary>The level that the player's best plants would bring; null if it isn't higher.</summary>
    static TplGardenPrestigeLevel? Better(TplGardenPrestigeLevel row)
    {
        // With a hamper of level 5, a best level of 7 gives row 7, and a best level of 5 gives
        // null, so there is no question. A best level without a row gives null too.
        int best = moduleGarden.GetMaxAvailableLevel();
        return best > row.level ? Row(best) : null;
    }

    /// <summary>
    /// Runs on a tap, and again from Refresh while the question is open, so that pictures, levels
    /// and the claim button follow the garden's current row.
    /// </summary>
    void Ask(TplGardenPrestigeLevel row, TplGardenPrestigeLevel better)
    {
        obj_confirm.SetActive(true);
        img_confirm_cur_reward.SetTexture(row.chestIcon);
        img_confirm_max_reward.SetTexture(better.chestIcon);
        txt_confirm_cur_lvl.Value = $"{row.level}";
        txt_confirm_max_lvl.Value = $"{better.level}";
        Explain(img_confirm_cur_reward, row, "curlevel");
        Explain(img_confirm_max_reward, better, "nextlevel");
        btn_confirm_claim.OnTap(() => Claim(row));
    }

    /// <summary>Claims the hamper. Nothing flies before the server has agreed.</summary>
    void Claim(TplGardenPrestigeLevel row)
    {
        // This window goes before the animation comes. Show, passed as onHide, opens it again
        // through SetData, so it is drawn from the garden's data at that time.
        Hide();
        CommonChestRewardAnimView.ShowRewards(row.WeeklyRewards, row.chestIcon, onHide: Show, canOpen: true,
            chestOpenIcon: row.chestOpenIcon, protocol: new ReqGetGardenWeeklyReward(), onClaim: moduleGarden.GetGardenWeeklyReward);
    }

    protected override void Update()
    {
        // Nothing to count while the text is hidden or the garden's data is missing.
        if (txt_remain_time.Node.Active && moduleGarden.GetBaseData() is { } garden) _next.Show(garden.nextRewardTime);
    }
}
