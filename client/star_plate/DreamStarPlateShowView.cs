/*
 * Shows the star plate handed to Show as a showpiece, after setting its metallic shine.
 */
namespace Town;

/// <summary>Another player's star plate.</summary>
public sealed class DreamStarPlateShowView : ShowpieceView
{
    public DreamStarPlateItem plate;
    public Image mat_metallic;

    protected override LayoutType[] Staying => [LayoutType.DreamStarPlateUpgradeView, LayoutType.OtherMainMenuView];

    public static void Show(RespDreamStarPlate.Plate plate) => Open<DreamStarPlateShowView>(view => view.Refresh(plate), showAs3D: true);

    [Sample("plate")] static void ShowSample() => Show(new()
    {
        level = 12,
        background = "2903",
        gemIds = ["2905", "2901", "2906"],
        gems = [new() { tplId = "2905", level = 3 }, new() { tplId = "2901", level = 4 }, new() { tplId = "2906", level = 1 }]
    });

    void Refresh(RespDreamStarPlate.Plate shown)
    {
        Shine(mat_metallic);
        // With isSelf false the icons follow the levels in the plate's own gems list, not the
        // viewer's: in the sample, gem 2905 gets the icon of level 3.
        plate.Show(shown, isSelf: false);
    }
}
