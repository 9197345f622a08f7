namespace Town.Server;

/// <summary>Builds the houses of mini-games for test accounts.</summary>
static class GameHouses
{
    /// <summary>Clears the fog of the town and finishes a house that stands there as a ruin.</summary>
    public static void Build(Account account, string kind, int level)
    {
        account.GrowTo(level);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish([town.Objects.First(item => item.resourceId == kind)]);
    }
}
