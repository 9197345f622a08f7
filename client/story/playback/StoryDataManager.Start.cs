namespace Town;

// From the request for a story to its first step.
public sealed partial class StoryDataManager
{
    static readonly LayoutType[] Staying =
    [
        LayoutType.SubmitItemView, LayoutType.ClaimRewardsView, LayoutType.MainMenuView, LayoutType.GardenMenuView,
        LayoutType.OtherMainMenuView, LayoutType.SwitchSceneView, LayoutType.NPCTalkView, LayoutType.NPCAssistantView,
        LayoutType.OneStrokeGameView, LayoutType.AchievementWindowView
    ];

    /// <summary>How many seconds a story waits at most for the fog to lift.</summary>
    const float FOG_LIFTS = 3;

    /// <summary>Counts the stories begun: an asset that comes too late, or an end that belongs to an older one,
    /// finds another number here.</summary>
    int _telling;

    /// <summary>A number that stays the same as long as no story begins or ends.</summary>
    public int Telling => _telling;

    /// <summary>Whether stories wait because something is still turning or flying. Whoever sets this must clear it in every case.</summary>
    internal static bool IsHeldBack { get; set; }

    /// <summary>Whether a story may be told on the current map.
    /// Those of one rift may be told in any other, and so with the maps of the guild mine.</summary>
    public bool CanTriggerInCurrentMap(TplStory? row)
    {
        if (row is null) return false;
        if (row.mapId == "" || row.mapId == moduleMap.curMapId) return true;
        int type = moduleTpl.GetMapTpl(row.mapId)?.type ?? 0;
        return moduleRift.IsRiftMap(MapManager.CurMapId)
            ? type == QMConfig.MAP_TYPE_RIFT
            : moduleMap.IsGuildMineMap() && type == QMConfig.MAP_TYPE_GUILDMINE;
    }

    /// <summary>Tells a story, now or as soon as the map is there.</summary>
    /// <returns>Whether it begins now.</returns>
    public bool TryTriggerStory(TplStory row)
    {
        if (!moduleMap.hasEntered || IsHeldBack)
        {
            _waiting_trigger = row;
            return false;
        }
        _waiting_trigger = null;
        return TriggerStory(row);
    }

    bool TriggerStory(TplStory row)
    {
        if (is_skip_fte && row.type == QMConfig.STORY_TYPE_GUIDE) return false;
        if (skip_all_story)
        {
            InitStory(row.id.ToInt()); // buttons may depend on it
            return false;
        }
        if (!CanTriggerInCurrentMap(row) || current_story_config?.id == row.id) return false;
        if (is_story_playing || IsScreenTaken())
        {
            if (!_cache_story_config.Exists(waiting => waiting.id == row.id)) _cache_story_config.Add(row);
            return false;
        }
        if (IsOutOfPlace(row.id)) return false;
        if (row.logic == QMConfig.STORY_TRIGGER_TYPE_HOMEEVENT) ComeCloser(row);
        Begin(row);
        return true;
    }

    /// <summary>Whether stories have to wait, such as during a visit, or while a sickle is being dragged over fields.</summary>
    static bool IsScreenTaken() =>
        OrderBoardView.IsPaying || moduleUser.OwesLevelUp || moduleOtherUser.Viewing || moduleView.IsCutOff
        || MapCameraController.instance.OrNull()?.current_plant_map_obj_id > 0
        || KeptFromStories.Any(moduleView.IsOpenOrComing);

    /// <summary>Whether a story belongs to the town while the player is in the garden or in the guild mine.</summary>
    static bool IsOutOfPlace(string id)
    {
        if (id == ModuleSlot.GUIDE_ID && !moduleSlot.CanPlayGuideStory()) return true;
        return (moduleMap.IsGardenMap() || moduleMap.IsNearDreams())
            && ZOZire.Modules.OfType<ModuleBase>().Any(module => module.IsTownStory(id));
    }

