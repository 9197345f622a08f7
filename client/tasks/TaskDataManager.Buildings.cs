/*
 * Turns a go-to command into a camera move, a window or a hint in the menu. GotoBuilding looks for
 * the building on this map, in the open or under fog, and MoveTo pans there and sets an arrow. If
 * nothing is found, ContinueGotoBuilding leaves the target in moduleTask's finger fields and posts
 * an event for the menu.
 */
namespace Town;

// The way to a building: to one that stands here, else into the shop that sells it.
public partial class TaskDataManager
{
    /// <summary>Carries out a command of a go-to row; the ways of unbuilt features lead nowhere yet.</summary>
    public void GotoWithLogicParams(string goLogic, int[] itemNums, bool goInFog, bool goFogFirst, bool goMultiTargets, string goMapId, int composeId, int subTaskId, int[] wayPoints, int[] wayPointStartIndexes)
    {
        switch (goLogic)
        {
            case "goMap": GotoMapID(goMapId.ToInt()); break;
            case "goBuilding" when itemNums is [var building, ..]: GotoBuilding(building, goInFog, goFogFirst, composeId); break;
            case "goShop" when itemNums is [var building, ..]: MarketView.Show(building); break;
            case "goResourceOfItem" when itemNums is [var item, ..]: GotoResourceByOutput(item, goInFog, goFogFirst, goMultiTargets); break;
            // Catches these words when itemNums is empty, so they do nothing instead of reaching
            // the default's tip.
            case "goBuilding" or "goShop" or "goResourceOfItem": break;
            default: TellToExplore(); break;
        }
    }

    /// <param name="compose_id">What is to be made there.</param>
    public bool GotoBuilding(int building_id, bool goto_in_fog, bool go_fog_first, int compose_id = 0, bool noTips = false, ZoomType zoomType = ZoomType.Stay)
    {
        var map = MapManager.Instance;
        // Fog comes first only if both flags are set; otherwise it is tried after the open map.
        if (goto_in_fog && go_fog_first && MoveTo(map.GetObjectDataByResourceID(building_id, true, true), isSeen: false, zoomType)) return true;
        if (map.GetObjectDataByResourceID(building_id, false, false) is { } seen && MoveTo(seen, isSeen: true, zoomType))
        {
            // Kept per object, as a position in the building's list: with items 11, 12, 13 and
            // compose_id 12 it stores 1. Targets under fog get no entry.
            if (compose_id != 0 && MapBuildingConfig.GetRow(building_id) is { } row) ComposeDataManager.Instance.compose_index_cache[seen.id] = Array.IndexOf(row.compose_item_id, compose_id);
            return true;
        }
        return goto_in_fog && MoveTo(map.GetObjectDataByResourceID(building_id, true, false), isSeen: false, zoomType) || ContinueGotoBuilding(building_id, compose_id, noTips);
    }

    static bool MoveTo(BaseGameObjectData? data, bool isSeen, ZoomType zoomType)
    {
        // False for missing data or a missing live object, which lets the caller try its next
        // choice.
        if (data?.mBaseGameObject.OrNull() is not { } live) return false;
        ZOZire.moduleTask.fingerAniBuildingId = 0;
        MapCameraController.instance.TweenCameraPos(live.GetBaseWorldPos(), () =>
        {
            // The camera takes time to arrive, and the object may be gone by then.
            if (!live.Exists()) return;
            if (isSeen) GuideArrow.Show(live, needOffset: false, needMove: false, needHide: true);
            else UIItemAnimationManager.Instance.PlayPurpleGuideArrow([live]);
        }, zoomType);
        return true;
    }

    /// <summary>None stands here: the menu points at the shop, and first at the way home where that is needed.</summary>
    static bool ContinueGotoBuilding(int building_id, int itemId, bool noTips)
    {
        // False only if neither market nor home knows the building; true means that a hint was
        // set, not that the building stands here.
        if (!ZOZire.moduleTpl.GetMapBuildingInMarket(building_id) && !ZOZire.moduleTpl.GetMapBuildingInHome(building_id))
        {
            if (!noTips) TellToExplore();
            return false;
        }
        var task = ZOZire.moduleTask;
        if (!ZOZire.moduleMap.IsHomeMap())
        {
            task.fingerAniItemId = itemId;
            task.SetHasNeedFingerAni(true);
        }
        task.fingerAniBuildingId = building_id;
        // Posted last, so that listeners find the fields already set.
        EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        return true;
    }
}
