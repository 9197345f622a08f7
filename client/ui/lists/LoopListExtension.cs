namespace Town;

/// <summary>The short way to fill a list.</summary>
public static class LoopListExtension
{
    /// <summary>
    /// Shows so many rows; <paramref name="fill"/> sets everything in the cell of a row, again at every call. A list in sight stays
    /// where it is, one that was closed begins anew.
    /// </summary>
    public static void Show<TCell>(this LoopList list, int count, Action<TCell, int> fill) where TCell : Component, new()
    {
        list.Template ??= list.Node.Find("cell");
        list.Count = count;
        list.Fill = (cell, row) => fill(cell.GetOrAdd<TCell>(), row);
        list.Redraw();
    }
}
