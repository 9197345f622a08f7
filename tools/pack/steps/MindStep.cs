/*
 * Packs the text of every mind file, without parsing it, into one bundle whose mark is made from
 * all the texts; without files no bundle is planned.
 */
using Town.Art;

namespace Town.Pack;

/// <summary>What characters do by themselves: <c>content/*/minds/NAME.xml</c>, all in one bundle.</summary>
sealed class MindStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        string[] files = [.. source.In("minds", ".xml")];
        if (files.Length == 0) yield break;
        yield return Job.Bundle("behaviortree", Cache.Mark([.. files.Select(source.Text)]), writer =>
        {
            foreach (string file in files) writer.Add(new("text", Path.GetFileNameWithoutExtension(file), file), source.Text(file));
        });
    }
}
