namespace Town;

/// <summary>The chests of the adventurer's levels, which open one after the other.</summary>
public static class AdventurerChests
{
    /// <param name="Place">Its place among the chests of its level, from 0.</param>
    public readonly record struct Chest(int Level, int Place, string Id);

    /// <summary>All chests in the order in which they open.</summary>
    static IEnumerable<Chest> All(Tables tables) =>
        tables.Sorted<TplAdventurerLevel>()
            .SelectMany(static row => row.rewardList.Select((id, index) => new Chest(row.level.ToInt(), index, id)));

    /// <summary>The chest after the last one taken, if the player has come that far.</summary>
    /// <param name="taken">The id of the last chest taken; 0 if there is none yet.</param>
    public static Chest? Next(Tables tables, AdventurerLevelData player, int taken)
    {
        var left = taken == 0 ? All(tables) : All(tables).SkipWhile(chest => chest.Id != $"{taken}").Skip(1);
        if (left.Select(static chest => (Chest?)chest).FirstOrDefault() is not { } next) return null;
        return IsReached(player, next.Level, tables.Row<TplAdventurerReward>(next.Id)) ? next : null;
    }

    public static bool IsReached(AdventurerLevelData player, int level, TplAdventurerReward? chest) =>
        level < player.level || (level == player.level && player.exp >= chest?.score);

    /// <summary>The experience that a level takes, which is what its last chest asks for.</summary>
    public static int Length(Tables tables, int level) =>
        tables.Row<TplAdventurerReward>(tables.Row<TplAdventurerLevel>(level)?.rewardList.LastOrDefault())?.score ?? 0;
}
