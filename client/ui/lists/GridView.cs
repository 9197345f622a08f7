namespace Town;

/// <summary>Items in rows that scroll up and down, or in columns that scroll sideways. It can keep one of them in the middle.</summary>
public sealed class GridView : CellView, IBeginDrag, IWheel
{
    /// <summary>Seconds in which the wheel brings the next item to the middle.</summary>
    const float WHEEL_TIME = 0.15f;

    /// <summary>Fills the cell in a row and column; <see cref="RowColToIndex"/> says which item that is.</summary>
    public Action<Node, int, int>? updateItemHandler;

    /// <summary>How large the item in a row and column is; without them all are alike.</summary>
    public Func<int, int, int>? getItemWidthHandler, getItemHeightHandler;

    /// <summary>Called when another cell has come to the middle: with false for the old one, then with true for the new one.</summary>
    public Action<Node?, bool>? onDragCenter;

    /// <summary>Called after a drag or a turn of the wheel with the item that comes to the middle.
    /// It may still be on its way, but a button that is pressed now already applies to it.</summary>
    public Action<int>? onEndDragCenter;

    /// <summary>Size of the cells; 0 for that of the template. A template that fills its row gets an equal share of the view.</summary>
    public int cellWidth, cellHeight;
    public int horizontalInterval, verticalInterval;

    /// <summary>Room around all items.</summary>
    public int horizontalOffset, verticalOffset;

    /// <summary>Items in a row of a grid that scrolls up and down.</summary>
    public int colLimit = 3;

    /// <summary>Items in a column of a grid that scrolls sideways.</summary>
    public int rowLimit = 1;

    /// <summary>Whether one item is always in the middle:
    /// after a drag the nearest comes to rest there, and the wheel goes item by item.</summary>
    public bool CenterChildMode;

    /// <summary>The upper left corner of every item, with y pointing down.</summary>
    Vector2[] _places = [];
    Vector2 _cell;
    Node? lastDragCenterObj;
    bool _isNew;

    /// <summary>How far the wheel has turned towards the next notch: touchpads turn it by less than one at a time.</summary>
    float _notches;

    /// <summary>The item to which the current move leads.</summary>
    int _goal;

    int Lanes => Math.Max(1, IsVertical ? colLimit : rowLimit);

    Vector2 Interval => new(horizontalInterval, verticalInterval);

    Vector2 Offset => new(horizontalOffset, verticalOffset);

    /// <summary>Whether it ignores fingers while it moves: not if it keeps an item in the middle.</summary>
    protected override bool IsLockedWhileMoving => !CenterChildMode;

    public override void Arrange(Node cell, bool isAcross, Vector2 gap, Vector4 padding, int columns)
    {
        base.Arrange(cell, isAcross, gap, padding, columns);
        horizontalInterval = (int)gap.X;
        verticalInterval = (int)gap.Y;
        horizontalOffset = (int)padding.X;
        verticalOffset = (int)padding.W;
        if (columns > 0 && isAcross) rowLimit = columns;
        else if (columns > 0) colLimit = columns;
    }

    public int RowColToIndex(int row, int col) => IsVertical ? col + row * Lanes : row + col * Lanes;

    public void IndexToRowCol(int index, out int row, out int col) =>
        (row, col) = IsVertical ? (index / Lanes, index % Lanes) : (index % Lanes, index / Lanes);

    /// <summary>Brings the row or column of an item to the start of the view, or the item into its middle.</summary>
    public void MoveToItemPos(int index, bool tween, Action? action = null, float speed = SPEED)
    {
        _goal = index;
        float way = WayTo(index);
        ScrollTo(way, tween, MathF.Abs(way - Scrolled) / MathF.Max(1, CenterOnStrength * speed), action);
        Refresh(true);
    }

    /// <summary>The item at the start of the view, or the one that is on its way there.</summary>
    public int First => IsMoving ? _goal : Count > 0 ? ItemAt(Scrolled + RangeOf(0).length / 2) : 0;

    public void SetEnabled(bool enabled) => MayScroll = enabled;

    /// <param name="include_tween">Whether it also counts as enabled while only a move of its own keeps the player from scrolling.</param>
    [ForScripts] public bool GetEnabled(bool include_tween) => scrollRect.Enabled || (include_tween && IsMoving);

    void IBeginDrag.OnBeginDrag(PointerEvent it)
    {
        if (CenterChildMode) Tweens.Kill(Content);
    }

    public override void OnEndDrag(PointerEvent it)
    {
        if (!CenterChildMode) return;
        GetCenteredObject(out int index, stop: true);
        MoveToItemPos(index, tween: true);
        onEndDragCenter?.Invoke(index);
    }

