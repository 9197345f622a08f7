namespace Town;

/// <summary>Shows what a drop has used up: the icons sink from where the finger was into the middle, small and fading.</summary>
public sealed class ItemCostDragDropSurface : Component
{
    public ItemCostDragDropItemTemp cost_widget_temp;

    /// <summary>Several, because another drop may come before the icons of the last one have arrived.</summary>
    readonly List<ItemCostDragDropItemTemp> _flights = [];

    public void SetIcons(int item_id, Vector3 position) => SetIcons([item_id], position);

    public void SetIcons(IReadOnlyList<int> itemIDs, Vector3 position)
    {
        if (_flights.Count == 0) _flights.Add(cost_widget_temp);
        var free = _flights.Find(static flight => !flight.Node.ActiveSelf);
        if (free is null) _flights.Add(free = cost_widget_temp.Node.Copy(cost_widget_temp.Node.Parent).Get<ItemCostDragDropItemTemp>()!);
        free.Node.SetActive(true);
        free.SetIcons(itemIDs, position);
    }
}

/// <summary>The icons of one drop, at most as many as it has pictures.</summary>
public sealed class ItemCostDragDropItemTemp : Component
{
    const float TIME = 0.5f;

    public AlphaGroup widget;
    public Picture[] icons;

    public void SetIcons(IReadOnlyList<int> itemIDs, Vector3 position)
    {
        Tweens.Kill(Node);
        Tweens.Kill(widget);
        Node.Position = position;
        Node.LocalScale = Vector3.One;
        widget.Alpha = 1;
        icons.Show(itemIDs.Count, (cell, i) => cell.SetTexture(ItemConfig.GetRow(itemIDs[i])?.icon));
        Node.LocalMove(Vector3.Zero, TIME);
        Node.Scale(0.5f, TIME);
        widget.Fade(0, TIME).SetEase(Ease.InQuad).OnComplete(() => Node.SetActive(false));
    }
}
