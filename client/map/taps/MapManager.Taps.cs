/*
 * Turns a tap on the map into one action. OnClickScene first deals with visits, previews, running
 * stories and inactive objects, then hands over to Click in the normal camera state and to
 * ClickWhileEditing in the others. Click asks the waiting story, the fog and the locks, in that
 * order, before ClickObject acts on the object; a tap without an object goes to ClickGround.
 * selected_res lasts from one tap to the next, which is how SelectResObject knows a second tap on
 * the same obstacle and begins the work.
 */
namespace Town;

// What a tap on the map means.
public partial class MapManager
{
    /// <summary>
    /// Hidden before the tapped object is handled, so a view that the same tap opens stays.
    /// BuildCostInfoView is missing here because a tap on a BuildBaseStaminaCostGameObject must
    /// keep it.
    /// </summary>
    static readonly LayoutType[] ClosedByTaps =
    [
        LayoutType.GuildChatView, LayoutType.MarketView, LayoutType.CropsPlantView, LayoutType.CropsHarvestView, LayoutType.CropsInfoView,
        LayoutType.AnimalInfoView, LayoutType.StarStoneView, LayoutType.PoultryyardFullView, LayoutType.PoultryyardInfoView,
        LayoutType.ProductInfoView, LayoutType.ResearchInfoView
    ];

    /// <summary>
    /// selected_res is the obstacle whose price or waiting time is on the HUD; last_click_obj is
    /// the object that CheckClickSimpleModel shows in full.
    /// </summary>
    public BaseGameObject? selected_res, last_click_obj;
    public BuildResearchGameObject? search_gameObject;
    public BuildBombStaticGameObject? bomb_static_gameObject;

    static HUDController? Hud => GUIManager.Instance.HUDController;

    /// <summary>
    /// A null object means bare ground or fog. ignore_story only gets a tap past the check for a
    /// playing story: TellStory and ClickGround still ask the story themselves.
    /// </summary>
    public void OnClickScene(BaseGameObject? cur_down_obj, Vector2i cur_down_pos, bool show_nearby, bool ignore_story)
    {
        if (moduleOtherUser.Viewing)
        {
            ClickAsVisitor(cur_down_obj, cur_down_pos);
            return;
        }
        // Dropped before anything changes, so guides, errands and open views stay as they are
        // during a preview.
        if (cur_down_obj is BuildGameObject && moduleBuildingAppearance.isPreview) return;
        moduleTask.SetHasNeedFingerAni(false);
        moduleTask.ClearNeedFingerAni();
        // A tap on a map entry, a portal or a garden keeps the errands; others that get this far,
        // on the ground too, drop them.
        if (cur_down_obj is not (BuildMapEntryGameObject or BuildPortalGameObject or BuildGardenGameObject)) TaskDataManager.Instance.ForgetErrands();
        // CheckBuildingGuideArrow gives up while this is set, so clearing it allows a new site to
        // be chosen. It comes before the story check, so a tap that the story swallows frees it
        // too.
        moduleMap.buildData = null;
        EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        // While a story plays, a tap goes on only if the story waits for one. For
        // map_obj_trigger_id waiting starts at 0, for the other ids at 1.
        if ((!ignore_story && StoryDataManager.Instance.IsCurrentStoryPlaying() && !IsStoryWaiting()) || !GUIManager.Instance.IsInit)
            return;

        GUIManager.Instance.Hide(ClosedByTaps);
        // An inactive object only refreshes its time display: it is not selected, and nobody walks
        // there.
        if (cur_down_obj is { m_data: var data } && !data.IsActive())
        {
            cur_down_obj.RefreshActiveTimeHud();
            return;
        }
        if (cur_down_obj is not BuildBaseStaminaCostGameObject) GUIManager.Instance.HideLayout(LayoutType.BuildCostInfoView);
        Hud?.HideWorkerInfo();
        CheckClickSimpleModel(cur_down_obj);
        if (MapCameraController.instance.InputStatus == MapInputStatus.Normal) Click(cur_down_obj, cur_down_pos, show_nearby);
        else ClickWhileEditing(cur_down_obj, cur_down_pos);
    }

    /// <summary>Handles a tap that comes from somewhere else: a label above the object, a task, a guide.</summary>
    public void OnClickSceneObj(BaseGameObject? obj, bool show_nearby = true, bool ignore_story = false) =>
        OnClickScene(obj, Vector2i.zero, show_nearby, ignore_story);

