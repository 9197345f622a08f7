/*
 * Fetches reports from the server and keeps them by year for the current player, so that
 * GetCachedData can answer without waiting.
 */
using StatsInfo = Town.RespAnniversaryStats.StatsInfo;

namespace Town;

/// <summary>Reports on what the player did, year by year.</summary>
public sealed class ModuleAnniversaryStats : ModuleBase
{
    readonly Dictionary<string, StatsInfo[]> _reports = [];

    public override void ClearUserCache() => _reports.Clear();

    public async Task<bool> GetStats(string year)
    {
        // An empty or missing reply keeps the report stored before.
        if (await moduleNet.SendAsync(new ReqGetAnnualReport(year)) is not { data: { Length: > 0 } pages }) return false;
        _reports[year] = pages;
        return true;
    }

    public StatsInfo[]? GetCachedData(string year) => _reports.GetValueOrDefault(year);
}
