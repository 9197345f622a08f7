/*
 * Opens its window through the static Show, without arguments or state.
 */
namespace Town;

/// <summary>Sells hush.</summary>
public sealed class BuySpritualView : LayoutBase
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
