/*
 * Keeps the pictures and badges a player has earned and puts together the card that others see.
 * Reward compares table rows with the player's figures through IsEarned and stores what has newly
 * been reached; GetIconList runs it on request, and Look once a second after that first request.
 * UnlockIcon, UnlockBadge and Wear also let other features hand something out directly. The
 * isKnown flag in Earned decides whether an unlock is pushed to the client.
 */
namespace Town.Server;

/// <summary>What others see of a player: name, picture, badges and figures.
/// Pictures and badges are earned by reaching certain figures, and kept for good.</summary>
static class CardRequests
{
    /// <summary>The pictures and badges that were earned, by the id of their row.</summary>
    [Kept("Town.Server.CardRequests+Earned")]
    sealed class Earned
    {
        public Dictionary<string, RespCommon.AccountIcon> icons = [];
        public Dictionary<string, RespCommon.AccountBadge> badges = [];

        /// <summary>Whether the player has seen the list of pictures. From then on new ones are announced.</summary>
        public bool isKnown;
    }

    [Request<ReqGetIconList>]
    static RespAccountIcon.RespGetIconList GetIconList(Account account)
    {
        // Comes before isKnown is set: on the first visit the reply already holds everything
        // earned so far, and with the flag set each picture would also be pushed as news.
        Reward(account);
        account.Get<Earned>().isKnown = true;
        return new() { data = [.. account.Get<Earned>().icons.Values] };
    }

    [Request<ReqSetIcon>]
    static RespAccountIcon.RespSetIcon SetIcon(Account account, string icon)
    {
        // A row with empty logic is free for everybody, and Reward never stores it, so only the
        // other rows need an entry in icons. An id without a row is refused too.
        if (account.Tables.Row<TplAccountIcon>(icon) is not { } row || (row.logic != "" && !account.Get<Earned>().icons.ContainsKey(icon)))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Record.icon = icon;
        return new() { icon = icon };
    }

    [Request<ReqGetBadgeList>]
    static RespAccountBadge.RespGetBadgeList GetBadgeList(Account account) => new() { data = [.. account.Get<Earned>().badges.Values] };

