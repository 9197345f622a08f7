using static Town.RespHomeEvent;
using static Town.RespHomeEvent.SharedChest;

namespace Town.Server;

/// <summary>Chests that a guild shares: one stands in its owner's town, with rewards for members who come by.
/// In the game it is a pot of soup.</summary>
public static class SharedChests
{
    /// <summary>The player's own chests, and how many there have ever been.</summary>
    [Kept("Town.Server.SharedChests+Kitchen")]
    sealed class Chests
    {
        public List<SharedChest> chests = [];
        public int cooked;

        /// <summary>When a neighbour gets the next chest.</summary>
        public int nextTime;

        /// <summary>The day of the counts in the player's record.</summary>
        public int day;
    }

    static List<SharedChest> ChestsOf(Account account) => account.Get<Chests>().chests;

    static TplHomeEventSharedChest RowOf(Account account, SharedChest chest) => account.Need<TplHomeEventSharedChest>(chest.tplId);

    /// <summary>Adds a chest that its owner hasn't opened yet. No two rewards in it are alike.</summary>
    public static SharedChest Add(Account owner, string tplId, string itemId)
    {
        var row = owner.Need<TplHomeEventSharedChest>(tplId);
        var rewards = Drops.OneByOne(owner.Tables.Sorted<TplHomeEventSharedChestLib>().Where(reward => reward.libId == row.libId),
                static reward => reward.weight, owner.World.Dice())
            .Take(row.rewardNum)
            .Select(static (reward, i) => new SharedChestReward { idx = i + 1, rewardId = reward.id, playerId = "", icon = "", name = "" });
        var chest = new SharedChest
        {
            gId = $"{owner.Id}-soup-{++owner.Get<Chests>().cooked}", owner = owner.Id, itemId = itemId, tplId = tplId,
            rewardList = [.. rewards], rewardInfoList = []
        };
        ChestsOf(owner).Add(chest);
        owner.Push(chest, "addSharedChest");
        return chest;
    }

    static bool IsOpen(Account owner, SharedChest chest) => chest.status == OPEN && owner.Now < chest.expireTime;

    /// <summary>The others in the player's guild.</summary>
    static IEnumerable<Account> Others(Account account) => account.Guild?.Members.Where(other => other != account) ?? [];

