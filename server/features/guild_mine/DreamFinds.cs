namespace Town.Server;

/// <summary>What was found in dreams, and how it comes home. Nothing is lost that the player hasn't left behind himself.</summary>
public static class DreamFinds
{
    const string FIND = "gMineActivity", CONSUMABLE = "gMineConsume", FORGOTTEN = "2800";

    static RespCommon.BagItemInfo[] Of(Account account, string kind) => [.. account.StacksIn(Bags.Dream).Where(stack => account.Tables.Row<TplItem>(stack.tplId)?.type == kind)];

    /// <summary>In stacks, as the pocket counts them.</summary>
    public static int Count(Account account) => Of(account, FIND).Length;

    /// <summary>They lie beside the bed until the player has chosen.</summary>
    public static bool AreWaiting(Account account) => Dreams.Of(account) is null && (Of(account, FIND) is not [] || Of(account, CONSUMABLE) is not []);

    /// <summary>The client counts with us.</summary>
    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What is Deeds.Mine or Deeds.ReceiveChest && Dreams.IsDream(deed.MapId)) Dreams.Tell(account);
    }

    static int PocketSize(Account account) => (Dreams.Season(account)?.initItemMax ?? 0) + Dreams.ToolValue(account, QMConfig.GUILDMINE_TOOLSATTR_ITEMCOUNT);

    /// <summary>Those of the stacks that the player has chosen. Refuses what he hasn't got, and more than there is room for.</summary>
    static RespCommon.BagItemInfo[] Chosen(Account account, string[] itemList, int room)
    {
        var finds = Of(account, FIND).Where(stack => itemList.Contains(stack.gId)).ToArray();
        return finds.Length == itemList.Length && finds.Length <= room && finds is not [] ? finds : throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    static void Move(Account account, RespCommon.BagItemInfo stack, string cause)
    {
        account.Pay(stack.tplId, stack.stack, cause, Bags.Dream);
        account.Give(stack.tplId, stack.stack, cause);
    }

    /// <summary>Down the chute, past the pocket. It rattles.</summary>
    [Request("guildMineRecovery")]
    static void Throw(Account account, string mapId, string itemId, string[] itemList)
    {
        var (map, chute, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_GUILDMINE_RECOVERY);
        if (mapId != Dreams.Need(account).MapId || chute.status >= 0 || map.IsInFog(chute)) throw new RefusedException(ErrorCodes.NOT_THERE);
        var rules = account.Need<TplMapBuildingParam>(row.id);
        foreach (var stack in Chosen(account, itemList, rules.GetParam("itemNum").ToInt() + Blessings.Sum(account, QMConfig.GMINERECOVERY))) Move(account, stack, Causes.GuildMineRecovery);
        chute.status = 0;
        map.Change(chute);
        Dreams.Stir(account, rules.GetParam("addAwakeValue").ToInt());
    }

    /// <summary>In the morning: what was chosen comes home, what only exists in dreams turns into something else, and the rest is forgotten.</summary>
    [Request("guildMineRecoveryItem")]
    static RespGetCommonReward ComeHome(Account account, string[] itemList)
    {
        if (!AreWaiting(account)) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (Of(account, FIND) is not [])
            foreach (var stack in Chosen(account, itemList, PocketSize(account))) Move(account, stack, Causes.GuildMineRecovery);
        foreach (var stack in Of(account, FIND)) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var (ids, nums, types) = TurnInto(account);
        var rewards = account.Give(ids, nums, types, Causes.GuildMineRecovery);
        Dreams.Tell(account);
        return new() { rewards = ids is [] ? null : rewards };
    }

    /// <summary>Takes what only exists in dreams, and says what it is at home.</summary>
    static (string[] Ids, int[] Nums, int[] Types) TurnInto(Account account)
    {
        var stacks = Of(account, CONSUMABLE);
        foreach (var stack in stacks) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var heaps = stacks.Select(stack => (Row: account.Tables.Row<TplGuildMineExclusiveItem>(stack.tplId), stack.stack)).Where(static heap => heap.Row is not null)
            .GroupBy(static heap => (heap.Row!.rewardId, heap.Row.rewardType), static heap => heap.Row!.rewardNum * heap.stack).ToArray();
        return ([.. heaps.Select(static heap => heap.Key.rewardId)], [.. heaps.Select(static heap => heap.Sum())], [.. heaps.Select(static heap => heap.Key.rewardType)]);
    }

    /// <summary>Whoever can't come back to the bed, because the season or his place in the Circle has ended, gets everything by post.</summary>
    [EverySecond]
    static void SendAfter(Account account)
    {
        if (!AreWaiting(account) || Dreams.TakesPart(account)) return;
        var finds = Of(account, FIND);
        foreach (var stack in finds) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var (ids, nums, types) = TurnInto(account);
        account.SendMail(FORGOTTEN, [.. finds.Select(static stack => stack.tplId), .. ids], [.. finds.Select(static stack => stack.stack), .. nums], [.. finds.Select(static _ => QMConfig.MAPITEM_TYPE_ITEM), .. types]);
        Dreams.Tell(account);
    }
}
