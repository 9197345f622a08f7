namespace Town;

/// <summary>
/// The bar with which the player confirms, turns, stores or sells the building in hand. It only offers what can be done;
/// MapCameraController does it. The main menu is hidden meanwhile.
/// </summary>
public sealed partial class csConsoleLayout : ListeningComponent
{
    static readonly Color Off = new(0.5f, 0.5f, 0.5f);
    static csConsoleLayout? instance;

    public Text lblPrice, lblStored;
    public Image texCostType;
    public Node price, btn_cancel, btn_sell, btn_store, btn_rotate, btn_delete;
    public Image btn_ok;

    /// <summary>What else happens when the player cancels. Set while a look is being tried on.</summary>
    [NonSerialized] public Action? func_cancel;

    /// <summary>The building for which the player had come to the shop when he took this one there; less than 1 for none.</summary>
    internal int Sought { private get; set; }

    bool is_ok_enable = true;

    /// <summary>The building whose price is shown.</summary>
    int? _priced;

    /// <summary>Null before the windows exist.</summary>
    public static csConsoleLayout? Instance => instance.OrNull();

    static MapCameraController MapCamera => MapCameraController.instance;

    protected override void OnCreated()
    {
        instance = this;
        btn_cancel.OnTap(() => Cancel(func_cancel));
        btn_ok.Node.OnTap(() =>
        {
            if (!is_ok_enable) MapCamera.SayWhyNotHere();
            else MapCamera.CreateOrMoveBuilding();
        });
        btn_sell.OnTap(AskToSell);
        btn_store.OnTap(() =>
        {
            HideConsole();
            MapCamera.RequestPackUpBuilding().Forget();
        });
        btn_rotate.OnTap(() => MapCamera.ChangeBuildingStyle());
        EventListener.Get(btn_rotate).clickCDTime = 0; // each click is a step
        btn_delete.OnTap(AskToDelete);
        Listen(EventConfig.EVENT_ESCAPE, args =>
        {
            if (GUIManager.Instance is { IsMapBusy: false, IsWindowOpen: false }) EventEscape(args); // else it was meant for a window
        });
        Listen(EventConfig.PLAYER_INFO_UPDATE, _ => ShowPrice(_priced)); // gold may come in meanwhile
        Node.SetActive(false);
    }

    /// <summary>Lets a building below the bar shine through, most of all while it is dragged.</summary>
    protected override void Update()
    {
        const float FAINT = 0.3f, SHEER = 0.7f;
        bool covers = MapCamera.Exists() && MapCamera.IsUnderBar;
        Node.GetOrAdd<AlphaGroup>().Alpha = !covers ? 1 : MapCamera.IsDragging ? FAINT : SHEER;
    }

    void Cancel(Action? alsoDo)
    {
        if (Sought > 0) moduleTask.fingerAniBuildingId = Sought; // the menu points at the shop again, which opens there
        HideConsole();
        MapCamera.CancelBuilding(alsoDo);
    }

    public void EventEscape(object?[] args)
    {
        if (HoldsSomething) Cancel(null);
    }

    /// <summary>Whether something is in hand. The bar opens a moment after it has been picked up.</summary>
    internal bool HoldsSomething => Node.Active || (MapCamera.Exists() && MapCamera.CurEditingObj is not null);

