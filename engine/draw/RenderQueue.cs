namespace Town.Engine;

/// <summary>
/// Everything that can be drawn, from back to front. Each frame it only looks at what moved; it sorts when an order, a depth or
/// the tree has changed, and then mostly finds all but a few in their places.
/// </summary>
sealed class RenderQueue
{
    readonly List<Renderer> _items = [], _new = [];
    Canvas[]? _canvases;
    (int, int) _sorted = (-1, -1);
    int _version;

    public IReadOnlyList<Renderer> Items => _items;

    /// <summary>The few canvases among thousands of things on the map, front to back. The pointer asks for them in every frame.</summary>
    public Canvas[] Canvases
    {
        get
        {
            Sort();
            return _canvases ??= [.. _items.OfType<Canvas>().Reverse()];
        }
    }

    public void Add(Renderer renderer)
    {
        _version++;
        if (renderer.IsQueued) return;
        renderer.IsQueued = true;
        _new.Add(renderer);
    }

    /// <summary>Has the next sorting drop those that no longer run.</summary>
    public void Remove() => _version++;

    /// <summary>To be called when an order has been set.</summary>
    public void Touch() => _version++;

    public void Sort()
    {
        if (_sorted == (_version, Scene.OrderVersion))
        {
            if (!HasNewDepth()) return;
        }
        else
        {
            _items.AddRange(_new);
            _new.Clear();
            _items.RemoveAll(static renderer =>
            {
                if (renderer.IsRunning) return false;
                renderer.IsQueued = false;
                return true;
            });
            Scene.NumberNodes();
            foreach (var renderer in _items) renderer.TakeRank();
            _sorted = (_version, Scene.OrderVersion);
        }
        Arrange();
        _canvases = null;
    }

    bool HasNewDepth()
    {
        bool changed = false;
        foreach (var renderer in _items) changed |= renderer.HasNewDepth();
        return changed;
    }

    /// <summary>Moves each one down to its place, which is near; when many are far from theirs, sorts them all.</summary>
    void Arrange()
    {
        int moves = 0;
        for (int i = 1; i < _items.Count; i++)
        {
            var renderer = _items[i];
            int at = i;
            for (; at > 0 && renderer.Rank.CompareTo(_items[at - 1].Rank) < 0; at--) _items[at] = _items[at - 1];
            _items[at] = renderer;
            moves += i - at;
            if (moves <= _items.Count * 8) continue;
            _items.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
            return;
        }
    }
}

/// <summary>What decides who covers whom: layer, order, depth (nearer on top), place in the tree, place on its node.</summary>
readonly record struct Rank(int Layer, int Order, float Depth, int Place) : IComparable<Rank>
{
    public int CompareTo(Rank other) =>
        Layer != other.Layer ? Layer.CompareTo(other.Layer) :
        Order != other.Order ? Order.CompareTo(other.Order) :
        Depth != other.Depth ? other.Depth.CompareTo(Depth) :
        Place.CompareTo(other.Place);
}
