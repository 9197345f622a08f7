namespace Town;

public static class MapExclusiveItemView
{
    public static void Show(string mapId) { }
}
