namespace Town;

// Why the player came to this map: somebody pointed at something here before the switch.
public partial class MapManager
{
    /// <summary>Follows the task guides that lead to this map. One that moves up into the place of one just followed is left out.</summary>
    void FollowTaskGuide()
    {
        var tasks = TaskDataManager.Instance;
        var guides = tasks.task_guide_list;
        for (int i = 0; i < guides.Count; i++)
        {
            var guide = guides[i];
            if (guide.target_map_id != CurMapId || (guide.compose_id <= 0 && guide.building_id <= 0)) continue;
            guides.RemoveAt(i);
            if (guide.compose_id > 0)
                tasks.GotoResourceByOutput(guide.compose_id, goto_in_fog: true, go_fog_first: false, goMultiTargets: true);
            else if (!tasks.GotoUnfinishBuilding(guide.building_id, goto_in_fog: true, go_fog_first: false, noTips: true))
                tasks.GotoBuilding(guide.building_id, goto_in_fog: true, go_fog_first: false);
        }
        guides.Clear();
    }

    /// <summary>Points at what the player came for, once the map can be seen. The gift of the day may lie over it:
    /// a finger behind that would be gone with the first tap.</summary>
    async Task GoWhenSeen()
    {
        const float REST = 1;
        int load = _load;
        var site = moduleMap.buildData;
        if (GUIManager.Instance.IsMapCovered) await GUIManager.Instance.WhenFree(static () => { }, REST);
        if (!IsOver(load)) GoWherePointed(site); // else it is for the next load, or there may be somebody else's town by now
    }

    /// <param name="site">The building site for which the player came. A gift may have made another one possible since.</param>
    void GoWherePointed(RespCommon.BuildData? site)
    {
        var tasks = TaskDataManager.Instance;
        FollowTaskGuide();
        tasks.GoOn();
        if (moduleTask.tplGoLogic is { } go && go.goMapId == $"{CurMapId}") // the player may have to pass through another map first
        {
            tasks.GotoWithLogicParams(go.goLogic, go.itemNums, go.goInFog != 0, go.goFogFirst != 0, go.goMultiTargets != 0, go.goMapId, 0,
                -1, go.wayPoints, go.wayPointStartIndexes);
            moduleTask.tplGoLogic = null;
        }

        if (moduleTask.isNeedChapterAni && moduleTpl.GetMapTpl(CurMapId) is { type: QMConfig.MAP_TYPE_HOME })
        {
            if (moduleTask.fingerAniItemId > 0)
                tasks.GotoResourceByOutput(moduleTask.fingerAniItemId, goto_in_fog: true, go_fog_first: false, goMultiTargets: true);
            else if (moduleTask.fingerAniItemId == 0 && moduleTask.fingerAniBuildingId > 0)
                tasks.GotoBuilding(moduleTask.fingerAniBuildingId, goto_in_fog: true, go_fog_first: false);
            else if (site?.mapId == $"{CurMapId}" && site == moduleMap.buildData) GoToSite(site);
            moduleTask.SetHasNeedChapterAni(false);
        }
        else if (moduleTask.fingerAniMapId >= 1)
        {
            if (moduleTask.fingerAniItemId < 1) tasks.GotoSubMapEntry(moduleTask.fingerAniMapId);
            else
                tasks.GotoResource([moduleTask.fingerAniItemId], goto_in_fog: true, go_fog_first: false, goMultiTargets: true,
                    sub_task_id: -1, isShowTip: false);
            moduleTask.fingerAniItemId = 0;
            moduleTask.fingerAniMapId = 0;
        }
        else if (moduleMap.buildData is { } building && building == site)
        {
            moduleTask.SetHasNeedChapterAni(false);
            GoToSite(building);
        }
        else if (moduleTask.fingerAniBuildingItemId >= 1) tasks.GotoBuildByItemId(moduleTask.fingerAniBuildingItemId, "");
        else if (moduleTask.fingerAniPos != Vector2i.zero)
        {
            tasks.GotoTargetPos(CurMapId, moduleTask.fingerAniPos.x, moduleTask.fingerAniPos.y);
            moduleTask.fingerAniPos = Vector2i.zero;
        }
        else if (moduleUnionBuild.GetRewardableBuildGid() is >= 1 and var gift) tasks.GotoBuildByItemId(gift, "");

        void GoToSite(RespCommon.BuildData found)
        {
            tasks.GotoBuildByItemId(found.itemId.ToInt(), "");
            moduleMap.buildData = null;
        }
    }

    // ---- the balloon that comes by from time to time

    bool IsAirshipDue()
    {
        int due = PlayerDataManager.Instance.NextAirShipTime;
        string scene = $"{GetSceneID()}";
        return due > 0 && Now >= due && scene != moduleTpl.GetHomeMapId()
            && scene != moduleTpl.GetGardenMapId() && !moduleMap.IsNearDreams();
    }

    /// <summary>Invites the balloon to a place near the player where there is room for it, and something to hit.</summary>
    void InviteAirship()
    {
        PlayerDataManager.Instance.NextAirShipTime = 0;
        int place = GetCanPutPosition(CurPlayerGameobject?.GetLogicPosition() ?? Vector2i.zero, start_radius: 4, size: new(4, 4),
            offset: Vector2i.one);
        if (place < 0) Log.Info("没有找到飞艇的可放置位置");
        else if (Settings.AirshipBombIdList is not [var bomb, ..]
                || moduleTpl.GetBombTpl(bomb) is not { } row || GetBombIds(Index2Pos(place), row.power).Count == 0)
            Log.Info("<color=red>没有可炸的地方了</color>");
        else moduleMap.MapAirShipInit(place).Forget();
    }
}
