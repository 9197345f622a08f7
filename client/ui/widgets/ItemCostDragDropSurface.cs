namespace Town;

/// <summary>Shows what a drop has used up: the icons sink from where the finger was into the middle, small and fading.</summary>
public sealed class ItemCostDragDropSurface : Component
{
    public ItemCostDragDropItemTemp cost_widget_temp;

    public void SetIcons(int item_id, Vector3 position) => SetIcons([item_id], position);

    public void SetIcons(IReadOnlyList<int> itemIDs, Vector3 position)
    {
        cost_widget_temp.Node.SetActive(true);
        cost_widget_temp.SetIcons(itemIDs, position);
    }
}

/// <summary>The icons themselves, as many as there are pictures for.</summary>
public sealed class ItemCostDragDropItemTemp : Component
{
    const float TIME = 0.5f;

    public AlphaGroup widget;
    public Picture[] icons;

    public void SetIcons(IReadOnlyList<int> itemIDs, Vector3 position)
    {
        Tweens.Kill(Node);
        Tweens.Kill(widget);
        (Node.Position, Node.LocalScale, widget.Alpha) = (position, Vector3.One, 1);
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].Node.SetActive(i < itemIDs.Count);
            if (i < itemIDs.Count) icons[i].SetTexture(ItemConfig.GetRow(itemIDs[i])?.icon);
        }
        Node.LocalMove(Vector3.Zero, TIME);
        Node.Scale(0.5f, TIME);
        widget.Fade(0, TIME).SetEase(Ease.InQuad);
    }
}
