using System.Collections;

namespace Town;

// From records to living objects, a camera over them and people between them. The loading screen stays until all of it stands.
public partial class MapManager
{
    public IEnumerator OnMapDataInitFinish()
    {
        isCreateObjs = true;
        FogManager.Instance.UpdateFogEdgeEffect(); // clouds come while the rest is loading
        Report(CurMapId, "地图数据初始化完成");
        yield return moduleMap.MapPreload([.. m_dict_scene_obj_datas.Values]);
        Report(CurMapId, "地图资源下载完成");
        Log.Info("~~~~~~~~ LoadMap: Load Map Asset Files");
        bool hasAirship = m_dict_scene_obj_datas.Values.Any(static data => data.resource_id == AirShipBuildingID);
        yield return CreateAll();
        MissingBundles.Want(ModuleMap.SOUND); // before the people in the fog
        Report(CurMapId, "地图场景内对象加载完成");
        UpdateAllRegisterObject();

        var start = StartCell();
        var eye = Logic2WorldPos(start);
        MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
        Log.Info("~~~~~~~~ LoadMap: Wait Scene Background Done");
        Report(CurMapId, "等待地图背景载入");
        bool hasGround = false, hasPeople = false;
        map_bg_com!.WhenBgLoaded(() => hasGround = true, 0.01f);
        yield return Wait.Until(() => hasGround);

        Log.Info("~~~~~~~~ LoadMap: UdpateCurrentMainActor");
        Report(CurMapId, "开始设置地图主角");
        current_main_actor_index = 0;
        UpdateCurrentMainActor(start, () => hasPeople = true);
        yield return Wait.Until(() => hasPeople);

        UpdateAllVisibleObject();
        UpdateAllUnitSortingOrder();
        FogManager.Instance.UpdateFogEdgeEffect();
        DoAfterInitFinish(hasAirship);
        Report(CurMapId, "地图载入完成");
        moduleMap.DispatchEvent(ModuleMap.EVENT_MAP_INIT_FINISH, moduleMap.curMapId);
    }

    /// <summary>
    /// Makes a live object for every record, some in each frame so that the loading screen goes on moving, and waits until no model is
    /// on its way any more.
    /// </summary>
    IEnumerator CreateAll()
    {
        const int IN_A_FRAME = 100;
        BaseGameObjectData[] all = [.. m_dict_scene_obj_datas.Values];
        int left = all.Length; // known before the first is made: some answer within the call
        for (int i = 0; i < all.Length; i++)
        {
            if (i % IN_A_FRAME == IN_A_FRAME - 1) yield return null;
            // Otherwise the server has taken it away meanwhile, or its live object is there already.
            if (GetGameObjectData(all[i].id) == all[i] && all[i].mBaseGameObject is null) CreateGameObject(all[i], Welcome);
            if (all[i].mBaseGameObject is { } live && !ComesLater(all[i])) live.WhenSettled(Count);
            else Count();
        }
        while (left > 0) yield return null;

        void Count()
        {
            if (--left <= 2) Log.Info($"total count left {left}");
        }

        // People are there even in the fog. Nobody waits for those who are still being packed.
        static bool ComesLater(BaseGameObjectData data) =>
            data.type == OBJECT_TYPE.ACTOR && data.GetFogGridType() == FogGridType.Full && MissingBundles.IsLate(data.GetResName());

        static void Welcome(BaseGameObject live)
        {
            live.SetLogicPosition(live.m_data.logic_pos);
            live.SetStyle(live.m_data.style);
            (live as LivestockBuildGameObject)?.ForceMoveAI();
        }
    }

    /// <summary>Where the player stood last, or else where the map begins.</summary>
    Vector2i StartCell()
    {
        if (moduleOtherUser is { Viewing: true, viewMapId: var visited })
            return visited == moduleTpl.GetHomeMapId()
                    && Settings.PosWhenViewOtherHome is [var x, var y, ..] ? new(x, y)
                : moduleTpl.GetMapTpl(visited) is { } place ? new(place.posX, place.posY)
                : Vector2i.zero;
        var row = moduleTpl.GetMapTpl(CurMapId);
        if (row is { type: QMConfig.MAP_TYPE_EVENT } && !StoryDataManager.Instance.IsAnyMapStoryTriggered(row.id)) ForgetCell();
        return new(Preferences.GetInt(CellKey("X"), row?.posX ?? 0), Preferences.GetInt(CellKey("Y"), row?.posY ?? 0));
    }

    static string CellKey(string axis) => $"NPC_POS_{axis}_{moduleUser.userId}_{CurMapId}";

    /// <summary>Lets the next visit to this map begin where the map does.</summary>
    public static void ForgetCell()
    {
        Preferences.Delete(CellKey("X"));
        Preferences.Delete(CellKey("Y"));
    }

    public static void RememberCell(Vector2i cell)
    {
        Preferences.Set(CellKey("X"), cell.x);
        Preferences.Set(CellKey("Y"), cell.y);
    }
}
