using System.Collections;

namespace Town;

/// <summary>
/// Opens and closes all windows, one request after the other. This file has the root of all windows and the register of their types.
/// </summary>
public sealed partial class GUIManager
{
    const string UI_BUNDLE = "ui", UI_ROOT = "UICanvas";

    /// <summary>Windows that must open before anything is downloaded.</summary>
    static readonly LayoutType[] FirstWindows =
    [
        LayoutType.LoginView, LayoutType.SwitchSceneView, LayoutType.MainMenuView, LayoutType.ConfirmView, LayoutType.UserAgreementView,
        LayoutType.GDPRAgreementView
    ];

    /// <summary>Windows that may open over the title screen. Whatever else opens there is about the town that the player has just left,
    /// and closes before it is seen.</summary>
    static readonly LayoutType[] OnTitle =
    [
        LayoutType.LoginView, LayoutType.SwitchSceneView, LayoutType.ReconnectView, LayoutType.ConfirmView, LayoutType.MessageView,
        LayoutType.HelpItemView, LayoutType.UserAgreementView, LayoutType.GDPRAgreementView, LayoutType.NoticeBeforeLoginView,
        LayoutType.RealNameView
    ];

    public static readonly IReadOnlyList<LayoutType> AllMainMenuViews =
        [LayoutType.MainMenuView, LayoutType.GardenMenuView, LayoutType.GuildMineMenuView];

    public static readonly IReadOnlyList<LayoutType> All3DViews = [LayoutType.AccountBadgeShowView, LayoutType.DreamStarPlateShowView];

    public static readonly IReadOnlyList<LayoutType> AllSlotViews = Between(LayoutType.SlotView, LayoutType.SlotTargetInfoView);

    /// <summary>While one of these is open, the end of a story doesn't bring the main menu back.</summary>
    public static readonly IReadOnlyList<LayoutType> AutoHideMainMenuViews =
    [
        LayoutType.SubmitItemView, LayoutType.TaskNPCView, LayoutType.BagView, LayoutType.BuildBuildingsView, LayoutType.ItemComposeView,
        LayoutType.ItemComposeSingleView, LayoutType.itemHuntingView, LayoutType.ItemMeltView, LayoutType.LevelUpView,
        LayoutType.MarketView, LayoutType.PayTimeLimitView, LayoutType.TargetingView, LayoutType.TaskView, LayoutType.TimeHuntingView,
        LayoutType.TurnBuildingsView, LayoutType.IndustryView, LayoutType.MazeView, LayoutType.PictureView, LayoutType.GuildChatView,
        LayoutType.GuildMainView, LayoutType.UnionBuildView, LayoutType.ActivityView, LayoutType.ResearchCenterView, LayoutType.LotteryView,
        LayoutType.GuildActView, LayoutType.AdChestView, LayoutType.LimitStoreView, LayoutType.AnniversaryStatsView, LayoutType.MailboxView,
        LayoutType.ExchangeBoardView, LayoutType.BuildDecorateView, LayoutType.GardenStorageView, LayoutType.GardenStorageSelectView,
        LayoutType.GardenStorageFuncView, LayoutType.GardenRewardView, LayoutType.GardenEntryView, LayoutType.GardenBuildView,
        LayoutType.ConfirmView, LayoutType.GardenLevelUpView, LayoutType.GardenHandbookView, LayoutType.RiftShopView,
        LayoutType.GardenEntryAppearanceView, LayoutType.PiggyBankView, LayoutType.MagnifierView,
        .. AllSlotViews, LayoutType.LotteryTurntableView, LayoutType.LotteryTurntableLogView, LayoutType.LotteryTurntableUpgradeView,
        LayoutType.MemoirView, LayoutType.DailyTaskView, LayoutType.GuildMineBossHuntingView, LayoutType.TurkeyDrawView,
        LayoutType.TurkeyDrawConfirmView, LayoutType.GamblingTableTurntableView, LayoutType.RewardTurntableView,
        LayoutType.WaterSortEntryView, LayoutType.WaterSortGameView, LayoutType.LumberView
    ];

    /// <summary>Windows are registered in the order of their numbers, except for these: each row follows its first one.</summary>
    static readonly LayoutType[][] OutOfLine =
    [
        [LayoutType.ItemComposeView, LayoutType.ItemComposeSingleView],
        [LayoutType.AnimalInfoView, LayoutType.ItemMeltView],
        [LayoutType.ConfirmView, LayoutType.LoginRewardView],
        [LayoutType.TaskActivityView, LayoutType.TaskGotoBuildView, LayoutType.OrderBoardItemRewardAnimView],
        [LayoutType.MapExclusiveItemView, LayoutType.PayTimeLimitView],
        [LayoutType.DeleteFriendView, LayoutType.InviteFriendView],
        [LayoutType.UnionBuildNameView, LayoutType.SeasonPassCountDownView, LayoutType.SeasonPassUpExtraView,
            LayoutType.SeasonPassShowRewardView],
        [LayoutType.MapEvaluateView, LayoutType.ExchangeBoardView, LayoutType.ExchangeBoardSendView, LayoutType.ExchangeBoardConfirmView],
        [LayoutType.ItemComposeIncubatorView, LayoutType.GuildMineMapView],
        [LayoutType.GuildMineMenuView, LayoutType.GuildMineAltarView, LayoutType.GuildMineBuffView, LayoutType.GuildMineMirrorView,
            LayoutType.GuildMineProfiteerView, LayoutType.GuildMineCellarView, LayoutType.GuildMineShopView,
            LayoutType.GuildMineRecycleView, LayoutType.GuildMineBossHuntingView, LayoutType.GuildMineToolsAttrView,
            LayoutType.GuildMineExclusiveItemView, LayoutType.GuildMineMilepostPopView, LayoutType.GuildMineStatisticsView],
        [LayoutType.DreamStarPlateNewView, LayoutType.GuildMineEndView]
    ];

