/*
 * Keeps the told wishes with the Circle, not with the member, and shows the Circle when one comes
 * or goes. Share takes back the member's earlier wish before it adds the new one, which keeps the
 * list at one for each member.
 */
namespace Town.Server;

// Wishes that their owners have told in their Circles: one for each member.
static partial class SwapRope
{
    sealed class Told
    {
        public List<RespCommon.ExBoardGuildShare> wishes = [];
    }

    /// <summary>
    /// This is the stored list itself, not a copy, so don't add or remove wishes while going
    /// through it.
    /// </summary>
    public static IEnumerable<RespCommon.ExBoardGuildShare> SharedIn(Circle circle) => circle.Get<Told>().wishes;

    [Request("shareExchangeBoard")]
    public static RespExchangeBoard.ShareOrder Share(Account account, string buildId, string gId)
    {
        var (line, circle) = (Need(account, buildId), account.NeedCircle());
        var order = Own(line, gId, status: 0);
        if (account.Now < line.Rope.own.nextShareTime) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // With a shareCd of 300, sharing at 1000 allows the next at 1300 exactly. Taking the wish
        // back doesn't shorten the wait.
        line.Rope.own.nextShareTime = account.Now + line.Rules.shareCd;
        // Before the new wish is added, as this removes all of the member's wishes, whichever
        // building they came from.
        TakeBack(account);
        var wish = new RespCommon.ExBoardGuildShare { playerId = account.Id, buildId = buildId, boardGId = gId, itemId = order.itemId, num = order.num, exItemId = order.exItemId, time = account.Now };
        circle.Get<Told>().wishes.Add(wish);
        circle.Show("shareExchangeBoardByPlayer", wish);
        return new() { nextShareTime = line.Rope.own.nextShareTime };
    }

    /// <summary>Nobody needs to be told any more.</summary>
    /// <param name="gId">Only if it was this one.</param>
    public static void TakeBack(Account owner, string gId = "")
    {
        // Without a Circle nothing happens, and the others are told only if something was really
        // removed.
        if (owner.Circle is { } circle && circle.Get<Told>().wishes.RemoveAll(wish => wish.playerId == owner.Id && (gId == "" || wish.boardGId == gId)) > 0)
            circle.Show("deleteShareExchangeBoardByPlayer", new { playerId = owner.Id });
    }
}
