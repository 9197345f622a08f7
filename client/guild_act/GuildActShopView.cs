/*
 * Lists the goods of the current season and sends a tapped one on to the confirm window. Refresh
 * rebuilds the whole list and header on opening and whenever the shop, the guild or the bag
 * changes, so a purchase shows up through those events and not through a callback. Each cell works
 * out its own lock, stock and price colour in SetData, and OnClick checks the same conditions
 * again.
 */
namespace Town;

/// <summary>The shop that takes the tokens of the guild contest.
/// What can be bought comes first, then what is only for higher leagues, then what is sold out.</summary>
public sealed class GuildActShopView : LayoutBase
{
    public Node mask, btnHelp, btnClose, txtNoAct, imageTime, imageCoin;
    public LoopList scrollCtrl;
    public Picture rawIcon;
    public Text txtName, txtTime, txtCoin;
    public GuildActTipsText tips;

    public static void Show()
    {
        if (!moduleGuild.IsOpened()) moduleView.ShowStaticTipsWithId("ui.guild.locked");
        else Open<GuildActShopView>(static view => view.Refresh());
    }

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.guild.shop.help"));
        imageTime.OnTap(() =>
            tips.Show(imageTime, moduleGuildAct.GetScheduleInfo() is null ? "ui.guild.act.notopen.tips" : "ui.guild.act.tip.time.shop"));
        imageCoin.OnTap(() => tips.Show(imageCoin, "ui.guild.act.tip.coin"));
    }

    public override void OnShow()
    {
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_SHOP_CHANGE, Refresh);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, Refresh);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_LEVEL_CHANGE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        tips.Hide();
        moduleGuildAct.ResetShopHud();
    }

    void Refresh()
    {
        var season = moduleGuildAct.GetActTpl();
        txtNoAct.SetActive(season is null);
        int own = moduleGuild.GetGuildLevel();
        // False sorts before true, and a remaining count below 0 means unlimited. For a guild of
        // league 3, goods for league 2 come first, then those for no league, then those for league
        // 5, and sold-out goods of whatever league last. Within a group, sort decides.
        TplGuildGoods[] goods =
        [
            .. (season is null ? [] : moduleTpl.GetGuildGoodsByLibId(season.goodsLibId) ?? [])
                .OrderBy(static row => moduleGuildAct.GetRemainCount(row) == 0).ThenBy(row => own < row.guildLevel)
                .ThenBy(static row => row.guildLevel < 1).ThenBy(static row => row.sort)
        ];
        scrollCtrl.Show<GuildActItemShop>(goods.Length, (cell, i) => cell.SetData(goods[i]));
        var level = moduleGuildAct.GetGuildLevelTpl();
        // Without a league row there is no badge to show, and the name falls back to the text for
        // having no guild.
        rawIcon.Node.SetActive(level is not null);
        rawIcon.SetTexture(level?.icon);
        txtName.Value = UtilsFunc.I18n(level?.nameId ?? "ui.guild.act.shop.noguild");
        txtCoin.Value = $"{moduleGuildAct.GetActCoin()}/{moduleGuildAct.GetMaxCoin()}";
        // Fills in the time at once instead of leaving it old until the next second.
        UpdatePerSecond();
    }

    public override void UpdatePerSecond()
    {
        // Without a schedule the end counts as 0, so the difference is negative and the text for a
        // closed contest appears.
        int left = (moduleGuildAct.GetScheduleInfo()?.showEndTime ?? 0) - Now;
        txtTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : UtilsFunc.I18n("ui.guild.act.notopen");
    }
}

/// <summary>Something for sale in the shop of the guild contest.</summary>
public sealed class GuildActItemShop : Component
{
    const float PALE = 0.6f;

    public AlphaGroup canvasGroup;
    public Text txtName, txtNum, txtCount, txtCost, txtLock;
    public Picture rawIcon, rawRequire;
    public Node btnTips, panelPrice, imageBorder, panelLock;

    /// <summary>
    /// A blank row until SetData runs, so the tap handlers have something to read. They look at the
    /// field when tapped, which keeps them right after the cell is given other goods.
    /// </summary>
    TplGuildGoods _tpl = new();
    /// <summary>
    /// Doubles as the lock flag and as the message that OnClick shows.
    /// </summary>
    string _lockDesc = "";

    protected override void OnCreated()
    {
        Node.OnTap(OnClick);
        btnTips.OnTap(() =>
        {
            var reward = RewardOf(_tpl);
            CommonTipsView.Show(btnTips.Position, UtilsFunc.I18n(reward.nameId), UtilsFunc.I18n(reward.desc));
        });
    }

    static RewardItemData RewardOf(TplGuildGoods goods) => new(goods.rewardId, goods.rewardType, goods.rewardNum);

    public void SetData(TplGuildGoods tpl)
    {
        _tpl = tpl;
        var reward = RewardOf(tpl);
        txtName.Value = UtilsFunc.I18n(reward.nameId);
        txtNum.Value = tpl.rewardNum > 1 ? $"x{tpl.rewardNum}" : "";
        rawIcon.SetTexture(tpl.icon.Length > 1 ? tpl.icon : reward.icon);
        imageBorder.SetActive(tpl.guildLevel > 0);
        // The guild's league is tested first and is the only lock with a badge; if it is high
        // enough, the needed level and building decide through LockOf.
        var needed = moduleGuild.GetGuildLevel() < tpl.guildLevel ? moduleTpl.GetGuildActivityLevelTpl(tpl.guildLevel) : null;
        _lockDesc = needed is null
            ? GuildActItemTaskInfo.LockOf(tpl.level, tpl.buildId)
            : UtilsFunc.I18n("ui.guild.act.task.lock.guild", UtilsFunc.I18n(needed.nameId));
        bool isLocked = _lockDesc != "";
        panelLock.SetActive(isLocked);
        panelPrice.SetActive(!isLocked);
        txtLock.Value = _lockDesc;
        rawRequire.Node.SetActive(needed is not null);
        rawRequire.SetTexture(needed?.icon);
        // Below 0 there is no limit, and exactly 0 is sold out, which is why the tests here and in
        // OnClick compare with 0 and not with "less than 1".
        int left = moduleGuildAct.GetRemainCount(tpl);
        txtCount.Value = UtilsFunc.I18n("ui.guild.act.shop.remain", left < 0 ? UtilsFunc.I18n("ui.guild.act.shop.unlimit") : left);
        txtCost.Value = $"{tpl.cost}";
        txtCost.SetColorTo(moduleGuildAct.GetActCoin() < tpl.cost ? "nocoin" : "normal");
        canvasGroup.Alpha = isLocked || left == 0 ? PALE : 1;
    }

    void OnClick()
    {
        // The first obstacle is the one reported: lock, then stock, then coins. Stock and coins
        // are read anew, as they may have changed since the cell was filled.
        if (_lockDesc != "") moduleView.ShowStaticTips(_lockDesc);
        else if (moduleGuildAct.GetRemainCount(_tpl) == 0) moduleView.ShowStaticTipsWithId("ui.guild.act.shop.noremain");
        else if (moduleGuildAct.GetActCoin() < _tpl.cost) moduleView.ShowStaticTipsWithId("ui.guild.act.shop.nocoin");
        else GuildActConfirmView.Show(GuildActConfirmView.Type.BuyGoods, _tpl);
    }
}
