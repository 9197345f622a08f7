namespace Town;

/// <summary>
/// A virtualized list, in which only items in sight have a cell: the base of <see cref="ListView"/> and <see cref="GridView"/>. A cell that
/// leaves is kept for the next item that comes.
/// </summary>
public abstract class CellView : Component, IArrangesCells, IEndDrag
{
    /// <summary>Where an item lies in the direction of scrolling.</summary>
    protected readonly record struct Range(float offset, float length)
    {
        public float End => offset + length;
    }

    /// <summary>Units a second.</summary>
    protected const float SPEED = 1000;

    public Func<int>? getItemCountHandler;

    /// <summary>Called when a tap hits no cell.</summary>
    public Action? onClickContent;

    /// <summary>The template that is copied for every cell.</summary>
    public Node? item_temp;

    /// <summary>How fast it moves by itself; 1 is the usual speed.</summary>
    public float CenterOnStrength = 1;

    readonly Queue<Node> _itemPool = new();
    Range[] _itemRangeBuffer = [];
    (Vector2 At, Vector2 View) _shownAt;
    Tween? _move;
    bool _mayScroll = true;

    /// <summary>The cells by the index of their item; null where a gap is closing.</summary>
    protected SortedList<int, Node?> currentItems { get; } = [];

    public ScrollArea scrollRect
    {
        get
        {
            if (field is not null) return field;
            field = Node.GetOrAdd<ScrollArea>();
            field.ForgetListeners();
            field.Moved += _ => Follow();
            return field;
        }
    }

    public Node Content
    {
        get
        {
            if (scrollRect.Content.Exists()) return scrollRect.Content;
            var content = new Node("Content", Node) { Layer = Node.Layer };
            content.Add<Image>().Color = Color.Clear;
            var rect = content.Rect;
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = IsVertical ? new(0.5f, 1) : new(0, 0.5f);
            rect.AnchoredPosition = default;
            content.OnTap(() => onClickContent?.Invoke());
            return scrollRect.Content = content;
        }
    }

    protected bool IsVertical => !scrollRect.Horizontal;

    protected int Count => getItemCountHandler?.Invoke() ?? 0;

    protected float ViewLength => Along(Node.Rect.Size);

    protected float Scrolled => IsVertical ? Content.Rect.AnchoredPosition.Y : -Content.Rect.AnchoredPosition.X;

    /// <summary>How far it can be scrolled.</summary>
    protected float Hidden => MathF.Max(0, Along(Content.Rect.Size) - ViewLength);

    protected bool IsMoving => _move is { IsAlive: true };

    /// <summary>Whether the player may scroll it.</summary>
    protected bool MayScroll
    {
        get => _mayScroll;
        set
        {
            _mayScroll = value;
            scrollRect.Enabled = value && !(IsMoving && IsLockedWhileMoving);
        }
    }

    protected virtual bool IsLockedWhileMoving => true;

    (Vector2 At, Vector2 View) Place => (Content.Rect.AnchoredPosition, Node.Rect.Size);

    /// <summary>How large the template is in this view.</summary>
    protected Vector2 TemplateSize
    {
        get
        {
            if (item_temp is null) return default;
            if (item_temp.Rect.Size is not { X: > 0, Y: > 0 }) Layouts.Now(item_temp);
            return item_temp.Rect.Size;
        }
    }

    public virtual void Arrange(Node cell, bool isAcross, Vector2 gap, Vector4 padding, int columns) => item_temp = cell;

    /// <summary>Jumps back to the first item.</summary>
    public virtual void ResetPosition() => ScrollTo(0, tween: false);

    /// <summary>Measures all items again and fills every cell.</summary>
    public void ReloadData()
    {
        if (!MayReload()) return;
        Layouts.Run(); // a window that opens has no sizes yet
        var ranges = _itemRangeBuffer = Measure(Count);
        // As much room after the last item as before the first.
        float length = MathF.Max(ViewLength, ranges.Length > 0 ? ranges[^1].End + ranges[0].offset : 0);
        Content.Rect.Size = IsVertical ? new(Node.Rect.Width, length) : new(length, Node.Rect.Height);
        Refresh(true);
    }

    /// <summary>Brings the cells in line with what is in sight.</summary>
    /// <param name="forceRefresh">Fills the cells that stay, too.</param>
    public void Refresh(bool forceRefresh)
    {
        _shownAt = Place;
        ShowItems(forceRefresh);
    }

    /// <summary>Shows this number of items, from the first one if the window was closed since the last time.</summary>
    public void Show(int count)
    {
        getItemCountHandler = () => count;
        if (scrollRect.WasLeft) ResetPosition();
        scrollRect.WasLeft = false;
        ReloadData();
    }

    public Node? GetItemByIndex(int index) => currentItems.GetValueOrDefault(index);

    /// <summary>Takes all cells away.</summary>
    public void Clear() => KeepOnly(0, 0);

