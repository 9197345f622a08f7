namespace Town;

/// <summary>A window over a lit workshop into which goods are thrown: what the large and the small one share.</summary>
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

    // Where what is done flies to.
    public Node pos_store, pos_prize, pos_bag, pos_power, pos_exp;

    protected BaseGameObjectData? m_building_data;

    protected MapBuildingConfig? Building => m_building_data is null ? null : MapBuildingConfig.GetRow(m_building_data.resource_id);

    protected string Id => $"{m_building_data!.id}";

    protected string Kind => $"{m_building_data!.resource_id}";

    public override bool HideMainMenu => true;

    protected override void OnCreated()
    {
        btn_buy_worker.OnTap(static () => GemChargeView.Show(GemChargeView.GemCostType.worker));
        drag_root.OnTap(CloseByHand); // a tap beside all windows, though something may be thrown there
        effect_icon.Node.SetActive(false);
    }

    public override void OnShow()
    {
        StoryMask.FadeIn(SPOT, new(0.5f), FADE, over_ui: false);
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

    /// <summary>The second, and the state of all production, that the queue shows. Between them nothing can change.</summary>
    (int Second, int Changes) _shown;

    protected override void Update()
    {
        if (m_building_data is null) return;
        var now = (TimeManager.Instance.GetServerTime(), ZOZire.moduleProduct.Changes);
        if (now == _shown) return;
        _shown = now;
        ShowQueue();
        Workers.UpdateUsingList(); // who works elsewhere is free as soon as the last piece is done there
        if (Workers.GetUsableWorksCountByBuildingId(m_building_data.id) != _freeWorkers) EventUpdate([]);
    }

    /// <summary>A picture has landed there.</summary>
    protected void ShowQueueSoon() => _shown = default;

    protected abstract void ShowQueue();

    /// <summary>Something that it shows may have changed.</summary>
    protected virtual void EventUpdate(object?[] all_params)
    {
        if (!Node.Active || m_building_data is null) return;
        m_building_data = MapManager.Instance.GetGameObjectData(m_building_data.id) ?? m_building_data;
        Refresh();
    }

    public abstract void Refresh();

    static WorkerDataManager Workers => WorkerDataManager.Instance;

    /// <summary>As they are shown.</summary>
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

    /// <summary>Gems that finish now what has still so many seconds to go.</summary>
    protected int GemsFor(int left) =>
        Making.GemsForGoods(left, ModuleTemplate.GetConfigValue("account.composeSpeedUpRatio", 0),
            ZOZire.moduleTpl.GetMapBuildingTpl(Kind)?.composeSuperMoneySpeedUpRatio ?? 0);

    /// <summary>What will be done first gets ready now.</summary>
    protected async Task Hurry(int costType, string itemId = "", int amount = 0)
    {
        if (m_building_data is not null
                && ZOZire.moduleProduct.GetProductByItem(m_building_data.id, QMConfig.PRODUCT_STATUS_WORK)
                    .FirstOrDefault(static product => product.endTime > ZOZire.moduleNet.sysTime) is { } first)
            await ZOZire.moduleProduct.ProductSpeedup(first.gId, costType, itemId, amount, Kind);
    }

    /// <summary>What is done flies to its place, which catches it.</summary>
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
        (image.Node.Position, image.Node.LocalScale) = (from, Vector3.One);
        image.Node.SetActive(true);
    }

    /// <summary>The bag, or the counter that it raises.</summary>
    protected Node PlaceOf(int product) => new BagItemData(product) switch
    {
        { type: not 0 } => pos_store,
        { IsAddPower: true } => pos_power,
        { IsAddAccountExp: true } => pos_exp,
        { item_config.logic: QMConfig.ITEM_LOGIC_PRIZE } => pos_prize,
        _ => pos_bag
    };
}
