using Town.Art;

namespace Town.Pack;

/// <summary>Short films for help windows: every <c>films/NAME.webp</c>, recorded in the game itself.</summary>
sealed class FilmStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from file in source.In("films", ".webp")
        let film = new Lazy<byte[]>(() => File.ReadAllBytes(Path.Combine(source.Root, file)))
        select new Job($"films/{Path.GetFileName(file)}", Cache.Mark(film.Value), () => film.Value);
}