    void AskToSell()
    {
        if (MapCamera.CurEditingObj is not { } building || moduleTpl.GetMapBuildingTpl(building.GetConfigID()) is not { } row) return;
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.tips.sellbuilding", row.salePrice),
            tex_info: row.icon, funcOK: () =>
            {
                MapCamera.RequestSellBuilding().Forget();
                HideConsole();
            });
    }

    void AskToDelete() =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.sharedchest.text.confirmdelete"), funcOK: () =>
        {
            MapCamera.RequestDeleteSharedChest().Forget();
            HideConsole();
        });

    // ---- what it offers

    /// <param name="is_create">Whether the building isn't on the map yet.</param>
    /// <param name="is_prize">Whether it is a prize and costs nothing.</param>
    public void SetData(BaseGameObject? target_object, bool is_create, bool is_prize)
    {
        Sought = 0;
        Node.SetActive(target_object.Exists());
        if (!target_object.Exists())
        {
            GUIManager.Instance.ShowMainMenu();
            return;
        }
        GUIManager.Instance.HideMainMenu();
        GUIManager.Instance.HideLayout(LayoutType.TaskView);
        int id = target_object.GetConfigID();
        // A double click, even a slow one, buys only one building. A fence grows piece by piece, as fast as the player clicks.
        EventListener.Get(btn_ok.Node).clickCDTime = MapBuildingConfig.GetRow(id) is { tag: QMConfig.BUILD_TAG_FENCE } ? 0.25f : 0.7f;
        ShowPrice(is_create && !is_prize && HasPrice(id) ? id : null);
        int stored = is_create && !is_prize ? BagDataManager.Instance.GetItemCountById(id) - Ordered(id) : 0;
        lblStored.Node.SetActive(stored > 0);
        lblStored.Value = UtilsFunc.I18n("ui.instorage.title", stored);

        var building = is_create ? null : target_object as BuildGameObject;
        btn_sell.SetActive(building is { CanSell: true } && IsForSale(building));
        btn_store.SetActive(building is { CanStore: true });
        btn_rotate.SetActive(building is { CanRotate: true });
        btn_delete.SetActive(building is { CanDelete: true });
        if (!is_create) SetOkEnable(true);
    }

    static bool IsForSale(BuildGameObject building) =>
        building.build_config is not { unlockLogic: QMConfig.BUILDING_UNLOCK_LOGIC_TASK } row
        || TaskDataManager.Instance.IsFinishMainTask(row.unlockParam.ToInt());

    /// <summary>Whether placing it costs something. Stored buildings and bombs are free.</summary>
    static bool HasPrice(int id) =>
        BagDataManager.Instance.GetItemCountById(id, 0) <= Ordered(id) &&
        id != BagDataManager.BOMB_BUILD_ID && id != Settings.GuildMineBombBuildId &&
        MapBuildingConfig.GetRow(id) is { type: not (int)BuildType.MiniBomb };

    void ShowPrice(int? id)
    {
        _priced = id;
        price.SetActive(id is not null);
        if (id is not { } building || MapBuildingConfig.GetRow(building) is not { } row) return;
        int next = PriceOfNext(building);
        lblPrice.Value = UtilsFunc.I18n("ui.confirmpurchase.title", next);
        lblPrice.Color = MarketUIItem.IsTooExpensive(row, next) ? SettingConfig.Instance.LackOnWood : Color.White;
        texCostType.SetTexture(ItemConfig.GetRow(row.price_type)?.icon);
    }

    /// <summary>The price of the copy that is being placed. It depends on how many already stand or are on order.</summary>
    public static int PriceOfNext(int id) =>
        MarketUIItem.GetPrice(id, MapManager.Instance.GetBuildingCountByResourceId(id) + Ordered(id) - 1);

    /// <summary>How many of a building the server has been asked for and hasn't answered yet. The bag still counts them.</summary>
    public static int Ordered(int id) =>
        moduleNet.Pending<ReqBuild>().Count(ask => ask.mapId == moduleMap.curMapId && ask.resourceId == $"{id}");

    public void SetOkEnable(bool is_enable)
    {
        is_ok_enable = is_enable;
        btn_ok.Color = is_enable ? Color.White : Off;
    }

    public void HideConsole()
    {
        Sought = 0;
        Node.SetActive(false);
        QuickTaps.IgnoreTapsBelow(Node);
        moduleMap.offsetPos = moduleMap.lastSetPos = Vector2i.zero;
        GUIManager.Instance.ShowMainMenuIfFree();
        if (MapCamera.Exists()) MapCamera.isPackUp = false;
    }
}
