namespace Town;

/// <summary>The chests of the adventurer's levels, which open one after the other.</summary>
public static class AdventurerChests
{
    /// <param name="Place">Among those of its level, counted from 0.</param>
    public readonly record struct Chest(int Level, int Place, string Id);

    /// <summary>All of them, the first one first.</summary>
    static IEnumerable<Chest> All(Tables tables) =>
        tables.Sorted<TplAdventurerLevel>()
            .SelectMany(static row => row.rewardList.Select((id, place) => new Chest(row.level.ToInt(), place, id)));

    /// <summary>The one after the last that was taken, if the player has come that far.</summary>
    /// <param name="taken">Its id; 0: none yet.</param>
    public static Chest? Next(Tables tables, AdventurerLevelData player, int taken)
    {
        var left = taken == 0 ? All(tables) : All(tables).SkipWhile(chest => chest.Id != $"{taken}").Skip(1);
        return left.Select(static chest => (Chest?)chest).FirstOrDefault() is { } next
                && (next.Level < player.level
                    || next.Level == player.level && player.exp >= tables.Row<TplAdventurerReward>(next.Id)?.score)
            ? next
            : null;
    }

    /// <summary>What a level takes: the last of its chests.</summary>
    public static int Length(Tables tables, int level) =>
        tables.Row<TplAdventurerReward>(tables.Row<TplAdventurerLevel>(level)?.rewardList.LastOrDefault())?.score ?? 0;
}