    static (Account Owner, SharedChest Chest) FindOpen(Account visitor, string gId) =>
        (from owner in Others(visitor)
         from chest in ChestsOf(owner)
         where chest.gId == gId && IsOpen(owner, chest)
         select ((Account, SharedChest)?)(owner, chest)).FirstOrDefault() ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqGetAllSharedChestData>]
    static RespCommonGetData<SharedChest> GetOwn(Account account) => new() { data = [.. ChestsOf(account)] };

    [Request<ReqGetSharedChestData>]
    static RespCommonUpdate<SharedChest> GetOne(Account account, string gId) => new() { data = FindOpen(account, gId).Chest };

    [Request<ReqGetSharedChestDataByOther>]
    static RespCommonGetData<SharedChest> GetOfOne(Account account, string playerId) =>
        new() { data = [.. Others(account).Where(owner => owner.Id == playerId).SelectMany(OpenOf)] };

    [Request<ReqGetSharedChestDataByGuild>]
    static RespCommonGetData<SharedChest> GetOfGuild(Account account) => new() { data = [.. Others(account).SelectMany(OpenOf)] };

    static IEnumerable<SharedChest> OpenOf(Account owner) => ChestsOf(owner).Where(chest => IsOpen(owner, chest));

    // ---- taking a reward

    static RespCommon.RewardsInfo Take(Account account, SharedChest chest, int idx)
    {
        if (Array.Find(chest.rewardList, reward => reward.idx == idx) is not { } reward
                || chest.rewardList.Any(other => other.playerId == account.Id))
            throw new RefusedException(ErrorCodes.NO_MORE);
        if (reward.playerId != "") throw new RefusedException(ErrorCodes.TOO_LATE);
        Count(account, RowOf(account, chest));
        reward.playerId = account.Id;
        reward.icon = account.Record.icon.Split('|')[0];
        reward.name = account.Record.name;
        var row = account.Need<TplHomeEventSharedChestLib>(reward.rewardId);
        return account.Give([row.rewardId], [row.rewardNum], [row.rewardType], Causes.SharedChest);
    }

    /// <summary>Counts a reward. Each day a player can have a few.</summary>
    static void Count(Account account, TplHomeEventSharedChest row)
    {
        BeginDay(account);
        var record = account.Record;
        var (taken, most) = row.isActivity != 0
            ? (record.activitySharedChestCount, account.Settings.ActivitySharedChestReceiveLimit)
            : (record.commonSharedChestCount, account.Settings.CommonSharedChestReceiveLimit);
        if (taken >= most) throw new RefusedException(ErrorCodes.NOT_TODAY);
        if (row.isActivity != 0) record.activitySharedChestCount++;
        else record.commonSharedChestCount++;
        account.Push(new RespAccountUpdate
        {
            commonSharedChestCount = record.commonSharedChestCount, activitySharedChestCount = record.activitySharedChestCount
        });
    }

    /// <summary>Lets the counts start over each day. For neighbours, too, who are never online and don't notice midnight.</summary>
    internal static void BeginDay(Account account)
    {
        if (account.World.IsNewDay(ref account.Get<Chests>().day))
            account.Record.commonSharedChestCount = account.Record.activitySharedChestCount = 0;
    }

    /// <summary>Gives the owner the first reward, and opens the chest for the others.</summary>
    [Request<ReqShareSharedChest>]
    static RespShareSharedChest Open(Account account, string gId, int idx)
    {
        if (ChestsOf(account).Find(chest => chest.gId == gId) is not { status: CLOSED } chest)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        var rewards = Take(account, chest, idx);
        chest.status = OPEN;
        chest.expireTime = account.Now + RowOf(account, chest).expireTime;
        foreach (var other in Others(account)) other.Push(chest, "sharedChestStatusUpdate");
        account.Guild?.Say(QMConfig.GUILD_CHAT_TYPE_SHARED_CHEST,
            new RespCommon.GuildChatDataSharedChest { playerId = account.Id, chestId = gId });
        return new() { expireTime = chest.expireTime, status = chest.status, rewards = rewards };
    }

    [Request<ReqGetSharedChestReward>]
    static RespGetCommonReward Visit(Account account, string gId, int idx)
    {
        var (owner, chest) = FindOpen(account, gId);
        var rewards = Take(account, chest, idx);
        var reward = Array.Find(chest.rewardList, reward => reward.idx == idx)!;
        foreach (var member in account.Guild!.Members)
            member.Push(new RespUpdateSharedChestReward
            {
                gId = chest.gId, rewardId = reward.rewardId, playerId = reward.playerId, icon = reward.icon, name = reward.name
            });
        if (chest.rewardList.All(static reward => reward.playerId != "")) Close(owner, chest);
        return new() { rewards = rewards };
    }

    // ---- the end

    static void Close(Account owner, SharedChest chest)
    {
        var others = chest.status == OPEN ? Others(owner) : []; // nobody else has heard of one whose lid was never lifted
        chest.status = EMPTY;
        foreach (var member in others.Append(owner)) member.Push(chest, "sharedChestStatusUpdate");
        Remove(owner, chest);
        owner.Push(chest, "deleteSharedChest");
    }

    public static bool IsShared(Account owner, string itemId) =>
        ChestsOf(owner).Exists(chest => chest.itemId == itemId && chest.status == OPEN);

    /// <summary>Removes a chest that its owner has never opened.</summary>
    public static void CarryAway(Account owner, string itemId)
    {
        if (ChestsOf(owner).Find(chest => chest.itemId == itemId) is { } chest) Close(owner, chest);
    }

    static void Remove(Account owner, SharedChest chest)
    {
        ChestsOf(owner).Remove(chest);
        HomeEvents.Forget(owner, chest.itemId);
        HideFromOthers(owner, chest);
    }

    static void HideFromOthers(Account owner, SharedChest chest)
    {
        foreach (var member in Others(owner)) member.Push(chest, "deleteSharedChest");
    }

    /// <summary>Hides the chests of a player who is about to leave the guild from its members.</summary>
    public static void TakeBack(Account owner)
    {
        foreach (var chest in OpenOf(owner)) HideFromOthers(owner, chest);
    }

    /// <summary>Removes a chest, even one that only stands on the map. One that is open stays for the others.</summary>
    [Request<ReqDeleteSharedChestManual>]
    static void Delete(Account account, string itemId)
    {
        if (ChestsOf(account).Find(chest => chest.itemId == itemId) is { } chest)
        {
            if (IsOpen(account, chest) && account.Guild is not null) throw new RefusedException(ErrorCodes.TOO_EARLY);
            Remove(account, chest);
        }
        else HomeEvents.Forget(account, itemId);
    }

    [EverySecond]
    static void CloseExpired(Account account)
    {
        foreach (var chest in ChestsOf(account).Where(chest => chest.expireTime > 0 && chest.expireTime <= account.Now).ToArray())
            Close(account, chest);
    }

    // ---- neighbours

    /// <summary>Whether neighbours may take a reward. They leave one for each player who has had none,
    /// until shortly before the chest goes.</summary>
    static bool IsEnough(Account owner, SharedChest chest)
    {
        const int LAST_CALL = 900;
        return chest.rewardList.Count(static reward => reward.playerId == "") > CountWithout(owner, chest)
            || owner.Now >= chest.expireTime - LAST_CALL;
    }

    /// <summary>How many players have had no reward out of a neighbour's chest yet.</summary>
    static int CountWithout(Account owner, SharedChest chest) =>
        Others(owner).Count(other => !Townspeople.IsOne(other) && chest.rewardList.All(reward => reward.playerId != other.Id));

    [Habit]
    static void TakeOne(Account person)
    {
        foreach (var owner in Others(person))
            foreach (var chest in OpenOf(owner))
                if (IsEnough(owner, chest) && chest.rewardList.All(reward => reward.playerId != person.Id)
                    && Array.Find(chest.rewardList, static reward => reward.playerId == "") is { } free)
                {
                    person.Ask(new ReqGetSharedChestReward(chest.gId, free.idx));
                    return;
                }
    }

    /// <summary>Once in a while a neighbour shares a chest, too.</summary>
    [Habit]
    static void Share(Account person)
    {
        CloseExpired(person);
        var own = person.Get<Chests>();
        if (person.Guild is null || person.Now < own.nextTime || own.chests.Exists(chest => CountWithout(person, chest) > 0)) return;
        foreach (var chest in own.chests.ToArray()) Close(person, chest); // all players have had some
        bool isNew = own.nextTime == 0;
        own.nextTime = person.Now + person.World.Dice().Next(DAY / 2, DAY);
        if (isNew) return;
        person.Ask(new ReqShareSharedChest(PutUp(person).gId, 1));
    }

    /// <summary>Puts up a chest where there is always room for one.</summary>
    [Prepared("gallery")]
    static void PutOneUp(Account account) => PutUp(account);

    public static SharedChest PutUp(Account person)
    {
        var homeEvent = person.Tables.Sorted<TplHomeEvent>().First(static row => row.logic == QMConfig.HOMEEVENT_LOGIC_SHAREDCHEST);
        var home = PlayerMap.Home(person);
        var pot = home.New(homeEvent.resourceId, home.IndexOf(HomeEvents.Coordinate(homeEvent.forceCoordinate)!.Value));
        home.Change(pot);
        return Add(person, homeEvent.targetId, pot.itemId);
    }
}
