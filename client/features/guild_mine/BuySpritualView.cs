namespace Town;

/// <summary>Sells hush.</summary>
public sealed class BuySpritualView : LayoutBase
{
    public static void Show() { }
}
