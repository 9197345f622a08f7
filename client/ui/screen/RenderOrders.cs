namespace Town;

/// <summary>Gives every renderer below it the same place in the order of drawing.</summary>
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

public static class RenderOrderExtension
{
    /// <summary>Puts the effects of a window at their places above and below its canvas.</summary>
    public static void SyncRenderOrders(this LayoutBase window)
    {
        int order = window.Get<Canvas>()?.Order ?? 0;
        foreach (var renderer in window.Node.All<Renderer>(inactiveToo: true))
            if (renderer is not Canvas) renderer.Order = order + (renderer.Get<RenderOrderOffset>()?.Offset ?? 0);
    }
}
