namespace Town;

/// <summary>The window of an exchange board:
/// the wishes of others, which the player can fill, and on a second page the player's own wishes and the rewards for swapping.</summary>
public sealed partial class ExchangeBoardView : LayoutBase, IGuildNews
{
    const int OTHERS = QMConfig.EXBOARD_TYPE_ORDER, OWN = QMConfig.EXBOARD_TYPE_SELF;
    const string FIRST = "ui.exboard.tips.firstorder", LACKING = "EF5003";

    public Node mask, btn_close, btn_help;
    public ToggleTag toggle_order, toggle_self;

    /// <summary>The button for a new wish, and what replaces it when the player can't hang one up now.</summary>
    public Node btn_new_order, btn_new_order_bg;
    public Text txt_new_order, txt_new_order_cd;

    /// <summary>How much the player has of everything that can be swapped.</summary>
    public CommonItem[] items;

    public ExchangeBoardItem[] order_items;
    public Node obj_order, lbl_no_order, obj_order_info, bg_friend, bg_guild;
    public Picture tex_player_icon;
    public Text lbl_player_name;
    public CommonItem cost_item;

    /// <summary>The button that fills a wish. After each swap it takes a moment to be ready again, and shows that as a bar.</summary>
    public Image btn_submit;
    public Node btn_submit_bg, btn_delete, btn_delete_bg;

    /// <summary>Shown while nothing hangs in the chosen place.</summary>
    public Node obj_cooldown, btn_speed_up;
    public Text lbl_cost_gem, lbl_remain_time_left, lbl_remain_time_right;
    public Node btn_refresh_all;

    string _buildId = "";
    RespExchangeBoard.BaseDataList _baseData = new();
    List<RespExchangeBoard.Show> _showList = [];
    TplExchangeBoard _exTpl = new();
    TplExchangeBoardLib[] _exLib = [];

    /// <summary>The wish in the chosen place.</summary>
    RespExchangeBoard.Show _showData = new();

    /// <summary>Seconds until the player can hang up a wish, until they can fill one, and until the chosen place has a new one.</summary>
    int _sendCd, _submitCd, _refreshCd;

    /// <summary>Whether the server was asked for a new wish in the chosen place.</summary>
    bool _isAsked;

    /// <summary>Whether the board has all its places. On a new one the player first has to fill the few wishes that hang there.</summary>
    bool IsWhole => _showList.Count >= _exTpl.showBoardCount;

    bool HasFreePeg => _baseData.sendList.Count < _exTpl.sendBoardCount;

    public override bool HideMainMenu => true;

    public static async Task Show(string buildId)
    {
        if (!await moduleExchangeBoard.GetExchangeBoardShowData(buildId)) return;
        int page = moduleExchangeBoard.canClaimExItem(buildId) || moduleExchangeBoard.canClaimReward(buildId) ? OWN : OTHERS;
        Open<ExchangeBoardView>(view => view.SetSelect(buildId, page));
    }

    [Sample("rope-own")]
    static void Sample() => Open<ExchangeBoardView>(static view => view.SetSelect(moduleExchangeBoard.GetBaseDataList()![0].buildId, OWN));

