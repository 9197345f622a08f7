namespace Town.Server;

/// <summary>Everybody can like a town once.</summary>
static class Likes
{
    [Kept("Town.Server.Likes+Liked")]
    sealed class Liked
    {
        public HashSet<string> towns = [];
    }

    /// <summary>The likes for Granny's town, of all players together.</summary>
    [Kept("Town.Server.Likes+OfGranny")]
    sealed class OfGranny
    {
        public int count = 1204;
    }

    public static int CountOf(Account visitor, string hostId) => hostId == QMConfig.ACCOUNT_NPC ? visitor.World.Shared.Get<OfGranny>().count
        : visitor.World.Find(hostId)?.Figures.getLikeTimes ?? 0;

    /// <summary>Whether somebody has liked a town, as the client wants it told.</summary>
    public static int PraiseOf(Account visitor, string hostId) =>
        visitor.Get<Liked>().towns.Contains(hostId) ? QMConfig.FRIEND_PRAISE_TYPE_PRAISE : QMConfig.FRIEND_PRAISE_TYPE_NOPRAISE;

    [Request<ReqSetLiked>]
    static RespLikedData Like(Account account, string accountId)
    {
        var host = accountId == QMConfig.ACCOUNT_NPC
            ? null
            : account.World.Find(accountId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        if (host == account || !account.Get<Liked>().towns.Add(accountId)) throw new RefusedException(ErrorCodes.NO_MORE);
        account.Figures.setLikeTimes++;
        if (host is null) account.World.Shared.Get<OfGranny>().count++;
        else Add(host);
        return new() { liked = CountOf(account, accountId), Default = true };
    }

    /// <summary>Counts one more like for a player's town, and tells the player.</summary>
    public static void Add(Account host)
    {
        host.Figures.getLikeTimes++;
        host.Push(new RespLikedData { liked = host.Figures.getLikeTimes });
    }
}
