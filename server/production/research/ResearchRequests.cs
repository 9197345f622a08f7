/*
 * Runs one research at a time for an account, from paying gold to collecting what it yields. Begin
 * stores the record, Hurry can pull its end time to now, and Collect pays stamina until leftCost
 * reaches 0 and the results are given. These requests first read the record through Of, and Tell
 * pushes it after they change it. A leftCost above 0 is the mark that a research exists, whether
 * it still grows or waits to be collected.
 */
namespace Town.Server;

/// <summary>Research, which is sown in beds for gold and grows by itself. Collecting the results takes stamina, bit by bit.</summary>
static class ResearchRequests
{
    [Kept("Town.Server.ResearchRequests+Research")]
    sealed class Research
    {
        /// <summary>What grows now. Its <c>leftCost</c> is 0 when there is nothing.</summary>
        public RespCommon.GraduateInfo info = new();
    }

    /// <summary>
    /// Collect and Hurry change the object that this returns, so it has to be the kept one and not
    /// a copy.
    /// </summary>
    static RespCommon.GraduateInfo Of(Account account)
    {
        var research = account.Get<Research>();
        // A research whose resource has left the tables is dropped, or its leftCost would block
        // Begin while Collect could not look up its results.
        if (research.info.leftCost > 0 && account.Recall<TplMapResource>(research.info.resourceId) is null) research.info = new();
        return research.info;
    }

    static void Tell(Account account) => account.Push(new RespUpdateGraduate { data = Of(account) });

    [Request<ReqGetGraduateData>]
    static RespGetGraduateData Get(Account account) => new() { isOpen = true, data = Of(account) };

    [Request<ReqGraduateResource>]
    static void Begin(Account account, string resourceId)
    {
        if (Of(account).leftCost > 0) throw new RefusedException(ErrorCodes.NO_MORE);
        var bed = BedFor(account, resourceId) ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var recipe = account.Need<TplCompose>(resourceId);
        var row = account.Need<TplMapResource>(resourceId);
        // Payment comes after the checks and lookups, so that a refusal there costs nothing.
        account.PayFinance(QMConfig.PRICE_TYPE_MONEY, recipe.costNums[0], Causes.GraduateResource);
        account.Get<Research>().info = new()
        {
            buildingId = bed.itemId, resourceId = resourceId, resourceType = QMConfig.MAPITEM_TYPE_RESOURCE,
            endTime = account.Now + recipe.costTime, leftCost = row.cost
        };
        Tell(account);
    }

    /// <summary>
    /// Returns the first finished research building at home whose row lists the resource, or null,
    /// which Begin turns into a refusal.
    /// </summary>
    static RespCommon.MapItemInfo? BedFor(Account account, string resourceId) =>
        PlayerMap.Home(account).Objects
            .FirstOrDefault(item => item is { resourceType: QMConfig.MAPITEM_TYPE_BUILD, IsFinished: true }
                && account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_RESEARCH } row
                && row.composeItemIds.Contains(resourceId));

    [Request<ReqGraduateMine>]
    static RespGraduateMine Collect(Account account, int cost)
    {
        var research = Of(account);
        // With nothing growing leftCost is 0, so even a cost of 1 is refused here.
        if (cost < 1 || cost > research.leftCost) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (research.endTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Pay(QMConfig.ITEM_STAMINA, cost, Causes.GraduateMine);
        research.leftCost -= cost;
        Tell(account);
        // A leftCost of 30 can be paid as 10 and then 20: the first call returns an empty answer,
        // the second goes on to the results.
        if (research.leftCost > 0) return new();

        var row = account.Need<TplMapResource>(research.resourceId);
        // The upper bound of Next is exclusive, hence the + 1: a range of 2 to 4 can yield 4.
        // Counts are rolled once into an array, so what is given and what is reported agree.
        RespCommon.DropInfo[] found = [.. row.endOutputIds.Select((id, i) =>
            new RespCommon.DropInfo { itemId = id, count = account.World.Dice().Next(row.endOutputMin[i], row.endOutputMax[i] + 1) })];
        foreach (var good in found) account.Give(good.itemId, good.count, Causes.GraduateMine);
        account.GiveExperience(row.cost);
        return new() { resItems = found };
    }

    [Request<ReqGraduateSpeed>]
    static void Hurry(Account account)
    {
        var research = Of(account);
        if (research.leftCost == 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (research.endTime <= account.Now) return; // done already: nobody pays
        var row = account.Need<TplMapBuilding>(PlayerMap.Home(account).Get(research.buildingId).resourceId);
        if (row.HurryItems < 1) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(account.Settings.SpeedGraduateItemId, row.HurryItems, Causes.GraduateSpeed);
        // Collect refuses only an end time later than now, so the results can be collected at
        // once.
        research.endTime = account.Now;
        Tell(account);
    }
}