    /// <summary>Zooms in for a surprise in town, which happens around a cell that the server has chosen.</summary>
    void ComeCloser(TplStory row)
    {
        MapCameraController.instance.ZDistance = MapCameraController.instance.min_z_distance;
        int cell = moduleUser.GetConfig($"homeEventStory_{row.id}", "-1").ToInt();
        current_reference_pos = cell == -1 ? Nowhere : MapManager.Instance.Index2Pos(cell);
    }

    void Begin(TplStory row)
    {
        _cache_story_config.RemoveAll(waiting => waiting.id == row.id); // it may also be waiting in the queue
        current_story_config = row;
        is_story_playing = true;
        if (row.id.ToInt() != ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB) MapManager.Instance.GetAirShipBomb()?.FadeOut();
        Prepare(row, ++_telling).Forget();
    }

    async Task Prepare(TplStory row, int telling)
    {
        try
        {
            ZOZire.Tell(static module => module.OnWindowsAllowed(allowed: false));
            MapManager.Instance.NoticeActorCancelMine();
            GUIManager.Instance.HideLayouts(Staying);
            await Clock.Delay(1);
            if (telling != _telling) return;
            ClearScreen();
            bool comesOutOfFog = row.id.ToInt() == ModuleStory.STORY_ID_GUIDE_START; // the player is here for the first time
            if (comesOutOfFog) SmokeMask.instance?.Close();
            while (IsOpen(LayoutType.SwitchSceneView))
            {
                if (comesOutOfFog) HideMenu();
                await Clock.Delay(1);
            }
            // The new street is seen before anybody talks about it.
            for (double end = Clock.Time + FOG_LIFTS; FogManager.Instance.IsOpening && Clock.Time < end;)
            {
                HideMenu();
                await Clock.Delay(1);
            }
            if (telling != _telling) return;
            if (CanTriggerInCurrentMap(row))
            {
                ObjectPoolManager.Instance.GetObject(row.resName, row.resName, asset => Arrive(row, telling, asset));
                return;
            }
            InitStory(row.id.ToInt()); // the player was leaving
            GoOnWithoutIt();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"starting story {row.id}", failure);
            if (telling == _telling) GoOnWithoutIt();
        }
    }

    static void HideMenu()
    {
        if (IsOpen(GUIManager.Instance.MainMenuType)) GUIManager.Instance.HideMainMenu();
    }

    static bool IsOpen(LayoutType window) => GUIManager.Instance.GetLayoutData(window)?.LayoutIntance is { isShow: true };

    static void ClearScreen()
    {
        ModuleView.CloseConsole();
        if (moduleMap.isShowOrderBoardGuideArrow) GuideArrow.Hide(); // the reminder would stay there to the end
        GUIManager.Instance.HUDController?.HideResCostInfo(false);
        GUIManager.Instance.HUDController?.HideResCDInfo();
        GUIManager.Instance.HUDController?.HideWorkerInfo();
        MapManager.Instance.search_gameObject.OrNull()?.IsSelectObj = false;
        MapManager.Instance.bomb_static_gameObject.OrNull()?.IsSelectObj = false;
        MapManager.Instance.SetMainActorColor();
    }

    void Arrive(TplStory row, int telling, Node? asset)
    {
        var story = asset?.Get<StoryTriggerManager>();
        if (telling != _telling || story is null)
        {
            if (asset is not null) ObjectPoolManager.Instance.ReturnObject(row.resName, row.resName, asset);
            if (telling != _telling) return;
            Log.Warning($"story {row.id} can't start: its template \"{row.resName}\" is missing");
            GoOnWithoutIt();
            return;
        }
        story_asset = asset;
        current_story = story;
        asset!.SetParent(null, keepPlace: false);
        story.SetStoryCancelStatus(false);
        story.SetReferencePos(current_reference_pos);
        story.current_trigger_index = 0;
        SetStoryFinish(QMConfig.STORY_STATUS_NOT_FINISH);
        moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_START, row.id);
        story.StartPlayStory();
    }

    void GoOnWithoutIt()
    {
        Drop();
        FreeScreen();
        TellWaitingStory();
    }
}
