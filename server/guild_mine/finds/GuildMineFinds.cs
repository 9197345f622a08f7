namespace Town.Server;

/// <summary>What players find in the guild mine, and how much of it they take home.
/// Nothing is lost but what they choose to leave behind.</summary>
public static class GuildMineFinds
{
    const string FORGOTTEN = "2800";

    static RespCommon.BagItemInfo[] Finds(Account account) =>
        [.. account.StacksIn(Bags.Dream).Where(stack => account.Tables.Row<TplItem>(stack.tplId) is { type: QMConfig.ITEM_TYPE_ACTIVITY })];

    /// <summary>Things that turn into something else after a run. All others that are used there are kept for the next one.</summary>
    static (RespCommon.BagItemInfo Stack, TplGuildMineExclusiveItem Row)[] Changing(Account account) =>
        [.. account.StacksIn(Bags.Dream).Select(stack => (stack, account.Tables.Row<TplGuildMineExclusiveItem>(stack.tplId)!))
            .Where(static one => one.Item2 is not null)];

    /// <summary>How many finds the player has. Stacks are counted, as the limit for taking them home does.</summary>
    public static int Count(Account account) => Finds(account).Length;

    /// <summary>Whether finds of the last run wait for the player to choose from them.</summary>
    public static bool AreWaiting(Account account) =>
        GuildMine.Of(account) is null && (Finds(account) is not [] || Changing(account) is not []);

    /// <summary>Tells the client how many finds there are now.</summary>
    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What is Deeds.Mine or Deeds.ReceiveChest && GuildMine.IsGuildMineMap(account, deed.MapId)) GuildMine.Tell(account);
    }

    static int PocketSize(Account account) =>
        (GuildMine.Season(account)?.initItemMax ?? 0) + GuildMine.ToolValue(account, QMConfig.GUILDMINE_TOOLSATTR_ITEMCOUNT);

    /// <summary>Returns the stacks that the player has chosen. Refuses any that they don't have, and more than there is room for.</summary>
    static RespCommon.BagItemInfo[] Chosen(Account account, string[] itemList, int room)
    {
        var finds = Finds(account).Where(stack => itemList.Contains(stack.gId)).ToArray();
        return finds.Length == itemList.Length && finds.Length <= room && finds is not []
            ? finds
            : throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    static void Move(Account account, RespCommon.BagItemInfo stack, string cause)
    {
        account.Pay(stack.tplId, stack.stack, cause, Bags.Dream);
        account.Give(stack.tplId, stack.stack, cause);
    }

    /// <summary>Sends finds home through a laundry chute, beyond what a run's end allows. That raises the danger level.</summary>
    [Request<ReqGuildMineRecovery>]
    static void Throw(Account account, string mapId, string itemId, string[] itemList)
    {
        var (map, chute, row) = GuildMineThings.Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_GUILDMINE_RECOVERY);
        if (chute.status != Construction.UNUSED) throw new RefusedException(ErrorCodes.NOT_THERE);
        var rules = account.Need<TplMapBuildingParam>(row.id);
        foreach (var stack in Chosen(account, itemList, rules.itemNum + Blessings.Sum(account, QMConfig.GMINERECOVERY)))
            Move(account, stack, Causes.GuildMineRecovery);
        chute.status = Construction.FINISHED;
        map.Change(chute);
        GuildMine.Stir(account, rules.addAwakeValue);
    }

    /// <summary>After a run: what was chosen comes home, what only exists in the guild mine turns into something else,
    /// and the rest is forgotten.</summary>
    [Request<ReqGuildMineRecoveryItem>]
    static RespGetCommonReward ComeHome(Account account, string[] itemList)
    {
        if (!AreWaiting(account)) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (Finds(account) is not [])
            foreach (var stack in Chosen(account, itemList, PocketSize(account))) Move(account, stack, Causes.GuildMineRecovery);
        foreach (var stack in Finds(account)) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var (ids, nums, types) = TurnInto(account);
        var rewards = account.Give(ids, nums, types, Causes.GuildMineRecovery);
        GuildMine.Tell(account);
        return new() { rewards = ids is [] ? null : rewards };
    }

    /// <summary>Takes what only exists in the guild mine, and says what it turns into.</summary>
    static (string[] Ids, int[] Nums, int[] Types) TurnInto(Account account)
    {
        var changing = Changing(account);
        foreach (var (stack, _) in changing) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var heaps = changing.GroupBy(static one => (one.Row.rewardId, one.Row.rewardType),
            static one => one.Row.rewardNum * one.Stack.stack).ToArray();
        return ([.. heaps.Select(static heap => heap.Key.rewardId)], [.. heaps.Select(static heap => heap.Sum())],
            [.. heaps.Select(static heap => heap.Key.rewardType)]);
    }

    /// <summary>Sends everything by post to players who can't come back to the entrance, because the season is over
    /// or they have left their guild.</summary>
    [EverySecond]
    static void SendAfter(Account account)
    {
        if (!AreWaiting(account) || GuildMine.TakesPart(account)) return;
        var finds = Finds(account);
        foreach (var stack in finds) account.Pay(stack.tplId, stack.stack, Causes.GuildMineRecovery, Bags.Dream);
        var (ids, nums, types) = TurnInto(account);
        account.SendPrizes(FORGOTTEN,
            [.. finds.Select(static stack => (stack.tplId, QMConfig.MAPITEM_TYPE_ITEM, stack.stack)), .. ids.Zip(types, nums)]);
        GuildMine.Tell(account);
    }
}
