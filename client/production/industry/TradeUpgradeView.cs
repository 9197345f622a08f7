namespace Town;

/// <summary>One trade: the player chooses what to improve, sees what the next level gives, and pays for it.</summary>
public abstract class TradeUpgradeView : LayoutBase
{
    public Node mask, btnClose, rectTitle;
    public Text lblTitle, lblLevel;

    /// <summary>Side by side, one for each thing that can be improved.</summary>
    public Node[] objBuffs, objReqLevel, objSelected;
    public Picture[] texBuffs;
    public Text[] lblBuffs, lblReqLevel;

    public Text lblDesc, lblCurrBuff, lblMaxDesc;

    /// <summary>Show what the next level gives, or that there is none or nothing is chosen.</summary>
    public Node objBuffVal, objUnknown;
    public Picture texCurrBuff;
    public Node btnUpgrade, panelCost;

    public Node[] objCosts;
    public Picture[] texCosts;
    public Text[] lblCosts;

    /// <summary>What the player has chosen to improve; -1 for nothing. It stays chosen when the window opens again.</summary>
    protected int _currBuffIndex;

    // ---- the trade

    /// <summary>The current level of the trade.</summary>
    protected abstract int TotalLevel { get; }

    /// <summary>The trade's name, whom it helps, what it can improve, and its costs; null if there is no such trade.</summary>
    protected abstract (string Name, string Whom, string[] Buffs, string Costs)? Trade { get; }

    protected abstract int RequiredLevel(int buff);

    protected abstract bool IsMax(int buff);

    protected abstract string ValueOf(int buff, bool isNext);

    protected abstract Task Upgrade(string buff, bool autoBuy);

    TplIndustryLevel? NextLevel => Trade is { } trade ? moduleTpl.GetIndustryLevelTpl(trade.Costs, TotalLevel + 1) : null;

    // ---- the window

    protected override void OnCreated()
    {
        for (int i = 0; i < objBuffs.Length; i++)
        {
            int buff = i;
            objBuffs[i].OnTap(() => OnSelectBuff(buff));
        }
        btnUpgrade.OnTap(OnClickUpgrade);
    }

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, Refresh);

    protected void Refresh()
    {
        if (Trade is not { } trade) return;
        if (trade.Buffs.Length == 1) _currBuffIndex = 0;
        objUnknown.SetActive(true);
        objBuffVal.SetActive(false);
        lblLevel.Value = $"{TotalLevel}";
        lblTitle.Value = trade.Name;
        lblDesc.Value = UtilsFunc.I18n("ui.industry.defaultdesc");
        SetUpgradable(false);

        const string ALL_LEARNT = "ui.industry.maxlevel";
        var cost = NextLevel;
        ShowCost(isShown: true, ALL_LEARNT);
        for (int i = 0; i < objCosts.Length && cost is not null; i++)
            TradeCost.Show(cost, i, objCosts[i], texCosts[i], lblCosts[i], SettingConfig.Instance.FullColor);
        for (int i = 0; i < objBuffs.Length; i++) RefreshOneBuff(i); // hides the cost if the chosen one can't get better
        if (cost is null) ShowCost(isShown: false, ALL_LEARNT);
    }

    void RefreshOneBuff(int i)
    {
        if (i < 0 || Trade is not { } trade) return;
        objSelected[i].SetActive(false);
        objReqLevel[i].SetActive(false);
        objBuffs[i].SetActive(i < trade.Buffs.Length);
        if (i >= trade.Buffs.Length || moduleTpl.GetIndustryBuffTpl(trade.Buffs[i]) is not { } buff) return;
        int required = RequiredLevel(i);
        string value = ValueOf(i, isNext: false);
        texBuffs[i].SetTexture(buff.icon);
        lblReqLevel[i].Value = $"{required}";
        objReqLevel[i].SetActive(TotalLevel < required);
        lblBuffs[i].Value = buff.preStr + value;
        if (i != _currBuffIndex) return;

        bool isMax = IsMax(i);
        objSelected[i].SetActive(true);
        lblDesc.Value = UtilsFunc.I18n(buff.tips, trade.Whom, value);
        objUnknown.SetActive(isMax);
        objBuffVal.SetActive(!isMax);
        ShowCost(!isMax, "ui.industry.buffmaxlevel");
        SetUpgradable(!isMax && TotalLevel >= required);
        if (isMax) return;
        texCurrBuff.SetTexture(buff.icon);
        lblCurrBuff.Value = buff.preStr + ValueOf(i, isNext: true);
    }

    void ShowCost(bool isShown, string otherwise)
    {
        panelCost.SetActive(isShown);
        lblMaxDesc.Node.SetActive(!isShown);
        lblMaxDesc.Value = UtilsFunc.I18n(otherwise);
    }

    /// <summary>Greys the button while the trade can't be raised. A tap on it then says why.</summary>
    void SetUpgradable(bool isUpgradable)
    {
        btnUpgrade.Grey(!isUpgradable);
        btnUpgrade.Get<ButtonEffect>()?.SetActive(isUpgradable);
    }

    void OnSelectBuff(int index)
    {
        if (index == _currBuffIndex) return;
        int before = _currBuffIndex;
        _currBuffIndex = index;
        RefreshOneBuff(before);
        RefreshOneBuff(index);
    }

    void OnClickUpgrade()
    {
        if (Trade is not { } trade) return;
        if (_currBuffIndex < 0 || _currBuffIndex >= trade.Buffs.Length)
        {
            moduleView.ShowStaticTipsWithId("ui.industry.defaultdesc");
            return;
        }
        if (IsMax(_currBuffIndex))
        {
            moduleView.ShowStaticTipsWithId("ui.industry.buffmaxlevel");
            return;
        }
        int required = RequiredLevel(_currBuffIndex);
        if (TotalLevel < required)
        {
            ShowTip(UtilsFunc.I18n("ui.requires.level", required), "default");
            return;
        }
        if (NextLevel is not { } cost) return;
        var bill = Bill.Of(cost.costItemIds, cost.costNums);
        if (bill.IsPayable)
            bill.Pay(autoBuy =>
            {
                QuickTaps.IgnoreTapsAfterPaying();
                Upgrade(trade.Buffs[_currBuffIndex], autoBuy).Forget();
            });
        else ShowTip(UtilsFunc.I18n("ui.insufficientingredients.title"), Hindrance.LACKS_GOODS);
    }

    protected static void ShowTip(string text, string key) => moduleView.ShowStaticTips(text, key);
}
