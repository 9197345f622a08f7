/*
 * Keeps at most one card per card id for each account and hands the stored cards to their owner
 * and to visitors. Write checks a request against the card's table row before storing it; GetAll
 * and Show only read the same dictionary. WriteOne picks random valid choices and sends them as
 * the same request that Write handles.
 */
namespace Town.Server;

/// <summary>Greeting cards that players write once, and leave on card stands on the map.</summary>
static class GreetingCards
{
    [Kept("Town.Server.GreetingCards+Written")]
    sealed class Written
    {
        public Dictionary<string, GreetingCardData> cards = [];
    }

    [Request<ReqGetGreetingCardData>]
    static RespGreetingCardData GetAll(Account account) => new() { list = [.. account.Get<Written>().cards.Values] };

    [Request<ReqMakeGreetingCard>]
    static RespMakeGreetingCardData Write(Account account, string cardId, string appellation, string mainContent1, string mainContent2,
        string mainContent3, string sender, string optionalIcon)
    {
        var row = account.Need<TplGreetingCard>(cardId);
        var cards = account.Get<Written>().cards;
        if (cards.ContainsKey(cardId)) throw new RefusedException(ErrorCodes.NO_MORE);
        string[] lines = [mainContent1, mainContent2, mainContent3];
        // The icon list is flat and read in pairs: a, b, c, d offers "a|b" and "c|d", but not
        // "b|c".
        bool isOffered = row.appellationList.Contains(appellation) && row.senderList.Contains(sender)
            && row.optionalIconList.Chunk(2).Any(picture => string.Join('|', picture) == optionalIcon);
        // A repeated line makes the distinct count smaller than three, and Except leaves over
        // lines that the row doesn't offer.
        if (!isOffered || lines.Distinct().Count() < lines.Length || lines.Except(row.mainContentList).Any())
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        cards[cardId] = new()
        {
            cardId = cardId, appellation = appellation, mainContent1 = mainContent1, mainContent2 = mainContent2,
            mainContent3 = mainContent3, sender = sender, optionalIcon = optionalIcon, time = account.Now
        };
        return new() { data = cards[cardId] };
    }

    [Visited]
    static void Show(Account host, RespEnterMap town) => town.greetingCardData = [.. host.Get<Written>().cards.Values];

    /// <summary>Neighbours write theirs, too, so that there is something to read on a visit.</summary>
    [Habit]
    static void WriteOne(Account person)
    {
        // Takes the first row in table order without a card, so each run writes one at most, and
        // none once all are written.
        if (person.Tables.Sorted<TplGreetingCard>().FirstOrDefault(row => !person.Get<Written>().cards.ContainsKey(row.id)) is not { } row)
            return;
        var dice = person.World.Dice();
        // Random sort keys shuffle the lines, so no position is drawn twice. The row needs at
        // least three.
        string[] lines = [.. row.mainContentList.OrderBy(_ => dice.Next()).Take(3)];
        string[][] pictures = [.. row.optionalIconList.Chunk(2)];
        person.Ask(new ReqMakeGreetingCard(row.id, row.appellationList[dice.Next(row.appellationList.Length)], lines[0], lines[1], lines[2],
            row.senderList[dice.Next(row.senderList.Length)], string.Join('|', pictures[dice.Next(pictures.Length)])));
    }
}
