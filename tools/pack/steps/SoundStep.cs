using Town.Art;
using Town.Sound;

namespace Town.Pack;

/// <summary>All sounds and tunes, in the bundle "sound".</summary>
sealed class SoundStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        string folder = Path.Combine(source.Root, "sound", "recipes");
        if (!Directory.Exists(folder)) yield break;
        SoundBook book;
        try { book = new(folder); }
        catch (FormatException failure)
        {
            source.Problems.Add(failure.Message);
            yield break;
        }
        foreach (var (id, row) in source.Tables["SoundTemplate"])
            foreach (string clip in row.Text("resName").Split(' '))
                if (!book.Names.Contains(clip)) source.Problem(row.Place, $"sound {id} needs \"{clip}\", which has no recipe");
        yield return Job.Bundle("sound", Cache.Mark([.. book.Names.Select(book.Mark)]), writer =>
        {
            // One after the other, however long that takes: the other cores draw what a new player wants to see.
            foreach (string name in book.Names)
                writer.Add(new("sound", name, book.FileName(name)), Cache.Get(book.Mark(name), () => book.Render(name)));
        }) with { Reach = Reach.Gate };
    }
}
