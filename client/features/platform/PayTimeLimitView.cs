/*
 * Show passes none of its arguments on to UnbuiltAttribute.Window().
 */
namespace Town;

/// <summary>Offers that end soon.</summary>
public sealed class PayTimeLimitView : LayoutBase
{
    [Unbuilt] public static void Show(int index, Action? onHide, bool isAutoReopen) => UnbuiltAttribute.Window();
}
