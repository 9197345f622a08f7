namespace Town;

/// <summary>What the client does at fixed points of its life: at the end of the start, in each frame, and when it shuts down.</summary>
public static class App
{
    static readonly string[] StoragePermissions = ["android.permission.WRITE_EXTERNAL_STORAGE", "android.permission.READ_EXTERNAL_STORAGE"];

    static bool inited;

    /// <summary>Called with the player's answer to a dialog of the system.</summary>
    static Action<bool>? permissionCallback;

    public static void Init()
    {
        if (inited) return;
        isDebugVersion = QMDebugData.InitData();
        Step("初始化CoroutineManager", CoroutineManager.InitCoroutineManager);
        Step("初始化TaskManager", TaskManager.InitManager);
        Step("初始化SoundManager", SoundManager.Instance.Init);
        Log.Written += HandleLog;
        Step("初始化GDSManager", GDSManager.Init);
        Step("初始化PlatformSDK", PlatformManager.Instance.PlatformSDK.Init);
        if (isDebugVersion) csGMLayout.Create().Forget();
        inited = true;

        static void Step(string name, Action step)
        {
            ModuleUpdate.ReportStartupInfo(name);
            step();
        }
    }

    public static void Update()
    {
        if (inited) InputManager.Instance.Tick(Clock.Delta); // the map exists earlier, but nothing that it asks
        TimerManager.Instance.Tick(Clock.Delta);
    }

    public static void LateUpdate() { }

    public static void OnApplicationPause(bool ispause) { }

    public static void OnApplicationFocus(bool focus)
    {
        if (!focus || permissionCallback is not { } callback) return;
        permissionCallback = null;
        callback(StoragePermissions.All(Permissions.Has));
    }

    public static void OnApplicationQuit() => DoCleanUp();

    /// <summary>Shuts everything down, users before what they use. A step that fails is logged, and the others run all the same.</summary>
    public static void DoCleanUp()
    {
        Action[] steps =
        [
            ZOZire.Destroy,
            QMDebugData.Destroy,
            () => MapManager.Instance?.ClearMap(),
            ObjectPoolManager.Destory,
            AssetBundleManager.DestroyAssetBundleManager,
            MaterialManager.Instance.Destroy,
            ShaderManager.Instance.Destroy,
            GUIManager.Instance.Destroy,
            MarketDataManager.Destroy,
            CoroutineManager.DestroyCoroutineManager,
            TaskManager.DestroyTaskManager,
            () => SoundManager.Instance.Destroy(),
            EventManager.Instance.Destroy
        ];
        foreach (var step in steps) Loop.Guard("taking the client down", step);
        Log.Written -= HandleLog;
        inited = false;
    }

    /// <summary>Receives every line of the log. A script can replace this to send them on.</summary>
    public static void HandleLog(string logString, string stackTrace, LogKind logType) { }

    /// <summary>Calls back at once if the client may read and write shared storage, otherwise after the player has decided.</summary>
    public static void RequestCrossStoragePermission(string msg, Action<bool>? callback)
    {
        if (StoragePermissions.All(Permissions.Has))
        {
            callback?.Invoke(true);
            return;
        }
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), msg, tex: true, funcOK: Ask, funcCancel: () => callback?.Invoke(false));

        void Ask()
        {
            permissionCallback = callback;
            Permissions.Ask(StoragePermissions.First(static permission => !Permissions.Has(permission)));
        }
    }
}
