namespace Town;

/// <summary>Buildings side by side in the shop.</summary>
public sealed class MarketUIRow : Component
{
    public const int CELLS = 2;

    public MarketUIItem[] items;

    public static int RowsFor(int buildings) => (buildings + CELLS - 1) / CELLS;

    /// <param name="selected">The building for which the shop was opened.</param>
    public void SetData(List<int> ids, int row, bool isNew, int selected)
    {
        for (int i = 0; i < items.Length; i++)
        {
            int index = row * CELLS + i;
            items[i].Node.SetActive(index < ids.Count);
            if (index < ids.Count) items[i].SetData(ids[index], isNew, ids[index] == selected);
        }
    }
}
