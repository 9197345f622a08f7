namespace Town;

/// <summary>The bubble of a hungry animal: exactly the feed that it wants. A tap leads to it.</summary>
public sealed class FindingFeedHud : ListeningComponent
{
    const int FEED_BARN = 2030100;

    public RawImage tex_icon;

    Canvas canvas => Node.Get<Canvas>()!;

    /// <param name="building_id">Feed stands on the map, like a building.</param>
    public void UpdateData(int building_id)
    {
        if (MapBuildingConfig.GetRow(building_id) is { } row) tex_icon.SetTexture(row.icon);
        Node.OnTap(() =>
        {
            if (BagDataManager.Instance.GetItemCountById(building_id, 0) > 0) MarketView.Show(building_id);
            else TaskDataManager.Instance.GotoBuilding(FEED_BARN, false, false, building_id, false, ZoomType.Stay);
        });
    }

    public void UpdateRenderOrder(int order) => canvas.Order = order;
}
