namespace Town.Server;

/// <summary>What an advert was watched for, as the client names it; see <c>ModuleAd.FinishWatchAdvertisement</c>.</summary>
public sealed record Watched(string MapId, string ItemId, string PartitionId, string ProductGid, int Index, string ScheduleId);

/// <summary>Marks a static method that does the favour of an advert function.
/// It takes the account and what was watched for, and refuses what isn't there.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class FavourAttribute(string logic) : Attribute
{
    static readonly Dictionary<string, Action<Account, Watched>> Favours = Handlers.MethodsWith<FavourAttribute>()
        .ToDictionary(static found => found.Attribute.Logic, static found => found.Method.CreateDelegate<Action<Account, Watched>>());

    public string Logic => logic;

    internal static void Grant(Account account, string logic, Watched watched)
    {
        if (!Favours.TryGetValue(logic, out var favour)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        favour(account, watched);
    }
}
