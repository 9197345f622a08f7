namespace Town;

/// <summary>The base of the windows of large and small workshops. The goods are thrown into the workshop behind the window.</summary>
public abstract class WorkshopView : LayoutBase
{
    const float SPOT = 0.4f, FADE = 0.5f, CATCHES = 0.2f, GONE = 0.1f;
    static readonly Vector3 CATCH = new(0.25f, 0.25f, 0);

    public Node mask;

    /// <summary>Where goods are let go.</summary>
    public Node drag_root;
    public ItemCostDragDropSurface surface;
    public Text lbl_title, lbl_farmer_count;
    public Node obj_farmer, obj_buy_worker, btn_buy_worker;

    /// <summary>Copied for every good that flies.</summary>
    public Picture effect_icon;
    public Node panel_effect;

    // Where finished goods fly to.
    public Node pos_store, pos_prize, pos_bag, pos_power, pos_exp;

    protected BaseGameObjectData? m_building_data;

    protected MapBuildingConfig? Building => m_building_data is null ? null : MapBuildingConfig.GetRow(m_building_data.resource_id);

    protected string Id => $"{m_building_data!.id}";

    protected string Kind => $"{m_building_data!.resource_id}";

    protected List<Player.ComposeItem> Queue => ComposeDataManager.Instance.GetComposeListByBuilding(m_building_data!.id);

    public override bool HideMainMenu => true;

    protected override void OnCreated()
    {
        btn_buy_worker.OnTap(static () => GemChargeView.Show(GemChargeView.GemCostType.worker));
        drag_root.OnTap(CloseByHand); // counts as a tap beside the window, though goods can be thrown there
        effect_icon.Node.SetActive(false);
    }

    public override void OnShow()
    {
        StoryMask.FadeIn(SPOT, 0.5f, 0.5f, FADE, over_ui: false);
        GUIManager.Instance.SetUpdateBuildingItemHud(false);
        foreach (string news in (string[])[EventConfig.MAP_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.WORKER_INFO_UPDATE])
            Listen(news, EventUpdate);
    }

    public override void OnHide()
    {
        StoryMask.FadeOut(FADE);
        MapCameraController.instance.MoveZPosRevert();
        GUIManager.Instance.SetUpdateBuildingItemHud(true);
    }

    /// <summary>The second and the state of production that the queue shows. As long as they stay, so does the queue.</summary>
    (int Second, int Changes) _shown;

    protected override void Update()
    {
        if (m_building_data is null) return;
        var now = (Now, moduleProduct.Changes);
        if (now == _shown) return;
        _shown = now;
        ShowQueue();
        Workers.UpdateUsingList(); // workers elsewhere are free as soon as the last piece there is done
        if (Workers.GetUsableWorksCountByBuildingId(m_building_data.id) != _freeWorkers) EventUpdate([]);
    }

    /// <summary>Has the queue shown again in the next frame, as a good has just landed there.</summary>
    protected void ShowQueueSoon() => _shown = default;

    protected abstract void ShowQueue();

    /// <summary>Called when something that the window shows may have changed.</summary>
    protected virtual void EventUpdate(object?[] all_params)
    {
        if (!Node.Active || m_building_data is null) return;
        m_building_data = MapManager.Instance.GetGameObjectData(m_building_data.id) ?? m_building_data;
        Refresh();
    }

    public abstract void Refresh();

    static WorkerDataManager Workers => WorkerDataManager.Instance;

    /// <summary>The number of free workers that is shown.</summary>
    int _freeWorkers;

    /// <returns>False when the workshop can't begin for want of workers.</returns>
    protected bool ShowWorkers()
    {
        int needed = Building!.worker_num, free = _freeWorkers = Workers.GetUsableWorksCountByBuildingId(m_building_data!.id);
        int shown = free < 0 ? needed : Math.Min(free, needed);
        obj_farmer.SetActive(needed > 0);
        lbl_farmer_count.Value = $"{shown}/{needed}";
        lbl_farmer_count.Color = shown < needed ? SettingConfig.Instance.LackColor : Color.White;
        obj_buy_worker.SetActive(shown < needed);
        return shown >= needed;
    }

    /// <summary>How many gems finish something now that still takes this many seconds.</summary>
    protected int GemsFor(int left) =>
        Making.GemsForGoods(left, Settings.ComposeSpeedUpRatio, moduleTpl.GetMapBuildingTpl(Kind)?.composeSuperMoneySpeedUpRatio ?? 0);

    /// <summary>Speeds up what will be done first.</summary>
    protected async Task Hurry(int costType, string itemId = "", int amount = 0)
    {
        if (m_building_data is not null
                && moduleProduct.GetProductByItem(m_building_data.id, QMConfig.PRODUCT_STATUS_WORK)
                    .FirstOrDefault(static product => product.endTime > Now) is { } first)
            await moduleProduct.ProductSpeedup(first.gId, costType, itemId, amount, Kind);
    }

    /// <summary>Lets a finished good fly to its place, which bounces when it arrives.</summary>
    protected void FlyHome(Picture image, int product, Vector3 from, float seconds, Action landed)
    {
        SoundManager.Instance.PlayEffect("item_finish");
        var place = PlaceOf(product);
        Show(image, product, from);
        image.Fade(0, seconds - GONE).SetEase(Ease.InQuint);
        image.Node.DOMoveParabola(place.Position, seconds);
        Tweens.Call(image.Node, seconds, () =>
        {
            Tweens.Kill(place, complete: true);
            place.PunchScale(CATCH, CATCHES, vibrato: 1, elasticity: 0);
            landed();
        });
    }

    protected static void Show(Picture image, int product, Vector3 from)
    {
        Tweens.Kill(image);
        Tweens.Kill(image.Node);
        image.SetTexture(new BagItemData(product).icon);
        image.Color = Color.White;
        image.Node.Position = from;
        image.Node.LocalScale = Vector3.One;
        image.Node.SetActive(true);
    }

    /// <summary>Where a good flies to: the bag, or the counter that it raises.</summary>
    protected Node PlaceOf(int product) => new BagItemData(product) switch
    {
        { type: not 0 } => pos_store,
        { IsAddPower: true } => pos_power,
        { IsAddAccountExp: true } => pos_exp,
        { item_config.logic: QMConfig.ITEM_LOGIC_PRIZE } => pos_prize,
        _ => pos_bag
    };
}
