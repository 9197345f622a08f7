namespace Town;

/// <summary>Friends, those who want to be, and what they give each other.</summary>
public sealed partial class ModuleFriend : ModuleBase
{
    public const string
        // With the list that has changed; without one when the host on the screen is no longer a friend.
        EVENT_FRIENDINFO_UPDATE = nameof(EVENT_FRIENDINFO_UPDATE),
        EVENT_REFRESH_NEWTAG = nameof(EVENT_REFRESH_NEWTAG),
        EVENT_REFRESH_CLOVER = nameof(EVENT_REFRESH_CLOVER), // letters have become clovers
        EVENT_LOTTERY_UPDATE = nameof(EVENT_LOTTERY_UPDATE),
        EVENT_THANKS_LETTER_UPDATE = nameof(EVENT_THANKS_LETTER_UPDATE);

    // Everything by account. Null until the server has sent a list. What it pushes before that can be ignored, as the list will have it.
    readonly Dictionary<string, FriendData> _dictNeedHelps = [], _dictAgrees = [], _dictRecommends = [];
    Dictionary<string, FriendData>? _dictApplys, _dictFriends, _dictHelps, _dictFriendGift;

    int _nextRecommendTime, _npcHelpSign;

    public override void Init()
    {
        Watch<RespUpdateFriendGift>(_OnUpdateFriendGift);
        Watch<ThanksLetterUserData>(_OnUpdateThanksLetter);
        Watch<RespUpdateFriendApply>(_OnOtherFriendApply, "otherFriendApply");
        Watch<RespUpdateFriendApply>(_OnOtherFriendAgree, "otherFriendAgree");
        Watch<RespOtherResult>(_OnOtherFriendCancel, "otherFriendCancel");
        Watch<RespOtherResult>(_OnOtherFriendRefuse, "otherFriendRefuse");
        Watch<RespOtherResult>(_OnOtherFriendDelete, "otherFriendDelete");
        WatchEvent(moduleUser, ModuleUser.EVENT_NEW_DAY, (_, _) => CountPresentsAnew());
    }

    public override void ClearUserCache()
    {
        _dictNeedHelps.Clear();
        _dictAgrees.Clear();
        _dictRecommends.Clear();
        _newApplytList.Clear();
        _needNewRemoveApply.Clear();
        _giftFriendIdList.Clear();
        _remainRewardList.Clear();
        _dictFriendGiftPos.Clear();
        _dictApplys = _dictFriends = _dictHelps = _dictFriendGift = null;
        _dictThanksLetterUser = null;
        _nextRecommendTime = _friendApplyCount = _lotteryStatus = _npcHelpSign = 0;
    }

    public override async Task<bool> OnGameInit()
    {
        await GetFriendData();
        return await Load(
            For(new ReqGetFriendDataByLogin(), _OnInitApplyCount),
            For(new ReqGetFriendLotteryData(), reply => _lotteryStatus = reply?.status ?? _lotteryStatus),
            For(new ReqGetThanksLetterData(), reply =>
            {
                if (reply is not null) _dictThanksLetterUser = (reply.data ?? []).ToDictionary(static sender => sender.accountId);
            }));
    }

    // ---- lists

    /// <summary>Loads all lists from the server.</summary>
    public async Task<bool> GetFriendData()
    {
        if ((await moduleNet.SendAsync(new ReqGetFriendData()))?.data is not { } lists) return false;
        _npcHelpSign = lists.npcHelpSign;
        InitDict(lists.applys, ref _dictApplys);
        Fill(_dictAgrees, lists.agrees);
        InitDict(lists.friends, ref _dictFriends);
        InitDict(lists.helps, ref _dictHelps);
        _giftFriendIdList.Clear();
        _giftFriendIdList.AddRange(lists.giftGivings ?? []);
        _friendApplyCount = _newApplytList.Count;
        DispatchEvent(EVENT_REFRESH_NEWTAG);
        DispatchEvent(EVENT_FRIENDINFO_UPDATE, QMConfig.FRIEND_TYPE_FRIEND);
        return true;
    }

    public void InitDict(FriendData[]? list, ref Dictionary<string, FriendData>? dict) => Fill(dict ??= [], list);

    void Fill(Dictionary<string, FriendData> dict, FriendData[]? list)
    {
        dict.Clear();
        foreach (var person in list ?? [])
        {
            FillInGranny(person);
            dict[person.accountId] = person;
            SetNeedHelpDict(person);
            if (person.isNew == QMConfig.AGREE_TYPE_NEW) AddNewApply(person.accountId);
        }
    }

    /// <summary>Fills in Granny's name, level and face, as the server sends only her id.</summary>
    static void FillInGranny(FriendData person)
    {
        if (person.accountId != QMConfig.ACCOUNT_NPC) return;
        var granny = moduleOtherUser._npcAccountInfo;
        person.name = granny.name;
        person.level = granny.level;
        person.icon = granny.icon;
    }

