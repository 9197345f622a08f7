/*
 * Static way in to the picture window, for one template and building.
 */
namespace Town;

/// <summary>Pictures in pieces.</summary>
public static class PictureView
{
    [Unbuilt] public static void Show(string tplId, string buildingGid, bool showOnly) => UnbuiltAttribute.Window();
}
