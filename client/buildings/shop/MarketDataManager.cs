namespace Town;

/// <summary>What the building shop offers on each of its lists, and which lists have something that the player can build now.</summary>
public sealed class MarketDataManager
{
    public const int NEW_BUILDINGS = 6;
    const int LISTS = 7;

    static MarketDataManager? _instance;

    readonly List<int>[] list_market_building_ids = [.. Enumerable.Range(0, LISTS).Select(static _ => new List<int>())];

    /// <summary>Lists with a red dot.</summary>
    List<int> new_list_tag = [];

    /// <summary>The server's time at which a sale begins; 0 when none is planned.</summary>
    int _needUpdateTime;

    public static MarketDataManager Instance => _instance ??= new();

    /// <summary>The red dots as they are saved on this device.</summary>
    sealed class NewTagList { public List<int> new_tag_list = []; }

    static string Key => "newTagList_" + moduleUser.userId;

    MarketDataManager()
    {
        foreach (var row in moduleTpl.mapBuildings.OrderBy(static row => row.sort))
        {
            int id = row.id.ToInt();
            if (row.tag is >= QMConfig.BUILD_TAG_ANIM and <= QMConfig.BUILD_TAG_FENCE) list_market_building_ids[row.tag - 1].Add(id);
            if (row.newFlag != 0) list_market_building_ids[NEW_BUILDINGS].Add(id);
        }
        SetNeedUpdateTime(true);
    }

    /// <summary>Forgets everything, as the tables may be different after the next start.</summary>
    public static void Destroy() => _instance = null;

    /// <param name="all">Whether to include what isn't for sale now.</param>
    public List<int> GetMarketIdsByType(int index, bool all)
    {
        if (index is < 0 or >= LISTS) return [];
        var list = list_market_building_ids[index];
        return all ? list : list.FindAll(id => IsSelling(id) || moduleItem.GetStockCount(id) > 0);
    }

    /// <summary>Whether a building is for sale now. Most always are, some only for a while.</summary>
    public bool IsSelling(int id)
    {
        if (moduleTpl.GetMapBuildingLimitTpl(id) is not { } sale) return true;
        int now = Now;
        return sale.GetStartTime() < now && now < sale.GetEndTime();
    }

    // ---- red dots

    public void SaveNewTags() => Preferences.Set(Key, Json.Write(new NewTagList { new_tag_list = new_list_tag }));

    public void LoadNewTags()
    {
        string saved = Preferences.GetText(Key);
        try { new_list_tag = saved == "" ? [] : Json.Read<NewTagList>(saved)?.new_tag_list ?? []; }
        catch (Newtonsoft.Json.JsonException) { new_list_tag = []; }
    }

    /// <summary>Marks each list on which another copy of something can be built.</summary>
    public void RefreshNewTips()
    {
        new_list_tag = [.. Enumerable.Range(0, LISTS).Where(list => list_market_building_ids[list].Exists(CanBuildAnother))];
        SaveNewTags();
    }

    static bool CanBuildAnother(int id) =>
        BagDataManager.Instance.GetItemCountById(id, 0) == 0 &&
        MapBuildingConfig.GetRow(id) is { max_num.Length: > 0 } &&
        MapManager.Instance.GetBuildingCountByResourceId(id) < MarketUIItem.GetLimitBuildingCountByResourceId(id) &&
        MarketUIItem.IsBuildingUnlock(id) && Instance.IsSelling(id);

    /// <summary>Removes the red dot of a list that the player has looked at.</summary>
    public void OpenMarketList(int index)
    {
        if (new_list_tag.Remove(index)) SaveNewTags();
    }

    public bool GetMarketNewTagByType() => new_list_tag.Count > 0;

    public bool GetMarketNewTagByType(int index) => new_list_tag.Contains(index);

    // ---- sales that begin by themselves

    /// <param name="init">Whether sales that have already begun count too, so that there is one refresh for them.</param>
    public void SetNeedUpdateTime(bool init)
    {
        int now = Now;
        _needUpdateTime = moduleTpl.mapBuildingLimits
            .Where(sale => sale.GetStartTime() > now || (init && sale.GetEndTime() > now))
            .Select(static sale => sale.GetStartTime()).DefaultIfEmpty(0).Min();
    }

    public int GetNeedUpdateTime() => _needUpdateTime;
}
