using System.Numerics;

namespace Town.Engine;

/// <summary>
/// A virtualized list: it scrolls any number of rows, but keeps only the cells in sight alive, and one more on either side. Its content
/// starts with the first living cell, not with row 0: to find the row at the top, add up the heights of the living cells.
/// </summary>
public sealed partial class LoopList : ScrollArea
{
    /// <summary>Up to this many rows all stay alive.</summary>
    const int AlwaysAlive = 12;

    readonly List<Node> _cells = [];
    readonly Stack<Node> _spare = [];
    int _first, _count;

    /// <summary>The cell that is copied. Windows hide it.</summary>
    public Node? Template;

    /// <summary>Between two cells.</summary>
    public float Gap;

    /// <summary>Room before the first cell and behind the last.</summary>
    public float Margin;

    /// <summary>Whether rows stand in the middle if there are so few that all are in sight.</summary>
    public bool Packs;

    /// <summary>Sets everything in a cell, its size too.</summary>
    public Action<Node, int>? Fill { get; set; }

    /// <summary>How many rows there are. Nothing is drawn before the next <see cref="Refill"/>.</summary>
    public int Count { get => _count; set => _count = Math.Max(0, value); }

    int Next => _first + _cells.Count;

    bool KeepsAll => _count <= AlwaysAlive;

    /// <summary>The living cell of a row, if it has one.</summary>
    public Node? CellOf(int row) => row >= _first && row < Next ? _cells[row - _first] : null;

    /// <summary>Rebuilds everything, with this row as the first in sight if there are enough behind it.</summary>
    /// <param name="gone">How much of the row lies before the start of the view already, see <see cref="Top"/>.</param>
    public void Refill(int from = 0, float gone = 0)
    {
        WasLeft = false;
        Clear();
        if (_count == 0 || !Prepare()) return;
        _first = Math.Clamp(from, 0, _count - 1);
        Cover();
        Start += _first == 0 ? gone - Margin : gone;
        Settle();
    }

    /// <summary>Rebuilds everything with the last row at the end of the view: how chats begin.</summary>
    public void RefillFromEnd()
    {
        Refill(_count - 1);
        if (_cells.Count == 0) return;
        Start = Length - ViewLength;
        Settle();
    }

    /// <summary>Fills the living cells again where they are, and brings them in line with <see cref="Count"/>.
    /// After its window was closed it starts over.</summary>
    public void Redraw()
    {
        while (_cells.Count > 0 && Next > _count) Retire(_cells.Count - 1);
        if (_cells.Count == 0 || WasLeft)
        {
            Refill(WasLeft ? 0 : _first);
            return;
        }
        for (int i = 0; i < _cells.Count; i++) FillCell(_cells[i], _first + i);
        Settle();
    }

    public void Clear()
    {
        while (_cells.Count > 0) Retire(_cells.Count - 1);
        _first = 0;
        if (Content.Exists())
        {
            Start = 0;
            Length = 0;
        }
    }

    protected override void LateUpdate()
    {
        if (!Prepare()) return;
        float length = Length;
        Cover(); // cells may have grown
        FollowGoal(isGrowing: Length > length);
        base.LateUpdate();
        Cover();
        Centre();
    }

    void Settle()
    {
        Cover();
        Start += Overshoot(Start);
        Cover();
        HoldAgain();
        Report();
    }

    bool Prepare()
    {
        if (!Template.Exists()) return false;
        if (Content.Exists()) return true;
        Content = new("Content", Node) { Layer = Node.Layer };
        var rect = Content.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = Vertical
            ? (Vector2.UnitY, Vector2.One, new Vector2(0.5f, 1))
            : (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f));
        rect.SizeDelta = default;
        rect.AnchoredPosition = default;
        return true;
    }

    /// <summary>Lets cells live where the view needs them, one beyond it on either side.</summary>
    void Cover()
    {
        Place();
        while (_count > 0)
            if (Next < _count && (KeepsAll || _cells.Count == 0 || Length - Start - ViewLength < LengthOf(_cells[^1])))
            {
                Enliven(_cells.Count);
                while (!KeepsAll && _cells.Count > 2 && Start > LengthOf(_cells[0]) + LengthOf(_cells[1]) + 2 * Gap) Retire(0);
            }
            else if (_first > 0 && (KeepsAll || Start < LengthOf(_cells[0])))
            {
                Enliven(0);
                while (!KeepsAll && _cells.Count > 2 && Length - Start - ViewLength > LengthOf(_cells[^1]) + LengthOf(_cells[^2]) + 2 * Gap)
                    Retire(_cells.Count - 1);
            }
            else return;
    }

    void Enliven(int index)
    {
        var cell = _spare.TryPop(out var old) && old.Exists() ? old : Template!.Copy(Node);
        cell.SetParent(Content, keepPlace: false);
        if (index == 0) cell.SetAsFirst();
        bool isBefore = index == 0 && _cells.Count > 0;
        if (isBefore) _first--;
        _cells.Insert(index, cell);
        cell.SetActive(true);
        FillCell(cell, _first + index);
        Place();
        if (isBefore) Shift(LengthOf(cell) + Gap);
    }

    void Retire(int index)
    {
        var cell = _cells[index];
        _cells.RemoveAt(index);
        if (index == 0 && _cells.Count > 0)
        {
            _first++;
            Shift(-LengthOf(cell) - Gap);
        }
        cell.SetActive(false);
        cell.SetParent(Node, keepPlace: false);
        _spare.Push(cell);
        Place();
    }

    /// <summary>Keeps what is in sight where it is, because another cell is the first living one now.</summary>
    void Shift(float by)
    {
        Start += by;
        ShiftGrip(Vertical ? new(0, by) : new(-by, 0));
    }

    void FillCell(Node cell, int row)
    {
        try { Fill?.Invoke(cell, row); }
        catch (Exception failure) { Log.Error($"row {row} of {Node.Path}", failure); }
    }

    void Place()
    {
        Layouts.Run();
        float at = 0;
        for (int i = 0; i < _cells.Count; i++)
        {
            var size = SizeOf(_cells[i]);
            var rect = _cells[i].Rect;
            rect.AnchorMin = rect.AnchorMax = Vertical ? new(0.5f, 1) : new(0, 0.5f);
            rect.SizeDelta = size;
            rect.AnchoredPosition = Vertical
                ? new(size.X * (rect.Pivot.X - 0.5f), -at - size.Y * (1 - rect.Pivot.Y))
                : new(at + size.X * rect.Pivot.X, size.Y * (rect.Pivot.Y - 0.5f));
            at += LengthOf(_cells[i]) + (i < _cells.Count - 1 ? Gap : 0);
        }
        Length = at;
    }

    /// <summary>The size of a cell: if it hugs its content, the layout has set it; otherwise it is what the cell wants.</summary>
    Vector2 SizeOf(Node cell)
    {
        var now = cell.Rect.Size;
        var room = Node.Rect.Size;
        return cell.Get<LayoutSize>() is { Enabled: true } wish
            ? new(wish.Width.In(room.X, () => now.X), wish.Height.In(room.Y, () => now.Y))
            : now;
    }
}
