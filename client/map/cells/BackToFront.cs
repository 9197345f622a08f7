namespace Town;

/// <summary>Depth sorting, which puts everything that stands on the map into the order in which it is drawn: what lies
/// further up the screen comes first.</summary>
/// <param name="ownerAt">Returns the object that holds a cell.</param>
/// <param name="skipped">The object in the player's hand, which is drawn above all others; 0 for none.</param>
sealed class BackToFront(IReadOnlyCollection<BaseGameObjectData> all, Func<int, int, BaseGameObjectData?> ownerAt, int skipped)
{
    readonly List<BaseGameObjectData> _sorted = [];
    readonly HashSet<BaseGameObjectData> _done = [];

    /// <summary>
    /// Walks down the columns from the right. An object is added when the walk meets it in the first column that it holds, as nothing is
    /// left behind it then; the walk goes on in its last column. Objects under full fog are left out, and so are those that hold no cell:
    /// they are drawn with the object that holds theirs.
    /// </summary>
    public List<BaseGameObjectData> Sort()
    {
        if (all.Count == 0) return _sorted;
        int left = Math.Max(all.Min(static data => data.logic_pos.x), 0),
            right = Math.Max(all.Max(static data => data.logic_pos.x + data.GetSize().x), 0);
        int top = Math.Max(all.Min(static data => data.logic_pos.y), 0),
            bottom = all.Max(static data => data.logic_pos.y + data.GetSize().y);
        int[] next = new int[right];
        Array.Fill(next, top);
        for (int x = right - 1; ;)
        {
            if (x < left)
            {
                int stuck = Array.FindLastIndex(next, y => y < bottom);
                if (stuck < left) return _sorted;
                Emit(ownerAt(stuck, next[stuck])!); // objects that lie across each other wait for one another
                x = right - 1;
            }
            BaseGameObjectData? found = null;
            while (next[x] < bottom && ((found = ownerAt(x, next[x])) is null || found.id == skipped || _done.Contains(found))) next[x]++;
            if (next[x] >= bottom || HoldsBefore(found!, x))
            {
                x--;
                continue;
            }
            Emit(found!);
            var from = found!.logic_pos;
            var size = found.GetSize();
            for (int i = from.x; i < from.x + size.x; i++)
                for (int j = from.y; j < from.y + size.y; j++)
                    if (ownerAt(i, j) is { } owner) Emit(owner);
            x = Math.Min(Math.Max(from.x + size.x, x + 1), right) - 1;
        }
    }

    void Emit(BaseGameObjectData data)
    {
        if (data.id != skipped && _done.Add(data) && data.GetFogGridType() != FogGridType.Full) _sorted.Add(data);
    }

    bool HoldsBefore(BaseGameObjectData data, int column)
    {
        for (int x = data.logic_pos.x; x < column; x++)
            for (int y = data.logic_pos.y; y < data.logic_pos.y + data.GetSize().y; y++)
                if (ownerAt(x, y) == data) return true;
        return false;
    }
}
