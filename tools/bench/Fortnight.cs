namespace Town.Bench;

/// <summary>
/// Days on which nothing new happens to one of three people who play for two weeks, compared with all their days. Each day has a row,
/// which shows a designer where the numbers don't fit: what there was to do, and what the player waited for.
/// </summary>
public sealed class Fortnight : SoakGames
{
    const string MARK = "fortnight: ";

    public override string Name => "fortnight";
    protected override string Unit => "days";
    protected override double Most => 0.1;

    protected override (double Ours, double Baseline) Take()
    {
        string[] people = ["Quick", "Normal", "Lazy"];
        var days = people.AsParallel().AsOrdered().Select(static kind => (kind, Rows: Play($"{kind}_player").Split('\n')
            .Where(static line => line.StartsWith(MARK, StringComparison.Ordinal)).ToArray())).ToArray();
        foreach (var (kind, rows) in days)
            Console.WriteLine($"{kind}\nday, level, gold, gems, pep\n{string.Join('\n', rows.Select(static row => row[MARK.Length..]))}\n");
        var all = days.SelectMany(static player => player.Rows).ToArray();
        return (all.Count(static row => row.Contains("nothing new", StringComparison.Ordinal)), all.Length);
    }
}
