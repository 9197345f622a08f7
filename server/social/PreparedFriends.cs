/*
 * Sets up a tester's account with what friends and visits need, calling the features directly
 * where their requests would ask for more, such as friendship or a free place among the day's
 * presents.
 */
namespace Town.Server;

/// <summary>Accounts for testers of friends and visits.</summary>
static class PreparedFriends
{
    /// <summary>A player with two friends, somebody at the door, some letters and a merchant ship.</summary>
    [Prepared("gallery")]
    [Prepared("visits")]
    static void Meet(Account account)
    {
        var world = account.World;
        account.GrowTo(16);
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.BuildingsOf(QMConfig.LOGIC_TYPE_ORDERSHIP));
        foreach (var good in account.Tables.Sorted<TplOrderItem>()) account.Give(good.id, 20);
        var fern = Townspeople.Neighbour(world, Townspeople.FERN);
        // Her household is built before her ships are filled, in the same order as when she acts
        // by herself.
        Households.Build(fern);
        OrderShip.FillAllButOne(fern);
        Freighters.FillAllButOne(fern);
        Friendships.Befriend(account, fern);
        Friendships.Befriend(account, Townspeople.Neighbour(world, Townspeople.DENG));
        // He isn't made a friend above, so that his request can wait at the door.
        Townspeople.Neighbour(world, Townspeople.MAN).AskIfPossible(new ReqFriendApply(account.Id));
        // Fern is there twice on purpose: letters are counted by sender, so hers shows 2 and
        // Deng's 1.
        foreach (int who in (int[])[Townspeople.FERN, Townspeople.FERN, Townspeople.DENG])
            Letters.Send(account, Townspeople.Neighbour(world, who).Id);
        Letters.Send(account, QMConfig.ACCOUNT_NPC);
        Presents.Leave(account, QMConfig.ACCOUNT_NPC);
        Presents.Leave(account, Townspeople.Neighbour(world, Townspeople.DENG).Id);
    }
}
