namespace Town;

/// <summary>The bubble of a hungry animal, with the feed that it wants. A tap takes feed out of the bag, or leads to the barn.</summary>
public sealed class FindingFeedHud : ListeningComponent
{
    const int FEED_BARN = 2030100;

    public RawImage tex_icon;

    Canvas canvas => Node.Get<Canvas>()!;

    /// <param name="building_id">The feed, which counts as a building.</param>
    public void UpdateData(int building_id)
    {
        if (MapBuildingConfig.GetRow(building_id) is { } row) tex_icon.SetTexture(row.icon);
        Node.OnTap(() =>
        {
            if (BagDataManager.Instance.GetItemCountById(building_id, 0) > 0) PutDown(building_id);
            else if (TaskDataManager.Instance.GotoBuilding(FEED_BARN, goto_in_fog: true, go_fog_first: false, building_id)
                    && MapManager.Instance.GetObjectDataByResourceID(FEED_BARN, find_in_fog: false, find_fog_first: false) is { } barn
                    && !ComposeDataManager.Instance.GetFinished(barn.id).Contains(building_id))
                ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.feed.none", new BagItemData(building_id).Name), "ui.feed.none");
        });
    }

    /// <summary>Begins to place feed right here. The player only has to confirm.</summary>
    void PutDown(int feed)
    {
        if (GUIManager.Instance.m_ui_camera is not { } camera || MapCameraController.instance.InputStatus != MapInputStatus.Normal) return;
        MapCameraController.instance.PreCreatBuilding(feed, camera.ToScreen(Node.Position));
        MapCameraController.instance.MoveToFreePlace();
        QuickTaps.IgnoreTapsBelow(Node, makesRoom: true); // a second click would move the feed to this place
    }

    public void UpdateRenderOrder(int order) => canvas.Order = order;
}
