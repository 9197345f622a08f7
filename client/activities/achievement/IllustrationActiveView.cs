/*
 * Presents a building with its count and the progress of its album, which SetData finds from the
 * building's id, and offers a way into that album.
 */
namespace Town;

/// <summary>Says that the player has won a building that belongs in an album.</summary>
public sealed class IllustrationActiveView : LayoutBase
{
    public Node btn_certain, btn_open_view;
    public Text lbl_schedule, lbl_building_name, lbl_building_num, lbl_building_desc;
    public Picture icon_reward;

    public static void Show(string build_id, int count) => Open<IllustrationActiveView>(view => view.SetData(build_id, count));

    [Sample("album-new")] static void ShowSample() => Show("2435001", 1);

    protected override void OnCreated() => btn_certain.OnTap(Hide);

    void SetData(string build_id, int count)
    {
        string album = moduleTpl.GetActIdByBuildingId(build_id) ?? "";
        // The first number comes from the albums stored in the module, so it includes this
        // building only once the module has recorded it.
        lbl_schedule.Value =
            $"{moduleAchievement.GetActivityIllustrationLib(album).Length}/{moduleTpl.GetActivityIllustrationStageList(album).Length}";
        // Set here and not in OnCreated, as the handler needs the album of the building being
        // shown.
        btn_open_view.OnTap(() => IllustrationView.Show(album));
        // The type is fixed, so build_id must be the id of a building.
        var building = new RewardItemData(build_id, QMConfig.MAPITEM_TYPE_BUILD, count, useBigIcon: true);
        icon_reward.SetTexture(building.icon);
        lbl_building_name.Value = UtilsFunc.I18n(building.nameId);
        lbl_building_num.Value = $"x{count}";
        lbl_building_desc.Value = UtilsFunc.I18n(building.desc);
        Unwrap([icon_reward.Node], [btn_open_view, btn_certain]);
    }
}
