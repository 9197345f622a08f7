namespace Town;

/// <summary>An item that is dragged onto what melts it, or onto what it is thrown at.</summary>
public sealed class MeltDragDropItem : DragOntoItem
{
    Node? drag_root;
    int item_id;
    BaseGameObjectData? m_building_data;
    string meltCDTips = "";

    public int ItemId => item_id;

    /// <param name="root">Where the item has to be dropped.</param>
    public void SetData(int id, BaseGameObjectData data, Node root)
    {
        item_id = id;
        m_building_data = data;
        drag_root = root;
        meltCDTips = moduleTpl.GetMapBuildingParamTpl(data.resource_id)?.coolDownTips ?? "";
    }

    protected override Node? Target => drag_root;

    protected override void OnDropped(Vector3 from) => Throw(from);

    /// <summary>Gives the item to its target, after it was dropped there or tapped.</summary>
    public void Throw(Vector3? from = null)
    {
        if (MapBuildingConfig.GetRow(m_building_data?.resource_id ?? 0) is { type: (int)BuildType.ItemHunting })
            OnItemHuntingAddStuffs(from).Forget();
        else OnMeltAddStuffs(from);
    }

    /// <summary>Melts one of the item. Its picture only flies if the request is sent.</summary>
    /// <param name="from">Where it was dropped; null for its place in the row.</param>
    public void OnMeltAddStuffs(Vector3? from = null)
    {
        if (m_building_data is not { } melter || !HasOne()) return;
        if (MeltDataManager.Instance.GetMeltInfoById(melter.id).IsCooling)
        {
            moduleView.ShowStaticTipsWithId(meltCDTips == "" ? "energy.cool.down" : meltCDTips, "melt_no_time");
            return;
        }
        if (!moduleMap.CanMelt(melter.id, item_id)) return;
        Node.GetAbove<ItemMeltView>()?.surface.SetIcons(item_id, from ?? Node.Position);
        OnAddStuffs(item_id);
    }

    void OnAddStuffs(int ingredient) => moduleMap.MapMeltItem(MapManager.CurMapId, m_building_data!.id, ingredient).Forget();

    public async Task OnItemHuntingAddStuffs(Vector3? from = null)
    {
        if (m_building_data is not { } target) return;
        if (HasOne())
        {
            Node.GetAbove<itemHuntingView>()?.surface.SetIcons(item_id, from ?? Node.Position);
            moduleMap.itemHuntingItemId = item_id;
            await moduleMap.MapItemHunting(target.resource_id, MapManager.CurMapId, target.id, item_id, target.LeftCost);
        }
        // The hunt goes on as long as the player has anything left to throw.
        bool isOver = MapBuildingConfig.GetRow(target.resource_id)
            ?.melt_from.Any(static other => BagDataManager.Instance.GetItemCountById(other) > 0) != true;
        // Says where to get more.
        if (isOver && this.Exists() && Node.GetAbove<itemHuntingView>() is { isShow: true })
            ItemTipsWithGoView.Show($"{item_id}", Node.Position);
    }

    int Owned => BagDataManager.Instance.GetItemCountById(item_id);

    bool HasOne()
    {
        if (Owned >= 1) return true;
        moduleView.ShowStaticTipsWithId("ui.insufficient", "melt_no_count");
        return false;
    }
}
