namespace Town.Server;

/// <summary>What waits for a player: the gift of the day and prizes.</summary>
[Kept("Town.Server.Gifts")]
sealed class Gifts
{
    public int signDay = 1, status = RespGiftSignData.SignInfo.WAITING, nextRewardTime;
    public List<RespCommon.PrizeData> prizes = [];
    public int lastPrize;
}

/// <summary>The gift of the day, and prizes that wait to be taken or placed.</summary>
public static class GiftRequests
{
    static readonly int[] PLACED = [QMConfig.MAPITEM_TYPE_RESOURCE, QMConfig.MAPITEM_TYPE_BUILD, QMConfig.MAPITEM_TYPE_CHEST];

    extension(Account account)
    {
        /// <summary>Adds a prize, which waits until the player takes or places it.</summary>
        /// <param name="cause">Why it is given. Some features announce their prizes themselves.</param>
        public void AddPrize(int type, string id, int num, string cause = "", int prizeType = QMConfig.PRIZE_TYPE_PRIZE)
        {
            var gifts = account.Get<Gifts>();
            var prize = new RespCommon.PrizeData
            {
                gId = $"Prize-{++gifts.lastPrize}", prizeType = prizeType, tplId = id, num = num, type = type
            };
            gifts.prizes.Add(prize);
            account.Push(new RespAddPrize { data = prize, eventType = cause });
        }
    }

    /// <summary>Returns the chests that aren't in the tables. There are none yet.</summary>
    [Request<ReqGetMapChestTemplate>]
    static RespCommonGetData<TplMapChest> GetMapChestTemplate(Account account) => new() { data = [] };

    // ---- the gift of the day

    [Request<ReqGetSignData>]
    static RespGiftSignData GetSignData(Account account)
    {
        BeginDay(account);
        return SignDataOf(account);
    }

    static RespGiftSignData SignDataOf(Account account)
    {
        var gifts = account.Get<Gifts>();
        return new() { data = new() { signDay = gifts.signDay, status = gifts.status, nextRewardTime = gifts.nextRewardTime } };
    }

    [EverySecond]
    static void PassMidnight(Account account)
    {
        if (BeginDay(account)) account.Push(SignDataOf(account));
    }

    /// <summary>Moves on to the next day once its gift can be taken, not when the last one was.
    /// After the last day the first one follows again.</summary>
    static bool BeginDay(Account account)
    {
        var gifts = account.Get<Gifts>();
        if (gifts.status != RespGiftSignData.SignInfo.CLAIMED || account.Now < gifts.nextRewardTime) return false;
        gifts.signDay = account.Tables.Row<TplGiftSign>(gifts.signDay + 1) is null ? 1 : gifts.signDay + 1;
        gifts.status = RespGiftSignData.SignInfo.WAITING;
        return true;
    }

    [Request<ReqGetGiftSign>]
    static RespGetCommonReward GetGiftSign(Account account, bool isViewAds)
    {
        var gifts = account.Get<Gifts>();
        if (gifts.status != RespGiftSignData.SignInfo.WAITING || account.Tables.Row<TplGiftSign>(gifts.signDay) is not { } day)
            throw new RefusedException(ErrorCodes.NOT_TODAY);
        gifts.status = RespGiftSignData.SignInfo.CLAIMED;
        gifts.nextRewardTime = account.World.NextMidnight;
        account.Push(SignDataOf(account));
        int times = AdvertRequests.TimesFor(account, isViewAds);
        // Buildings wait until there is a place for them.
        var gift = day.rewardIds.Select((id, i) => account.TurnsInto(id, day.rewardNums[i])
                ?? new(id, day.rewardTypes[i], day.rewardNums[i]))
            .ToLookup(static thing => PLACED.Contains(thing.Type));
        foreach (var thing in gift[true]) account.AddPrize(thing.Type, thing.Id, thing.Count, Causes.GiftSign);
        return new()
        {
            rewards = account.Give([.. gift[false].Select(static thing => thing.Id)], [.. gift[false].Select(static thing => thing.Count)],
                [.. gift[false].Select(static thing => thing.Type)], Causes.GiftSign, times)
        };
    }

    // ---- prizes

    [Request<ReqGetPrizeData>]
    static RespGetPrizeData GetPrizes(Account account) => new() { data = [.. account.Get<Gifts>().prizes] };

    static RespCommon.PrizeData Find(Account account, string prizeId, bool isPlaced) =>
        account.Get<Gifts>().prizes.Find(prize => prize.gId == prizeId && PLACED.Contains(prize.type) == isPlaced)
        ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqAcceptPrize>]
    static RespGetCommonReward Accept(Account account, string prizeId)
    {
        var prize = Find(account, prizeId, isPlaced: false);
        account.Get<Gifts>().prizes.Remove(prize);
        return new() { rewards = account.Give([prize.tplId], [prize.num], [prize.type], QMConfig.CHANGE_TYPE_ACCEPTPRIZE) };
    }

    [Request<ReqPlacingPrize>]
    static RespPlacingPrize Place(Account account, string prizeId, int posId, int style)
    {
        var prize = Find(account, prizeId, isPlaced: true);
        var map = PlayerMap.Home(account);
        map.CheckRoom(account.Tables, prize.tplId, posId, style, type: prize.type);
        map.Change(map.New(prize.tplId, posId, style, prize.type));
        if (--prize.num == 0) account.Get<Gifts>().prizes.Remove(prize);
        return new() { data = prize };
    }
}
