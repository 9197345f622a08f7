/*
 * Stores each account's costumes and answers the requests that list them, dress a role or let it
 * dress up on event maps. Unlock is the way in for other code: it adds a costume and tells the
 * client. ChangeCostume then accepts a costume if it is owned and its table row names the same
 * role.
 */
namespace Town.Server;

/// <summary>Clothes that a player has won, and what each role wears. Default costumes belong to everybody and aren't listed.</summary>
[Kept("Town.Server.Wardrobe")]
sealed class Costumes
{
    public Dictionary<string, int> owned = []; // costume, when it was won
    /// <summary>
    /// A role without an entry wears its default costume.
    /// </summary>
    public Dictionary<string, string> worn = []; // role, costume
    public List<string> everywhere = []; // roles that dress up on event maps too
}

/// <summary>Lets players choose what people wear.</summary>
public static class CostumeRequests
{
    [Request<ReqGetCostumeList>]
    static RespCostumeData GetCostumeList(Account account)
    {
        var costumes = account.Get<Costumes>();
        return new()
        {
            data = [.. costumes.owned.Select(costume => new CostumeData
            {
                costumeId = costume.Key, unlockTime = costume.Value, isShow = costumes.worn.ContainsValue(costume.Key) ? 1 : 0
            })],
            showAll = [.. costumes.everywhere.Select(static role => new CostumeShowAllList { roleId = role, showAll = 1 })]
        };
    }

    /// <param name="costumeId">Empty: back to the default one.</param>
    [Request<ReqChangeCostume>]
    static void ChangeCostume(Account account, string costumeId, string roleId)
    {
        var costumes = account.Get<Costumes>();
        // Taking the old entry out first is all that an empty id needs, since no entry means the
        // default.
        costumes.worn.Remove(roleId);
        if (costumeId == "") return;
        if (!costumes.owned.ContainsKey(costumeId) || account.Tables.Row<TplAccountCostume>(costumeId)?.roleId != roleId)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        costumes.worn[roleId] = costumeId;
    }

    [Request<ReqCostumeShowAll>]
    static void CostumeShowAll(Account account, string roleId, bool showAll)
    {
        // A role counts as known if at least one costume in the table belongs to it.
        if (!account.Tables.Sorted<TplAccountCostume>().Any(costume => costume.roleId == roleId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var roles = account.Get<Costumes>().everywhere;
        // Removing before adding keeps a role in the list once, even if the same choice is sent
        // twice.
        roles.Remove(roleId);
        if (showAll) roles.Add(roleId);
    }

    /// <summary>Gives the player a costume.</summary>
    public static void Unlock(Account account, string costumeId)
    {
        // A costume that is already owned keeps its first date, and the client isn't told again.
        if (!account.Get<Costumes>().owned.TryAdd(costumeId, account.Now)) return;
        account.Push(new RespUnlockCostume { costumeId = costumeId, unlockTime = account.Now });
    }

    [Prepared("gallery")]
    [Prepared("costumes")]
    static void WithCostumes(Account account)
    {
        // Written straight into the dictionary, so no unlock messages are pushed.
        foreach (string costume in (string[])["5402", "5403", "5406"]) account.Get<Costumes>().owned[costume] = account.Now;
        var map = PlayerMap.Home(account);
        // Searches x from 78 to 107 and, for each x, y from 88 to 103, and takes the first cell
        // where a 4 by 2 building fits.
        var place = (from x in Enumerable.Range(78, 30) from y in Enumerable.Range(88, 16) select new Vector2i(x, y))
            .FirstOrDefault(cell => map.IsFree(account.Tables, cell, new(4, 2)));
        map.Change(new RespCommon.MapItemInfo
        {
            mapId = map.Id, itemId = map.NewId(), resourceId = "2454001", resourceType = QMConfig.MAPITEM_TYPE_BUILD,
            posId = map.IndexOf(place), canEdit = 1
        });
    }
}
