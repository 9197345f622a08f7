namespace Town.Server;

/// <summary>Favours that players get for watching adverts. Each is offered a few times a day, and done once for each film.</summary>
static class AdvertRequests
{
    /// <summary>The seconds between two offers, and how many offers, gifts and paid questions there are a day.</summary>
    const int INTERVAL = 600, OFFERS = 6, GIFTS = 1, WALL_QUESTIONS = 3;

    /// <summary>How many seconds the shortest film takes.</summary>
    internal const int SHORTEST = 5;

    [Kept("Town.Server.AdvertRequests+Adverts")]
    sealed class Adverts
    {
        public Dictionary<string, RespCommon.RespAdData> functions = [];

        /// <summary>Favours that were offered and not done yet, and when the film of one began.</summary>
        public HashSet<string> offered = [];
        public Dictionary<string, int> watching = [];

        public int day, questions;

        /// <summary>What the wall that the player has opened pays in.</summary>
        public string wall = "";
    }

    [Prepared("new")]
    static void Begin(Account account) => account.Record.adStatus = QMConfig.AD_STATUS_NORMAL;

    /// <summary>Sees films of the game's own instead of those of a network.</summary>
    [Prepared("films")]
    static void WithOwnFilms(Account account) => (account.Record.adStatus, account.Record.level) = (QMConfig.AD_STATUS_INTERNAL, 9);

    public static bool SeesAdverts(Account account) =>
        account.Record.adStatus != QMConfig.AD_STATUS_CLOSE && account.Record.level >= account.Settings.AdMinLevel;

    /// <summary>Returns the player's adverts. All counts start over each day.</summary>
    static Adverts Of(Account account)
    {
        var adverts = account.Get<Adverts>();
        foreach (var row in account.Tables.Sorted<TplAdFunction>())
            if (!adverts.functions.ContainsKey(row.logic))
                adverts.functions[row.logic] = new()
                {
                    logic = row.logic, openStatus = QMConfig.AD_STATUS_NORMAL, triggerInterval = INTERVAL,
                    maxOpenTimes = row.logic == QMConfig.AD_LOGIC_GIFT_BAG ? GIFTS : OFFERS
                };
        if (!account.World.IsNewDay(ref adverts.day)) return adverts;
        adverts.questions = WALL_QUESTIONS;
        foreach (var function in adverts.functions.Values) function.openTimes = 0;
        return adverts;
    }

    static RespCommon.RespAdData Find(Account account, string logic) =>
        Of(account).functions.GetValueOrDefault(logic) ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    static void Count(Account account, RespCommon.RespAdData function)
    {
        if (function.leftTimes <= 0) throw new RefusedException(ErrorCodes.NOT_TODAY);
        function.openTimes++;
        account.Push(function);
    }

    [Request<ReqGetAdFunctionData>]
    static RespCommonGetData<RespCommon.RespAdData> GetAll(Account account) => new() { data = [.. Of(account).functions.Values] };

    /// <summary>Tells the client after midnight that all counts have started over.</summary>
    [Hears]
    static void Renew(Account account, Deed deed)
    {
        if (deed.What != Deeds.NewDay) return;
        foreach (var function in Of(account).functions.Values) account.Push(function);
    }

    [Request<ReqAdFunctionTriggered>]
    static void Offer(Account account, string logic)
    {
        if (!SeesAdverts(account)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var function = Find(account, logic);
        var all = Of(account).functions.Values;
        if (account.Now < all.Max(static other => other.lastTriggerTime) + function.triggerInterval)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (all.Sum(static other => other.openTimes) >= account.Settings.DailyAdFunctionCap)
            throw new RefusedException(ErrorCodes.NOT_TODAY);
        function.lastTriggerTime = account.Now;
        Of(account).offered.Add(logic);
        Count(account, function);
    }

    [Request<ReqAdFunctionStartWatch>]
    static void Start(Account account, string logic)
    {
        if (logic != QMConfig.AD_LOGIC_STATIC && !Of(account).offered.Contains(logic)) throw new RefusedException(ErrorCodes.NOT_THERE);
        Of(account).watching[logic] = account.Now;
    }

    [Request<ReqAdFunctionFinishWatch>]
    static void Finish(Account account, string logic, string mapId, string itemId, string partitionId, string productGid,
        int index, string scheduleId)
    {
        if (!Of(account).offered.Remove(logic) || !HasSeenFilm(account, logic)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        FavourAttribute.Grant(account, logic, new(mapId, itemId, partitionId, productGid, index, scheduleId));
    }

    /// <summary>Whether the player has watched a film. Each counts once. Without a logic: one that a feature offers by itself.</summary>
    public static bool HasSeenFilm(Account account, string logic = QMConfig.AD_LOGIC_STATIC) =>
        Of(account).watching.Remove(logic, out int began) && account.Now - began >= SHORTEST;

    /// <summary>By how much a film multiplies a gift: 2, or 1 if the player hasn't watched one.</summary>
    /// <param name="isClaimed">Whether the client says that the player has watched one.</param>
    public static int TimesFor(Account account, bool isClaimed) => isClaimed && SeesAdverts(account) && HasSeenFilm(account) ? 2 : 1;

    [Favour(QMConfig.AD_LOGIC_STAMINA)]
    static void Refresh(Account account, Watched watched)
    {
        var record = account.Record;
        if (record.stamina >= record.maxStamina) record.lastStaminaRecTime = account.Now;
        record.stamina += account.Need<TplAdFunction>(QMConfig.AD_LOGIC_STAMINA).amount;
        account.Push(new RespAccountUpdate
        {
            stamina = record.stamina, lastStaminaRecTime = record.lastStaminaRecTime, logEvent = new() { id = Causes.AdFunctionAddStamina }
        });
    }

    // ---- the gift of the day, and the wall with a question

    [Request<ReqGetFreeGiftBag>]
    static RespGetCommonReward GetGift(Account account)
    {
        Count(account, Find(account, QMConfig.AD_LOGIC_GIFT_BAG));
        string gift = account.Need<TplAdFunction>(QMConfig.AD_LOGIC_GIFT_BAG).rewardLibId;
        return new() { rewards = account.Give(account.Need<TplRewardLib>(gift), Causes.GetFreeGiftBag) };
    }

    [Request<ReqOfferWallStartWatch>]
    static void OpenWall(Account account, string rewardType)
    {
        if (rewardType is not (QMConfig.OFFERWALL_DIAMONDS or QMConfig.OFFERWALL_STAMINA))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Of(account).wall = rewardType;
    }

    /// <summary>How many more answers are paid today. Newcomers are asked, too.</summary>
    public static int QuestionsLeft(Account account) => account.Record.adStatus != QMConfig.AD_STATUS_CLOSE ? Of(account).questions : 0;

    /// <summary>Pays the player for an answer. Every answer is right.</summary>
    public static void PayAnswer(Account account)
    {
        const int GEMS = 2, STAMINA = 5;
        var adverts = Of(account);
        if (adverts.wall == "" || QuestionsLeft(account) <= 0) throw new RefusedException(ErrorCodes.NOT_TODAY);
        adverts.questions--;
        if (adverts.wall == QMConfig.OFFERWALL_DIAMONDS) account.Give(QMConfig.ITEM_SUPERMONEY, GEMS, Causes.OfferWall);
        else account.Give(QMConfig.ITEM_STAMINA, STAMINA, Causes.OfferWall);
        adverts.wall = "";
    }
}
