namespace Town;

/// <summary>How many workers a house gives, how many there are, and what gives it its next star.</summary>
public sealed class hud_worker_info : hud_base
{
    /// <summary>From the middle of a house to the lower edge of its sign.</summary>
    const float BELOW = 190;

    public Node bg;
    public Text lbl_name, lbl_give_worker, lbl_usable_worker, lbl_total_worker, lbl_more;

    public void SetData(BaseGameObjectData? build_data)
    {
        HUDController.Forget(Node);
        Node.SetActive(build_data is not null);
        if (build_data is null || MapBuildingConfig.GetRow(build_data.resource_id) is not { } row) return;
        HUDController.CloseOnPressOutside(Node, () => SetData(null), static pressed => pressed.GetAbove<hud_res_cd_info>() is not null);
        lbl_name.Value = UtilsFunc.I18n(row.name);
        lbl_give_worker.Value = $"{row.worker_num}";
        lbl_usable_worker.Value = UtilsFunc.I18n("ui.availableworkers.title", WorkerDataManager.Instance.GetUsableWorksCount());
        lbl_total_worker.Value = UtilsFunc.I18n("ui.totalworkers.title", WorkerDataManager.Instance.GetTotalWorkersCount());
        var better = moduleTpl.GetMapBuildingChangeTpl(build_data.resource_id);
        lbl_more.Node.SetActive(better is not null);
        lbl_more.Value = UtilsFunc.I18n(better?.desc ?? "");
        UpdatePosition(build_data);
        Layouts.Run(); // its height depends on its texts
        if (build_data.mBaseGameObject is { } house)
            MapCameraController.instance.MakeRoomFor(house, BELOW + bg.Rect.Height + HUDController.TOP_ROW);
    }
}
