namespace Town;

/// <summary>The night sky on the player's profile.</summary>
public static class DreamStarPlateSetView
{
    [Unbuilt] public static void Show(int page) => UnbuiltAttribute.Window();
}
