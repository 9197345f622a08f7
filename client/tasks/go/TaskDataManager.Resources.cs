namespace Town;

// The way to what the player needs: to things that yield it, to chests, people and places.
public partial class TaskDataManager
{
    static MapManager Map => MapManager.Instance;

    /// <summary>Leads to things of these kinds. An earlier kind comes first, even if others are nearer.</summary>
    /// <param name="sub_task_id">The goal with which they must be marked; -1 for any.</param>
    /// <param name="isShowTip">Whether the caller itself tells the player when there are none.</param>
    public bool GotoResource(int[] resource_ids, bool goto_in_fog, bool go_fog_first, bool goMultiTargets, int sub_task_id, bool isShowTip)
    {
        var kinds = new Target(
            pass => FirstLive(resource_ids, id => Map.GetObjectDataByResourceID(id, pass.InFog, pass.OnlyFog, sub_task_id, pass.IsReady)),
            pass => FirstKind(resource_ids, pass,
                ids => Map.GetObjectDataListByResourceIDs(ids, pass.InFog, pass.OnlyFog, out _, sub_task_id, pass.IsReady)),
            AwaitedObject);
        return Seek(kinds, goto_in_fog, go_fog_first, goMultiTargets) is not null || (!isShowTip && Nowhere());
    }

    static BaseGameObjectData? FirstLive(int[] ids, Func<int, BaseGameObjectData?> find) =>
        ids.Select(find).FirstOrDefault(static data => data?.mBaseGameObject.Exists() == true);

    /// <summary>Finds things of the first kind of which some can be reached; of all kinds if all are to be pointed out.</summary>
    static List<BaseGameObjectData> FirstKind(int[] ids, Pass pass, Func<int[], List<BaseGameObjectData>> find) =>
        pass.All ? find(ids) : ids.Select(id => find([id])).FirstOrDefault(static found => InReach(found).Count > 0) ?? [];

    /// <summary>Leads to a source of an item: a building that makes it or could make it, a thing that yields it, or an offer.
    /// If it could only be swapped for, things in sight that yield it come before that.</summary>
    public bool GotoResourceByOutput(int output_id, bool goto_in_fog, bool go_fog_first, bool goMultiTargets)
    {
        string item = $"{output_id}";
        var sources = new Target(
            pass => Map.GetObjectDataByOutputItem(item, pass.InFog, pass.OnlyFog, pass.IsReady),
            pass => Map.GetObjectDataListByOutputItem(item, pass.InFog, pass.OnlyFog, out _, pass.IsReady || pass.OnlyFog), AwaitedObject);
        if (IsOnlySwapped(output_id) && Seek(sources, inFog: false) is not null) return true;
        return GotoBuildings(GetBuildingIDByOutput(output_id, isBuilded: true), goto_in_fog, go_fog_first, output_id, noTips: true)
            || GotoBuildings(GetBuildingIDByOutput(output_id, isBuilded: false), goto_in_fog, go_fog_first, output_id, noTips: true)
            || Seek(sources, goto_in_fog, go_fog_first, goMultiTargets) is not null
            || GotoLevelPayment(output_id, showView: true)
            || Nowhere();
    }

    /// <summary>Leads to things that count for a kind of order. If there are none here, asks the server where there are some.</summary>
    public async Task GotoResourceByOrderType(int orderType, bool goInFog, bool goFogFirst, bool goMultiTargets)
    {
        int[] kinds = [.. moduleTpl.Sorted<TplMapResource>().Where(row => row.orderType == orderType).Select(static row => row.id.ToInt())];
        if (kinds.Length == 0) TellToExplore();
        if (kinds.Length == 0 || GotoResource(kinds, goInFog, goFogFirst, goMultiTargets, -1, isShowTip: true)) return;
        if (await moduleMarathon.SendGotoResources(orderType) is not { } found) return;
        if (found.mapId != "")
        {
            moduleTask.fingerAniMapId = found.mapId.ToInt();
            moduleTask.fingerAniItemId = found.resourceId.ToInt();
            GotoMapID(found.mapId.ToInt());
        }
        else if (!moduleRift.IsRiftMap(MapManager.CurMapId) && moduleRift.FindResByOrderType(orderType, found)) GotoRiftEntry();
        else GotoBuilding(Settings.RiftBuildingId.ToInt(), goInFog, goFogFirst, found.resourceId.ToInt());
    }

