namespace Town;

/// <summary>
/// What the main menus of all maps share: who plays, stamina, money and gems at the top, settings, places for features, and the button that
/// calls the main character back on the way to work. Events only mark it as changed; it is redrawn once a frame at most.
/// </summary>
public abstract partial class MainMenuBase : LayoutBase
{
    const float FADE = 0.2f, SLIDE = 0.15f, SLIDE_WAY = 350;

    public Node btn_setting, btn_simple, btn_cancel, btn_head, head_new;
    public Node spr_setting_red;
    public Image spr_simple;
    public Picture spr_head;
    public Text lbl_name;
    public MainMenuBuffItem[] btns_reducecost;

    /// <summary>The way home, on the maps that have a menu of their own.</summary>
    public Node? btn_home;
    public StoryTester test_story_part;

    bool _isStale;

    protected AlphaGroup canvas_group => Node.GetOrAdd<AlphaGroup>();

    public override bool IsStaticDepth => true;

    public override void OnShow()
    {
        is_open_animate = true;
        WireTaps();
        Subscribe();
        foreach (var counter in counters) counter.Reset();
        Refresh();
        CsNetworkHandler.CheckEnengyChange(true);
        Tweens.Kill(canvas_group);
        canvas_group.Alpha = 0;
        canvas_group.Fade(1, FADE).SetEase(Ease.OutQuad).OnEnd(() => is_open_animate = false);
        before_hide_func = hide => FadeOut(FADE, hide);
        ShowEntries().Forget();
        moduleView.ShowLoadingView(false);
    }

    /// <param name="seconds">How long to wait before <paramref name="hide"/> is called. The fade itself always takes 0.2.</param>
    protected void FadeOut(float seconds, Action hide)
    {
        Tweens.Kill(canvas_group);
        canvas_group.Fade(0, FADE).SetEase(Ease.OutQuad);
        Tweens.Call(Node, seconds, hide);
    }

    // ---- what it listens to while it is open

    protected virtual void Subscribe()
    {
        Listen(EventConfig.PLAYER_NO_POWER, _ =>
        {
            EventClickScene([]);
            obj_power_tips.SetTipShow(true);
        });
        Listen(EventConfig.PLAYER_MONEY_CHANGE, news => _gold.Land(IsForAll(news)));
        Listen(EventConfig.PLAYER_GEM_CHANGE, news => _gems.Land(IsForAll(news)));
        Listen(EventConfig.PLAYER_POWER_CHANGE, news => _power.Land(IsForAll(news)));
        Listen(EventConfig.PLAYER_MINE_WALKING_SETTING, news => btn_cancel.SetActive(news is [true, ..]));
        Listen(EventConfig.EVENT_SCENE_TOUCH_DOWN, EventClickScene);
        foreach (string name in (string[])[EventConfig.FEEDBACK_INFO_UPDATE, EventConfig.PLAYER_INFO_UPDATE]) Listen(name, _ => Refresh());
        foreach (var (module, name) in ((ModuleBase, string)[])[(moduleUser, ModuleUser.EVENT_PUSH_CONFIG_UPDATE),
                (moduleUser, ModuleUser.EVENT_BUFF_UPDATE), (moduleUser, ModuleUser.EVENT_PAY_CLOSED_UPDATE),
                (moduleUser, ModuleUser.EVENT_ACCOUNT_ICON_UPDATE), (moduleUser, ModuleUser.EVENT_ACCOUNT_ICON_UNLOCK),
                (moduleUser, ModuleUser.EVENT_ACCOUNT_NAME_UPDATE),
                (moduleDreamStarPlate, ModuleDreamStarPlate.EVENT_PLATE_UPDATE),
                (modulePayment, ModulePayment.EVENT_PAYLEVELGIFT_NEW), (moduleAd, ModuleAd.EVENT_OFFER_WALL_UPDATE),
                (moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE)])
            Listen(module, name, Refresh);
        Listen(moduleMap, ModuleMap.EVENT_MAP_ENTER, () =>
        {
            btn_cancel.SetActive(false); // nobody is on the way to work on a new map
            Refresh();
        });

        static bool IsForAll(object?[] news) => news is [true, ..];
    }

    // ---- drawing

    /// <summary>Redraws everything at the end of this frame.</summary>
    public void Refresh() => _isStale = true;

    protected override void LateUpdate()
    {
        if (!_isStale || PlayerDataManager.Instance.Player is null) return;
        _isStale = false;
        Redraw();
    }

