/*
 * Hands each call to UnbuiltAttribute.Window, which receives none of Show's arguments.
 */
namespace Town;

/// <summary>Pages of the past.</summary>
public static class MemoirView
{
    [Unbuilt] public static void Show(string id, Vector3 from = default, Vector3 to = default, bool posFromUI = false) => UnbuiltAttribute.Window();
}
