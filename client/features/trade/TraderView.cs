namespace Town;

/// <summary>What a travelling trader wants and gives.</summary>
public sealed class TraderView : LayoutBase
{
    [Unbuilt] public static void Show(int itemId, int npcId) => UnbuiltAttribute.Window();
}
