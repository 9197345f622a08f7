/*
 * Show takes no arguments and only calls UnbuiltAttribute's shared Window.
 */
namespace Town;

/// <summary>What moonpennies buy.</summary>
public static class RiftShopView
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
