namespace Town;

/// <summary>
/// Fills a list of any kind in one call: <c>fill</c> sets everything in the cell of an item, again at every call. A list in sight keeps its
/// place; one whose window was closed starts at its first item.
/// </summary>
public static class LoopListExtension
{
    public static void Show<TCell>(this LoopList list, int count, Action<TCell, int> fill) where TCell : Component
    {
        list.Template ??= list.Node.Find("cell");
        list.Count = count;
        list.Fill = (cell, row) =>
        {
            cell.Name = $"{list.Name}_{row}";
            fill(CellOf<TCell>(cell), row);
        };
        list.GetOrAddComponent<HeldByStory>();
        list.Redraw();
    }

    public static void Show<TCell>(this ListView list, int count, Action<TCell, int> fill) where TCell : Component
    {
        list.updateItemHandler = (cell, index) => fill(CellOf<TCell>(cell), index);
        list.Show(count);
    }

    public static void Show<TCell>(this GridView grid, int count, Action<TCell, int> fill) where TCell : Component
    {
        grid.updateItemHandler = (cell, row, col) => fill(CellOf<TCell>(cell), grid.RowColToIndex(row, col));
        grid.Show(count);
    }

    /// <summary>Scrolls a ranking to the player's own row. The task ends when they have had a moment to look at it.</summary>
    /// <param name="row">The first row in sight, which leaves room for some neighbours. It needn't exist.</param>
    public static async Task ShowOwn(this LoopList ranking, int row, float speed)
    {
        const int LOOK_MS = 1000;
        await ranking.ScrollAsync(Math.Max(0, Math.Min(row, ranking.Count - 1)), speed);
        await Delay(LOOK_MS);
    }

    /// <summary>Shows as many of a fixed row of cells as there are items, and fills them.</summary>
    public static void Show<TCell>(this TCell[] cells, int count, Action<TCell, int> fill) where TCell : Component
    {
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i].Node.SetActive(i < count);
            if (i < count) fill(cells[i], i);
        }
    }

    /// <inheritdoc cref="Show{TCell}(TCell[], int, Action{TCell, int})"/>
    public static void Show<TCell, TItem>(this TCell[] cells, IReadOnlyList<TItem> items, Action<TCell, TItem> fill)
        where TCell : Component =>
        cells.Show(items.Count, (cell, i) => fill(cell, items[i]));

    static TCell CellOf<TCell>(Node cell) where TCell : Component =>
        cell.Get<TCell>() ?? throw new InvalidOperationException($"{cell.Path} has no {typeof(TCell).Name}");
}

/// <summary>Keeps a list still while a story points at one of its cells.</summary>
sealed class HeldByStory : Component
{
    protected override void OnEnabled() => moduleStory?.RegistListener(ModuleStory.EVENT_BTNTRIGGER_SLIDE, Hold);

    protected override void OnDisabled() => moduleStory?.RemoveListener(ModuleStory.EVENT_BTNTRIGGER_SLIDE, Hold);

    void Hold(string name, params object?[] param) => Get<ScrollArea>()?.Enabled = param is [true, ..];
}
