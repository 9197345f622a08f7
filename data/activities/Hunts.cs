namespace Town;

/// <summary>A hunt in an area: how long it takes, how lucky it is, and what its slots hold.</summary>
public static class Hunts
{
    /// <summary>What a slot says: only the consolation, its reward, or that it was collected.</summary>
    public const int MISSED = 0, HIT = 1, COLLECTED = 2;

    public const int HUNTING = 2, FINISHED = 3; // the states of a house; any other one rests

    const int HURRY_PERIOD = 300;

    /// <param name="trade">What trades take off, in per cent.</param>
    public static int Duration(TplHuntingArea area, int trade) => area.costTime - trade * area.costTime / 100;

    /// <summary>In per cent; from 100 on it is certain.</summary>
    /// <param name="trade">What trades add.</param>
    /// <param name="treat">The special item that was taken along; "" for none.</param>
    public static int Chance(TplHuntingArea area, int slot, int trade, string treat) =>
        area.rewardItemRatios[slot] + trade + (area.specialAddRatios.GetValueOrDefault(treat)?.ElementAtOrDefault(slot) ?? 0);

    /// <summary>What brings luck when somebody cheers up a Huff: on an event's map its own thing as long as there is any,
    /// else the common one.</summary>
    /// <param name="mapId">Or one that belongs to the event's map.</param>
    public static string LuckyItem(Tables tables, string mapId, Func<string, int> count) =>
        tables.Row<TplActivityMapLuckHunting>(tables.MainMapId(mapId)) is { } own && count(own.itemId) > 0
            ? own.itemId
            : tables.Setting("account.HuntingLuckItemId", "");

    /// <summary>What a slot is worth. The last one is a bonus: missed, it has no consolation.</summary>
    public static (string Item, int Count) Worth(TplHuntingArea area, int slot, int state) => state switch
    {
        HIT => (area.rewardItemIds[slot], area.rewardItemNums[slot]),
        MISSED when slot < area.rewardItemIds.Length - 1 => (area.defaultRewardItemId, area.defaultRewardItemNum),
        _ => ("", 0)
    };

    /// <summary>Gems for the time that is left.</summary>
    /// <param name="price">For each period that has begun.</param>
    public static int HurryPrice(int left, int price) => left <= 0 ? 0 : (left + HURRY_PERIOD - 1) / HURRY_PERIOD * price;
}
