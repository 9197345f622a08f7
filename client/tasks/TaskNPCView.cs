/*
 * Show takes no arguments and only calls the shared UnbuiltAttribute.Window.
 */
namespace Town;

public static class TaskNPCView
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
