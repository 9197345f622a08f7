namespace Town;

/// <summary>Fetches the pictures of other maps while the player is busy on this one.</summary>
public static class MapAssetsDownload
{
    public static void StopDownload() { }

    public static void DoAfterShowLogin() { }

    public static void DoAfterEnterMap(string mapId) { }
}
