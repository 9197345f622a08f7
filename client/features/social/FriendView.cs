namespace Town;

/// <summary>Friends, and those who want to be.</summary>
public sealed class FriendView : LayoutBase
{
    [Unbuilt] public static void Show(int index) => UnbuiltAttribute.Window();
}
