namespace Town;

/// <summary>What research tickets (forecasts) do. Client and server follow the same rules.</summary>
public static class ResearchCenterRules
{
    /// <summary>How much tickets help something, in per cent. If several do, only the last one counts.</summary>
    /// <param name="begun">Those that are in effect, in the order in which they were begun.</param>
    /// <param name="logic">QMConfig.RESEARCH_CENTER_LOGIC_…</param>
    public static int Help(IEnumerable<TplResearchCenter?> begun, string logic) => begun.LastOrDefault(row => row?.logic == logic)?.rate ?? 0;

    /// <summary>A time that a ticket has shortened by so many per cent.</summary>
    public static int Shorten(int seconds, int percent) => seconds - (int)((long)seconds * percent / 100);
}
