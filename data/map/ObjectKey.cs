namespace Town;

/// <summary>The key of an object on a map, under which client and server keep whatever belongs to it.</summary>
public static class ObjectKey
{
    public static string Of(object? mapId, object? itemId) => $"{mapId}_{itemId}";
}
