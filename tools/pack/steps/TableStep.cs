using System.Text.Json;
using Town.Art;

namespace Town.Pack;

/// <summary>Tables: <c>Template/NAME.json</c>.</summary>
sealed class TableStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from name in source.Tables.Names
        let content = source.Tables.Write(name)
        select new Job($"Template/{name}.json", Cache.Mark(content), () => Checked(source, name, content));

    /// <summary>Checks a table: a misspelt field, or a text where a number belongs, would only show when somebody plays.</summary>
    static byte[] Checked(Source source, string name, byte[] content)
    {
        using var table = JsonDocument.Parse(content);
        string[] problems = [.. from row in table.RootElement.EnumerateObject()
                                let problem = RowCheck.Problem(name, row.Value.GetRawText())
                                where problem is not null
                                select $"{source.Tables[name][row.Name].Place}: {problem}"];
        return problems.Length == 0 ? content : throw new ContentException(problems);
    }
}
