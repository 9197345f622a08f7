namespace Town;

// Where the wishing well stands, remembered for other maps.
public partial class MapManager
{
    const string WISHING_POOL = QMConfig.LOGIC_TYPE_WISHINGPOOL;

    public BaseGameObjectData? FindWishingpoolData() => OfType(BuildType.Wishingpool).FirstOrDefault();

    public void SetWishingpoolInfo()
    {
        if (FindWishingpoolData() is { } pool) moduleUser.SetConfig(WISHING_POOL, $"{CurMapId}_{pool.id}_{pool.resource_id}");
    }

    /// <summary>The well's map, object and kind, joined with "_".</summary>
    public string GetWishingpoolInfo() => moduleUser.GetConfig(WISHING_POOL);
}
