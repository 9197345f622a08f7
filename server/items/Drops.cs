namespace Town.Server;

/// <summary>Draws what a drop list gives.</summary>
public static class Drops
{
    extension(Account account)
    {
        /// <summary>Gives every fixed row of a list and one of those that are drawn, by their weight.</summary>
        public List<RespCommon.DropInfo> Drop(string dropListId, string cause)
        {
            var rows = account.Tables.Group<TplDropList>(static row => row.dropListId, static row => row.order)[dropListId] ?? [];
            List<RespCommon.DropInfo> drops = [.. rows.Where(static row => row.isRandom == 0).Select(Draw)];
            if (One([.. rows.Where(static row => row.isRandom != 0)], static row => row.weight) is { } lucky) drops.Add(Draw(lucky));
            foreach (var drop in drops) account.Give(drop.itemId, drop.count, cause);
            return drops;
        }
    }

    static RespCommon.DropInfo Draw(TplDropList row) => new() { itemId = row.itemId, count = Random.Shared.Next(row.minCount, row.maxCount + 1) };

    /// <summary>One of them; the heavier, the likelier. None of none.</summary>
    public static T? One<T>(IReadOnlyList<T> all, Func<T, int> weight) where T : class
    {
        int place = Random.Shared.Next(Math.Max(all.Sum(weight), 1));
        return all.FirstOrDefault(one => (place -= weight(one)) < 0);
    }
}
