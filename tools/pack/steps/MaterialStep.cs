using Town.Art;

namespace Town.Pack;

/// <summary>Materials and shaders: every <c>materials/KIND.tsv</c> is a bundle, with a name and an effect in each line.</summary>
sealed class MaterialStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from file in source.In("materials", ".tsv")
        let kind = Path.GetFileNameWithoutExtension(file)
        let text = source.Text(file)
        select Job.Bundle(kind, Cache.Mark(text), writer =>
        {
            foreach (string[] line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split('\t')))
                writer.Add(new(kind, line[0], "") { ["effect"] = line[1] });
        });
}
