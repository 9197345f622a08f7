namespace Town;

// From one map to another.
public partial class ModuleMap
{
    static readonly LayoutType[] STAYING = [.. GUIManager.AllMainMenuViews, LayoutType.SwitchSceneView, LayoutType.AchievementWindowView];

    /// <summary>Covers the screen and loads a map. The one that is there already is only loaded again by force.</summary>
    /// <param name="whenCovered">Called when the screen is covered. Windows that it opens stay, and are there when the map is.</param>
    public void SwitchMap(string mapId, bool force, Action? whenCovered = null)
    {
        if (moduleView.IsOnTitle) return; // whoever wanted to go there has been sent away
        if (!force && hasEntered && mapId == curMapId) return;
        if (!force && IsWhackingMole()) AskToLeaveMoles(() => Switch(mapId, force, whenCovered).Forget()).Forget();
        else Switch(mapId, force, whenCovered).Forget();
    }

    static async Task AskToLeaveMoles(Action leave)
    {
        await Clock.Delay(100);
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.whackamole.leave.desc"), funcOK: leave);
    }

    static async Task Switch(string mapId, bool force, Action? whenCovered)
    {
        Log.Info("~~~~~~~~ LoadMap: Show SwitchSceneView");
        ZOZire.Tell(static module => module.OnWindowsAllowed(allowed: false));
        ModuleView.CloseConsole();
        var maps = MapManager.Instance;
        // The windows close only when it covers everything, or the old map would flash up in between.
        await SwitchSceneView.Show(mapId);
        // Meanwhile the game may have restarted, the player been sent away, or the line broken: then he stays where he was.
        if (!maps.Exists() || moduleView.IsCutOff) return;
        GUIManager.Instance.HideLayouts(STAYING);
        whenCovered?.Invoke();
        maps.LoadMap(mapId.ToInt(), force);
    }

    // ---- its files

    public string GetMapFilePath(int sceneId) =>
        ZOZire.Modules.OfType<ModuleBase>().Select(module => module.FileOfMap(sceneId)).FirstOrDefault(static file => file is not null)
        ?? MapManager.GetMapFilePath(sceneId);

    // ---- the server sends the player elsewhere

    /// <summary>Whether the map has just closed under the player. On arrival elsewhere they read why.</summary>
    public bool IsSentAway { get; private set; }

    void _OnLeaveMap(JObject? body)
    {
        if (Json.Read<RespLeaveMap>(body) is not { from: var from, to: var to }) return;
        if (curMapId != from || curMapId == to) return;
        if (moduleOtherUser.Viewing) _curMapId = to;
        else Leave(from, to).Forget();
    }

    /// <summary>Takes the player to another map. A player who is still on the way to this one arrives first;
    /// one who has set out for another map isn't stopped.</summary>
    async Task Leave(string from, string to)
    {
        await moduleView.Closed(LayoutType.SwitchSceneView);
        if (curMapId != from || !hasEntered) return;
        IsSentAway = true;
        await StoryDataManager.Instance.ForceEndCurrentStory();
        GUIManager.Instance.HideLayouts([LayoutType.SwitchSceneView]);
        SwitchMap(to, force: true);
        RegistListenerOnce(EVENT_MAP_INIT_FINISH, (_, _) =>
        {
            IsSentAway = false;
            moduleView.ShowStaticTipsWithId(CommonTexts.IS_OVER); // says why
        });
    }
}
