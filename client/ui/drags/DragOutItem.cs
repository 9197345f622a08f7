namespace Town;

/// <summary>An icon in a list. A drag that begins in its direction takes it out of the list; any other scrolls the list.</summary>
public abstract class DragOutItem : DragDropItem
{
    /// <summary>Its parent while it is dragged, above the list; null for its window.</summary>
    public Node? tempParent;

    /// <summary>Its place in the list while it is out; null while it is there.</summary>
    Node? _parent;

    int _order;

    /// <summary>Whether the current drag has taken it out of the list.</summary>
    protected abstract bool IsOut { get; set; }

    protected abstract bool Leaves(Vector2 way);

    public override void OnBeginDrag(PointerEvent it)
    {
        if (IsHeldBack) return;
        IsOut = Leaves(it.Position - it.PressPosition);
        if (!IsOut)
        {
            PointerEvents.Send<IBeginDrag>(Node.Parent, above => above.OnBeginDrag(it));
            return;
        }
        base.OnBeginDrag(it);
        (_parent, _order) = (Node.Parent, Node.SiblingIndex);
        if ((tempParent ?? Node.GetAbove<LayoutBase>()?.Node) is { } hand) Node.SetParent(hand, keepPlace: true);
    }

    public override void OnDrag(PointerEvent it)
    {
        if (IsHeldBack) return;
        if (!IsOut)
        {
            PointerEvents.Send<IDrag>(Node.Parent, above => above.OnDrag(it));
            return;
        }
        base.OnDrag(it);
    }

    /// <summary>Lets what lies below notice the finger, also after news have drawn the list anew.</summary>
    protected override void Update()
    {
        if (_parent is not null) Get<Picture>()!.Hits = false;
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (it is not null && IsHeldBack) return;
        if (_parent is null)
        {
            if (it is not null) PointerEvents.Send<IEndDrag>(Node.Parent, above => above.OnEndDrag(it));
            return;
        }
        IsOut = false;
        if (_parent.Exists())
        {
            Node.SetParent(_parent, keepPlace: false);
            Node.SiblingIndex = _order;
        }
        _parent = null;
        base.OnEndDrag(it);
        Get<Picture>()!.Hits = true;
    }
}
