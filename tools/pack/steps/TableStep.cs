using Town.Art;

namespace Town.Pack;

/// <summary>Tables: <c>Template/NAME.json</c>.</summary>
sealed class TableStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from name in source.Tables.Names
        let content = source.Tables.Write(name)
        select new Job($"Template/{name}.json", Cache.Mark(content), () => content);
}