    FriendData Granny()
    {
        var granny = new FriendData
        {
            accountId = QMConfig.ACCOUNT_NPC, gardenOpen = 1, gardenLevel = moduleOtherUser._npcGardenLevel, helpSign = _npcHelpSign
        };
        FillInGranny(granny);
        SetNeedHelpDict(granny);
        return granny;
    }

    /// <param name="type">One of QMConfig.FRIEND_TYPE_…</param>
    public List<FriendData>? GetFriendDateByType(int type) => type switch
    {
        QMConfig.FRIEND_TYPE_NEEDHELP => [.. _dictNeedHelps.Values],
        QMConfig.FRIEND_TYPE_WAIT => [.. _dictAgrees.Values, .. _dictApplys?.Values ?? Enumerable.Empty<FriendData>()],
        QMConfig.FRIEND_TYPE_FRIEND => [Granny(), .. _dictFriends?.Values ?? Enumerable.Empty<FriendData>()],
        QMConfig.FRIEND_TYPE_RECOMMEND => [.. _dictRecommends.Values],
        QMConfig.FRIEND_TYPE_HELPER =>
            [.. (_dictHelps?.Values ?? Enumerable.Empty<FriendData>()).OrderBy(static person => person.helpTime)],
        QMConfig.FRIEND_TYPE_GUILD => [.. moduleGuild.GetMembers(sort: true, includeSelf: false)],
        _ => null
    };

    /// <summary>How many friends the player has, without Granny, whom everybody has.</summary>
    public int GetFriendCount() => _dictFriends?.Count ?? 0;

    public bool IsFull => GetFriendCount() >= Settings.MaxFriendNum;

    public bool GethasFriendById(string accountId) => GetFriendDataById(accountId) is not null;

    public FriendData? GetFriendDataById(string accountId) => _dictFriends?.GetValueOrDefault(accountId);

    public bool IsAnyFriendInGuild(string guildId) =>
        !string.IsNullOrEmpty(guildId) && _dictFriends?.Values.Any(friend => friend.guildId == guildId) == true;

    /// <summary>Whether the player has asked somebody to be a friend, and waits for the answer.</summary>
    public bool GetSendApplyById(string accountId) => _dictApplys?.ContainsKey(accountId) == true;

    public int GetDictAgreeCount() => _dictAgrees.Count;

    public string GetWaitFriendCount() => Short(_dictAgrees.Count + (_dictApplys?.Count ?? 0));

    static string Short(int count) => count > 99 ? "99+" : $"{count}";

    // ---- new faces

    /// <summary>Seconds until there are other new faces.</summary>
    public int GetRecommendRemainTime() => Math.Max(0, _nextRecommendTime - Now);

    public async Task<bool> GetRecommendList()
    {
        foreach (string person in _dictRecommends.Keys) RemoveNeedHelp(person);
        _dictRecommends.Clear();
        if ((await moduleNet.SendAsync(new ReqGetRecommends()))?.data is not { } faces) return false;
        foreach (var person in faces.recommends ?? [])
        {
            _dictRecommends[person.accountId] = person;
            SetNeedHelpDict(person);
        }
        _nextRecommendTime = faces.nextRecommendTime;
        DispatchEvent(EVENT_FRIENDINFO_UPDATE, QMConfig.FRIEND_TYPE_RECOMMEND);
        return true;
    }

    // ---- who needs a hand

    [ForScripts] public bool GetNeedHelpById(string accountId) => _dictNeedHelps.ContainsKey(accountId);

    /// <summary>Whether somebody needs help that the player can give. Only players with a freighter can help to load one.</summary>
    public static bool NeedsHelp(FriendData person) =>
        Now <= person.helpSign && (moduleFreighter.GetFreighterIsOpen() || Now > person.freighterHelp || Now <= person.shipHelp);

    public void SetNeedHelpDict(FriendData data)
    {
        if (NeedsHelp(data)) _dictNeedHelps[data.accountId] = data;
        else RemoveNeedHelp(data.accountId);
    }

    public void RemoveNeedHelp(string accountId) => _dictNeedHelps.Remove(accountId);

    // ---- Granny's home changes now and then, and the device remembers when the player was there

    const string HOME_VERSION = "NPCHomeMapVersion";

    public bool GetNewNPCHomeMapVersion() => Preferences.GetText(HOME_VERSION) != Settings.NPCHomeMapVersion;

    public void SetNPCHomeMapVersion()
    {
        if (GetNewNPCHomeMapVersion()) Preferences.Set(HOME_VERSION, Settings.NPCHomeMapVersion);
    }
}
