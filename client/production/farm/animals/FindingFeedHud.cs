namespace Town;

/// <summary>The bubble of a hungry animal, with the feed that it wants. A tap opens the shop at the feed in the bag,
/// or leads to the barn that makes more.</summary>
public sealed class FindingFeedHud : ListeningComponent
{
    public RawImage tex_icon;

    Canvas canvas => Node.Get<Canvas>()!;

    /// <param name="building_id">The feed, which counts as a building.</param>
    public void UpdateData(int building_id)
    {
        if (MapBuildingConfig.GetRow(building_id) is { } row) tex_icon.SetTexture(row.icon);
        Node.OnTap(() =>
        {
            if (BagDataManager.Instance.GetItemCountById(building_id, 0) > 0) MarketView.Show(building_id);
            else TaskDataManager.Instance.GotoBuilding(QMConfig.BUILD_GARNER_ID, goto_in_fog: true, go_fog_first: false, building_id);
        });
    }

    public void UpdateRenderOrder(int order) => canvas.Order = order;
}
