/*
 * Keeps an album for each activity and notes in it which of its entries the player has won.
 * AddFromAlbum is the way in for other code: it finds the entry for a building, notes it and hands
 * the building over. Claim pays the reward once every entry of the album is noted. Albums are
 * created when they are first asked for.
 */
namespace Town.Server;

/// <summary>Albums of the buildings that can only be won in one activity. Each is noted once, and a full album brings a reward.</summary>
public static class AlbumRequests
{
    [Kept("Town.Server.AlbumRequests+Shelf")]
    sealed class Albums
    {
        public Dictionary<string, ActivityIllustrationData> albums = [];
    }

    [Request<ReqGetActivityIllustrationData>]
    static RespActivityIllustrationData GetAll(Account account)
    {
        // Creates the missing albums first, so that the client also gets those in which nothing is
        // noted yet.
        foreach (var row in account.Tables.Sorted<TplActivityIllustration>()) Album(account, row.id);
        return new() { data = [.. account.Get<Albums>().albums.Values] };
    }

    static ActivityIllustrationData Album(Account account, string id)
    {
        var albums = account.Get<Albums>().albums;
        return albums.GetOrAdd(id, static tplId => new() { tplId = tplId, libList = [] });
    }

    /// <summary>Gives a building that belongs in an album. It waits to be placed. Returns false for buildings of no album.</summary>
    internal static bool AddFromAlbum(this Account account, string buildingId, int count)
    {
        // False means that nothing was noted or given, so the building is still the caller's to
        // give.
        if (Array.Find(account.Tables.Sorted<TplActivityIllustrationLib>(), entry => entry.IsTargetId(buildingId)) is not { } found)
            return false;
        var album = Album(account, found.actId);
        // Only the note is made once. A building won again is still given below, but the client
        // hears of no new entry. An entry with several buildings is noted with the first of them.
        if (!album.libList.Contains(found.id))
        {
            album.libList = [.. album.libList, found.id];
            account.Push(new RespActivityIllustrationUpdata { data = new() { tplId = found.actId, libId = found.id } });
        }
        account.AddPrize(QMConfig.MAPITEM_TYPE_BUILD, buildingId, count, QMConfig.ADDPRIZE_EVENTTYPE_ILLUSTRATION);
        return true;
    }

    [Request<ReqGetActivityIllustrationReward>]
    static RespActivityIllustrationReward Claim(Account account, string tplId)
    {
        var row = account.Need<TplActivityIllustration>(tplId);
        var album = Album(account, tplId);
        // Status 0 means unclaimed and 1 claimed, which is what keeps the reward from being paid
        // twice.
        if (album.status != 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (account.Tables.Sorted<TplActivityIllustrationLib>().Any(entry => entry.actId == tplId && !album.libList.Contains(entry.id)))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        album.status = 1;
        return new() { status = album.status, rewards = account.Give(row, Causes.ActivityIllustration) };
    }

    [Prepared("gallery"), Prepared("bragging")]
    static void WithAlbums(Account account)
    {
        foreach (var entry in account.Tables.Sorted<TplActivityIllustrationLib>().Where(static entry => entry.actId == "almanac"))
            foreach (string building in entry.targetIds) account.AddFromAlbum(building, 1);
    }
}
