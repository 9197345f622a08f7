/*
 * Paints the whole window from one table row and the saved amount, and opens only while the module
 * has such a row. Show and the update event both lead to Refresh, which closes the window again
 * when the row is gone. Refresh also decides whether the full bank hops. For that it shares
 * seq_piggybank_loop with the two animation methods: it is null while no loop runs. Buy asks the
 * module again instead of relying on what was painted.
 */
namespace Town;

/// <summary>The window of the piggy bank (a sofa cushion):
/// how much is in it, from which amount on it can be opened, and the price.</summary>
public sealed class PiggyBankView : LayoutBase
{
    /// <summary>
    /// UP and DOWN are seconds, HOP is a local distance. Picture and shadow use the same two times
    /// and so stay in step.
    /// </summary>
    const float UP = 0.22f, DOWN = 0.15f, HOP = 20;

    public Node mask, btn_close, btn_help, img_shadow, img_reward_big;
    public Picture btn_buy, img_reward_front, img_reward_back, img_lower_limit, img_upper_limit, img_progress_tips;
    public Picture[] img_light_group;

    /// <summary>Effects that show only while the bank is full.</summary>
    public Node[] obj_reward_effs;

    /// <summary>Seconds between two hops.</summary>
    public float piggybank_anim_interval = 2;
    public Text txt_remain_time, txt_lower_limit, txt_upper_limit, txt_bar_desc, txt_price, txt_progress_tips;
    public Slider sld_progress;
    public Node obj_lower_limit, obj_upper_limit;

    Sequence? seq_piggybank_loop;

    static PlatformSDK Store => PlatformManager.Instance.PlatformSDK;

    public override bool HideMainMenu => true;

    public static void Show()
    {
        if (modulePiggyBank.GetShowingPiggyBankTpl() is not null) Open<PiggyBankView>(static view => view.Refresh());
    }

    public override void OnShow()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.piggybank.help"));
        btn_buy.OnTap(Buy);
        Listen(modulePiggyBank, ModulePiggyBank.EVENT_PIGGY_BANK_UPDATE, Refresh);
    }

    public override void OnHide() => ResetPiggyBankAnim();

    protected override bool BringsMenuBack => moduleView.GetLayout(LayoutType.CommonChestRewardAnimView) is null;

    void Refresh()
    {
        // Both limits must be above zero, since upperLimit is a divisor further down.
        if (modulePiggyBank.GetShowingPiggyBankTpl() is not { lowerLimit: > 0, upperLimit: > 0 } row)
        {
            Hide();
            return;
        }
        StorePrice.Show(txt_price, row.payGoodsId);
        // Capped, so that 520 saved of 500 shows as 500, the slider ends at 1 and "full" is simply
        // saved == upperLimit.
        int saved = Math.Min(modulePiggyBank.GetPiggyBankProgress(), row.upperLimit);
        if (row.bigFrontIcon.Length > 1) img_reward_front.SetTexture(row.bigFrontIcon);
        if (row.bigBackIcon.Length > 1) img_reward_back.SetTexture(row.bigBackIcon);
        // Only the hue comes from the row; each light keeps its own alpha.
        foreach (var light in img_light_group)
            light.Color = (row.lightHexColor == "" ? Color.White : Color.Parse("#" + row.lightHexColor)) with { A = light.Color.A };
        // A loop that runs already is left alone, or each update event would start the hop over.
        if (saved < row.upperLimit) ResetPiggyBankAnim();
        else if (seq_piggybank_loop is null) PlayPiggyBankLoopAnim();

        // With limits 100 and 500, 99 saved gives text 1, 100 gives text 2 and 500 gives text 3.
        txt_bar_desc.Value = UtilsFunc.I18n($"ui.piggybank.text.bar.desc{(saved < row.lowerLimit ? 1 : saved < row.upperLimit ? 2 : 3)}");
        btn_buy.SetSpriteTo(saved < row.lowerLimit ? "unavailable" : "available");
        sld_progress.Value = saved / (float)row.upperLimit;
        txt_progress_tips.Value = $"{saved}";
        txt_lower_limit.Value = $"{row.lowerLimit}";
        txt_upper_limit.Value = $"{row.upperLimit}";
        float width = sld_progress.Node.Rect.Width;
        // A width of 400 with limits 100 and 500 puts the lower mark at 80. The float width stands
        // first, so no integer division cuts the result.
        obj_lower_limit.Rect.AnchoredPosition = obj_lower_limit.Rect.AnchoredPosition with { X = width * row.lowerLimit / row.upperLimit };
        obj_upper_limit.Rect.AnchoredPosition = obj_upper_limit.Rect.AnchoredPosition with { X = width };
        var icon = new RewardItemData(row.rewardId, row.rewardType, 1).icon;
        foreach (var picture in (Picture[])[img_lower_limit, img_upper_limit, img_progress_tips]) picture.SetTexture(icon);
        UpdatePerSecond();
    }

    /// <summary>Buys what is in the bank, unless the offer has ended while the window was open.</summary>
    void Buy()
    {
        if (modulePiggyBank.GetShowingPiggyBankTpl() is not { } row)
        {
            Hide();
            moduleView.ShowStaticTipsWithId(CommonTexts.IS_OVER);
        }
        else if (modulePiggyBank.GetPiggyBankProgress() < row.lowerLimit) moduleView.ShowStaticTipsWithId("ui.piggybank.tips.noprogress");
        else Store.SDKRecharge(row.payGoodsId, $"{Purchases.PIGGY_BANK}|{row.id}");
    }

    public override void UpdatePerSecond() =>
        txt_remain_time.Value = UtilsFunc.formatH2M2S2Timer(TimeManager.Instance.GetRemainTime(modulePiggyBank.GetPiggyBankExpireTime()));

    // ---- it hops when it is full

    void PlayPiggyBankLoopAnim()
    {
        // Starts from the pose at rest, with no older loop pulling at the same nodes.
        ResetPiggyBankAnim();
        foreach (var effect in obj_reward_effs) effect.SetActive(true);
        var hop = seq_piggybank_loop = Tweens.Sequence(img_reward_big);
        hop.Insert(0, img_reward_big.LocalMove(new(0, HOP, 0), UP));
        hop.Insert(0, img_shadow.Scale(1.2f, UP));
        hop.Insert(UP, img_reward_big.LocalMove(default, DOWN).SetEase(Ease.OutQuart));
        hop.Insert(UP, img_shadow.Scale(1, DOWN).SetEase(Ease.OutQuart));
        // The hop rises until 0.22 and lands at 0.37. The wobble sets in at 0.32, just before the
        // landing, and ends at 0.72; with a pause of 2 a round takes 2.72 seconds.
        hop.Insert(0.32f, img_reward_big.PunchRotation(new(0, 0, -4), 0.4f, vibrato: 8));
        hop.AppendPause(piggybank_anim_interval);
        hop.SetLoops(-1);
    }

    void ResetPiggyBankAnim()
    {
        // The loop has to die before the pose is restored, or it would go on moving the nodes. The
        // null lets Refresh start a new one.
        seq_piggybank_loop?.Kill();
        seq_piggybank_loop = null;
        img_reward_big.ResetPlace();
        img_shadow.LocalScale = Vector3.One;
        foreach (var effect in obj_reward_effs) effect.SetActive(false);
    }
}