    readonly OrderedDictionary<LayoutType, LayoutData> all_layouts = [];
    Node? _ugui_cache_root, _3d_canvas, _3d_camera, ui_root_;
    Camera? _ui_camera;

    public static GUIManager Instance { get; } = new();

    /// <summary>From the start of <see cref="InitCo"/> to <see cref="Destroy"/>.</summary>
    public bool IsInit { get; private set; }

    public CanvasScalerEx? canvasScaler { get => field.OrNull(); private set; }

    /// <summary>Null before the windows exist.</summary>
    public HUDController? HUDController { get => field.OrNull(); set; }

    public GuideArrow? guideArrow { get => field.OrNull(); private set; }

    /// <summary>All windows stand below it.</summary>
    public Node? ugui_cache_root => _ugui_cache_root.OrNull();

    /// <summary>Windows with models in them stand below this one, which is part of the scene.</summary>
    public Node? m_3d_canvas => _3d_canvas.OrNull() ?? (_3d_canvas = OfScene("3DCanvas"));

    public Node? m_3d_camera => _3d_camera.OrNull() ?? (_3d_camera = OfScene("3DCamera"));

    /// <summary>The camera that sees the windows.</summary>
    public Camera? m_ui_camera
    {
        get => _ui_camera.OrNull() ?? (_ui_camera = ui_root_.OrNull()?.Get<Canvas>()?.Camera);
        set => _ui_camera = value;
    }

    /// <summary>Loads the root of all windows. Run it as a routine.</summary>
    public IEnumerator InitCo()
    {
        if (IsInit) yield break;
        IsInit = true;
        Button.Sounds = static sound => SoundManager.Instance.PlayEffect(sound);
        // Before all other listeners, which close something at that key: it looks at what is open.
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_ESCAPE, EventEscape);
        yield return AssetBundleManager.InstantiateGameObjectAsync(UI_BUNDLE, UI_ROOT, OnRootCreated);
    }

    public void Destroy()
    {
        ui_root_.Destroy();
        ui_root_ = null;
        is_handling_request = false;
        _welcomeFrom = 0;
        gui_request_queue.Clear();
        showing_layouts.Clear();
        needclose_layouts.Clear();
        _late.Clear();
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_ESCAPE, EventEscape);
        IsInit = false;
    }

    public void UnRegisterLayoutData()
    {
        all_layouts.Clear();
        visiable_layouts.Clear();
    }

    /// <summary>Null for a type that isn't registered.</summary>
    public LayoutData? GetLayoutData(LayoutType type) => all_layouts.GetValueOrDefault(type);

    public void RegisterLayoutData()
    {
        SetUpdateBuildingItemHud(true); // a window that was open when the game restarted never closed and reset it
        var types = Enum.GetValues<LayoutType>().ToList();
        foreach (var row in OutOfLine)
        {
            types.RemoveAll(type => type != row[0] && row.Contains(type));
            types.InsertRange(types.IndexOf(row[0]) + 1, row[1..]);
        }
        foreach (var type in types) AddLayout(type, FirstWindows.Contains(type) ? "layout_init" : "layout");
    }

    public void AddLayout(LayoutType type, string b_name) => all_layouts.Add(type, new(type, $"{type}", b_name, All3DViews.Contains(type)));

    void OnRootCreated(Node? root)
    {
        if (root is null) return;
        ui_root_ = root;
        root.Name = UI_ROOT;
        Scene.KeepAcrossLoads(root);
        _ugui_cache_root = root.Find("ViewRootNode");
        canvasScaler = root.Get<CanvasScalerEx>();
        var pool = ObjectPoolManager.Instance.GetRoot(is_ui: true);
        pool.SetParent(root);
        pool.Reset();
        HUDController = root.Find("HUDParent")?.Get<HUDController>();
        HUDController?.Init();
        StoryMask.Take(root.Find("story_mask")?.Get<StoryMask>());
        guideArrow = root.Find("guide_arrow")?.Get<GuideArrow>();
        guideArrow?.Node.SetActive(false);
        RegisterLayoutData();
    }

    static Node? OfScene(string name) => Scene.Roots.FirstOrDefault(root => root.Name == name);

    /// <summary>All windows of a kind, by the interface that their classes have.</summary>
    internal static LayoutType[] AllOf<T>() =>
        [.. Enum.GetValues<LayoutType>()
            .Where(static type => typeof(T).IsAssignableFrom(typeof(GUIManager).Assembly.GetType($"Town.{type}")))];

    static LayoutType[] Between(LayoutType first, LayoutType last) =>
        [.. Enum.GetValues<LayoutType>().Where(type => type >= first && type <= last)];
}
