namespace Town;

// Presents that float over the town, letters of thanks, and the clovers that come of them, with which the lottery is paid.
public partial class ModuleFriend
{
    const string FLOATING_PRESENT = "1001";

    /// <summary>Where the present of each sender floats; their next one comes to the same place.</summary>
    readonly Dictionary<string, (int X, int Y)> _dictFriendGiftPos = [];

    /// <summary>The friends to whom the player has given a present today.</summary>
    readonly List<string> _giftFriendIdList = [];

    /// <summary>What the chests of the last draw held, in the order in which they are shown.</summary>
    readonly List<string> _remainRewardList = [];

    /// <summary>Letters of thanks, by sender.</summary>
    Dictionary<string, ThanksLetterUserData>? _dictThanksLetterUser;

    int _lotteryStatus, _giftAccpectCount;

    /// <summary>Whether a draw can be started, as no other one is about to begin.</summary>
    public bool canStart;

    // ---- presents

    void _OnInitApplyCount(RespFriendByLogin? reply)
    {
        if (reply is null) return;
        InitDict(reply.giftAccepts, ref _dictFriendGift);
        _friendApplyCount = reply.agreesNum;
        _giftAccpectCount = reply.giftAcceptNum;
        DispatchEvent(EVENT_REFRESH_NEWTAG);
    }

    void _OnUpdateFriendGift(JObject? body)
    {
        if (_dictFriendGift is null || Json.Read<RespUpdateFriendGift>(body)?.data is not { } sender) return;
        FillInGranny(sender);
        if (sender.accountId == QMConfig.ACCOUNT_NPC) sender.helpSign = _npcHelpSign;
        _dictFriendGift[sender.accountId] = sender;
        // Else it is shown with all the others, as soon as the town stands.
        if (moduleMap.hasEntered && !MapManager.Instance.isCreateObjs) ShowGift(sender);
    }

    void CountPresentsAnew()
    {
        _giftFriendIdList.Clear();
        _giftAccpectCount = 0;
        ListChanged(QMConfig.FRIEND_TYPE_FRIEND);
    }

    /// <summary>Shows all presents that wait when the player's town has been loaded.</summary>
    public override void OnMapReady()
    {
        if (moduleMap.IsHomeMap()) CreateGift();
    }

    public void CreateGift()
    {
        foreach (var sender in _dictFriendGift?.Values.ToArray() ?? []) ShowGift(sender);
    }

    void ShowGift(FriendData sender)
    {
        if (!moduleMap.IsAtHome) return;
        if (!_dictFriendGiftPos.TryGetValue(sender.accountId, out var place))
        {
            if (FogManager.Instance.GetRandomNotFogPoint() is not { } free) return;
            _dictFriendGiftPos[sender.accountId] = place = (free.x, free.y);
        }
        GUIManager.Instance.HUDController?.AddFloatObj(FLOATING_PRESENT, new(place.X * Fog.BLOCK, place.Y * Fog.BLOCK), [sender]);
    }

    /// <param name="worldPos">Where the present floats. What is in it flies from there to the counters.</param>
    public async void AccpetFriendsGift(string accountId, Vector3 worldPos)
    {
        if (await moduleNet.SendOnceAsync(new ReqFriendGiftAccept(accountId)) is not { } reply) return;
        _giftAccpectCount = reply.giftAcceptNum;
        _dictFriendGift?.Remove(accountId);
        UIItemAnimationManager.Instance.PlayRewardAnim(reply.AsPlayerDropOut(), worldPos);
    }

    /// <summary>How many more presents the player can give today.</summary>
    public int GetGivingRemainTimes() => Settings.FriendGiftGivingNum - _giftFriendIdList.Count;

    public bool GetSendedGift(string accountId) => _giftFriendIdList.Contains(accountId);

    public int GetAcceptGiftCount() => _giftAccpectCount;

    public async Task SendGiftToFriend(string gId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqFriendGiftGiving(gId))) return;
        _giftFriendIdList.Add(gId);
        ShowNews("ui.gift.given", GetGivingRemainTimes());
        ListChanged(QMConfig.FRIEND_TYPE_FRIEND);
        ListChanged(QMConfig.FRIEND_TYPE_GUILD);
    }

    // ---- letters of thanks

    void _OnUpdateThanksLetter(JObject? body)
    {
        if (!moduleUser.gameInited || _dictThanksLetterUser is null || Json.Read<ThanksLetterUserData>(body) is not { } sender) return;
        if (_dictThanksLetterUser.TryGetValue(sender.accountId, out var known)) known.amount++;
        else _dictThanksLetterUser[sender.accountId] = sender;
        DispatchEvent(EVENT_THANKS_LETTER_UPDATE);
    }

    /// <summary>Whether letters of thanks wait. They don't count until the letterbox has a page for them.</summary>
    public bool GetHaveThanksLetter() => _dictThanksLetterUser is { Count: > 0 } && moduleUser.GetLevel() >= moduleMail.GetLetterMinLevel();

    /// <summary>One entry for each letter.</summary>
    public List<ThanksLetterUserData> GetThanksLetterList()
    {
        if (_dictThanksLetterUser is not { } senders) return [];
        var card = moduleOtherUser._npcAccountInfo;
        if (senders.GetValueOrDefault(card.gId) is { } granny)
        {
            granny.name = card.name;
            granny.icon = card.icon;
        }
        return [.. senders.Values.SelectMany(static sender => Enumerable.Repeat(sender, Math.Max(0, sender.amount)))];
    }

    /// <summary>Turns all letters of thanks into clovers.</summary>
    public async Task ReceiveThanksLetter()
    {
        if (!await moduleNet.SendOnceAsync(new ReqReceiveAllThanksLetter())) return;
        _dictThanksLetterUser?.Clear();
        DispatchEvent(EVENT_REFRESH_CLOVER);
        DispatchEvent(EVENT_LOTTERY_UPDATE);
    }

    /// <summary>Thanks somebody who has filled a place of the merchant ship.</summary>
    public async Task SendThanksLetterToFriend(int index, string name)
    {
        if (!await moduleNet.SendOnceAsync(new ReqSendThanksLetter(index))) return;
        EventManager.Instance.PostEvent(EventConfig.EVENT_SHIP_TIPS_UPDATE);
        ShowNews("ui.friend.send.thanks", name);
    }

    // ---- what clovers are for

    /// <summary>The state of the draw: 0 if none has begun, else the player has paid and can choose a chest.</summary>
    public int GetLotteryStatus() => _lotteryStatus;

    public List<string> GetFriendRemainList() => _remainRewardList;

    /// <param name="autoBuy">Whether to pay gems for the clovers that are missing.</param>
    public async Task<bool> StartFriendLottery(bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqStartFriendLottery(autoBuy)) is not { } reply) return false;
        _lotteryStatus = reply.status;
        DispatchEvent(EVENT_LOTTERY_UPDATE);
        return true;
    }

    /// <param name="index">The chest that the player has chosen. The prize is shown there.</param>
    public async Task<bool> FriendLottery(int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetFriendLotteryReward()) is not { } reply) return false;
        _remainRewardList.Clear();
        _remainRewardList.AddRange(reply.remainList ?? []);
        _lotteryStatus = reply.status;
        int won = _remainRewardList.IndexOf(reply.rewardId);
        if (won >= 0 && index >= 0 && index < _remainRewardList.Count)
            (_remainRewardList[index], _remainRewardList[won]) = (_remainRewardList[won], _remainRewardList[index]);
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
