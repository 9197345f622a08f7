/*
 * Lets a player show one of their open wishes to the guild, where another member can fill it
 * through FillShared. The guild keeps a copy of the wish, while the order in the owner's sendList
 * decides whether it can still be filled. TakeBack removes the copy when the order is filled or
 * taken down, or when another is shared. TellNeighbours has one townsperson send and share a wish
 * through the same requests.
 */
namespace Town.Server;

// Wishes that players have shared with their guilds: one for each member.
static partial class ExchangeBoard
{
    [Kept("Town.Server.SwapRope+Told")]
    sealed class Told
    {
        public List<RespCommon.ExBoardGuildShare> wishes = [];
    }

    public static IEnumerable<RespCommon.ExBoardGuildShare> SharedIn(Guild guild) => guild.Get<Told>().wishes;

    [Request<ReqShareExchangeBoard>]
    public static RespExchangeBoard.ShareOrder Share(Account account, string buildId, string gId)
    {
        var line = Need(account, buildId);
        var guild = account.NeedGuild();
        var order = Own(line, gId, isFilled: false);
        if (account.Now < line.Board.own.nextShareTime) throw new RefusedException(ErrorCodes.TOO_EARLY);
        line.Board.own.nextShareTime = account.Now + line.Rules.shareCd;
        // Without an id this removes whichever wish the player shared before, which keeps it to
        // one for each member. It comes after the checks, so a refused request leaves the old one
        // up.
        TakeBack(account);
        var wish = new RespExchangeBoard.GetShareOrder
        {
            playerId = account.Id, buildId = buildId, boardGId = gId, itemId = order.itemId, num = order.num, exItemId = order.exItemId,
            time = account.Now
        };
        guild.Get<Told>().wishes.Add(wish);
        guild.Show(wish);
        return new() { nextShareTime = line.Board.own.nextShareTime };
    }

    /// <summary>Takes back the wish that a player has shared with their guild.</summary>
    /// <param name="gId">Only if it is this one. Empty: any.</param>
    public static void TakeBack(Account owner, string gId = "")
    {
        // The guild hears of it only if something was removed. The player's id is enough for the
        // message, as each member has one wish at most.
        if (owner.Guild is { } guild
                && guild.Get<Told>().wishes.RemoveAll(wish => wish.playerId == owner.Id && (gId == "" || wish.boardGId == gId)) > 0)
            guild.Show(new RespExchangeBoard.DeleteShareOrder { playerId = owner.Id });
    }

    /// <summary>Fern has too much of one thing and too little of another. She asks for what somebody in her guild can get.</summary>
    [Habit]
    static void TellNeighbours(Account person)
    {
        if (person != Townspeople.Neighbour(person.World, Townspeople.FERN)
                || person.Guild is not { } guild || GuildLife.ReaderIn(guild) is not { } reader)
            return;
        Households.Build(person);
        var kind = Array.Find(person.Tables.Sorted<TplMapBuilding>(), static row => row.logic == QMConfig.LOGIC_TYPE_EXCHANGE_BOARD);
        if (kind is null || Find(person, kind.id) is not { } line || person.Now < line.Board.own.nextShareTime) return;
        var larder = new Larder(reader);
        var dice = person.World.Dice();
        TplExchangeBoardLib[] wanted = [.. line.Goods.Where(row => larder.CanGet(row.itemId))];
        if (wanted.Length == 0) return;
        string exItemId = wanted[dice.Next(wanted.Length)].itemId;
        var offer = line.Goods.Where(row => row.itemId != exItemId).ElementAt(dice.Next(line.Goods.Length - 1));
        string given = offer.itemId;
        int num = offer.selNumList[0];
        // The request below goes through the checks of Send: these three lines meet those for a
        // whole board, a free place and the waiting time, and the gift covers what Send takes.
        line.Board.isWhole = true;
        line.Board.own.sendList = [];
        line.Board.own.nextSendTime = 0;
        person.Give(given, num);
        var sent = person.Ask(new ReqSendExchangeBoard(kind.id, given, num, exItemId, line.Wanted(given, num, exItemId)));
        person.Ask(new ReqShareExchangeBoard(kind.id, sent.gId));
    }
}
