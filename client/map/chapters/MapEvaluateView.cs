namespace Town;

public static class MapEvaluateView
{
    public static void Show(string mapId) { }
}
