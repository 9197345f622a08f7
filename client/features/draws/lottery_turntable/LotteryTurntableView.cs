namespace Town;

/// <summary>The window of the player's wheel of fortune (the cheese wheel), with the turns that are saved up.
/// In a friend's town it shows only the wheel.</summary>
public sealed class LotteryTurntableView : LayoutBase
{
    public Node mask, btn_close, btn_help, btn_upgrade, btn_upgrade_rp, btn_log, btn_log_rp;
    public LotteryTurntableItem turntable;
    public Picture btn_spin;

    /// <summary>What only the owner sees, and the price of a turn.</summary>
    public Node obj_self, obj_price;

    /// <summary>Two bars that take turns: the full one stays below the one that fills.</summary>
    public Slider sld_1, sld_2;

    /// <summary>The marker at the end of the bar's filled part.</summary>
    public Node obj_sld_indicator;
    public Text txt_progress, txt_charges, txt_level;
    public LotteryTurntableGemItem[] obj_gems;

    bool _isSpinning;
    TplLotteryTurntable? _tpl;

    /// <summary>How many turns are saved up, and how many will be left after the current one.</summary>
    int _charges, _animCharges;

    public static void Show() => Open<LotteryTurntableView>(static view => view.Refresh(isInit: true));

    protected override void OnCreated() => turntable.SetStartAnim(UseCharge);

    public override void OnShow()
    {
        _isSpinning = false;
        btn_help.OnTap(() =>
            IfAtRest(static () => HelpItemView.Show(moduleOtherUser.Viewing ? "ui.turntable.friend.help" : "ui.turntable.help")));
        btn_upgrade.OnTap(() => IfAtRest(LotteryTurntableUpgradeView.Show));
        btn_log.OnTap(() => IfAtRest(LotteryTurntableLogView.Show));
        btn_spin.OnTap(OnClickSpin);
        turntable.Node.PointsTo(btn_spin.Node);
        Listen(EventConfig.BAG_INFO_UPDATE, ShowNews);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_LOG_RP_UPDATE, ShowNews);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE, () => { if (!_isSpinning) Refresh(isInit: false); });
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_PROGRESS_UPDATE, RefreshBar);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_SPIN_FINISH, () =>
        {
            _isSpinning = false;
            Refresh(isInit: false);
        });
    }

    public override void OnHide()
    {
        turntable.InstantKill();
        CsNetworkHandler.CheckEnengyChange(false);
    }

    /// <summary>While the wheel turns, the other buttons only point it out.</summary>
    void IfAtRest(Action action)
    {
        if (_isSpinning) turntable.Node.Pulse();
        else action();
    }

    protected override void CloseByHand() => IfAtRest(Hide);

    void Refresh(bool isInit)
    {
        var own = moduleOtherUser.Viewing ? null : moduleLotteryTurntable.GetBaseData();
        int? level = moduleOtherUser.Viewing ? moduleLotteryTurntable.GetFriendData(moduleOtherUser.account?.gId ?? "")?.level : own?.level;
        if (level is null || moduleTpl.GetLotteryTurntableTpl(level) is not { } row)
        {
            Hide();
            return;
        }
        _tpl = row;
        _charges = own?.charges ?? 0;
        txt_level.Value = $"{level}";
        obj_self.SetActive(own is not null);
        obj_price.SetActive(own is not null);
        if (own is not null) RefreshGems(_charges, isInit);
        RefreshBar();
        turntable.Refresh(row);
        RefreshSpin();
        ShowNews();
    }

    void RefreshSpin()
    {
        btn_spin.SetSpriteTo(moduleLotteryTurntable.CanSpin() && !_isSpinning ? "available" : "unavailable");
        btn_close.Grey(_isSpinning);
    }

    void ShowNews()
    {
        btn_upgrade_rp.SetActive(moduleLotteryTurntable.CanUpgrade());
        btn_log_rp.SetActive(moduleLotteryTurntable.HasUnreadLog());
    }

    void RefreshGems(int charges, bool isInit)
    {
        for (int i = 0; i < obj_gems.Length; i++) obj_gems[i].Refresh(i, charges, _tpl!.maxCharges, isInit);
    }

    void RefreshBar()
    {
        if (_tpl is not { chargeThreshold: > 0 } row || !obj_self.ActiveSelf) return;
        var (full, rest) = Math.DivRem(moduleLotteryTurntable.GetAnimProgress(), row.chargeThreshold);
        float part = rest / (float)row.chargeThreshold;
        var (filling, below) = full % 2 == 0 ? (sld_1, sld_2) : (sld_2, sld_1);
        filling.Value = part;
        below.Value = full == 0 ? 0 : 1;
        below.Node.SetAsFirst();
        txt_progress.Value = full == row.maxCharges
            ? UtilsFunc.I18n("ui.turntable.max")
            : $"{rest / TplLotteryTurntable.POINT}/{row.chargeThreshold / TplLotteryTurntable.POINT}";
        txt_charges.Value = $"{full}";
        obj_sld_indicator.SetActive(part > 0.01f);
        obj_sld_indicator.Rect.AnchorMin = obj_sld_indicator.Rect.AnchorMax = new(part, 0.5f);
    }

    void OnClickSpin()
    {
        if (_isSpinning) return;
        if (!moduleLotteryTurntable.CanSpin())
        {
            moduleView.ShowStaticTips(moduleLotteryTurntable.ConvertStatusToDesc());
            return;
        }
        _isSpinning = true;
        _animCharges = Math.Max(0, _charges - 1);
        RefreshSpin();
        turntable.StartSpin();
    }

    /// <summary>Takes away the wedge that pays for the turn, before the wheel moves.</summary>
    void UseCharge()
    {
        if (!isShow || _tpl is null) return;
        RefreshGems(_animCharges, isInit: false);
        obj_gems.ElementAtOrDefault(_animCharges)?.Use();
    }
}
