namespace Town;

/// <summary>The key of an object on a map, under which client and server keep whatever belongs to it.</summary>
public static class ObjectKey
{
    /// <summary>The first number for an object that the server adds to a map, and for one that a client adds. Those of the map's layout are
    /// lower.</summary>
    public const int FIRST_ADDED = 100_000, FIRST_OF_CLIENT = 900_000;

    public static string Of(object? mapId, object? itemId) => $"{mapId}_{itemId}";
}