    /// <summary>Handles a tap in somebody else's town: only some buildings open, all else says what it is.
    /// Either way the tap counts once in a series.</summary>
    void ClickAsVisitor(BaseGameObject? tapped, Vector2i cell)
    {
        // Ground counts as fog only inside the grid. A tap on clear ground fails every branch here
        // and does nothing.
        if (tapped is null ? !IsClear(cell) && IsPosInGrid(cell) : tapped.m_data.IsInFog()) ClickFog(cell);
        else if (tapped is ActorGameObject)
            tapped.Tell(UtilsFunc.I18n($"ui.visit.talk.{Luck.Dice().Next(1, 5)}"), $"visit{tapped.m_data.id}");
        else if (tapped is BuildGameObject { AnswersVisitors: true }) tapped.CheckClick();
        else if (tapped is not null && !InteractiveManager.OnSceneObjectClick(tapped))
            tapped.Tell(tapped.m_data.DisplayName, $"visit{tapped.m_data.id}");
    }

    void ClickWhileEditing(BaseGameObject? tapped, Vector2i cell)
    {
        var camera = MapCameraController.instance;
        // An object in fog is treated as ground, so while editing, a tap on it puts the held thing
        // at that cell instead of editing what is hidden.
        bool isGround = tapped is null || tapped.m_data.IsInFog();
        switch (camera.InputStatus)
        {
            case MapInputStatus.Editing when !isGround: tapped!.OnEdit(); break;
            // Must stand before the shared case below: while creating, a tap on an object is
            // ignored, and only a tap without one moves the new thing.
            case MapInputStatus.Creating when tapped is not null: break;
            case MapInputStatus.Editing or MapInputStatus.Creating or MapInputStatus.Bomb: camera.PutAt(cell); break;
            // A bed without a plant is a goal for the moved plant, like the ground. A bed that has
            // one, or another object, gets OnEdit in the next case.
            case MapInputStatus.MovingPlant when isGround || tapped is BuildPlantCultivationGameObject { hasPlant: false }:
                camera.MoveTempPlantToClickPos(cell);
                break;
            case MapInputStatus.MovingPlant:
                if (tapped is BuildPlantCultivationGameObject field) field.isFirst = false;
                tapped!.OnEdit();
                break;
        }
    }

    void Click(BaseGameObject? tapped, Vector2i cell, bool show_nearby)
    {
        var story = StoryDataManager.Instance;
        if (search_gameObject.OrNull() is { } search && search != tapped) search.IsSelectObj = false;
        // The bomb stays selected when it is tapped itself or while the story waits with a
        // mine_trigger_id of 1 or more. Where no bomb stands, only its price is taken off the HUD.
        if (story.mine_trigger_id < 1 && (!bomb_static_gameObject.Exists() || bomb_static_gameObject != tapped))
        {
            if (bomb_static_gameObject.OrNull() is { } bomb) bomb.IsSelectObj = false;
            else Hud?.SetBombCostInfo(null);
        }
        // The order matters. A tap that the story refuses leaves even the selection alone, and fog
        // comes before locks, so a hidden object doesn't tell what would unlock it. The fog gets
        // the object's own cell because the tapped one is zero when the tap came through
        // OnClickSceneObj.
        if (tapped is null) ClickGround(cell);
        else if (!TellStory(tapped.m_data)) return;
        else if (tapped.m_data.IsInFog()) ClickFog(tapped.m_data.logic_pos);
        else if (!ExplainLock(tapped.m_data) && ClickObject(tapped, show_nearby) && IsWay(tapped.m_data, cell)) SetMainActorMove(cell);
    }

    /// <summary>
    /// Cell (0, 0) stands for a tap without a place, as OnClickSceneObj sends it, so nobody walks
    /// then. Buildings may be walked on here, unlike in ClickGround, since the tapped object has
    /// already said that it is walkable.
    /// </summary>
    bool IsWay(BaseGameObjectData data, Vector2i cell) =>
        data.IsWalkable() && cell != Vector2i.zero && IsClear(cell) && IsWalkable(cell, building_walkable: true);

