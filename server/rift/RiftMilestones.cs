namespace Town.Server;

/// <summary>Rewards for finished chains: chests on the way, and milestones with the names of those who were there first.</summary>
public static class RiftMilestones
{
    /// <summary>The number of the player's friend among the townspeople, and how many chains that friend has finished.</summary>
    const int FRIEND = 2, FRIEND_AT = 3;

    const int WEEK = 7 * DAY;

    [Request<ReqGetMapRiftEventRewardData>]
    static RespCommon.RespRiftEventRewardData Get(Account account) => Rifts.Of(account).prizes;

    /// <summary>How many townspeople have reached a milestone: one fewer at each, so that the farthest ones wait for a player.</summary>
    static int TownspeopleAt(TplRiftGlobalReward milestone) => Math.Max(0, milestone.playerNum - milestone.index);

    /// <summary>Everybody who was among the first at a milestone, the first one first.</summary>
    static RespCommon.RespRiftTopFinishPlayerData[] FirstAt(Account account, TplRiftGlobalReward milestone)
    {
        Account[] players = [.. account.World.Players.Union([account])]; // who has just come isn't one of them yet
        int founded = players.Min(static player => player.Record.createTime);
        var town = Enumerable.Range(0, TownspeopleAt(milestone)).Select(index =>
        {
            var somebody = Townspeople.Of(account.World, (milestone.index * 3 + index * 7) % Townspeople.Count);
            // Weeks before the first player came, so that nobody overtakes them afterwards.
            return Entry(somebody, founded - WEEK * (milestone.playerNum - milestone.index + 1) + index * 7200);
        });
        var later =
            from player in players
            from entry in player.Get<Rift>().prizes.topFinishList
            where entry.chapter == milestone.id.ToInt()
            orderby entry.finishTime
            select Entry(player, entry.finishTime);
        return [.. town, .. later];

        static RespCommon.RespRiftTopFinishPlayerData Entry(Account who, int time) =>
            new() { playerId = who.Id, name = who.Record.name, icon = who.Record.icon, time = time };
    }

    /// <summary>Notes that the player has finished another chain, if that is a milestone and the player is among the first there.</summary>
    public static void Reach(Account account, int chain)
    {
        if (account.Tables.Row<TplRiftGlobalReward>(chain) is not { } milestone
                || FirstAt(account, milestone).Length >= milestone.playerNum)
            return;
        var prizes = Rifts.Of(account).prizes;
        var own = new RespCommon.RespRiftTopFinishSelfData { chapter = chain, finishTime = account.Now };
        prizes.topFinishList = [.. prizes.topFinishList, own];
        account.Push(own);
    }

    static TplRiftGlobalReward Milestone(Account account, int chapter) => account.Need<TplRiftGlobalReward>(chapter);

    [Request<ReqGetMapRiftTopFinishList>]
    static RespGetMapRiftTopFinishList GetFirst(Account account, int chapter) =>
        new() { chapter = chapter, list = FirstAt(account, Milestone(account, chapter)) };

    /// <summary>Whether the player's level is high enough to build the gate. Before that, nothing is told of others.</summary>
    static bool CanBuildGate(Account account) =>
        account.Record.level >= account.Tables.Row<TplMapBuilding>(account.Settings.RiftBuildingId)?.unlockLevel.FirstOrDefault();

    [Request<ReqGetMapRiftMaxChapter>]
    static RespGetMapRiftMaxChapter GetFarthest(Account account) => new()
    {
        riftMaxChapter = !CanBuildGate(account) ? 0 : account.Tables.Sorted<TplRiftGlobalReward>()
            .Where(row => FirstAt(account, row) is not [])
            .Select(static row => row.id.ToInt()).Append(Rifts.Of(account).rift.finishChapterNum).Max()
    };

    [Request<ReqGetMapRiftFriendChapter>]
    static RespCommon.RespRiftFriendChapter GetFriend(Account account)
    {
        if (!CanBuildGate(account)) return new();
        var friend = Townspeople.Of(account.World, FRIEND);
        return new() { playerId = friend.Id, name = friend.Record.name, icon = friend.Record.icon, chapter = FRIEND_AT };
    }

    [Request<ReqGetMapRiftFinishChapterReward>]
    static RespGetMapRiftFinishChapterReward TakeStep(Account account, int chapter)
    {
        var rifts = Rifts.Of(account);
        var rules = Rifts.Rules(account);
        if (chapter < 1 || rules.DueStep(rifts.rift.finishChapterNum, rifts.prizes.chapterReward) != chapter)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        rifts.prizes.chapterReward = chapter;
        account.Give(rules.stepRewardIds, rules.stepRewardNums, rules.stepRewardTypes, Causes.RiftStep);
        return new() { chapterReward = chapter };
    }

    /// <summary>Gives what everybody gets once somebody has reached a milestone.</summary>
    [Request<ReqGetMapRiftFirstFinishReward>]
    static RespGetMapRiftFirstFinishReward TakeShared(Account account, int chapter)
    {
        var prizes = Rifts.Of(account).prizes;
        var milestone = Milestone(account, chapter);
        if ((prizes.globalFinish >> milestone.index & 1) == 1 || FirstAt(account, milestone) is [])
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        prizes.globalFinish |= 1 << milestone.index;
        return new()
        {
            rewards = account.Give(milestone.allRewardIds, milestone.allRewardNums, milestone.allRewardTypes, Causes.RiftMilestone),
            globalFinish = prizes.globalFinish
        };
    }

    [Request<ReqGetMapRiftTopFinishReward>]
    static RespGetCommonReward TakeOwn(Account account, int chapter)
    {
        if (Array.Find(Rifts.Of(account).prizes.topFinishList, entry => entry.chapter == chapter) is not { HasReward: true } own)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        own.HasReward = false;
        return new() { rewards = account.Give(Milestone(account, chapter), Causes.RiftTopFinish) };
    }
}
