namespace Town;

/// <summary>A name for what everybody builds.</summary>
public static class UnionBuildNameView
{
    public static void Show(TplItem item, string gid) { }
}
