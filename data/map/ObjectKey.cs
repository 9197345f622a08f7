namespace Town;

/// <summary>One text for one object on one map: whatever is kept for it lies under this key, on both sides.</summary>
public static class ObjectKey
{
    public static string Of(object? mapId, object? itemId) => $"{mapId}_{itemId}";
}
