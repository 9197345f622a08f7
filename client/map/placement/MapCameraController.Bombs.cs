/*
 * Takes a bomb from the choice of its place to the blast. The PreCreate methods check the input
 * state and the stock, then PlaceBomb begins the placing if the bomb would reach anything.
 * LightFuse takes the item from the bag and starts a timer; Explode then requests the blast, or
 * gives the item back if the map or the bomb has gone. Map.isBombing stays true from the lighting
 * until the request ends or the item is returned.
 */
namespace Town;

// The three kinds of bombs on their way to the map, and their fuse.
public partial class MapCameraController
{
    const float FUSE = 3;

    static int GuildMineBomb => Settings.GuildMineBombBuildId;

    public void PreCreateBomb(Vector3 pos)
    {
        if (InputStatus != MapInputStatus.Normal) return;
        if (BagDataManager.Instance.GetBombCount() < 1) GemChargeView.Show(GemChargeView.GemCostType.bomb);
        else
            PlaceBomb(BagDataManager.BOMB_BUILD_ID, moduleTpl.GetBombTpl(Settings.NormalBombId)?.power, pos);
    }

    /// <summary>
    /// Unlike the other two kinds, a missing row or an empty stock ends this without a word to the
    /// player.
    /// </summary>
    public void PreCreateMiniBomb(Vector3 pos)
    {
        if (InputStatus == MapInputStatus.Normal && moduleTpl.GetMiniBombTpl(moduleMap.curMapId) is { } row
                && moduleItem.GetItemCount(row.costId) >= 1)
            PlaceBomb(row.buildingId.ToInt(), row.power, pos);
    }

    public void PreCreateGuildMineBomb(Vector3 pos)
    {
        if (InputStatus != MapInputStatus.Normal) return;
        if (BagDataManager.Instance.GetGuildMineBombCount() < 1) moduleView.ShowStaticTipsWithId("ui.guildmine.bomb.empty");
        else PlaceBomb(GuildMineBomb, moduleTpl.GetBombTpl(Settings.GuildMineBombTplId)?.power, pos);
    }

    /// <summary>
    /// A power of null counts as 0. The check uses the cell under the screen position, before any
    /// building is created.
    /// </summary>
    void PlaceBomb(int building, int? power, Vector3 pos)
    {
        if (Map.GetBombIds(MapManager.GetLogicPosByScreenPos(pos), power ?? 0).Count == 0) BombBase.SayNothingToBomb();
        else PreCreatBuilding(building, pos);
    }

    /// <summary>The item that a bomb came from. The guild mine has bombs of its own.</summary>
    static int ItemOf(BaseGameObjectData bomb) =>
        bomb.resource_id == GuildMineBomb ? Settings.GuildMineBombItemId.ToInt()
        : moduleTpl.GetMapBuildingTpl(bomb.resource_id) is { logic: QMConfig.LOGIC_TYPE_MINIBOMB } ? moduleMap.GetMiniBombItemId()
        : Settings.BombItemId.ToInt();

    /// <summary>
    /// Has an effect only on models with an ObjGuildMineBombNode; other bombs, or one whose object
    /// has gone, are passed over.
    /// </summary>
    static void Burn(BaseGameObjectData bomb, bool isLit) =>
        bomb.mBaseGameObject.OrNull()?.Node.GetBelow<ObjGuildMineBombNode>()?.SetFire(isLit);

    void LightFuse(BaseGameObject bomb)
    {
        // Data, map and aimed result are taken now, because Explode runs FUSE seconds later, when
        // the player may be on another map.
        var data = bomb.m_data;
        int mapId = MapManager.CurMapId;
        var aimed = (bomb as BombBase)?.bombResult;
        // The bag is lowered before any request is made; Explode adds the 1 back if the bomb
        // doesn't go off.
        BagDataManager.Instance.UpdateBagCache(ItemOf(data), -1);
        Burn(data, isLit: true);
        CurEditingObj = null;
        Map.UpdateAllUnitSortingOrder();
        // Explode looks the bomb up by its id, so its data has to stay on the map until the fuse
        // has burnt down.
        Map.DeleteMapGameObject(data.id, now: false, isBomb: true);
        InputStatus = MapInputStatus.Normal;
        csConsoleLayout.Instance?.HideConsole();
        ClearingMenu.BombTick();
        Map.isBombing = true;
        AnimalDataManager.Instance.SetAIStop(false);
        TimerManager.Instance.DelayCallFunc(_ => Explode(data, mapId, aimed), FUSE);
    }

    /// <summary>A bomb whose map has gone doesn't go off.</summary>
    static void Explode(BaseGameObjectData bomb, int mapId, Blast? aimed)
    {
        Burn(bomb, isLit: false);
        // The data found must be this very bomb; another object under the same id doesn't count.
        // Otherwise mapId becomes 0, which marks the blast as called off.
        if (mapId == MapManager.CurMapId && Map.GetGameObjectData(bomb.id) == bomb)
        {
            Map.UnRegisterObject(bomb); // what still flies about no longer takes up its cells
            Map.RemoveGameObject(bomb.id);
        }
        else mapId = 0;
        string? logic = moduleTpl.GetMapBuildingTpl(bomb.resource_id)?.logic;
        bool isMini = logic == QMConfig.LOGIC_TYPE_MINIBOMB;
        // A mini bomb goes by its map, so on map 12 the id is 12; the other bombs take theirs from
        // the settings. Any other logic gives 0.
        int id = logic switch
        {
            QMConfig.LOGIC_TYPE_MINIBOMB => mapId,
            QMConfig.LOGIC_TYPE_BOMB => (bomb.resource_id == GuildMineBomb ? Settings.GuildMineBombTplId : Settings.NormalBombId).ToInt(),
            _ => 0
        };
        // GoOff doesn't run in this case, so the flag has to be cleared here as well.
        if (mapId == 0 || id == 0)
        {
            BagDataManager.Instance.UpdateBagCache(ItemOf(bomb), 1);
            Map.isBombing = false;
        }
        else GoOff().Forget();

        async Task GoOff()
        {
            // The flag falls even if the request throws; otherwise the map would count as being
            // bombed for good.
            try { await Map.RequestBomb(id, bomb.logic_pos, 0, 0, null, is_ad: false, isMini, aimed); }
            finally { Map.isBombing = false; }
        }
    }
}
