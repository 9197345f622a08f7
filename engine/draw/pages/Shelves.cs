using SkiaSharp;

namespace Town.Engine;

/// <summary>A rectangle packer for atlas pages: shelves one below the other, things side by side on each. Room
/// that is given back is used again.</summary>
sealed class Shelves(int size)
{
    sealed record Shelf(int Top, int Height)
    {
        /// <summary>Free stretches from left to right, none touching the next.</summary>
        public List<(int From, int To)> Free { get; } = [];
    }

    readonly List<Shelf> _shelves = [];

    public bool IsEmpty => _shelves.Count == 0;

    public SKPointI? Take(int width, int height)
    {
        if (width > size || height > size) return null;
        Shelf? best = null;
        foreach (var shelf in _shelves)
            if (shelf.Height >= height && (best is null || shelf.Height < best.Height)
                    && shelf.Free.Exists(free => free.To - free.From >= width))
                best = shelf;
        // A much higher shelf would waste its room while there is some left below.
        if (best is null || best.Height > height * 5 / 4) best = AddShelf(height) ?? best;
        if (best is null) return null;
        int index = best.Free.FindIndex(free => free.To - free.From >= width);
        var (from, to) = best.Free[index];
        if (from + width == to) best.Free.RemoveAt(index);
        else best.Free[index] = (from + width, to);
        return new(from, best.Top);
    }

    public void Give(SKPointI at, int width)
    {
        int index = _shelves.FindIndex(shelf => shelf.Top == at.Y);
        var free = _shelves[index].Free;
        int position = free.FindIndex(stretch => stretch.From > at.X);
        if (position < 0) position = free.Count;
        free.Insert(position, (at.X, at.X + width));
        if (position + 1 < free.Count && free[position + 1].From == free[position].To)
        {
            free[position] = (free[position].From, free[position + 1].To);
            free.RemoveAt(position + 1);
        }
        if (position > 0 && free[position - 1].To == free[position].From)
        {
            free[position - 1] = (free[position - 1].From, free[position].To);
            free.RemoveAt(position);
        }
        while (_shelves.Count > 0 && IsFree(_shelves[^1])) _shelves.RemoveAt(_shelves.Count - 1);
        // Empty neighbours become one, so that higher things fit in again.
        for (int i = _shelves.Count - 1; i > 0; i--)
        {
            if (!IsFree(_shelves[i]) || !IsFree(_shelves[i - 1])) continue;
            var both = new Shelf(_shelves[i - 1].Top, _shelves[i - 1].Height + _shelves[i].Height);
            both.Free.Add((0, size));
            _shelves[i - 1] = both;
            _shelves.RemoveAt(i);
        }
    }

    bool IsFree(Shelf shelf) => shelf.Free is [var (from, to)] && from == 0 && to == size;

    /// <summary>Adds a shelf. Its height is a multiple of 16, so that things of nearly the same height share it.</summary>
    Shelf? AddShelf(int height)
    {
        int top = _shelves.Count == 0 ? 0 : _shelves[^1].Top + _shelves[^1].Height;
        int room = Math.Min((height + 15) / 16 * 16, size - top);
        if (room < height) return null;
        var shelf = new Shelf(top, room);
        shelf.Free.Add((0, size));
        _shelves.Add(shelf);
        return shelf;
    }
}
