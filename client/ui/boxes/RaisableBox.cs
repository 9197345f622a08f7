namespace Town;

/// <summary>A box that can be raised above everything until it closes.</summary>
public abstract class RaisableBox : LayoutBase
{
    int _sortOrder;

    /// <summary>It lies above all other windows.</summary>
    public bool isTop { get; private set; }

    public void BringTop()
    {
        if (isTop || Get<Canvas>() is not { } canvas) return;
        (_sortOrder, canvas.Order, isTop) = (canvas.Order, DrawingOrder.QUESTIONS, true);
    }

    public override void OnShow() => isTop = false;

    public override void OnHide()
    {
        if (isTop && Get<Canvas>() is { } canvas) canvas.Order = _sortOrder;
        isTop = false;
    }
}
