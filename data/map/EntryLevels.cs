namespace Town;

/// <summary>Some things cost or give more to players who had already reached a high level when they first entered a map.</summary>
public static class EntryLevels
{
    /// <summary>The row for the highest band of levels that has one; its key is the id x 10 + the band.
    /// Null if the ordinary row counts.</summary>
    /// <param name="enterLevel">The player's level when first entering the map; 0 if that hasn't happened yet.</param>
    public static T? AtLevel<T>(this Tables tables, object? id, int enterLevel) where T : class
    {
        int[] levels = tables.Settings.DynamicLevels;
        for (int band = enterLevel == 0 ? 0 : 1 + Array.FindLastIndex(levels, from => from <= enterLevel); band > 0; band--)
            if (tables.Part<T>(id, band, per: 10) is { } row) return row;
        return null;
    }
}
