namespace Town.Server;

/// <summary>Loot tables: draws what a drop list gives.</summary>
public static class Drops
{
    extension(Account account)
    {
        /// <summary>Gives every fixed row of a list and one of those that are drawn, by their weight. Boxes are opened at once:
        /// what was in them counts.</summary>
        public List<RespCommon.DropInfo> Drop(string dropListId, string cause, int bag = Bags.Main) =>
            account.Drop(RowsOf(account, dropListId), cause, bag);

        internal List<RespCommon.DropInfo> Drop(IReadOnlyCollection<TplDropList> rows, string cause, int bag = Bags.Main)
        {
            var drops = account.Draw(rows);
            foreach (var drop in drops.ToArray())
                if (account.Tables.Row<TplItem>(drop.itemId) is { autoUse: 1, logic: QMConfig.ITEM_LOGIC_OPENBOX } box)
                {
                    drops.Remove(drop);
                    for (int i = 0; i < drop.count; i++) drops.AddRange(account.Drop(box.dropListId, cause, bag));
                }
                else account.Give(drop.itemId, drop.count, cause, bag);
            return drops;
        }

        /// <summary>Gives what a drop list holds, and shows the player what it was.</summary>
        public void DropOpenly(string dropListId, string cause)
        {
            if (account.Drop(dropListId, cause) is { Count: > 0 } drops) account.ShowRewards(AsRewards(drops));
        }

        /// <summary>Draws what a drop list gives, for a letter that brings it.</summary>
        internal IEnumerable<(string Id, int Type, int Count)> DrawPrizes(string dropListId) =>
            from drop in account.Draw(RowsOf(account, dropListId))
            let kind = RespCommon.RewardsInfo.KindOf(drop.itemId)
            select (kind.Id, kind.Type, drop.count);

        /// <summary>Draws what a drop list gives, without giving it.</summary>
        internal List<RespCommon.DropInfo> Draw(IReadOnlyCollection<TplDropList> rows)
        {
            var dice = account.World.Dice();
            List<RespCommon.DropInfo> drops = [.. rows.Where(static row => row.isRandom == 0).Select(row => Draw(row, dice))];
            if (One(Wanted(account, rows), static row => row.weight, dice) is { } lucky) drops.Add(Draw(lucky, dice));
            return drops;
        }
    }

    /// <summary>Converts drops into rewards, as windows show them.</summary>
    public static RespCommon.RewardsInfo AsRewards(IEnumerable<RespCommon.DropInfo> drops)
    {
        var rewards = new RespCommon.RewardsInfo();
        foreach (var drop in drops) rewards.AddReward(drop.itemId, QMConfig.MAPITEM_TYPE_ITEM, drop.count);
        return rewards;
    }

    internal static TplDropList[] RowsOf(Account account, string dropListId) =>
        [.. account.Tables.Group<TplDropList>(static row => row.dropListId, static row => row.order)[dropListId] ?? []];

    /// <summary>The rows that can be drawn. Of things for a shelf or a set these are only the ones that the player has fewest of:
    /// the last one would never come otherwise.</summary>
    static TplDropList[] Wanted(Account account, IEnumerable<TplDropList> rows)
    {
        var drawn = rows.Where(static row => row.isRandom != 0).Select(row => (Row: row, Has: account.Collected(row.itemId))).ToArray();
        int? fewest = drawn.Min(static one => one.Has);
        return [.. drawn.Where(one => one.Has is null || one.Has == fewest).Select(static one => one.Row)];
    }

    internal static RespCommon.DropInfo Draw(TplDropList row, Random dice) =>
        new() { itemId = row.itemId, count = dice.Next(row.minCount, row.maxCount + 1) };

    /// <summary>Draws one of them: the greater its weight, the likelier. Null if there are none.</summary>
    public static T? One<T>(IReadOnlyList<T> all, Func<T, int> weight, Random dice) where T : class
    {
        int roll = dice.Next(Math.Max(all.Sum(weight), 1));
        foreach (var one in all)
        {
            roll -= weight(one);
            if (roll < 0) return one;
        }
        return null;
    }

    /// <summary>Draws all of them, one after the other.</summary>
    public static IEnumerable<T> OneByOne<T>(IEnumerable<T> all, Func<T, int> weight, Random dice) where T : class
    {
        var left = all.ToList();
        while (One(left, weight, dice) is { } next)
        {
            left.Remove(next);
            yield return next;
        }
    }
}