    void IWheel.OnWheel(PointerEvent it, float notches)
    {
        if (!CenterChildMode || !scrollRect.Enabled || scrollRect.IsDragging) return;
        _notches += notches;
        int steps = (int)_notches;
        _notches -= steps;
        GetCenteredObject(out int from, stop: false);
        if (IsMoving) from = _goal;
        int to = Math.Clamp(from - steps, 0, Math.Max(0, Count - 1));
        if (to == from) return;
        MoveToItemPos(to, tween: true, speed: Along(_cell) / WHEEL_TIME);
        onEndDragCenter?.Invoke(to);
    }

    protected override void OnEnabled() => moduleStory?.RegistListener(ModuleStory.EVENT_BTNTRIGGER_SLIDE, _UpdateScroll);

    protected override void OnDisabled()
    {
        moduleStory?.RemoveListener(ModuleStory.EVENT_BTNTRIGGER_SLIDE, _UpdateScroll);
    }

    /// <summary>Lets a story hold it still while it points at a cell.</summary>
    void _UpdateScroll(string name, params object?[] param) => MayScroll = param is [true, ..];

    protected override Range[] Measure(int count)
    {
        int lanes = Lanes;
        _isNew = true;
        _cell = CellSize();
        if (CenterChildMode) scrollRect.WheelStep = 0;
        _places = new Vector2[count];
        if (count == 0) return [];
        // Across the direction of scrolling, the items are centred in the view, however wide it is.
        var view = Node.Rect.Size;
        var all = lanes * (_cell + Interval) - Interval;
        var first = SizeOf(0);
        var (along, across) = IsVertical ? (Vector2.UnitY, Vector2.UnitX) : (Vector2.UnitX, Vector2.UnitY);
        _places[0] = (view - all) / 2 * across + (CenterChildMode ? (view - first) / 2 : Offset) * along;
        for (int i = 1; i < count; i++)
        {
            var beside = i % lanes == 0 ? _places[0] : _places[i - 1] + SizeOf(i - 1) + Interval;
            var above = i < lanes ? _places[0] : _places[i - lanes] + SizeOf(i - lanes) + Interval;
            _places[i] = beside * across + above * along;
        }
        return [.. _places.Select((place, i) => new Range(Along(place), Along(SizeOf(i))))];
    }

    protected override void ShowItems(bool forceRefresh)
    {
        var (from, to) = CalcVisibleItemRange();
        KeepOnly(from, to);
        for (int i = from; i < to; i++)
        {
            var cell = GetItemByIndex(i);
            if (cell is not null && !forceRefresh) continue;
            cell ??= TakeItem(i);
            IndexToRowCol(i, out int row, out int col);
            updateItemHandler?.Invoke(cell, row, col);
            PositionItem(cell, i);
        }
        if (CenterChildMode && onDragCenter is not null) ReportCenter();
    }

    void ReportCenter()
    {
        var cell = GetCenteredObject(out _, stop: false);
        if (cell == lastDragCenterObj && !_isNew) return;
        _isNew = false;
        if (lastDragCenterObj.Exists()) onDragCenter!(lastDragCenterObj, false);
        lastDragCenterObj = cell;
        onDragCenter!(cell, true);
    }

    /// <summary>Places a cell. It fills its place if its template does; otherwise it keeps its size.</summary>
    void PositionItem(Node cell, int index)
    {
        var (rect, slot, place, (fillsX, fillsY)) = (cell.Rect, SizeOf(index), _places[index], Fills);
        var size = new Vector2(fillsX ? slot.X : rect.Width, fillsY ? slot.Y : rect.Height);
        rect.AnchorMin = rect.AnchorMax = Vector2.UnitY;
        rect.SizeDelta = size;
        rect.AnchoredPosition = new(place.X + slot.X * rect.Pivot.X, -place.Y - slot.Y * (1 - rect.Pivot.Y));
    }

    Vector2 SizeOf(int index)
    {
        if (getItemWidthHandler is null && getItemHeightHandler is null) return _cell;
        IndexToRowCol(index, out int row, out int col);
        return new(getItemWidthHandler?.Invoke(row, col) ?? _cell.X, getItemHeightHandler?.Invoke(row, col) ?? _cell.Y);
    }

    (bool X, bool Y) Fills =>
        item_temp is { Rect: var rect } ? (rect.AnchorMin.X != rect.AnchorMax.X, rect.AnchorMin.Y != rect.AnchorMax.Y) : default;

    Vector2 CellSize()
    {
        var (size, (fillsX, fillsY)) = (TemplateSize, Fills);
        var share = (Node.Rect.Size - 2 * Offset + Interval) / Lanes - Interval;
        if (fillsX && IsVertical) size.X = share.X;
        if (fillsY && !IsVertical) size.Y = share.Y;
        if (cellWidth > 0) size.X = cellWidth;
        if (cellHeight > 0) size.Y = cellHeight;
        return size;
    }
}
