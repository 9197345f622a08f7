namespace Town;

// The rewards of the season pass, and lists of them.
public sealed partial class ModuleSeasonPass
{
    /// <summary>Beyond the last page some more are shown, so that there is always something ahead.</summary>
    const int STEP = 5, AHEAD = 10;

    TplSeasonPassReward[]? _pages;

    /// <summary>Two prizes for each page of the pass that is shown: the free one, then the golden one.</summary>
    public TplSeasonPassReward[] GetSeasonPassRewardTplList() =>
        _pages ??= Season is { } season ? moduleTpl.GetSeasonPassPages(season, CountPages(GetSeasonPassData()!)) : [];

    int CountPages(SeasonPassData pass)
    {
        int length = GetAdvanceLength(pass.seasonId);
        return IsUnlocked(pass) && pass.level >= length ? pass.level / STEP * STEP + AHEAD : length;
    }

    static bool IsFree(int index) => index % 2 == 0;

    /// <summary>Whether there is anything to claim.</summary>
    public bool GetSeasonPassRewardStatus()
    {
        if (GetSeasonPassData() is not { } pass) return false;
        if (IsUnlocked(pass)) return pass.advanceRewardLevel < pass.level || pass.normalRewardLevel < pass.level;
        return Between(pass.normalRewardLevel, pass.level, IsFree).Any(static page => page.rewardIds.Length > 0);
    }

    /// <summary>The prizes after one page up to another. The highest page comes first, and its golden prize before the free one.</summary>
    IEnumerable<TplSeasonPassReward> Between(int from, int to, Func<int, bool> track) =>
        GetSeasonPassRewardTplList().Where((page, index) => page.level > from && page.level <= to && track(index)).Reverse();

    /// <summary>Whether the prize at this place is on a track that the player owns.</summary>
    bool IsOwn(int index) => IsFree(index) || IsUnlocked(GetSeasonPassData());

    int Level => GetSeasonPassData()?.level ?? 0;

    /// <summary>The prizes on the way to a page that can be bought, which may lie beyond those that are shown.</summary>
    public List<RewardItemData> GetUpLevelReward(int toLevel)
    {
        if (Season is not { } season) return [];
        var pages = moduleTpl.GetSeasonPassPages(season, toLevel);
        return Sum(pages.Where((page, index) => page.level > Level && IsOwn(index)).Reverse());
    }

    /// <summary>The free prizes of all pages that were reached after this one.</summary>
    public List<RewardItemData> GetCanRevieveReward(int level) => Sum(Between(level, Level, IsFree));

    public List<RewardItemData> GetCanRevieveAdvanceReward(int level) => Sum(Between(level, Level, static index => !IsFree(index)));

    public List<RewardItemData> GetAllNormalReward() => Sum(Between(0, int.MaxValue, IsFree));

    public List<RewardItemData> GetAllAdvanceReward() => Sum(Between(0, int.MaxValue, static index => !IsFree(index)));

    /// <summary>All prizes that the player has won this season.</summary>
    public List<RewardItemData> GetAllReceivedReward() => Sum(Between(0, Level, IsOwn));

    /// <summary>The prizes still ahead. Before the last page, only those that can't be had elsewhere: faces and buildings.</summary>
    public List<RewardItemData> GetOutOfPrintReward()
    {
        var ahead = Sum(Between(Level, int.MaxValue, static _ => true));
        return Level < GetAdvanceLength(GetSeasonPassData()?.seasonId ?? "")
            ? [.. ahead.Where(static reward => KindOf(reward.rewardId, reward.rewardType) is FACE or BUILDING)]
            : ahead;
    }

    const int FACE = 0, BUILDING = 1, GEMS = 2, STAMINA = 3, GOLD = 4, ITEM = 5;

    /// <summary>The kind of a prize, by which lists are sorted; null if they leave it out.</summary>
    static int? KindOf(string id, int type) => (type, id) switch
    {
        (QMConfig.MAPITEM_TYPE_BUILD, _) => BUILDING,
        (QMConfig.MAPITEM_TYPE_ITEM, _) => moduleTpl.GetItemTpl(id)?.paraname1 == nameof(TplItem.iconId) ? FACE : ITEM,
        (QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_MONEY) => GOLD,
        (QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_SUPERMONEY) => GEMS,
        (QMConfig.MAPITEM_TYPE_STAMINA, _) => STAMINA,
        _ => null
    };

    /// <summary>Adds up the prizes of several pages, so that each thing is listed once.</summary>
    static List<RewardItemData> Sum(IEnumerable<TplSeasonPassReward> pages) =>
    [..
        from page in pages
        from i in Enumerable.Range(0, page.rewardIds.Length)
        let thing = (Id: page.rewardIds[i], Type: page.rewardTypes[i])
        group page.rewardNums[i] by thing into same
        let kind = KindOf(same.Key.Id, same.Key.Type)
        where kind is not null
        orderby kind
        select new RewardItemData(same.Key.Id, same.Key.Type, same.Sum())
    ];
}
