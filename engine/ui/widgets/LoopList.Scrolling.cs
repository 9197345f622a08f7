using System.Numerics;

namespace Town.Engine;

public sealed partial class LoopList
{
    /// <summary>The length that is assumed beyond the living cells where there are more rows.</summary>
    const float Beyond = 10_000;

    (int Row, float Speed, Action? Done)? _goal;
    bool _isCentred;

    /// <summary>Whether the nearest cell comes to rest in the middle after every drag and scroll.</summary>
    public bool Centres;

    /// <summary>A cell has come to rest in the middle.</summary>
    public event Action<Node>? Centred;

    /// <summary>How far the view's start lies behind the start of all rows: 0 at the first, 1 at the last.</summary>
    public override Vector2 Position
    {
        get
        {
            float share = Hiding > 0 ? Gone / Hiding : 0;
            return Vertical ? new(0, share) : new(share, 0);
        }
        set
        {
            if (!Prepare()) return;
            Start += (Vertical ? value.Y : value.X) * MathF.Max(0, Hiding) - Gone;
            Settle();
        }
    }

    /// <summary>The first row in sight, and how much of it lies before the start of the view; row -1 in an empty list.</summary>
    public (int Row, float Gone) Top => InSight.First is var row && CellOf(row) is not null ? (row, -WayTo(row)) : (-1, 0);

    /// <summary>The first and the last row of which anything can be seen; -1 without any.</summary>
    public (int First, int Last) InSight
    {
        get
        {
            var seen = Enumerable.Range(_first, _cells.Count)
                .Where(row => WayTo(row) is var way && way < ViewLength && way + LengthOf(_cells[row - _first]) > 0);
            return (seen.FirstOrDefault(-1), seen.LastOrDefault(-1));
        }
    }

    /// <summary>
    /// Brings a row to the start of the view, at a speed in units a second. The end is always reported: even when the list ends
    /// earlier, when the row is there already, and when a finger stops it. A row that does not exist is refused without a report.
    /// </summary>
    public void ScrollTo(int row, float speed, Action? done = null)
    {
        if (row < 0 || row >= _count)
        {
            Log.Warning($"{Node.Path} has no row {row}");
            return;
        }
        StopMovement();
        _goal = (row, MathF.Max(speed, 1), done);
    }

    public override void StopMovement()
    {
        base.StopMovement();
        EndGoal();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EndGoal();
    }

    protected override void OnGrabbed() => _isCentred = false;

    // ---- along the direction of scrolling: 0 is the start of the first living cell, and more is further on

    float Start
    {
        get => Vertical ? Content!.Rect.AnchoredPosition.Y : -Content!.Rect.AnchoredPosition.X;
        set => Content!.Rect.AnchoredPosition = Vertical ? new(0, value) : new(-value, 0);
    }

    float Length
    {
        get => Vertical ? Content!.Rect.SizeDelta.Y : Content!.Rect.SizeDelta.X;
        set => Content!.Rect.SizeDelta = Vertical ? new(0, value) : new(value, 0);
    }

    float ViewLength => Vertical ? Node.Rect.Height : Node.Rect.Width;

    float LengthOf(Node cell) => Vertical ? cell.Rect.Height : cell.Rect.Width;

    /// <summary>Rows without a cell count as long as the others are on average.</summary>
    float Average => _cells.Count > 0 ? (Length + Gap) / _cells.Count : 0;

    float Gone => _first * Average + Start;

    float Hiding => _count * Average - Gap - ViewLength;

    /// <summary>How far it has to go back because it is beyond an end.</summary>
    float Overshoot(float start)
    {
        if (_cells.Count == 0) return -start;
        float before = Centres ? MathF.Max(0, (ViewLength - LengthOf(_cells[0])) / 2)
            : Packs ? MathF.Max(Margin, (ViewLength - Length) / 2)
            : Margin;
        float after = Centres ? MathF.Max(0, (ViewLength - LengthOf(_cells[^1])) / 2) : Margin;
        float low = _first == 0 ? -before : float.NegativeInfinity,
            high = Next == _count ? Length - ViewLength + after : float.PositiveInfinity;
        return Math.Clamp(start, low, MathF.Max(low, high)) - start;
    }

    protected override Vector2 Overshoot(Vector2 moved)
    {
        float over = Overshoot(Start + (Vertical ? moved.Y : -moved.X));
        return Vertical ? new(0, over) : new(-over, 0);
    }

    protected override (Vector2 Before, Vector2 All) Hidden()
    {
        if (!Content.Exists()) return default;
        float before = Start + (_first > 0 ? Beyond : 0), after = Length - Start - ViewLength + (Next < _count ? Beyond : 0);
        return Vertical ? (new(0, before), new(0, before + after)) : (new(before, 0), new(before + after, 0));
    }

    /// <param name="isGrowing">A row is still making room: what is the end now is none in the next frame.</param>
    void FollowGoal(bool isGrowing)
    {
        if (_goal is not { } goal) return;
        if (goal.Row >= _count)
        {
            EndGoal();
            return;
        }
        for (float left = goal.Speed * Clock.Delta; left > 0;)
        {
            float way = WayTo(goal.Row) - Margin, step = Math.Clamp(way, -left, left);
            step = Math.Clamp(step, -ViewLength, ViewLength); // never past cells that are not alive yet
            Start += step;
            Cover();
            float over = Overshoot(Start);
            Start += over;
            if (over != 0 && isGrowing) return;
            if ((MathF.Abs(way) <= left && step == way) || over != 0)
            {
                EndGoal();
                return;
            }
            left -= MathF.Max(MathF.Abs(step), 0.01f);
        }
    }

    float WayTo(int row)
    {
        if (CellOf(row) is not { } cell) return row < _first ? -Beyond : Beyond;
        var (min, max) = cell.Rect.Area;
        float start = Vertical ? -(cell.LocalPosition.Y + max.Y) : cell.LocalPosition.X + min.X;
        return start - Start - (Centres ? (ViewLength - LengthOf(cell)) / 2 : 0);
    }

    void EndGoal()
    {
        var done = _goal?.Done;
        _goal = null;
        _isCentred = false;
        done?.Invoke();
    }

    /// <summary>Once it has nearly come to rest, draws the nearest cell into the middle and reports it.</summary>
    void Centre()
    {
        if (Velocity != Vector2.Zero) _isCentred = false;
        if (!Centres || _isCentred || IsDragging || _goal is not null || _cells.Count == 0 || Velocity.Length() > ViewLength) return;
        float ahead = (Vertical ? Velocity.Y : -Velocity.X) * 0.1f;
        var nearest = _cells.MinBy(cell => MathF.Abs(WayTo(_first + _cells.IndexOf(cell)) - ahead))!;
        float way = WayTo(_first + _cells.IndexOf(nearest));
        base.StopMovement();
        if (MathF.Abs(way) > 0.5f) Start += way * MathF.Min(1, Clock.Delta * 14);
        else
        {
            Start += way;
            _isCentred = true;
            Centred?.Invoke(nearest);
        }
    }
}
