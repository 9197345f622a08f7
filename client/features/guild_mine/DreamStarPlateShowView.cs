namespace Town;

/// <summary>Another player's night sky, large.</summary>
public static class DreamStarPlateShowView
{
    [Unbuilt] public static void Show(RespDreamStarPlate.Plate plate) => UnbuiltAttribute.Window();
}
