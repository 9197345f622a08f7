namespace Town;

/// <summary>What waits for those who return.</summary>
public sealed class ComeBackFuncView : LayoutBase
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
