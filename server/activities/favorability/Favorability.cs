/*
 * Keeps two things for each role: a running total of points, and the record sent to the client
 * with the level reached and the last level rewarded. Befriend adds to the total and raises the
 * level, which in turn sets what FriendBuff returns. Thank then pays out the levels one at a time,
 * and both push the changed record to the client.
 */
namespace Town.Server;

/// <summary>Friendship with people of the town. Orders and wishes make friends, who pay more, tell stories and write in the log.</summary>
static class Favorability
{
    const int ORDER = 1;

    [Kept("Town.Server.Friendship+Circle")]
    sealed class Friends
    {
        /// <summary>
        /// Totals by role id, so people with the same role share one. A role without an entry
        /// counts as 0.
        /// </summary>
        public Dictionary<string, int> points = [];
        public Dictionary<string, RespCommon.RoleFavorabilityData> roles = [];
    }

    static TplFavorabilityLevel[] LevelsOf(Account account, TplNPCRole role) =>
        account.Tables.Group<TplFavorabilityLevel>(static row => row.dictId, static row => row.level)[role.favorabilityId] ?? [];

    /// <summary>
    /// The first look creates the record. Level 1 starts out as already rewarded, so the first
    /// reward to claim is that of level 2.
    /// </summary>
    static RespCommon.RoleFavorabilityData Of(Account account, string roleId)
    {
        var roles = account.Get<Friends>().roles;
        return roles.GetOrAdd(roleId, static id => new() { roleId = id, level = 1, rewardLevel = 1 });
    }

    [Request<ReqGetRoleFavorabilityData>]
    static RespGetRoleFavorabilityData GetAll(Account account) =>
        new() { data = [.. account.Tables.Sorted<TplNPCRole>().Select(role => Of(account, role.id))] };

    static void Tell(Account account, RespCommon.RoleFavorabilityData role) => account.Push(new RespRoleFavorabilityUpdate { data = role });

    static TplNPCRole? RoleOf(Account account, string npcId) => account.Tables.Row<TplNPCRole>(account.Tables.Row<TplNPC>(npcId)?.roleId);

    /// <summary>Adds points of friendship with somebody whom the player has helped.</summary>
    public static void Befriend(this Account account, string npcId, int points)
    {
        if (RoleOf(account, npcId) is not { } row || points < 1) return;
        var friends = account.Get<Friends>();
        var role = Of(account, row.id);
        // Levels follow from the whole total, so one gift can skip some. With limits 0, 10 and 30
        // for levels 1 to 3, going from 8 to 31 leads straight to level 3. This relies on rows
        // whose limits rise with the level.
        int sum = friends.points[row.id] = friends.points.GetValueOrDefault(row.id) + points;
        int level = LevelsOf(account, row).LastOrDefault(step => step.lowerLimit <= sum)?.level ?? 1;
        // Points within a level are kept but not pushed, and a level once reached never falls.
        if (level <= role.level) return;
        role.level = level;
        Tell(account, role);
    }

    /// <summary>How much more a friend pays for an order, in per cent.</summary>
    public static int FriendBuff(this Account account, string npcId) =>
        RoleOf(account, npcId) is { } row
            ? Array.Find(LevelsOf(account, row), step => step.level == Of(account, row.id).level)?.orderBoardRewardRatio ?? 0
            : 0;

    /// <summary>The text key for the name of the person who likes the player best.</summary>
    public static string BestFriend(this Account account)
    {
        var points = account.Get<Friends>().points;
        // On a tie the first in table order wins, so a new player gets the first person who has a
        // role.
        return account.Tables.Sorted<TplNPC>().Where(npc => account.Tables.Row<TplNPCRole>(npc.roleId) is not null)
            .MaxBy(npc => points.GetValueOrDefault(npc.roleId))?.nameId ?? "";
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (deed.What == Deeds.SubmitOrderBoard && account.Tables.Row<TplOrderBoard>(deed.Id) is { } order)
            account.Befriend(order.npcId, ORDER);
    }

    [Request<ReqGetRoleFavorabilityReward>]
    static RespGetCommonReward Thank(Account account, string roleId, int level)
    {
        var role = Of(account, account.Need<TplNPCRole>(roleId).id);
        // Rewards go strictly in order: at level 4 with rewardLevel 2, only level 3 is accepted.
        Claiming.RefuseUnless(isLeft: level == role.rewardLevel + 1, isDue: level <= role.level);
        var row = Array.Find(LevelsOf(account, account.Need<TplNPCRole>(roleId)), step => step.level == level)
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        // Raised only once the row is found, so a refusal leaves the claim open.
        role.rewardLevel = level;
        var rewards = account.Give(row, Causes.Favorability);
        if (row.unlockDiary != "") account.OpenDiary([row.unlockDiary]);
        Tell(account, role);
        return new() { rewards = rewards };
    }

    /// <summary>Tilda has something to tell, and Bram is nearly there.</summary>
    [Prepared("friends")]
    static void WithFriends(Account account)
    {
        account.Befriend("25004", 5);
        account.Befriend("25005", 4);
    }
}
