/*
 * Passes presents from one player to another by way of a Pile that each account has, both for what
 * it gives and for what it gets. Give checks the giver's limit and calls Leave, which puts the
 * sender into the friend's waiting list, or into next if one from that sender waits already.
 * BringNext moves senders up once there is room, and Accept turns one into a reward.
 */
namespace Town.Server;

/// <summary>Players can give some friends a present a day. It waits in the friend's town.</summary>
static class Presents
{
    [Kept("Town.Server.Presents+Pile")]
    sealed class Pile
    {
        /// <summary>When the counts start over.</summary>
        public int dayEnds;
        public List<string> given = [];
        public int taken;

        /// <summary>The senders of presents that wait, each once, and of those that come when these have been taken.</summary>
        public List<string> waiting = [], next = [];
    }

    /// <summary>
    /// Starts a new day when somebody first asks after midnight. Read given and taken through this,
    /// or they may be yesterday's; the presents that wait don't expire with the day.
    /// </summary>
    static Pile Today(Account account)
    {
        var pile = account.Get<Pile>();
        if (account.Now >= pile.dayEnds)
        {
            pile.dayEnds = account.World.NextMidnight;
            pile.given = [];
            pile.taken = 0;
        }
        return pile;
    }

    public static string[] GivenBy(Account account) => [.. Today(account).given];

    /// <summary>Returns the row of a sender. Granny has no account.</summary>
    static FriendData? RowOf(Account account, string sender) => sender == QMConfig.ACCOUNT_NPC ? new() { accountId = sender }
        : account.World.Find(sender)?.RowOf<FriendData>();

    [Request<ReqGetFriendDataByLogin>]
    static RespFriendByLogin GetWaiting(Account account) => new()
    {
        agreesNum = Friendships.CountNew(account), giftAcceptNum = Today(account).taken,
        giftAccepts = [.. account.Get<Pile>().waiting.Select(sender => RowOf(account, sender)).OfType<FriendData>()]
    };

    [Request<ReqFriendGiftGiving>]
    static void Give(Account account, string accountId)
    {
        var pile = Today(account);
        if (account.World.Find(accountId) is not { } friend || friend == account || !IsClose(friend))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (pile.given.Contains(accountId) || pile.given.Count >= account.Settings.FriendGiftGivingNum)
            throw new RefusedException(ErrorCodes.NOT_TODAY);
        pile.given.Add(accountId);
        Leave(friend, account.Id);

        // Two players without a guild don't count as members of the same one.
        bool IsClose(Account other) => account.IsFriendOf(other) || (account.Guild is { } guild && other.Guild == guild);
    }

    /// <summary>Leaves a present in a friend's town.</summary>
    public static void Leave(Account friend, string sender)
    {
        // A sender can be in next several times. After three presents from one friend and none
        // accepted, one waits and two are in next.
        var pile = friend.Get<Pile>();
        if (pile.waiting.Contains(sender))
        {
            if (sender != QMConfig.ACCOUNT_NPC) pile.next.Add(sender); // Granny comes by often enough
            return;
        }
        pile.waiting.Add(sender);
        friend.Push(new RespUpdateFriendGift { data = RowOf(friend, sender)! });
    }

    [EverySecond]
    static void BringNext(Account account)
    {
        var pile = account.Get<Pile>();
        // Takes the first sender who has nothing waiting, one at each call. Leave would put any
        // other straight back into next.
        if (pile.next.Find(sender => !pile.waiting.Contains(sender)) is not { } sender) return;
        pile.next.Remove(sender);
        Leave(account, sender);
    }

    [Request<ReqFriendGiftAccept>]
    static RespGetFriendReward Accept(Account account, string accountId)
    {
        var pile = Today(account);
        if (!pile.waiting.Contains(accountId)) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Refused before anything is removed, so the present still waits the next day.
        if (pile.taken >= account.Settings.FriendGiftAccept) throw new RefusedException(ErrorCodes.NOT_TODAY);
        pile.waiting.Remove(accountId);
        pile.taken++;
        string[] kinds = [.. account.Settings.FriendGiftRewardIds];
        // Each entry is equally likely, so a kind that is listed twice comes twice as often.
        var present = account.Need<TplRewardLib>(kinds[account.World.Dice().Next(kinds.Length)]);
        return new() { rewards = account.Give(present, Causes.FriendGift), giftAcceptNum = pile.taken };
    }
}
