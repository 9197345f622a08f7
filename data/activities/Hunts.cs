namespace Town;

/// <summary>The rules of a hunt in an area: how long it takes, what the chances are, and what its slots hold.</summary>
public static class Hunts
{
    /// <summary>The states of a slot: it holds only the consolation prize, or its reward, or has been collected.</summary>
    public const int MISSED = QMConfig.HUNTING_REWARD_NONE, HIT = QMConfig.HUNTING_REWARD_LOOT,
        COLLECTED = QMConfig.HUNTING_REWARD_REWARDED;

    /// <summary>The states of a hunting house; in any other one it rests.</summary>
    public const int HUNTING = QMConfig.HUNTING_STATUS_SENDED, FINISHED = QMConfig.HUNTING_STATUS_REWARD;

    const int HURRY_PERIOD = 300;

    /// <param name="trade">What trades take off, in per cent.</param>
    public static int Duration(TplHuntingArea area, int trade) => area.costTime - trade * area.costTime / 100;

    /// <summary>The chance that a slot holds its reward, in per cent. From 100 on it is certain.</summary>
    /// <param name="trade">What trades add.</param>
    /// <param name="treat">The special item that was taken along; "" for none.</param>
    public static int Chance(TplHuntingArea area, int slot, int trade, string treat) =>
        area.rewardItemRatios[slot] + trade + (area.specialAddRatios.GetValueOrDefault(treat)?.ElementAtOrDefault(slot) ?? 0);

    /// <summary>The item that brings luck against an opponent on the map (a Huff):
    /// on an event's map the event's own item while the player has one, otherwise the usual one.</summary>
    /// <param name="mapId">The event's map, or one that belongs to it.</param>
    public static string LuckyItem(Tables tables, string mapId, Func<string, int> count) =>
        tables.Row<TplActivityMapLuckHunting>(tables.MainMapId(mapId)) is { } own && count(own.itemId) > 0
            ? own.itemId
            : tables.Settings.HuntingLuckItemId;

    /// <summary>What a slot gives. The last one is a bonus: if it was missed, there is no consolation prize.</summary>
    public static (string Item, int Count) Worth(TplHuntingArea area, int slot, int state) => state switch
    {
        HIT => (area.rewardItemIds[slot], area.rewardItemNums[slot]),
        MISSED when slot < area.rewardItemIds.Length - 1 => (area.defaultRewardItemId, area.defaultRewardItemNum),
        _ => ("", 0)
    };

    /// <summary>Gems that end a hunt now.</summary>
    /// <param name="price">Gems for every five minutes, or part of them.</param>
    public static int HurryPrice(int left, int price) => left <= 0 ? 0 : (left + HURRY_PERIOD - 1) / HURRY_PERIOD * price;
}
