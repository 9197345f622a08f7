namespace Town;

/// <summary>Gives every renderer below it the same drawing order.</summary>
[ForScripts]
public sealed class SortingOrderOffset : Component
{
    public int Offset;

    protected override void OnStarted() => SyncOffset();

    public void SyncOffset() => SyncOffset(Node, Offset);

    public static void SyncOffset(Node go, int sortingOrder)
    {
        foreach (var renderer in go.All<Renderer>(inactiveToo: true)) renderer.Order = sortingOrder;
    }
}
