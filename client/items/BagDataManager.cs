namespace Town;

/// <summary>Counts the items and buildings in the bag, and shows what the player has won.</summary>
public sealed class BagDataManager
{
    const int GOLD = 2, STAMINA = 3, EXP = 4;

    /// <summary>How a drop is shown.</summary>
    public const int BOUNCING = 1, MINED = 2, IN_A_WINDOW = 3;

    /// <summary>Cells ask for counts again and again, so the texts of their ids are made once.</summary>
    readonly Dictionary<int, string> _idTexts = [];

    [ForScripts] readonly Dictionary<int, int> bag_dict = [];

    public static BagDataManager Instance { get; } = new();

    /// <inheritdoc cref="GameSettings.BombBuildId"/>
    public static int BOMB_BUILD_ID => Settings.BombBuildId;

    /// <summary>Returns how many of an item, or of a building in the bag, the player has.</summary>
    /// <param name="bagType">As in <see cref="ModuleItem.GetItemCount"/>.</param>
    public int GetItemCountById(int id, int bagType = 0)
    {
        if (!_idTexts.TryGetValue(id, out string? key)) _idTexts[id] = key = $"{id}";
        if (moduleTpl.GetMapBuildingTpl(key) is { logic: "bomb" }) return GetBombCount();
        key = ModuleItem.Held(key);
        return moduleItem.GetGidsByTpl(key) is { } gids ? moduleItem.Sum(gids, bagType) : moduleItem.GetStockCount(key);
    }

    public int GetBombCount() => moduleItem.CountInMainBag(Settings.BombItemId);

    public int GetGuildMineBombCount() => moduleItem.GetItemCount(Settings.GuildMineBombItemId, QMConfig.BAG_TYPE_FORCE_GUILDMINE);

    public List<int> GetBuildingIDsInBag() => [.. moduleItem.GetStockIds().Select(static id => id.ToInt())];

    /// <summary>Returns how many pictures fly for an amount.</summary>
    public int GetDropCount(int amount) => amount switch
    {
        <= 10 => Math.Max(amount, 0),
        <= 100 => 11,
        <= 300 => 15,
        <= 1000 => 20,
        _ => 25
    };

    /// <summary>Shows what was won. The bag itself has changed already.</summary>
    /// <param name="type">The kind of everything in the drop: items or special things.</param>
    /// <param name="callback">Called when the window closes, if the drop is shown in one.</param>
    public void OnMineOutput(object? data, int type, Action? callback)
    {
        if (data is not Player.DropOut { ItemDrops: { Count: > 0 } drops } drop) return;
        var flights = UIItemAnimationManager.Instance;
        switch (drop.Type)
        {
            case IN_A_WINDOW:
                ClaimRewardsView.Show(drops, show_mask: true, callback, type);
                break;
            case MINED:
                flights.PlayMineItemAnim(PicturesOf(drops), flights.cache_world_position, Check, type);
                break;
            case BOUNCING:
                int awaited = StoryDataManager.Instance.map_chest_trigger_id;
                flights.PlayBounceItemAnim(PicturesOf(drops), flights.cache_world_position,
                    awaited > 0 && awaited == flights.cache_chest_id ? GoOnWithStory : Check, type);
                break;
        }

        void Check()
        {
            foreach (var entry in drops)
                if (type == QMConfig.MAPITEM_TYPE_ITEM) moduleItem.CheckCollections($"{entry.ItemId}", canPop: true);
                else moduleItem.CheckSpecialCollection($"{entry.ItemId}");
        }
    }

    static void GoOnWithStory()
    {
        StoryDataManager.Instance.map_chest_trigger_id = -1;
        StoryDataManager.Instance.CheckEndTrigger(false);
    }

    /// <summary>Splits a drop into pictures. Those of one entry carry equal shares, rounded up; the last one carries the rest.</summary>
    public List<ItemCountAnimData> PicturesOf(List<Player.StructIDNum> drops)
    {
        var pictures = new List<ItemCountAnimData>();
        foreach (var entry in drops)
        {
            int count = IsMany(entry) ? GetDropCount(entry.ItemNum) : entry.ItemNum, left = entry.ItemNum;
            for (int i = 1; i <= count; i++)
            {
                int value = i == count ? left : (entry.ItemNum + count - 1) / count;
                left -= value;
                pictures.Add(new()
                {
                    item_id = entry.ItemId, value_anim = value, gmine_buff_id = entry.GMineBuffId, gmine_buff_drop = entry.GMineBuffDrop
                });
            }
        }
        return pictures;
    }

    /// <summary>Whether an entry gets fewer pictures than pieces: gold and the like, and whatever comes in large numbers.</summary>
    static bool IsMany(Player.StructIDNum entry)
    {
        if (entry.ItemId is GOLD or STAMINA or EXP) return true;
        var settings = Settings;
        string id = $"{entry.ItemId}";
        return entry.ItemId == settings.GoldItemId || entry.ItemId == settings.PowerItemId || entry.ItemId == settings.ExpItemId
            || settings.NeedChangeAnimCountItemIdList.Contains(id)
            || settings.NeedChangeAnimCountItemLogicList.Contains(moduleTpl.GetItemTpl(id)?.logic);
    }

    // ---- the bag of the older protocol, whose counts are no longer used

    public void UpdateDatas(List<Player.PackageItem> list)
    {
        foreach (var item in list) bag_dict[item.ItemId] = item.Count;
        EventManager.Instance.PostEvent(EventConfig.BAG_INFO_UPDATE);
    }

    public void UpdateBagCache(int id, int delta)
    {
        if (bag_dict.TryGetValue(id, out int count)) bag_dict[id] = count + delta;
    }

    public void Clear() => bag_dict.Clear();
}
