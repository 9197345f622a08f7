using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Town.Art;

/// <summary>All finished pictures, each drawn when it is first asked for, unless somebody on this machine drew it before.</summary>
public sealed class Gallery(Recipes recipes)
{
    static readonly string Camera = Cache.Code("clay") + Cache.Code("sheets"), Brushes = Cache.Code("skin") + Cache.Code("sheets");

    /// <summary>Shadows that lie apart are soft: they need fewer points.</summary>
    public const float ShadowDetail = 0.5f;

    /// <summary>A picture in the making takes a hundred times the memory of the finished one, and keeps several cores busy by itself.</summary>
    static readonly SemaphoreSlim Studios = new(6);

    readonly ConcurrentDictionary<string, Lazy<Sheet>> _sheets = [];

    public Recipes Recipes => recipes;

    public Sheet this[string name] => _sheets.GetOrAdd(name, _ => new(() => Draw(recipes.LookOf(name)))).Value;

    /// <summary>Draws many at once, on all processor cores.</summary>
    public void Prepare(IEnumerable<string> names) =>
        Parallel.ForEach(Partitioner.Create(names.Distinct().ToArray(), loadBalance: true), name => _ = this[name]);

    Sheet Draw(Look look)
    {
        var recipe = look.Recipe;
        if (recipe.Kind == Kind.Skin) return Sheet.Load(Cache.Get(Cache.Mark(Brushes, recipe.Json.GetRawText()), () => Sheet.Of(Skin.Draw(recipe.Settings)).Save()));
        var takes = Takes(look);
        if (!recipe.Settings.Has("figure")) takes = [.. takes]; // a figure has a hundred models: rather made twice than all kept
        using var mark = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        mark.AppendData(Encoding.UTF8.GetBytes(Camera));
        foreach (var (name, model, shot) in takes)
        {
            mark.AppendData(Encoding.UTF8.GetBytes($"{name} {shot}"));
            model.AddTo(mark);
        }
        return Sheet.Load(Cache.Get(Convert.ToHexStringLower(mark.GetHashAndReset()), () => Shoot(takes, recipe.Kind == Kind.Thing)));
    }

    static byte[] Shoot(IEnumerable<(string Name, Model Model, Shot Shot)> takes, bool isThing)
    {
        (string Name, Photo Photo, bool Outline)[] photos = [.. takes.Select(take => (take.Name, Shoot(take.Model, take.Shot), isThing && !take.Shot.Moving && take.Shot.Shade != Shade.Alone))];
        byte[] sheet = Sheet.Join(photos).Save();
        foreach (var (_, photo, _) in photos) photo.Image.Dispose();
        return sheet;
    }

    static Photo Shoot(Model model, Shot shot)
    {
        Studios.Wait();
        try { return Studio.Shoot(model, shot); }
        finally { Studios.Release(); }
    }

    /// <summary>
    /// The photographs a recipe needs: "still", then "0" and up for the frames of what moves. Figures have a picture for each frame of
    /// each clip. Whatever walks about has its shadow apart.
    /// </summary>
    IEnumerable<(string Name, Model Model, Shot Shot)> Takes(Look look)
    {
        var (recipe, settings) = (look.Recipe, look.Recipe.Settings);
        var shot = new Shot(settings.Number("icon", 0), recipe.Kind == Kind.Icon || settings.Text("shadow") == "none" ? Shade.None : Shade.Together, settings.Number("detail", 1), settings.Number("soften", 0));
        if (settings.Has("figure"))
            return
                (from strip in recipe.Strips
                 from i in Enumerable.Range(0, strip.Frames)
                 select ($"{strip.Name}_{i}", recipes.Build(look, new(i / (float)strip.Frames, strip.Pose, strip.Turn)), shot with { Shade = Shade.None }))
                .Prepend(("shadow", recipes.Build(look, new(Turn: 45)), shot with { Shade = Shade.Alone, Detail = shot.Detail * ShadowDetail }));
        int frames = look.Ruined ? 0 : settings.Count("frames", 0);
        return
        [
            ("still", recipes.Build(look, moving: frames == 0), shot),
            .. Enumerable.Range(0, frames).Select(i => ($"{i}", recipes.Build(look, new(i / (float)frames)), shot with { Shade = Shade.None, Moving = true })),
        ];
    }
}
