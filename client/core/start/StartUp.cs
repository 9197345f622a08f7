using System.Collections;

namespace Town;

/// <summary>The first object of the client: starts everything else, drives it frame by frame, and restarts it.</summary>
public sealed class StartUp : Component
{
    /// <summary>How many milliseconds the client may be in the background without restarting afterwards.</summary>
    const int RESTART_TIME = 300_000;

    const int NAMED_FILES = 5;

    /// <summary>Runs the scripts that replace parts of the client.</summary>
    public static LuaEnv? luaenv;

    public StartUpConfirmView startup_confirm_dialog;

    int? last_on_pause_time;
    bool b_restart, _isAlone;

    protected override void OnCreated()
    {
        Loop.FocusChanged += App.OnApplicationFocus;
        Loop.PauseChanged += OnApplicationPause;
        Loop.Quitting += App.OnApplicationQuit;
        LoadScripts();
    }

    protected override void OnStarted()
    {
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_RESTART, OnRestart);
        startup_confirm_dialog.Hide();
        Scene.KeepAcrossLoads(Node);
        Initialize().Forget();
    }

    protected override void Update()
    {
        App.Update();
        ZOZire.Update();
        LookForPlayer();
    }

    protected override void LateUpdate()
    {
        if (b_restart) Restart();
        else App.LateUpdate();
    }

    protected override void OnDestroyed()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_RESTART, OnRestart);
        Loop.FocusChanged -= App.OnApplicationFocus;
        Loop.PauseChanged -= OnApplicationPause;
        Loop.Quitting -= App.OnApplicationQuit;
    }

    void OnApplicationPause(bool ispause)
    {
        App.OnApplicationPause(ispause);
        if (ispause) last_on_pause_time = Clock.Ticks;
        else if (last_on_pause_time is { } since && unchecked(Clock.Ticks - since) > RESTART_TIME) Restart();
    }

    /// <summary>After an hour without a touch, the client hangs up, so that the town doesn't take an open window for a player. The next
    /// touch starts it anew: guests, gifts and news come to whoever arrives.</summary>
    void LookForPlayer()
    {
        if (Input.Idle <= HOUR) b_restart |= _isAlone;
        else if (moduleMap?.IsMapSettled() == true) _isAlone |= moduleNet.Disconnect();
    }

    void OnRestart(object?[] all_params) => b_restart = true;

    /// <summary>Shuts everything down and loads the first scene again. The old one is destroyed at the end of the frame.</summary>
    public void Restart()
    {
        if (!this.Exists()) return;
        b_restart = false;
        RestoreHotfix();
        App.DoCleanUp();
        moduleUser?.ClearAllManager();
        GUIManager.Instance.UnRegisterLayoutData();
        StoryMask.Close();
        GDSManager.Clear();
        UtilsFunc.ClearOnRestart();
        Node.Destroy();
        TimerManager.Instance.Destroy();
        AssetBundleManager.UnloadAll();
        GC.Collect();
        Scene.Load(FirstScene.Build);
    }

    /// <summary>Runs the scripts that replace methods of the client. It starts even if they fail.</summary>
    public static void LoadScripts()
    {
        RestoreHotfix();
        luaenv = new(LuaEnv.ReadModule);
        Log.Info("start require main");
        try { luaenv.DoString("require 'main'"); }
        catch (LuaException failure) { Log.Error("scripts", failure); }
    }

    /// <summary>Gives every method back its own body.</summary>
    public static void RestoreHotfix()
    {
        luaenv?.Dispose();
        luaenv = null;
    }

    // ---- the way from the first frame to the login window
    // A restart may come at any time: what the old start still waits for must not touch the new one.

    async Task Initialize()
    {
        try
        {
            if (!await UpdateContent()) return;
            StartUpProgressInfo.Instance?.SetVersion(moduleUpdate.version);
            AssetBundleManager.SetSourceAssetBundleURL(FileManager.Instance.GetReadOnlyPath());
            await Step("初始化AssetBundle", AssetBundleManager.Initialize());
            await Step("初始化ShaderManager", ShaderManager.Instance.InitCo());
            await Step("初始化MaterialManager", MaterialManager.Instance.InitCo());
            await Step("初始化GUIManager", GUIManager.Instance.InitCo());
            ModuleUpdate.ReportStartupInfo("创建游戏模块");
            await Here(ZOZire.ModuleInit(null));
            App.Init();
        }
        catch (OperationCanceledException) { Log.Warning("Initialize Canceled"); }
        catch (Exception failure)
        {
            Log.Error("starting the game", failure);
            if (await AskPlainly("The game can't start · 无法启动游戏", $"{failure.Message}\n\nTry again? 再试一次吗？")) Restart();
            else Quit();
        }
    }

    /// <summary>Updates the content. False if this start ends here, because the client quits,
    /// restarts or has to be installed again.</summary>
    async Task<bool> UpdateContent()
    {
        await Here(ZOZire.InitForUpdate(null));
        var update = moduleUpdate;
        var damaged = update.FindDamaged();
        ModuleUpdate.ReportStartupInfo("检查更新");
        var result = await Here(update.CheckUpdate());
        while (result == ModuleUpdate.Result.FAIL)
        {
            if (!await Here(startup_confirm_dialog.Show("ui.attention", CommonTexts.NO_ANSWER))) return Quit();
            startup_confirm_dialog.Hide();
            result = await Here(update.CheckUpdate());
        }
        switch (result)
        {
            case ModuleUpdate.Result.DOWNLOAD:
                return await Download(update);
            case ModuleUpdate.Result.REINSTALL:
                startup_confirm_dialog.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.newversion"),
                    () => Browser.Open(update.storeUrl), Loop.Quit);
                return false;
            default:
                return await Here(damaged) is [] || await Repair(update, damaged.Result);
        }
    }

    /// <summary>Repairs damaged files. True if some can't be repaired and the player wants to go on without them.</summary>
    async Task<bool> Repair(ModuleUpdate update, FileItem[] damaged)
    {
        string[] lost = await Here(update.Repair(damaged));
        if (lost is [])
        {
            Restart(); // this start may have read some of them already
            return false;
        }
        string names = string.Join(", ", lost.Take(NAMED_FILES)) + (lost.Length > NAMED_FILES ? " …" : "");
        if (!await AskPlainly("Damaged files · 文件损坏",
                $"Please install the game again: {names}\n请重新安装游戏。\n\nPlay on without them? 仍要继续吗？"))
            return Quit();
        startup_confirm_dialog.Hide();
        return true;
    }

    /// <summary>Asks a question that needs no texts and no pictures: they may be what is missing.</summary>
    Task<bool> AskPlainly(string title, string question)
    {
        startup_confirm_dialog = StartUpConfirmView.Plain(startup_confirm_dialog.Node.Parent!);
        return Here(startup_confirm_dialog.Ask(title, question));
    }

    async Task<bool> Download(ModuleUpdate update)
    {
        float sizeMB = update.totalSize / 1_000_000f;
        if (update.downloadConfirm && update.totalSize >= 1)
        {
            string size = UtilsFunc.Number(sizeMB, "F2") + "MB";
            if (!await Here(startup_confirm_dialog.Ask(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.download.prompt.update", size))))
                return Quit();
            startup_confirm_dialog.Hide();
        }
        ModuleUpdate.ReportStartupInfo("开始下载更新");
        var progress = new Progress<float>(value =>
        {
            if (StartUpProgressInfo.Instance is not { } info) return;
            info.SetProgressInfo(moduleLang.FormatText(100004, value * 100, sizeMB * value, sizeMB));
            info.SetProgress(value);
        });
        if (!await Here(update.DoUpdate(progress)) && !update.IsUpToDate
                && !await Here(startup_confirm_dialog.Show("ui.attention", CommonTexts.NO_ANSWER)))
            return Quit();
        Restart();
        return false;
    }

    Task Step(string name, IEnumerator steps)
    {
        ModuleUpdate.ReportStartupInfo(name);
        return Here(StartRoutine(steps).Task);
    }

    static bool Quit()
    {
        Loop.Quit();
        return false;
    }
}
