/*
 * Keeps a list of cups for each account and takes each through idle, brewing and ready. The state
 * is held in finishTime alone: Start sets it, Hurry brings it forward and Collect resets it. Grow
 * adds cups as the garden's level rises, and the requests find a cup by its type and its number
 * within that type.
 */
namespace Town.Server;

/// <summary>Brews the teas that make plants grow and brambles go, one in each cup. Some levels of the garden bring another cup.</summary>
static class Reagents
{
    /// <summary>
    /// As a finishTime this means that nothing brews. It is also what a new cup has, since Grow
    /// doesn't set the field.
    /// </summary>
    const int IDLE = 0;

    [Kept("Town.Server.Kettle+Kept")]
    sealed class Kept
    {
        public List<ReagentCultivationData> cups = [];
    }

    /// <summary>
    /// The array is a copy, but the cups in it are the kept ones.
    /// </summary>
    public static ReagentCultivationData[] CupsOf(Account account) => [.. account.Get<Kept>().cups];

    /// <summary>When the first tea is ready; 0 while nothing brews.</summary>
    public static int ReadyAt(Account account) =>
        account.Get<Kept>().cups.Where(static cup => cup.finishTime != IDLE).Select(static cup => cup.finishTime).DefaultIfEmpty(0).Min();

    /// <summary>Adds the cups that come with the garden's level. Both kinds are counted in the same list of levels.</summary>
    public static void Grow(Account account, int gardenLevel)
    {
        var cups = account.Get<Kept>().cups;
        // Counts the listed levels reached, with 0 if a row is missing. The loop then adds only
        // what is lacking, so repeated calls do no harm.
        int due = account.Tables.Row<TplNumber>(account.Tables.Row<TplGardenReagent>(QMConfig.REAGENT_TYPE_GROWTH)?.orderCountDictId)
            ?.keyList.Count(level => level.ToInt() <= gardenLevel) ?? 0;
        while (cups.Count < due)
        {
            // The first cup is for repellent, all later ones for growth. With 3 due, the cups are
            // repellent 0, growth 0 and growth 1.
            string type = cups.Count == 0 ? QMConfig.REAGENT_TYPE_REPELLENT : QMConfig.REAGENT_TYPE_GROWTH;
            var tea = account.Need<TplGardenReagent>(type);
            // Cost and yield are copied from the table into the cup, while brewing time and
            // product are read from the table at each use.
            cups.Add(new()
            {
                type = type, canisterIdx = cups.Count(cup => cup.type == type),
                castItemId = tea.castItemId, castItemNum = tea.castItemNum, rewardNum = tea.rewardNum
            });
            Tell(account, cups[^1]);
        }
    }

    static void Tell(Account account, ReagentCultivationData cup) => account.Push(new RespUpdateReagentCultivationData { data = cup });

    static ReagentCultivationData Find(Account account, string type, int idx)
    {
        Garden.Of(account); // refuses players without a garden
        return account.Get<Kept>().cups.Find(cup => cup.type == type && cup.canisterIdx == idx)
            ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }

    [Request<ReqStartReagentCultivation>]
    static RespStartReagentCultivation Start(Account account, string type, int canisterIdx, bool autoBuy)
    {
        var cup = Find(account, type, canisterIdx);
        // A cup that is ready but not yet collected is refused too, so no finished tea is lost.
        if (cup.finishTime != IDLE) throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(cup.castItemId, cup.castItemNum, Causes.Brew, autoBuy);
        cup.finishTime = account.Now + account.Need<TplGardenReagent>(type).finishTime;
        Garden.Of(account).TellStatus();
        return new() { type = type, canisterIdx = canisterIdx, finishTime = cup.finishTime };
    }

    [Request<ReqSpeedUpReagentCultivation>]
    static void Hurry(Account account, string type, int canisterIdx)
    {
        var cup = Find(account, type, canisterIdx);
        int left = cup.finishTime - account.Now;
        if (cup.finishTime == IDLE) throw new RefusedException(ErrorCodes.NO_MORE);
        if (left <= 0) return; // done already: nobody pays
        // The price is worked out from the time left and the whole brewing time.
        int price = Prices.HurryPrice(left, account.Need<TplGardenReagent>(type).finishTime,
            account.Settings.OrderUnitTimeCost, account.Settings.OrderTotalCost);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, price, Causes.Brew);
        // Set to now and not to IDLE, because Collect only accepts a cup whose time is set and has
        // come.
        cup.finishTime = account.Now;
        Garden.Of(account).TellStatus();
    }

    [Request<ReqGetCultivatedReagents>]
    static void Collect(Account account, string type, int canisterIdx)
    {
        var cup = Find(account, type, canisterIdx);
        if (cup.finishTime == IDLE || cup.finishTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // Emptied before the tea is given, so a second request for the same brew is refused above.
        cup.finishTime = IDLE;
        account.Give(account.Need<TplGardenReagent>(type).itemId, cup.rewardNum, Causes.Brew);
        Tell(account, cup);
        Garden.Of(account).TellStatus();
    }
}
