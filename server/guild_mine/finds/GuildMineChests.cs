namespace Town.Server;

/// <summary>Chests in the guild mine: some raise the danger level, some have a place for a pebble that decides what they contain.</summary>
static class GuildMineChests
{
    public static List<RespCommon.DropInfo> Open(Account account, TplMapChest row, TplMapChestParam? param, string pebble)
    {
        var loot = Drops.RowsOf(account, row.dropListId);
        if (param?.itemListCost is { Length: > 0 } pebbles) loot = Chosen(loot, param, Array.IndexOf(pebbles, pebble));
        else if (pebble != "" && param?.itemIdCost != pebble) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var drops = account.Drop(loot, Causes.ReceiveChest, Bags.Dream);
        if (param is { addAwakeValue: not 0 and var noise }) GuildMine.Stir(account, noise);
        return drops;
    }

    /// <summary>Returns the loot that the window has promised for this pebble, or for none. Marked things come twice.</summary>
    static TplDropList[] Chosen(TplDropList[] loot, TplMapChestParam param, int pebble)
    {
        string[] shown = param.showList[pebble < 0 ? ^1 : pebble].Split(','),
            more = param.extraDropPosList.ElementAtOrDefault(pebble)?.Split(',') ?? [];
        return [.. shown.SelectMany((item, i) => loot.Where(row => row.itemId == item)
            .SelectMany(row => Enumerable.Repeat(row, more.ElementAtOrDefault(i) == "1" ? 2 : 1)))];
    }
}