    void ClickGround(Vector2i cell)
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        // Fog outside the grid gets no words: it falls through, clears the selection and then
        // fails the walking test.
        if (!IsClear(cell) && IsPosInGrid(cell))
        {
            ClickFog(cell);
            return;
        }
        SelectResObject(null, show_nearby: true);
        if (IsClear(cell) && IsWalkable(cell, building_walkable: false)) SetMainActorMove(cell);
    }

    const int FOG_WORDS = 3;
    const float HINT = 8;
    int _fogTaps;

    /// <summary>Tells a player who taps the fog what holds it, each time in other words.</summary>
    void ClickFog(Vector2i cell)
    {
        SelectResObject(null, show_nearby: true);
        // The count runs on over all cells: taps 0, 1, 2 and 3 give wordings 1, 2, 3 and 1 again.
        int words = _fogTaps++ % FOG_WORDS + 1;
        // Only the home map has lamps to name. Elsewhere, or where no lamp is found for the cell,
        // the general words are used and no arrow shows.
        var lamp = moduleMap.IsAtHome ? FogManager.Instance.LampFor(cell) : null;
        string text = lamp is null
            ? UtilsFunc.I18n($"ui.fog.tap.{words}")
            : FogManager.LevelNeededText(lamp) ?? UtilsFunc.I18n($"ui.fog.home.{words}", lamp.DisplayName);
        moduleView.ShowStaticTips(text, "fog_tap");
        // An arrow at the edge of the screen shows where, a little longer than the words.
        if (lamp?.mBaseGameObject.OrNull() is { } live) GUIManager.Instance.HUDController?.SetOffScreenIndicator(live, HINT, type: 0);
    }

    /// <summary>
    /// Fog is kept in blocks of Fog.BLOCK cells a side, so the cells of one block are clear or dark
    /// together.
    /// </summary>
    static bool IsClear(Vector2i cell) => !FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK);

    /// <summary>Says what would unlock an object. Returns false if nothing locks it.</summary>
    bool ExplainLock(BaseGameObjectData data)
    {
        // The two lists test differently. The first locks until the player has reached the task,
        // the second until it is finished and no longer held. A task in progress therefore passes
        // the first list but locks through the second. Ids below 1 are skipped, a null list counts
        // as empty, and the first lock found is the one explained.
        var tasks = TaskDataManager.Instance;
        foreach (int id in data.check_lock_task_ids ?? [])
            if (id >= 1 && !tasks.IsFinishMainTask(id) && !tasks.IsHaveMainTask(id)) return Explain(() => CheckTaskChain(id));
        foreach (int id in data.check_close_task_ids ?? [])
            if (id >= 1 && (!tasks.IsFinishMainTask(id) || tasks.IsHaveMainTask(id))) return Explain(() => CheckTaskChain(id));
        // Either field locks by naming something; the bag is not asked here. An empty lock_desc
        // falls back to the general text.
        return (IsSet(data.target_item_ids) || IsSet(data.build_lock_item_ids)) && Explain(() =>
            Hud?.AddStaticTips(UtilsFunc.I18n(data.lock_desc == "" ? "Module.desc.10001" : data.lock_desc), "target_item_exist", "FFFFFF"));

        static bool IsSet(string ids) => ids is not ("" or "0");

        // Returns true so that each lock found can be returned straight as the answer of
        // ExplainLock. The selection goes first, so no price stays beside the explanation.
        bool Explain(Action how)
        {
            SelectResObject(null, show_nearby: true);
            how();
            return true;
        }
    }

    /// <summary>Handles a tap on an object. Returns false if that was all.</summary>
    bool ClickObject(BaseGameObject tapped, bool show_nearby)
    {
        var data = tapped.m_data;
        if (tapped is BuildGameObject building)
        {
            HideArrow();
            SelectResObject(null, show_nearby: true);
            return ClickBuilding(building);
        }
        if (data.type == OBJECT_TYPE.RESOURCE)
        {
            // Something that costs nothing and can't be mined only says its name. The earlier
            // selection survives, and false keeps the main actor from walking. During a story the
            // tap goes on to SelectResObject instead.
            if (!StoryDataManager.Instance.IsCurrentStoryPlaying()
                && moduleTpl.GetMapResourceTpl(data.resource_id) is { cost: 0, mineType: 0 } row)
            {
                tapped.setSpriteRenderColor();
                tapped.Tell(UtilsFunc.I18n(row.nameId), row.nameId);
                return false;
            }
            HideArrow();
            SoundManager.Instance.PlayEffect("choose");
            SelectResObject(tapped, show_nearby);
            Hud?.MakeRoomForResCDInfo(tapped);
            return true;
        }
        SelectResObject(null, show_nearby: true);
        bool hasWish = tapped is ActorGameObject { ClickHandler: not null }; // which comes before any task
        if (data is { type: OBJECT_TYPE.ACTOR, status: QMConfig.NPC_STATUS_MANUAL_TASK } && !hasWish) TaskManualView.Show(data);
        else tapped.CheckClick();
        HideArrow();
        return true;
    }

    static void HideArrow()
    {
        // The arrow stays while the order board is due to be pointed at, that is for a beginner at
        // home after a quiet minute.
        if (!moduleMap.CheckOrderBoardGuideArrow()) GuideArrow.Hide();
    }

    static bool ClickBuilding(BuildGameObject building)
    {
        var data = building.m_data;
        // An unfinished building is built first, before it can turn into another.
        if (data.IsFinished && moduleTpl.GetMapBuildingChangeTpl(data.resource_id) is { } change)
        {
            // What is still in the building's composing list blocks the change, whether or not the
            // player could pay for it.
            if (building.GetBuildType() == (int)BuildType.Compose
                && ComposeDataManager.Instance.GetComposeListByBuilding(data.id).Count > 0)
            {
                building.Tell(UtilsFunc.I18n("item.composite.move"), $"building{data.id}", building.GetHUDWorldPosition(false));
                return false;
            }
            // With too few items the building is handled like one that can't change: at a costNum
            // of 3, two in the bag lead on to the level check and three open the change view.
            if (moduleItem.GetItemCount(change.costItemId) >= change.costNum)
            {
                MapBuildingChangeView.Show(data);
                return false;
            }
        }
        if (building.IsLevelLimited())
        {
            SoundManager.Instance.PlayEffect("cant_use");
            building.TellLevelNeeded();
            return false;
        }
        // From here a status of 1 or more means unfinished. Such a building opens the building
        // view, unless a manual task comes first or it answers for itself.
        if (data.status == QMConfig.NPC_STATUS_MANUAL_TASK) TaskManualView.Show(data);
        else if (data.status < 1 || building.AnswersUnfinished) building.CheckClick();
        else if (building.build_config.GetStage1Cost(CurMapId).Length > 0) BuildBuildingsView.Show(data);
        else Log.Error($"建筑{data.resource_id}的建造消耗数据配置错误! 建筑status为{data.status}, 但没配消耗数据"); // unfinished, but without stageCost1

        // Reached only when no early return was taken: a tap that ended in the change view, the
        // composing notice or the level notice leaves the story waiting.
        var story = StoryDataManager.Instance;
        if (story.map_obj_crops_id == data.resource_id) Satisfy(() => story.map_obj_crops_id = -1);
        if (story.click_building_id == data.resource_id) Satisfy(() => story.click_building_id = -1);
        return true;
    }

    // ---- stories that wait for a tap

    static bool IsStoryWaiting() =>
        StoryDataManager.Instance is { map_obj_trigger_id: >= 0 } or { mine_trigger_id: >= 1 } or { map_chest_trigger_id: >= 1 }
            or { map_obj_crops_id: >= 1 } or { click_building_id: >= 1 };

    /// <summary>Tells the story about a tap that it waits for.
    /// Returns false if it waits for another one: then this tap counts for nothing.</summary>
    static bool TellStory(BaseGameObjectData data)
    {
        var story = StoryDataManager.Instance;
        if (!Fits(story.map_obj_trigger_id)) return false;
        // Forgotten before the other ids are compared, so this wait is over even if one of them
        // then refuses the tap. An id of 0 accepts any object and is not forgotten here.
        if (story.map_obj_trigger_id >= 1) Satisfy(() => story.map_obj_trigger_id = -1);
        if (!Fits(story.mine_trigger_id) || !Fits(story.map_chest_trigger_id) || !Fits(story.click_building_id)
                || !Fits(story.map_obj_crops_id))
            return false;
        // A story about crops also needs the bed in the right state: empty for planting, otherwise
        // with a crop that has no time left. Without a crop the remaining time is null, which is
        // not 0, so harvesting fails.
        if (story.map_obj_crops_id < 1) return true;
        var crop = CropsDataManager.Instance.GetCropsData(data.id);
        return story.is_crops_plant ? crop is null : crop?.GetRemainTime() == 0;

        // Below 1 nothing is demanded, so -1 lets every object pass, while 205 lets only objects
        // with resource_id 205 pass.
        bool Fits(int awaited) => awaited < 1 || awaited == data.resource_id;
    }

    /// <summary>
    /// The id is cleared first, so that CheckEndTrigger meets a story that no longer waits for this
    /// tap.
    /// </summary>
    static void Satisfy(Action forget)
    {
        forget();
        StoryDataManager.Instance.CheckEndTrigger(false);
    }

    // ---- what is to be cleared

    /// <summary>Selects what is to be cleared; the second time the work begins.</summary>
    /// <param name="begins">Whether the work may begin. If not it is only selected, the second time too.</param>
    public void SelectResObject(BaseGameObject? obj, bool show_nearby, bool begins = true)
    {
        // Done for the same object too; if it stays selected, it gets its blinking style back
        // below.
        selected_res.OrNull()?.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        if (obj is null || !IsToBeCleared(obj))
        {
            selected_res = null;
            Hud?.HideResCDInfo();
            Hud?.HideResCostInfo(false);
            return;
        }

        // Strictly later: with a cd_time of 500 the object still shows its waiting time at 500 and
        // its price from 501.
        bool isReady = moduleNet.sysTime > obj.m_data.cd_time;
        // An object with a map_guide_index of 1 or more begins at the first tap. One that isn't
        // ready never begins, and PointOut passes begins as false so that guiding spends nothing.
        if (begins && isReady && (obj == selected_res || obj.m_data.map_guide_index >= 1))
        {
            NoticeActorMine(obj.m_data);
            // The finished price goes before the next is asked for. The object of that next price
            // becomes the selection, so a single tap on it begins its work; if there is none,
            // nothing is selected.
            Hud?.RemoveCostHud(obj.m_data);
            selected_res = Hud?.ShowNextCostInfo()?.mBaseGameObject;
            selected_res?.SetRenderStyle(OBJ_RENDER_STYLE.FADE_IN_FADE_OUT);
            moduleMap.DispatchEvent(ModuleMap.EVENT_REFRESH_HUD_COST);
            return;
        }
        obj.SetRenderStyle(OBJ_RENDER_STYLE.FADE_IN_FADE_OUT);
        if (isReady) Hud?.SetResCostInfo(obj.m_data, show_nearby);
        else Hud?.SetResCDInfo(obj.m_data);
        selected_res = obj;
    }

    /// <summary>
    /// Refuses what is already a target for mining, so further taps can't order the same work
    /// twice. Without a main actor that question is skipped. A missing row counts as not clearable.
    /// </summary>
    bool IsToBeCleared(BaseGameObject obj) =>
        (CurPlayerGameobject is null || !IsTargetMining(obj.m_data)) && !obj.m_data.IsInFog()
        && moduleTpl.GetMapResourceTpl(obj.GetConfigID()) is { mineType: not 0 } && obj.GetObjectType() == OBJECT_TYPE.RESOURCE;

    public void OnShowResInfo(BaseGameObjectData data) => Hud?.SetResHoldInfo(data);

    /// <summary>Shows the tapped object in full on a map that is drawn plainly.</summary>
    public void CheckClickSimpleModel(BaseGameObject? obj)
    {
        // The object before returns to the map's own setting, unless it is tapped again. Null
        // restores it and leaves nothing shown in full.
        if (last_click_obj.OrNull() is { } before && before != obj) before.m_data.SetSimpleShow(is_simple_show_model);
        obj?.m_data.SetSimpleShow(false);
        last_click_obj = obj;
    }

    // ---- what a task keeps locked

    /// <summary>Shows the way to the task of the chain at which the player is now.</summary>
    public void CheckTaskChain(int taskId)
    {
        // Tries three ways: the last task of the chain that the player holds, then the place in
        // goPos of the chain's last task if it has at least three parts, then only that task's
        // text. An empty chain shows nothing.
        var chain = moduleTpl.GetTaskChainByTaskId($"{taskId}");
        if (chain.FindLast(static task => TaskDataManager.Instance.IsHaveMainTask(task.id.ToInt())) is { } current)
            ShowHint(UtilsFunc.I18n("ui.unavailable.2"), "button.goto", () => TaskView.Show(taskId, moduleTask.GetOwnerMapId(current.id)));
        else if (chain is [.., { goPos: [var map, var x, var y, ..] }])
            ShowHint(UtilsFunc.I18n("ui.unavailable.2"), "button.goto", () => TaskDataManager.Instance.GotoTargetPos(map, x, y));
        else if (chain is [.., var last])
            ShowHint(last.taskLockDesc == ""
                ? UtilsFunc.I18n("ui.unavailable.2")
                : UtilsFunc.I18n(last.taskLockDesc, last.condition.FirstOrDefault() ?? ""), CommonTexts.ALL_RIGHT, null);

        static void ShowHint(string text, string button, Action? go) =>
            ConfirmView.Show("", text, funcOK: go, oneBtn: true, btnOK: UtilsFunc.I18n(button));
    }
}
