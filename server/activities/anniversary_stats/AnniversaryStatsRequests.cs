/*
 * Builds the report from table rows: Get picks the year's pages in order, Write turns each into
 * lines, and Read looks up every figure that a line names. Nothing is stored, and a year without
 * rows gives an empty report.
 */
using StatsParam = Town.RespAnniversaryStats.StatsParam;

namespace Town.Server;

/// <summary>The yearly report of what a player has done.
/// It is written when somebody asks for it, from the figures of that moment.</summary>
static class AnniversaryStatsRequests
{
    [Request<ReqGetAnnualReport>]
    static RespAnniversaryStats Get(Account account, string year) => new()
    {
        data = [.. account.Tables.Sorted<TplAnnualReport>().Where(row => row.year == year).OrderBy(static row => row.page)
            .Select(row => Write(account, row))]
    };

    /// <summary>
    /// Lines and figures are paired by position, and what is left over in the longer list is
    /// dropped. Names are split at commas without trimming, so a blank after a comma would become
    /// part of the name.
    /// </summary>
    static RespAnniversaryStats.StatsInfo Write(Account account, TplAnnualReport row) => new()
    {
        page = row.page,
        icons = [row.icon],
        data = [.. row.lines.Zip(row.figures, (line, figures) => new RespAnniversaryStats.StatsData
        {
            Params = [[new() { type = "descId", value = line },
                .. figures.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(figure => Read(account, figure))]]
        })]
    };

    /// <summary>
    /// Apart from the three special words, a figure must be the exact name of a public field of
    /// AccountStatisticsData. Renaming such a field breaks the rows that name it. The percentage is
    /// rounded down and stops at 100: 200 gives 54, and 400 would give 109.
    /// </summary>
    static StatsParam Read(Account account, string figure) => figure switch
    {
        "name" => Count(account.Record.name),
        "mornings" => new() { type = "percent", value = $"{Math.Min(100, account.Figures.giftSign * 100 / 365)}" },
        "friend" => new() { type = "nameId", value = account.BestFriend() },
        _ => Count($"{typeof(RespCommon.AccountStatisticsData).GetField(figure)!.GetValue(account.Figures):N0}")
    };

    static StatsParam Count(string value) => new() { type = "count", value = value };
}