    public override void OnShow()
    {
        btn_help.OnTap(() => HelpItemView.Show("ui.exboard.help", _buildId));
        toggle_order.obj.OnTap(() => SetSelect(_buildId, OTHERS));
        toggle_self.obj.OnTap(() => WhenWhole(() => SetSelect(_buildId, OWN)));
        btn_refresh_all.OnTap(() => WhenWhole(() => ExchangeBoardConfirmView.Show(_buildId, isRefresh: true, _exTpl.refreshAllItem, null)));
        btn_new_order.OnTap(() => WhenWhole(Offer));
        btn_new_order_bg.OnTap(() => Tip(HasFreePeg ? "ui.exboard.tips.sendorder.cd" : "ui.exboard.tips.sendorder.full"));
        btn_delete.OnTap(() =>
            Ask(btn_delete, () => moduleExchangeBoard.DeleteExchangeBoard(_buildId, _showData.boardGId, _showData.index)));
        btn_delete_bg.OnTap(static () => Tip(FIRST));
        btn_submit.OnTap(Submit);
        btn_submit_bg.OnTap(static () => Tip("ui.exboard.tips.submitorder.insufficient"));
        btn_speed_up.OnTap(() =>
            CostGemConfirmView.ShowHurry(GetOrderSpeedupCostGem(_refreshCd), _refreshCd, () => Dry().Forget()));

        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_ORDER_UPDATE, () => Refresh(OTHERS));
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_SELF_UPDATE, () => Refresh(OWN));
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_REWARD_UPDATE, () => Refresh(OWN));
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_ERROR_UPDATE, (_, args) =>
        {
            Tip($"{args[0]}");
            Refresh(OTHERS);
        });
        Listen(EventConfig.BAG_INFO_UPDATE, () => Refresh(OTHERS));
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_MEMBER_UPDATE, () => Refresh(OTHERS));
        if (moduleGuild.IsJoined()) moduleGuild.CheckPush().Forget();
    }

    public override void OnHide() => moduleGuild.CancelPush();

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    void WhenWhole(Action action)
    {
        if (IsWhole) action();
        else Tip(FIRST);
    }

    /// <summary>Opens the window for a new wish, or, if the player has too little of everything, says what they are closest to.</summary>
    void Offer()
    {
        if (moduleExchangeBoard.canSendOrder(_buildId)) ExchangeBoardSendView.Show(_buildId);
        else if (_exLib.MaxBy(static row => (float)Held(row.itemId) / row.selNumList[0]) is { } row)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.exboard.tips.sendorder.lacking", row.selNumList[0],
                UtilsFunc.I18n(ItemConfig.GetRow(row.itemId.ToInt())?.name ?? ""), Held(row.itemId)));
    }

    /// <summary>Sends a request, and hides its button until the answer. The window is redrawn in any case:
    /// by an event if the server agreed, here if it refused.</summary>
    async Task Ask(Node button, Func<Task<bool>> request)
    {
        button.SetActive(false);
        if (!await Here(request())) Refresh(obj_self.ActiveSelf ? OWN : OTHERS);
    }

    public void SetSelect(string buildId, int index)
    {
        _buildId = buildId;
        _exTpl = moduleExchangeBoard.GetExTpl(buildId) ?? new();
        _exLib = moduleExchangeBoard.GetExLib(buildId) ?? [];
        Tweens.Kill(img_progress);
        img_progress.FillAmount = Preferences.GetFloat(ProgressKey);
        toggle_order.Show(index == OTHERS);
        toggle_self.Show(index == OWN);
        obj_order.SetActive(index == OTHERS);
        obj_self.SetActive(index == OWN);
        Refresh(index);
    }

    public void Refresh(int index)
    {
        if (_buildId == "") return;
        items.Show(_exLib.Length, (cell, i) => cell.SetData(_exLib[i].itemId, $"{Held(_exLib[i].itemId)}"));
        _baseData = moduleExchangeBoard.GetBaseDataByBuildId(_buildId) ?? new() { rewardId = "" };
        toggle_self.NewFlag?.SetActive(moduleExchangeBoard.canClaimExItem(_buildId) || moduleExchangeBoard.canClaimReward(_buildId));
        toggle_order.NewFlag?.SetActive(false);
        RefreshShowList();
        if (index == OWN)
        {
            RefreshReward();
            SetScroll();
        }
        else UpdateOrderBoardInfo();
        txt_new_order.Value = $"{UtilsFunc.I18n("ui.exboard.btn.sendorder")}{_baseData.sendList.Count}/{_exTpl.sendBoardCount}";
        Update();
    }

    static int Held(string itemId) => BagDataManager.Instance.GetItemCountById(itemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);

    int Wanted(RespExchangeBoard.Show wish) => moduleExchangeBoard.GetExItemNum(_buildId, wish.itemId, wish.num, wish.exItemId);

    // ---- what others have hung up

    void RefreshShowList()
    {
        _showList = moduleExchangeBoard.GetShowListByBuildId(_buildId) ?? [];
        lbl_no_order.SetActive(_showList.TrueForAll(static wish => wish.boardGId == ""));
    }

    void UpdateOrderBoardInfo()
    {
        order_items.Show(_showList.Count, (cell, i) =>
        {
            var wish = _showList[i];
            cell.Node.Name = $"Item{i}";
            if (wish.refreshTime == 0) cell.obj_finish.SetActive(Held(wish.exItemId) >= Wanted(wish));
            cell.SetData(wish, () => OnSelectOrder(wish));
        });
        if (_showList.Count == 0)
        {
            obj_order_info.SetActive(false);
            obj_cooldown.SetActive(false);
            return;
        }
        int chosen = Array.IndexOf(order_items, ExchangeBoardItem.current_select);
        order_items[chosen < 0 || chosen >= _showList.Count ? 0 : chosen].SetSelected(true);
    }

    void OnSelectOrder(RespExchangeBoard.Show wish)
    {
        _showData = wish;
        _isAsked = false;
        obj_order_info.SetActive(wish.refreshTime == 0);
        obj_cooldown.SetActive(wish.refreshTime != 0);
        if (wish.refreshTime != 0) return;
        SwapPartner.ShowBadges(bg_friend, bg_guild, wish.playerId, isTop: true);
        SwapPartner.Show(tex_player_icon, lbl_player_name, wish.playerId, wish.icon, wish.name, _buildId);
        btn_delete.SetActive(IsWhole);
        int needed = Wanted(wish), held = Held(wish.exItemId);
        cost_item.SetData(wish.exItemId, $"{held}/{needed}", color: held < needed ? LACKING : "");
        btn_submit.Node.SetActive(wish.boardGId != "" && held >= needed);
    }

    async Task Submit()
    {
        if (_submitCd >= 1) Tip("ui.exboard.tips.submitorder.cd");
        else await Ask(btn_submit.Node, () => moduleExchangeBoard.SubmitExchangeBoard(_buildId, _showData.boardGId, $"{_showData.index}"));
    }

    async Task Dry()
    {
        if (await moduleExchangeBoard.SpeedExchangeBoard(_buildId, _showData.index))
            QuickTaps.IgnoreTapsBelow(btn_speed_up); // the button that swaps comes under the finger
    }

    public int GetOrderSpeedupCostGem(int remainTime) => ExchangeBoardRules.HurryPrice(_exTpl, remainTime);

    // ---- clocks

    protected override void Update()
    {
        if (_buildId == "") return;
        int now = Now;
        _sendCd = Math.Max(0, _baseData.nextSendTime - now);
        _submitCd = Math.Max(0, _baseData.nextSubmitTime - now);
        _refreshCd = Math.Max(0, _showData.refreshTime - now + 1);
        bool isWaiting = HasFreePeg && _sendCd >= 1;
        btn_new_order.SetActive(HasFreePeg && !isWaiting);
        txt_new_order.Node.SetActive(!isWaiting);
        txt_new_order_cd.Node.SetActive(isWaiting);
        if (isWaiting) txt_new_order_cd.Value = UtilsFunc.I18n("ui.exboard.btn.sendorder.cd", UtilsFunc.formatH2M2S2Timer(_sendCd));
        btn_submit.FillAmount = _submitCd < 1
            ? 1
            : Math.Clamp(1 - (float)(_baseData.nextSubmitTime - moduleNet.sysTime) / _exTpl.submitCd, 0, 1);
        if (obj_cooldown.Active) ShowDrying();
    }

    /// <summary>Shows how long the chosen place stays empty. When the time is over, asks the server once for the new wish.</summary>
    void ShowDrying()
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, _refreshCd - 1));
        lbl_remain_time_left.Value = $"{left.Minutes:D2}";
        lbl_remain_time_right.Value = $"{left.Seconds:D2}";
        lbl_cost_gem.Value = $"{GetOrderSpeedupCostGem(_refreshCd)}";
        if (_refreshCd >= 1 || _isAsked) return;
        _isAsked = true;
        moduleExchangeBoard.GetExchangeBoardShowData(_buildId).Forget();
    }
}
