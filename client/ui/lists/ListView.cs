namespace Town;

/// <summary>Items in one row or column. Each can have a length of its own.</summary>
public sealed partial class ListView : CellView, IBeginDrag
{
    /// <summary>Fills the cell of an item.</summary>
    public Action<Node, int>? updateItemHandler;

    /// <summary>How long an item is; without it all are as long as <see cref="cellSize"/>.</summary>
    public Func<int, int>? GetItemSizeHandler;

    /// <summary>Called at every move with whether the end, or the start, is near.</summary>
    public Action<bool>? SlideToBottomHandler, SlideToTopmHandler;

    /// <summary>Called after a drag with the item nearest to the middle.</summary>
    public Action<int>? CurMoveIndex;

    public Action? OnBeginDragEvent;

    /// <summary>Length of the cells; 0 for that of the template.</summary>
    public int cellSize;
    public int cellInterval;

    /// <summary>Room before the first and behind the last item.</summary>
    public int cellOffset;

    /// <summary>Whether every item has a cell, in sight or not.</summary>
    public bool noRecycle;

    /// <summary>Whether items that don't fill the view are centred instead of starting at its edge.</summary>
    public bool centerPivot;

    public override void Arrange(Node cell, bool isAcross, Vector2 gap, Vector4 padding, int columns)
    {
        base.Arrange(cell, isAcross, gap, padding, columns);
        (cellInterval, cellOffset) = isAcross ? ((int)gap.X, (int)padding.X) : ((int)gap.Y, (int)padding.W);
    }

    /// <summary>Brings an item to the start of the view. Returns false if it can't, because a gap is closing.</summary>
    /// <param name="time">In seconds; below 0, it moves at the usual speed.</param>
    /// <param name="adaptPos">Whether to stop at the end of the list.</param>
    [ForScripts] public bool MoveToItemPos(int index, bool tween, float time = -1, bool adaptPos = true)
    {
        if (_isRemoving) return false;
        ScrollTo(adaptPos ? WayTo(index) : WayBefore(index), tween, time);
        Refresh(true);
        return true;
    }

    /// <summary>Scrolls forward or back by the length of the view, to the start of the item that lies there.</summary>
    public void MoveNextPage(bool is_next, bool tween, float time = -1) =>
        ScrollTo(WayTo(ItemAt(Scrolled + (is_next ? ViewLength : -ViewLength))), tween, time);

    public override void ResetPosition()
    {
        base.ResetPosition();
        ReloadData();
    }

    void IBeginDrag.OnBeginDrag(PointerEvent it) => OnBeginDragEvent?.Invoke();

    public override void OnEndDrag(PointerEvent it)
    {
        if (CurMoveIndex is null) return;
        GetCenteredObject(out int index, stop: true);
        CurMoveIndex(index);
    }

    /// <summary>Holds the list still while a story runs: what that points at must not move away.</summary>
    protected override void Update()
    {
        bool mayScroll = !EventListener.CheckIsStory();
        if (mayScroll != MayScroll) MayScroll = mayScroll;
    }

    protected override Range[] Measure(int count)
    {
        int usual = cellSize > 0 ? cellSize : (int)Along(TemplateSize);
        var ranges = new Range[count];
        float at = cellOffset;
        for (int i = 0; i < count; i++)
        {
            ranges[i] = new(at, GetItemSizeHandler?.Invoke(i) ?? usual);
            at = ranges[i].End + cellInterval;
        }
        if (!centerPivot || count == 0) return ranges;
        float spare = (ViewLength - ranges[^1].End - cellOffset) / 2;
        return spare > 0 ? [.. ranges.Select(range => range with { offset = range.offset + spare })] : ranges;
    }

    protected override void ShowItems(bool forceRefresh)
    {
        if (_isRemoving) return;
        var (from, to) = noRecycle ? (0, Count) : CalcVisibleItemRange();
        if (from > 0) from--;
        if (!TryRemove(forceRefresh))
        {
            KeepOnly(from, to);
            for (int i = from; i < to; i++)
                if (GetItemByIndex(i) is not { } cell) ShowItem(i).SiblingIndex = i - from;
                else if (forceRefresh) UpdateItem(cell, i);
        }
        if (to > 0) ReportEnds(RangeOf(0).length / 2);
    }

    Node ShowItem(int index)
    {
        var cell = TakeItem(index);
        UpdateItem(cell, index);
        return cell;
    }

    void UpdateItem(Node cell, int index, bool is_move = false)
    {
        updateItemHandler?.Invoke(cell, index);
        PositionItem(cell, index, is_move);
    }

    /// <summary>Places a cell along the list. Across the list it stands as its template does.</summary>
    void PositionItem(Node cell, int index, bool is_move)
    {
        var rect = cell.Rect;
        var size = cell.Rect.Size;
        var range = RangeOf(index);
        (rect.AnchorMin, rect.AnchorMax) = IsVertical
            ? (rect.AnchorMin with { Y = 1 }, rect.AnchorMax with { Y = 1 })
            : (rect.AnchorMin with { X = 0 }, rect.AnchorMax with { X = 0 });
        rect.Size = size;
        var place = IsVertical
            ? rect.AnchoredPosition with { Y = -range.offset - (1 - rect.Pivot.Y) * range.length }
            : rect.AnchoredPosition with { X = range.offset + rect.Pivot.X * range.length };
        if (is_move) cell.AnchorMove(place, STEP_TIME);
        else rect.AnchoredPosition = place;
    }

    void ReportEnds(float near)
    {
        if (Scrolled > Hidden + 0.01f) return; // pulled beyond the end
        SlideToBottomHandler?.Invoke(Hidden - Scrolled < near);
        SlideToTopmHandler?.Invoke(Scrolled < near);
    }
}
