namespace Town;

/// <summary>Announces a costume that the player has just got. It closes when a story begins.</summary>
public sealed class CostumeUnlockView : LayoutBase
{
    public Node mask, btn_costume, btn_certain;
    public Picture image_costume;
    public Text lbl_name;

    public static void Show(string costumeId) => Open<CostumeUnlockView>(view => view.SetData(costumeId));

    public void SetData(string costumeId)
    {
        if (moduleTpl.GetAccountCostumeTpl(costumeId) is not { } row) return;
        image_costume.SetTexture(row.itemIcon);
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        Unwrap([image_costume.Node], [btn_costume, btn_certain]);
        btn_certain.OnTap(Hide);
        btn_costume.OnTap(() =>
        {
            int wardrobe = Settings.BuildingCostumeResourceId;
            if (moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), $"{wardrobe}")) DressUpView.Show(costumeId);
            else TaskDataManager.Instance.GotoBuilding(wardrobe, goto_in_fog: true, go_fog_first: false, zoomType: ZoomType.Stay);
            Hide();
        });
        image_costume.Node.PointsTo(btn_costume); // doesn't press it, as the tap may have been meant for the town
    }

    protected override void Update()
    {
        if (isShow && StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