    /// <summary>The cell nearest to the middle of the view.</summary>
    /// <param name="index">Its index; -1 without cells.</param>
    /// <param name="stop">Whether to go by where the cells will be when the current move has faded.</param>
    public Node? GetCenteredObject(out int index, bool stop)
    {
        var moved = Content.Rect.AnchoredPosition + (stop ? scrollRect.Velocity * 0.1f : default);
        float middle = ViewLength / 2, nearest = float.PositiveInfinity;
        Node? found = null;
        index = -1;
        foreach (var (at, cell) in currentItems)
        {
            if (!cell.Exists() || !cell.Active) continue;
            var place = cell.Rect.AnchoredPosition + moved;
            float away = MathF.Abs(IsVertical ? place.Y + middle : place.X - middle);
            if (away < nearest)
            {
                nearest = away;
                found = cell;
                index = at;
            }
        }
        return found;
    }

    public abstract void OnEndDrag(PointerEvent it);

    /// <summary>Whether it can reload now. If not, it does so later.</summary>
    protected virtual bool MayReload() => true;

    protected abstract Range[] Measure(int count);

    protected abstract void ShowItems(bool forceRefresh);

    protected float Along(Vector2 size) => IsVertical ? size.Y : size.X;

    protected Range RangeOf(int index) => _itemRangeBuffer[index];

    /// <summary>How far to scroll to bring an item to the start of the view; never beyond the end.</summary>
    protected float WayTo(int index) => MathF.Min(WayBefore(index), Hidden);

    /// <summary>How much of the list lies before an item.</summary>
    protected float WayBefore(int index) =>
        _itemRangeBuffer is [var first, ..] all ? all[Math.Clamp(index, 0, all.Length - 1)].offset - first.offset : 0;

    /// <summary>The first item that ends beyond a point, measured from the
    /// start of the first one; the number of items if none does.</summary>
    protected int ItemAt(float place) => _itemRangeBuffer.Count(range => range.End - _itemRangeBuffer[0].offset <= place);

    /// <summary>The first item in sight, and the first one after the view.</summary>
    protected (int From, int To) CalcVisibleItemRange()
    {
        var ranges = _itemRangeBuffer;
        if (ranges.Length == 0) return default;
        float start = Scrolled, end = start + ViewLength;
        int first = 0, last = ranges.Length - 1;
        while (first < last)
        {
            int middle = (first + last) / 2;
            if (ranges[middle].End > start) last = middle;
            else first = middle + 1;
        }
        while (last < ranges.Length - 1 && ranges[last].offset <= end) last++;
        return (first, last + 1);
    }

    protected void ScrollTo(float way, bool tween, float time = -1, Action? done = null)
    {
        Tweens.Kill(Content);
        scrollRect.StopMovement();
        var target = IsVertical ? new Vector2(0, way) : new(-way, 0);
        if (tween)
        {
            if (time < 0) time = MathF.Abs(way - Scrolled) / (CenterOnStrength > 0 ? CenterOnStrength * SPEED : SPEED);
            _move = Content.AnchorMove(target, time).OnUpdate(() =>
            {
                scrollRect.StopMovement(); // beyond an end it would also spring back by itself, and glide past its goal
                Refresh(false);
            }).OnComplete(() => done?.Invoke()).OnEnd(() => MayScroll = _mayScroll);
            MayScroll = _mayScroll;
        }
        else Content.Rect.AnchoredPosition = target;
    }

    /// <summary>Gets a cell for an item. Stories find it by its name: that of the list, "_" and the index.</summary>
    protected Node TakeItem(int index)
    {
        var cell = _itemPool.TryDequeue(out var spare) && spare.Exists()
            ? spare
            : (item_temp ?? throw new InvalidOperationException($"{Node.Path} has no {nameof(item_temp)} to copy")).Copy(Node);
        cell.SetParent(Content, keepPlace: false);
        NameItem(cell, index);
        cell.SetActive(true);
        return currentItems[index] = cell;
    }

    protected void NameItem(Node cell, int index) => cell.Name = $"{Node.Name}_{index}";

    protected void ReturnItem(Node? cell)
    {
        if (!cell.Exists()) return;
        cell.SetActive(false);
        cell.SetParent(Node, keepPlace: false);
        _itemPool.Enqueue(cell);
    }

    /// <summary>Updates the cells after a move, unless the items are where they were.</summary>
    void Follow()
    {
        if (_shownAt.View != Node.Rect.Size) ReloadData();
        else if (_shownAt != Place) Refresh(true);
    }

    protected void KeepOnly(int from, int to)
    {
        for (int i = currentItems.Count - 1; i >= 0; i--)
        {
            int index = currentItems.GetKeyAtIndex(i);
            if (index >= from && index < to) continue;
            ReturnItem(currentItems.GetValueAtIndex(i));
            currentItems.RemoveAt(i);
        }
    }
}