    protected virtual void Redraw()
    {
        spr_setting_red.SetActive(moduleUser.hasCommunicateSign || moduleUser.HasNewPushFeature());
        foreach (var counter in counters) counter.Refresh();
        lbl_name.Value = PlayerDataManager.Instance.Player!.UserName;
        if (moduleUser.GetCurrentAccountIconTpl() is { } icon) spr_head.SetTexture(icon.icon);
        head_new.SetActive(moduleUser.HasNewAccountIcon() || moduleDreamStarPlate.ShowNotice());
        ShowSimple(); // each map begins with its labels
        ShowOffers();
        var buffs = moduleUser.GetActiveBuffsByLogic(QMConfig.BUFF_LOGIC_ADDACCOUNTATTR, QMConfig.ACCOUNT_ATTR_MINESTAMINADISCOUNT);
        for (int i = 0; i < btns_reducecost.Length; i++) btns_reducecost[i].SetData(buffs.ElementAtOrDefault(i)?.tplId ?? "");
        ShowEntriesAnew();
    }

    // ---- taps

    protected virtual void WireTaps()
    {
        btn_cancel.SetActive(false);
        foreach (var (purse, item) in ((Node, string)[])[(spr_gold_icon, QMConfig.ITEM_MONEY), (spr_gem_icon, QMConfig.ITEM_SUPERMONEY)])
        {
            purse.Parent!.Get<Graphic>()?.Hits = true;
            moduleView.BindTipsForItem(purse.Parent, item, isTop: true);
        }
        btn_home?.OnTap(static () => MapManager.Instance.LoadMap(moduleTpl.GetHomeMapId().ToInt(), force: false));
        Wire(btn_power, () => obj_power_tips.SetTipShow(true));
        Wire(btn_add_power, () => GemChargeView.Show(GemChargeView.GemCostType.power));
        Wire(btn_add_gold, () => PaymentView.Show(PaymentView.GOLD));
        Wire(btn_add_gem, () => PaymentView.Show(PaymentView.GEMS));
        Wire(spr_sale, () => PaymentView.Show(PaymentView.GEMS, isActivity: true));
        Wire(btn_head, () => AccountInfoView.Show());
        Wire(btn_setting, () => GUIManager.Instance.ShowLayout(LayoutType.SettingView));
        Wire(btn_cancel, () =>
        {
            MapManager.Instance.NoticeActorCancelMine();
            MapManager.Instance.SelectResObject(null, show_nearby: true);
            btn_cancel.SetActive(false);
        });
        Wire(btn_simple, () =>
        {
            MapManager.Instance.SetSimpleShowModel(!MapManager.Instance.IsSimpleShowModel());
            ShowSimple();
        });
    }

    void ShowSimple() => spr_simple.Color = MapManager.Instance.IsSimpleShowModel() ? Color.White : new(0.6f, 0.6f, 0.6f);

    /// <summary>Sets what a button opens. Its tap also closes tips, and nothing points at anything any more.</summary>
    protected void Wire(Node button, Action open) => button.OnTap(() =>
    {
        EventClickScene([]);
        CloseFingers();
        open();
    });

    protected virtual void CloseFingers() { }

    /// <summary>Closes what is open in the menu, because the player has touched the map.</summary>
    public virtual void EventClickScene(object?[] all_params)
    {
        obj_power_tips.SetTipShow(false);
        foreach (var entry in _entries) entry.OnClickScene();
        if (_isUnfolded) Unfold(false);
    }

    // ---- buttons slide in from below and out again, each after a delay of its own

    protected static void DoBtnOpenAnim(Node trans, float delay, Action? callback = null) => Slide(trans, -SLIDE_WAY, 0, delay, callback);

    protected static void DoBtnCloseAnim(Node trans, float delay, Action? callback = null) => Slide(trans, 0, -SLIDE_WAY, delay, callback);

    /// <summary>Slides a button in or out. The way is measured from the place that its row gives it.</summary>
    static void Slide(Node button, float from, float to, float delay, Action? callback)
    {
        var size = button.GetOrAdd<LayoutSize>();
        Tweens.Kill(size);
        size.Offset = new(0, from);
        Tweens.Value(size, SLIDE, () => size.Offset, value => size.Offset = value, new Vector2(0, to)).SetDelay(delay)
            .OnComplete(() => callback?.Invoke());
    }
}
