namespace Town;

/// <summary>Announces a new costume.</summary>
public sealed class CostumeUnlockView : LayoutBase
{
    public static void Show(string costumeId) { }
}
