using System.Collections;

namespace Town;

/// <summary>A bomb that lies on the map from the start. The first tap shows what it would hit, the second one lights it.</summary>
[ForBuildings(BuildType.BigBomb, BuildType.FreeBigBomb)]
public class BuildBombStaticGameObject : BombBase
{
    bool is_select_obj, is_bombing;

    /// <summary>Whether the player has selected it: what it would hit and its price are then shown.</summary>
    public bool IsSelectObj
    {
        get => is_select_obj;
        set
        {
            is_select_obj = value;
            MapManager.Instance.bomb_static_gameObject = value ? this : null;
            GUIManager.Instance.HUDController?.SetBombCostInfo(value ? m_data : null);
            if (value) UpdateBlockGridRender();
            else bombResult.Clear();
        }
    }

    /// <summary>Returns the table row of the bomb that an object of the map is.</summary>
    public static TplBomb? BombOf(int resource_id) => moduleTpl.GetBombTpl(
        BombRules.RowOf(moduleTpl.GetMapBuildingTpl(resource_id), moduleTpl.GetMapBuildingParamTpl(resource_id), Settings));

    public override bool UpdateBlockGridRender()
    {
        if (is_bombing) return false;
        if (is_select_obj && BombOf(GetConfigID()) is { } bomb) bombResult.Aim(GetLogicPosition(), bomb.power);
        else bombResult.Clear();
        return FitsHere();
    }

    public override void OnClick()
    {
        if (is_bombing || BombOf(GetConfigID()) is not { } bomb) return;
        if (MapManager.Instance.GetBombIds(GetLogicPosition(), bomb.power).Count == 0)
        {
            SayNothingToBomb();
            IsSelectObj = false;
        }
        else if (!is_select_obj)
        {
            QuickTaps.IgnoreTapsBelow(Input.Position); // the second one of a double click doesn't pay for it
            IsSelectObj = true;
        }
        else if (bomb.costNum > 0) CostGemConfirmView.Show(bomb.costNum, () => Detonate(bomb));
        else Detonate(bomb);
    }

    void Detonate(TplBomb bomb)
    {
        if (is_bombing || !this.Exists()) return;
        is_bombing = true;
        StopListening();
        int map = MapManager.CurMapId;
        var cell = GetLogicPosition();
        int id = GetID();
        int kind = GetConfigID();
        MapManager.Instance.DeleteMapGameObject(id);
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (IsOn(map)) Request(map, bomb.id.ToInt(), cell, id, kind).Forget();
            else bombResult.Release(); // the player has left: it lies there again when they come back
        }, COUNTDOWN);
        IsSelectObj = false;
        bombResult.Find(cell, bomb.power);
        bombResult.Hold();
    }

    /// <summary>Whether the player is still on this map, not in somebody else's town, which has the same id.</summary>
    static bool IsOn(int map) =>
        MapManager.CurMapId == map && !MapManager.Instance.is_enter_map && !moduleOtherUser.Viewing;

    async Task Request(int map, int bombId, Vector2i cell, int id, int kind)
    {
        const int UNTIL_IT_HAS_GONE = 1500;
        await MapManager.Instance.RequestBomb(bombId, cell, id, kind, null, is_ad: false, is_mini: false, bombResult);
        await Clock.Delay(UNTIL_IT_HAS_GONE);
        // If the server refused, the bomb is still there.
        if (IsOn(map) && moduleMap.GetMapItem($"{id}") is { } item && MapManager.Instance.GetGameObjectData(id) is null)
            MapManager.Instance.UpdateMapFromServerData([item.AsPlayerMapItem()]);
    }

    public override IEnumerator DestoryGameObjectCo() => is_bombing ? Explode(counts: true) : base.DestoryGameObjectCo();

    public override void Clear()
    {
        base.Clear();
        is_select_obj = false;
    }
}
