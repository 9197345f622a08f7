namespace Town;

/// <summary>A box that can be raised above everything until it closes.</summary>
public abstract class RaisableBox : LayoutBase
{
    /// <summary>Whether it lies above all other windows.</summary>
    public bool isTop { get; private set; }

    public void BringTop()
    {
        if (isTop || Get<Canvas>() is not { } canvas) return;
        KeepDrawingOrders(); // its opener may raise it before it has its place
        canvas.Order = DrawingOrder.QUESTIONS;
        isTop = true;
    }

    public override void OnShow() => isTop = false;

    public override void OnHide() => isTop = false;
}
