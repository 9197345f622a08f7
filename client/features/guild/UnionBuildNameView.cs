namespace Town;

/// <summary>A name for what everybody builds.</summary>
public static class UnionBuildNameView
{
    [Unbuilt] public static void Show(TplItem item, string gid) => UnbuiltAttribute.Window();
}
