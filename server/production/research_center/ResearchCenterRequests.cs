/*
 * Keeps the research tickets an account has begun and works out what they add. Begin checks for
 * room, takes payment and stores a ticket with its end time; Delete takes one away early.
 * ForecastBuff and List go through Live, which skips tickets that are over, so their help ends
 * without any cleaning up.
 */
namespace Town.Server;

/// <summary>Research tickets (forecasts), which improve orders and production for a while.</summary>
public static class ResearchCenterRequests
{
    const int PLACES = 3;

    [Kept("Town.Server.ForecastRequests+Running")]
    sealed class Running
    {
        /// <summary>The tickets that were begun, in that order. Those that are over leave when the next one begins.</summary>
        public List<ResearchCenterData> tickets = [];
    }

    extension(Account account)
    {
        /// <summary>How much the tickets in effect add to something, in per cent.</summary>
        public int ForecastBuff(string logic) =>
            ResearchCenterRules.Help(Live(account).Select(ticket => account.Tables.Row<TplResearchCenter>(ticket.tplId)), logic);
    }

    /// <summary>
    /// A ticket that ends exactly now is already over, the same boundary by which Begin removes
    /// tickets.
    /// </summary>
    static IEnumerable<ResearchCenterData> Live(Account account) =>
        account.Get<Running>().tickets.Where(ticket => ticket.endTime > account.Now);

    [Request<ReqGetResearchCenterData>]
    static RespResearchCenterData List(Account account) => new() { data = [.. Live(account)] };

    [Request<ReqUseResearchTicket>]
    static ResearchCenterData Begin(Account account, string tplId, bool useGem, bool autoBuy)
    {
        var row = account.Need<TplResearchCenter>(tplId);
        var tickets = account.Get<Running>().tickets;
        // Tickets that are over must go before the count: with three stored and one of them over,
        // another can begin.
        tickets.RemoveAll(ticket => ticket.endTime <= account.Now);
        if (tickets.Count >= PLACES || tickets.Exists(ticket => ticket.tplId == tplId)) throw new RefusedException(ErrorCodes.NO_MORE);
        // Either one ticket is taken from the player's goods, or its price is paid, which also
        // needs a listed cost and the unlock level.
        if (!useGem) account.Pay(tplId, 1, Causes.UseResearchTicket);
        else
        {
            if (row.costIds.Length == 0 || account.Record.level < row.unlockLevel) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
            account.PayAll(row.costIds, row.costNums, Causes.UseResearchTicket, autoBuy);
        }
        var begun = new ResearchCenterData { tplId = tplId, endTime = account.Now + row.time };
        tickets.Add(begun);
        // Hasten is called once, as the ticket begins, whereas ForecastBuff looks at the running
        // tickets whenever it is asked.
        if (row.logic == QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_TIME) OrderShip.Hasten(account, row.rate);
        return begun;
    }

    [Request<ReqDeleteResearchTicket>]
    static void Delete(Account account, string tplId)
    {
        if (Live(account).FirstOrDefault(ticket => ticket.tplId == tplId) is not { } ticket)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        account.Get<Running>().tickets.Remove(ticket);
    }
}
