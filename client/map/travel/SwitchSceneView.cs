using System.Collections;

namespace Town;

/// <summary>The loading screen: covers the way from one map to the next. If that takes a while, the player gets a
/// picture and something to read.</summary>
public sealed class SwitchSceneView : LayoutBase
{
    const int GUILD_MINE = QMConfig.MAP_TYPE_GUILDMINE, TIPS = 8;
    const float TIP_SECONDS = 3, MB = 1_000_000, COVER_SECONDS = 0.2f, REVEAL_SECONDS = 0.4f, PATIENCE = 0.7f;

    public AlphaGroup picture;
    public Text lblTips, lbl_accountId;
    public Node gmine_bg, btnCleanup, btnUploadLog, btnHelp;

    string[] tips = [];
    int curIndex;

    /// <summary>What stands below the tip while the map is still being packed.</summary>
    string _waiting = "";
    Routine? _reading, _appearing;

    /// <summary>Whether it shows tips. During a download it says how far that is instead.</summary>
    bool _showTips = true;
    float _sizeMB;

    public override bool IsStaticDepth => true;

    AlphaGroup Whole => Node.GetOrAdd<AlphaGroup>();

    /// <summary>Opens it. The task ends when it covers everything.</summary>
    public static async Task<bool> Show(string nextMapId, Action? ShowDelegate = null)
    {
        if (await moduleView.ShowLayout(LayoutType.SwitchSceneView) is SwitchSceneView view)
        {
            view.gmine_bg.SetActive(moduleTpl.GetMapTpl(nextMapId) is { type: GUILD_MINE });
            view.SetData(nextMapId);
            await view.Whole.Fade(1, COVER_SECONDS).Task;
        }
        ShowDelegate?.Invoke();
        return true;
    }

    public void SetData(string mapId)
    {
        tips = [.. (GetTipsByMapId(mapId) ?? [.. Enumerable.Range(1, TIPS).Select(static tip => $"loading.tips.{tip}")])
            .Select(static tip => UtilsFunc.I18n(tip))];
        curIndex = Luck.Dice().Next(tips.Length);
        // A player who comes from the title screen goes on reading the same tip.
        int read = Array.IndexOf(tips, (moduleView.GetLayout(LayoutType.LoginView) as LoginView)?.lbl_tips.Value);
        if (read >= 0) curIndex = read;
        _reading?.Stop();
        _reading = StartRoutine(Read());
    }

    /// <summary>Maps of some kinds have tips of their own.</summary>
    public string[]? GetTipsByMapId(string mapId) =>
        moduleTpl.GetMapTpl(mapId) is { } map && moduleTpl.GetSwitchSceneTipsTpl(map.type)?.tipsIds is { Length: > 0 } keys ? keys : null;

    protected override void OnCreated() => ClientCare.Wire(btnCleanup, btnUploadLog, btnHelp);

    public override void OnShow()
    {
        Tweens.Kill(picture);
        Whole.Alpha = 0;
        picture.Alpha = 0;
        _appearing = StartRoutine(Appear());
        before_hide_func = hide =>
        {
            _appearing?.Stop();
            _reading?.Stop();
            Whole.Fade(0, REVEAL_SECONDS).OnEnd(hide);
        };
        MapAssetsDownload.StopDownload();
        SoundManager.Instance.StopBGM();
        string id = moduleUser.userId;
        lbl_accountId.Value = UtilsFunc.I18n(CommonTexts.PLAYER) + id[(id.IndexOf('-') + 1)..];
        btnUploadLog.SetActive(moduleUser.auth is { uploadLog: true });
        btnHelp.SetActive(true);
        _showTips = true;
        _waiting = "";
        foreach (string name in PreloadEvents) Listen(moduleMap, name, _OnPreload);
        Listen(moduleMap, ModuleMap.EVENT_PRELOAD_PACKING, (_, all) =>
        {
            float share = Convert.ToSingle(all[0], null);
            _waiting = share < 1 ? "\n" + moduleLang.FormatText("ui.painting.town", 100 * share) : "";
            if (_showTips) lblTips.Value = tips[curIndex] + _waiting;
        });
    }

    public override void OnHide()
    {
        SoundManager.Instance.PlayMapBGM();
        gmine_bg.SetActive(false);
        _reading?.Stop();
    }

    static readonly string[] PreloadEvents =
        [ModuleMap.EVENT_PRELOAD_START, ModuleMap.EVENT_PRELOAD_LOADING, ModuleMap.EVENT_PRELOAD_FINISH];

    void _OnPreload(string name, object?[] args)
    {
        _showTips = name == ModuleMap.EVENT_PRELOAD_FINISH;
        if (_showTips) return;
        float size = Convert.ToSingle(args[0], null) / MB;
        if (name == ModuleMap.EVENT_PRELOAD_START) _sizeMB = size;
        else lblTips.Value = moduleLang.FormatText(CommonTexts.DOWNLOADED, _sizeMB > 0 ? size * 100 / _sizeMB : 100, size, _sizeMB);
    }

    IEnumerator Appear()
    {
        // The way into the game is never that short.
        if (!moduleView.IsOnTitle) yield return Wait.Seconds(PATIENCE);
        picture.Fade(1, COVER_SECONDS);
    }

    IEnumerator Read()
    {
        while (true)
        {
            if (!_showTips)
            {
                yield return null;
                continue;
            }
            lblTips.Value = tips[curIndex] + _waiting;
            yield return Wait.Seconds(TIP_SECONDS);
            curIndex = (curIndex + 1) % tips.Length;
        }
    }
}
