namespace Town;

// The way to a building: to one that stands here, else to the shop that sells it.
public partial class TaskDataManager
{
    public bool GotoBuildings(int[] building_ids, bool goto_in_fog, bool go_fog_first, int compose_id) =>
        GotoBuildings([.. building_ids], goto_in_fog, go_fog_first, compose_id, noTips: false);

    /// <summary>Leads to the first of several kinds of buildings that stands here, or else to the shop if it sells one.</summary>
    /// <param name="output_id">What is to be made there.</param>
    public bool GotoBuildings(List<int> building_ids, bool goto_in_fog, bool go_fog_first, int output_id, bool noTips) =>
        PresentFirst(building_ids, goto_in_fog && go_fog_first)
            .Any(id => GotoBuilding(id, goto_in_fog, go_fog_first, output_id, noTips: true)) || (!noTips && Nowhere());

    public bool GotoUnfinishBuildings(List<int> building_ids, bool goto_in_fog, bool go_fog_first) =>
        PresentFirst(building_ids, goto_in_fog && go_fog_first).Any(id => GotoUnfinishBuilding(id, goto_in_fog, go_fog_first, noTips: true))
        || Nowhere();

    static int[] PresentFirst(List<int> ids, bool inFog) =>
        [.. ids.OrderBy(id => MapManager.Instance.GetObjectDataByResourceID(id, inFog, inFog) is null)];

    static bool Nowhere()
    {
        TellToExplore();
        return false;
    }

    /// <param name="compose_id">What is to be made there: its window opens at that.</param>
    public bool GotoBuilding(int building_id, bool goto_in_fog, bool go_fog_first, int compose_id = 0, bool noTips = false,
        ZoomType zoomType = ZoomType.Stay)
    {
        var kind = new Target(pass => MapManager.Instance.GetObjectDataByResourceID(building_id, pass.InFog, pass.OnlyFog),
            Awaited: AwaitedObject, Zoom: zoomType);
        if (Seek(kind, goto_in_fog, go_fog_first) is not { } found) return ContinueGotoBuilding(building_id, compose_id, noTips);
        if (compose_id != 0 && !found.IsInFog() && !IsTooEarly() && MapBuildingConfig.GetRow(building_id) is { } row
                && moduleTpl.GetMapBuildingTpl(building_id) is not { logic: QMConfig.LOGIC_TYPE_EXCHANGE_BOARD })
        {
            ComposeDataManager.Instance.compose_index_cache[found.id] = Array.IndexOf(row.compose_item_id, compose_id);
            ComposeDataManager.Instance.wanted_items[found.id] = compose_id;
        }
        return true;

        // Once a ruin has become a workshop, nobody looks for a good any more that can't be made yet.
        bool IsTooEarly() => !found.IsFinished && moduleUser.GetLevel() < new BagItemData(compose_id).unlock;
    }

    public bool GotoUnfinishBuilding(int building_id, bool goto_in_fog, bool go_fog_first, bool noTips)
    {
        var map = MapManager.Instance;
        var kind = new Target(pass => pass.OnlyFog
            ? map.GetObjectDataByResourceID(building_id, find_in_fog: true, find_fog_first: true)
            : map.GetUnfinishBuildObjDataByBuildingID(building_id, pass.InFog, find_fog_first: false));
        return Seek(kind, goto_in_fog, go_fog_first) is not null || ContinueGotoBuilding(building_id, 0, noTips);
    }

    /// <summary>Points at the shop that sells a building that doesn't stand here; on another map, first at the way home.</summary>
    static bool ContinueGotoBuilding(int building_id, int itemId, bool noTips)
    {
        bool isHome = moduleMap.IsHomeMap();
        string? whole = moduleTpl.GetMapBuildingPartitionTpl(building_id)?.buildingId;
        bool isOwn = IsSold(building_id) || (!isHome && moduleTpl.GetMapBuildingInHome(building_id));
        if (!isOwn && (whole is null || !moduleTpl.GetMapBuildingInMarket(whole))) return !noTips && Nowhere();
        if (!isHome)
        {
            moduleTask.fingerAniItemId = itemId;
            if (moduleMap.IsNearDreams()) // no menu there has a button at which a finger could point
            {
                moduleView.ShowStaticTipsWithId("only.place.farm", "only.place.farm");
                moduleTask.SetHasNeedChapterAni(true); // at home, it points at the goal
            }
            else moduleTask.SetHasNeedFingerAni(true);
        }
        int wanted = isOwn || !isHome ? building_id : whole.ToInt();
        PointAtShop(wanted);
        if (isHome && !StoryDataManager.Instance.IsTold(Settings.ShopOpen)) ShowLevelTip(wanted);
        return true;
    }

    /// <summary>Says when the player can have a building. The finger only appears once the menu has a shop.</summary>
    static void ShowLevelTip(int building)
    {
        if (MapBuildingConfig.GetRow(building) is { unlock: [var level, ..] } row && level > moduleUser.GetLevel())
            moduleView.ShowStaticTips(UtilsFunc.I18n("tips.levellimited.how", level, UtilsFunc.I18n(row.name)));
        else TellToExplore();
    }

    /// <summary>Points a finger in the menu at what is to be bought, here or at home; 0 takes it away.</summary>
    static void PointAtShop(int building)
    {
        if (building == 0)
        {
            if (moduleTask.fingerAniBuildingId == 0 && !moduleTask.isNeedFingerAni) return;
            moduleTask.SetHasNeedFingerAni(false);
        }
        moduleTask.fingerAniBuildingId = building;
        EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
    }

    /// <summary>Whether a building is sold. Many of the town's aren't, as they stand there from the beginning.</summary>
    static bool IsSold(int building) =>
        moduleTpl.GetMapBuildingInMarket(building)
        || moduleTpl.GetMapBuildingTpl(building) is { forHome: QMConfig.BUILD_FORHOME_HOME, price.Length: > 0 };

    /// <summary>Leads to one certain object.</summary>
    /// <param name="map_id">Empty for the current map.</param>
    public void GotoBuildByItemId(int item_id, string map_id)
    {
        if (map_id != "" && map_id != moduleMap.curMapId)
        {
            moduleTask.fingerAniBuildingItemId = item_id;
            GotoMapID(map_id.ToInt());
            return;
        }
        var one = MapManager.Instance.GetGameObjectData(item_id);
        Seek(new(_ => one, Awaited: AwaitedObject, Arrived: ForgetObject), inFog: true);
    }

    static void ForgetObject() => moduleTask.fingerAniBuildingItemId = 0;

    public bool GotoRiftEntry() => GotoBuilding(moduleRift.entryTplId.ToInt(), goto_in_fog: false, go_fog_first: false);
}