    [Request<ReqSetBadgeShow>]
    static RespAccountBadge.RespSetBadgeShow SetBadgeShow(Account account, string badge, bool show)
    {
        var badges = account.Get<Earned>().badges;
        if (!badges.TryGetValue(badge, out var own)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // A level without a row leaves no room at all.
        int room = account.Tables.Row<TplAccountLevel>(account.Record.level)?.showBadgeNum ?? 0;
        // Only a badge that is still hidden needs room, so hiding one or repeating a request
        // passes even when the card is full. With showBadgeNum 3 and three badges shown, a fourth
        // is refused until one is hidden.
        if (show && own.isShow == 0 && badges.Values.Count(static other => other.isShow == 1) >= room)
            throw new RefusedException(ErrorCodes.NO_MORE);
        own.isShow = show ? 1 : 0;
        return new() { badge = badge, isShow = own.isShow };
    }

    [Request<ReqChangeName>]
    static RespChangeName ChangeName(Account account, string name)
    {
        name = Typed.Fitting(name, account.Settings.MaxNameLength);
        // Measured after Fitting, on the text that will be stored, and in display width instead of
        // characters.
        if (name.DisplayWidth() < account.Settings.MinNameLength) throw new RefusedException(ErrorCodes.BAD_NAME);
        account.Record.name = name;
        return new() { name = name };
    }

    [Request<ReqGetStatisticsData>]
    static RespGetStatisticsData GetStatisticsData(Account account) => new() { data = account.Figures };

    [Request<ReqGetOtherPlayerBaseData>]
    static RespCommonUpdate<RespCommon.OtherAccount> GetOtherPlayerBaseData(Account account, string accountId)
    {
        var other = account.World.Find(accountId) ?? throw new RefusedException(ErrorCodes.NO_SUCH_ACTOR);
        var garden = Households.GardenOf(other)?.Record;
        // Both badge lists of the card come from this one array, so that an id and its unlock time
        // stand at the same index.
        RespCommon.AccountBadge[] worn = [.. other.Get<Earned>().badges.Values.Where(static badge => badge.isShow == 1)];
        var card = new RespCommon.OtherAccount
        {
            gId = other.Id, name = other.Record.name, level = other.Record.level, exp = other.Record.exp, icon = other.Record.icon,
            statistics = other.Figures, advLevel = AdventurerRequests.LevelOf(other), gardenOpen = garden is null ? 0 : 1,
            gardenLevel = garden?.level ?? 0, showBadgeIds = [.. worn.Select(static badge => badge.badgeId)],
            showBadgeUnlockTime = [.. worn.Select(static badge => badge.unlockTime)]
        };
        // Likes depend on who is looking, so these calls take the asking account, not the other
        // one.
        card.liked = Likes.CountOf(account, accountId);
        card.setLiked = Likes.PraiseOf(account, accountId);
        OnCardAttribute.Fill(other, card);
        return new() { data = card };
    }

    [EverySecond]
    static void Look(Account account)
    {
        if (account.Get<Earned>().isKnown) Reward(account);
    }

    /// <summary>Unlocks all pictures and badges that have been earned by now.</summary>
    static void Reward(Account account)
    {
        // Apart from "level", logic is the name of a field in the player's figures, read by
        // reflection; a name without such a field counts as not earned. With logic "bomb" and
        // para1 "10", the row is earned once figures.bomb is 10 or more.
        foreach (var row in account.Tables.Sorted<TplAccountIcon>())
            if (IsEarned(account, row.logic, row.para1)) UnlockIcon(account, row.id);
        foreach (var row in account.Tables.Sorted<TplAccountBadge>())
            if (IsEarned(account, row.logic, row.para1)) UnlockBadge(account, row.id);
    }

    public static void UnlockIcon(Account account, string iconId)
    {
        var earned = account.Get<Earned>();
        var icon = new RespCommon.AccountIcon { iconId = iconId, unlockTime = account.Now };
        // TryAdd makes repeated calls harmless: the first unlock time stays and nothing is pushed
        // again. Reward relies on this, as it offers every earned row each time.
        if (earned.icons.TryAdd(iconId, icon) && earned.isKnown) account.Push(new RespAccountIcon.RespUnlockAccountIcon { data = icon });
    }

    /// <summary>Gives a badge and shows it on the card at once. For townspeople, who never choose theirs.</summary>
    public static void Wear(Account account, string badgeId)
    {
        // Makes sure that the entry exists, or the lookup below would throw. The level's limit on
        // shown badges isn't checked here.
        UnlockBadge(account, badgeId);
        account.Get<Earned>().badges[badgeId].isShow = 1;
    }

    public static void UnlockBadge(Account account, string badgeId)
    {
        var earned = account.Get<Earned>();
        var badge = new RespCommon.AccountBadge { badgeId = badgeId, unlockTime = account.Now };
        if (earned.badges.TryAdd(badgeId, badge) && earned.isKnown)
            account.Push(new RespAccountBadge.RespUnlockAccountBadge { data = badge });
    }

    /// <summary>Whether the player already has the picture or badge that an item unlocks.</summary>
    public static bool Has(Account account, TplItem? item) => item switch
    {
        { logic: QMConfig.ITEM_LOGIC_UNLOCK_ICON } => account.Get<Earned>().icons.ContainsKey(item.iconId),
        { logic: QMConfig.ITEM_LOGIC_UNLOCK_BADGE } => account.Get<Earned>().badges.ContainsKey(item.badgeId),
        _ => false
    };

    /// <param name="logic">The figure that counts. Empty: everybody has it from the beginning, so nobody earns it.</param>
    static bool IsEarned(Account account, string logic, string least) => logic switch
    {
        "" => false,
        "level" => account.Record.level >= least.ToInt(),
        _ => typeof(RespCommon.AccountStatisticsData).GetField(logic)?.GetValue(account.Figures) is { } figure
            && Convert.ToInt64(figure) >= least.ToInt()
    };
}
