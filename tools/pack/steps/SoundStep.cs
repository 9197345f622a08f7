/*
 * Checks the clip names in SoundTemplate against the recipes under sound/recipes, then plans one
 * bundle of effects and one for each tune. The effects bundle names the tune bundles as its needs,
 * and the local Sounds builds both kinds.
 */
using Town.Art;
using Town.Engine;
using Town.Sound;

namespace Town.Pack;

/// <summary>All sounds, in the bundle "sound". It needs those of the tunes, which take much longer to make: each has its own.</summary>
sealed class SoundStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        string folder = Path.Combine(source.Root, "sound", "recipes");
        if (!Directory.Exists(folder)) yield break;
        SoundBook book;
        // A mistake in the recipes becomes a problem and ends the plan, so neither sound jobs nor
        // the table check below follow.
        try { book = new(folder); }
        catch (FormatException failure)
        {
            source.Problems.Add(failure.Message);
            yield break;
        }
        foreach (var (id, row) in source.Tables["SoundTemplate"])
            foreach (string clip in row.Text("resName").Split(' '))
                if (!book.Names.Contains(clip)) source.Problem(row.Place, $"sound {id} needs \"{clip}\", which has no recipe");
        yield return Sounds("sound", book.Effects.Keys, string.Join(' ', book.Tunes.Keys.Select(static tune => Bundle.TUNE + tune)));
        foreach (string tune in book.Tunes.Keys) yield return Sounds(Bundle.TUNE + tune, [tune]);

        Job Sounds(string bundle, IReadOnlyCollection<string> names, string needs = "") =>
            Job.Bundle(bundle, Cache.Mark([.. names.Select(book.Mark)]), writer =>
            {
                // The recipe's own mark is the cache key here, so changing one effect leaves the
                // cached renders of the others usable.
                foreach (string name in names)
                    writer.Add(new("sound", name, book.FileName(name)), Cache.Get(book.Mark(name), () => book.Render(name)));
            }, needs) with { Reach = Reach.Gate };
    }
}