    /// <param name="is_goBomb">Whether to point at the menu's bomb button if there is no such chest.</param>
    public void GotoChest(int[] chest_ids, bool goto_in_fog, bool go_fog_first, bool goMultiTargets, bool is_goBomb)
    {
        var kinds = new Target(
            pass => FirstLive(chest_ids, id => Map.GetChestObjDataByChestID(id, pass.InFog, pass.OnlyFog)),
            pass => FirstKind(chest_ids, pass,
                ids => [.. ids.SelectMany(id => Map.GetChestObjDataListByChestID(id, pass.InFog, pass.OnlyFog, out _))]),
            AwaitedChest);
        if (Seek(kinds, goto_in_fog, go_fog_first, goMultiTargets) is not null) return;
        if (is_goBomb) GUIManager.Instance.ShowLayout(LayoutType.MainMenuView, static menu => PointAtBombs(menu as MainMenuView));
        else TellToExplore();
    }

    static void PointAtBombs(MainMenuView? menu)
    {
        if (menu?.btn_bomb is not { Active: true } button) TellToExplore();
        else TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (button.Exists())
                GuideArrow.Show(GUIManager.Instance.ugui_cache_root!.ToLocal(button.Position), autoHide: false, needOffset: true);
        }, MENU_SLIDES);
    }

    const float MENU_SLIDES = 0.3f;

    public void GotoNPC(int npc_id, bool goto_in_fog)
    {
        if (Seek(new(pass => Map.GetActorObjDataByNpcID(npc_id, pass.InFog), Awaited: AwaitedObject), goto_in_fog) is null) TellToExplore();
    }

    /// <summary>Leads to somebody who waits for something to be handed in.</summary>
    public bool GotoSubmitNPC(int actorId, bool goto_in_fog) =>
        Seek(new(pass => Map.GetSubmitNPCObjDataByBuildingID(actorId, pass.InFog), Awaited: AwaitedObject), goto_in_fog) is not null
        || Nowhere();

    /// <summary>Leads to objects by their ids on this map.</summary>
    public void GoUniqueId(int[] uniqueIds, bool goInFog, bool goFogFirst, bool goMultiTargets)
    {
        BaseGameObjectData[] all = [.. uniqueIds.Select(static id => Map.GetGameObjectData(id)).OfType<BaseGameObjectData>()];
        var objects = new Target(pass => NearestOf([.. all.Where(Fits(pass))]), pass => all.Any(Fits(pass)) ? [.. all] : [],
            AwaitedObject, ForgetObject);
        if (Seek(objects, goInFog, goFogFirst, goMultiTargets) is null) TellToExplore();

        static Func<BaseGameObjectData, bool> Fits(Pass pass) => data => data.IsInFog() ? pass.InFog : !pass.OnlyFog;
    }

    // ---- to places

    /// <summary>Leads to the first of some cells that lies under fog, else to the last.</summary>
    /// <param name="posParams">x, y, x, y, and so on.</param>
    public void GotoPosInFog(int[] posParams)
    {
        Vector2i[] cells = CellsOf(posParams);
        if (cells.Length > 0) GoToCell(Array.FindIndex(cells, IsUnderFog) is >= 0 and var first ? cells[first] : cells[^1]);
    }

    public void GotoTargetPos(int mapId, int x, int y)
    {
        if (mapId == MapManager.CurMapId)
        {
            GoToCell(new(x, y));
            return;
        }
        moduleTask.fingerAniPos = new(x, y);
        GotoMapID(mapId);
    }

    static Vector2i[] CellsOf(int[] numbers) =>
        [.. numbers.Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => new Vector2i(pair[0], pair[1]))];

    static bool IsUnderFog(Vector2i cell) => FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK);

    static void GoToCell(Vector2i cell)
    {
        var place = new Vector3(MapManager.Logic2WorldPos(cell), 0);
        MapCameraController.instance.TweenCameraPos(place, () =>
        {
            if (IsUnderFog(cell)) UIItemAnimationManager.Instance.PlayPurpleGuideArrow([place]);
            else GuideArrow.ShowWorldPos(place, autoHide: true, needOffset: true);
        }, ZoomType.Stay);
    }

    /// <summary>Whether an offer for the player's level holds an item.</summary>
    /// <param name="showView">Whether to open the shop at that offer.</param>
    public bool GotoLevelPayment(int itemId, bool showView)
    {
        if (PlayerDataManager.Instance.Player is not { } player) return false;
        if (moduleTpl.GetLevelPayGiftListByLevel(player.Level).Find(gift => gift.rewardIds.Contains($"{itemId}")) is not { } offer)
            return false;
        if (showView) PaymentView.Show(offer.type);
        return true;
    }
}
