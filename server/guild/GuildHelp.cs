/*
 * Lets a member ask for one kind of goods and others bring it piece by piece. Ask starts a request
 * in the member's Membership, Give checks it, moves one piece and rewards the giver, and Note
 * records who brought it. TakeBrought later hands that record over once and empties it.
 */
namespace Town.Server;

/// <summary>Members ask each other for goods, and give one piece at a time.</summary>
static class GuildHelp
{
    /// <summary>
    /// Copies the list before it is replaced, so each gift is reported a single time: a second call
    /// returns nothing until somebody gives again.
    /// </summary>
    public static RespCommon.GuildResHelpInfo[] TakeBrought(Account account)
    {
        RespCommon.GuildResHelpInfo[] brought = [.. account.Membership.brought];
        if (brought.Length > 0) account.Membership.brought = [];
        return brought;
    }

    [Request<ReqGuildGetResHelp>]
    static RespGuildGetResHelp Look(Account account) => new() { resRequestHelp = TakeBrought(account) };

    /// <summary>
    /// Counts from the last request, whether or not it was filled.
    /// </summary>
    public static bool MayAsk(Account account) =>
        account.Now >= account.Membership.requestTime + account.Settings.GuildResRequestCD;

    /// <summary>Whether others can still give what this member has asked for.</summary>
    public static bool IsOpen(Account friend) => friend.Now <= friend.Membership.requestTime + friend.Settings.GuildResRequestTime;

    [Request<ReqGuildSetResRequest>]
    public static void Ask(Account account, string resId)
    {
        var guild = account.NeedGuild();
        var seat = account.Membership;
        account.Need<TplGuildResRequest>(resId);
        if (!MayAsk(account)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        seat.requestTime = account.Now;
        seat.requestId = resId;
        // The count belongs to the request, so a new one starts at zero even for the same goods.
        seat.requestNum = 0;
        guild.Renew(account);
    }

    /// <summary>Gives a member one piece of what they have asked for, and the giver a reward.</summary>
    /// <param name="autoBuy">Whether gems pay for the piece if the giver has none.</param>
    [Request<ReqGuildHelpResRequest>]
    public static RespGetCommonReward Give(Account account, string playerId, string resId, bool autoBuy)
    {
        var guild = account.NeedGuild();
        var row = account.Need<TplGuildResRequest>(resId);
        // Also refuses if the friend has asked for something else since the giver last looked.
        if (playerId == account.Id || guild.Members.FirstOrDefault(member => member.Id == playerId) is not { Membership: var wish } friend
                || wish.requestId != resId)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // With a count of 5, the fifth piece is taken while requestNum is 4, and a sixth is
        // refused.
        if (wish.requestNum >= row.count || !IsOpen(friend)) throw new RefusedException(ErrorCodes.TOO_LATE);
        // Payment comes first: if it is refused, the friend has got nothing and no count has
        // moved.
        account.PayAll([resId], [1], Causes.GuildHelp, autoBuy);
        friend.Give(resId, 1, Causes.GuildHelp);
        wish.requestNum++;
        Note(wish, account, resId);
        // GuildLife.ThankHelpers reads this number to decide on promotions.
        account.Membership.helps++;
        guild.Renew(friend);
        guild.Renew(account);
        guild.Earn(QMConfig.GUILD_BADGE_LOGIC_RESREQUEST);
        return new()
        {
            rewards = account.Give(row.rewardIds, [.. row.rewardNums.Select(static num => (int)num)], row.rewardTypes, Causes.GuildHelp)
        };
    }

    static void Note(Membership wish, Account giver, string itemId)
    {
        // Three pieces of the same goods from one giver make one entry with num 3. Its name, icon
        // and level stay those of the first gift.
        if (wish.brought.Find(help => help.playerId == giver.Id && help.itemId == itemId) is { } before) before.num++;
        else
            wish.brought.Add(new()
            {
                playerId = giver.Id, level = giver.Record.level, icon = giver.Record.icon, name = giver.Record.name, itemId = itemId,
                num = 1
            });
    }
}
