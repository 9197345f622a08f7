using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Town.Art;

/// <summary>All finished pictures, each drawn when it is first asked for, unless this machine has drawn it before.</summary>
public sealed class Gallery(Recipes recipes)
{
    static readonly string Code = Cache.Code(typeof(Gallery).Assembly), Camera = Cache.Code("clay") + Cache.Code("sheets"),
        Brushes = Cache.Code("skin") + Cache.Code("sheets");

    /// <summary>The detail of a shadow that is a picture of its own: it is soft and needs fewer pixels.</summary>
    public const float ShadowDetail = 0.5f;

    readonly ConcurrentDictionary<string, Lazy<Sheet>> _sheets = [];

    public Recipes Recipes => recipes;

    public Sheet this[string name] => _sheets.GetOrAdd(name, _ => new(() => Draw(recipes.LookOf(name)))).Value;

    /// <summary>A thing for places where nothing moves. A figure has a hundred more pictures, which needn't be drawn for that.</summary>
    public Sheet Still(string name)
    {
        var look = recipes.LookOf(name);
        return !look.Recipe.Settings.Has("figure") ? this[name]
            : _sheets.GetOrAdd($"{name} still", _ => new(() => Sheet.Load(Shoot(Takes(look).Skip(1).Take(1), isThing: false)))).Value;
    }

    /// <summary>Draws many at once, on all processor cores.</summary>
    public void Prepare(IEnumerable<string> names) =>
        Crew.Each(names.Distinct(), name => _ = this[name]);

    Sheet Draw(Look look)
    {
        var recipe = look.Recipe;
        if (recipe.Kind == Kind.Skin)
            return Sheet.Load(Cache.Get(Cache.Mark(Brushes, recipe.Json.GetRawText()), () => Sheet.Of(Skin.Draw(recipe.Settings)).Save()));
        byte[] mark = Cache.Get(Cache.Mark(Code, recipes.Mark(look)), () => MarkOf(Takes(look)));
        return Sheet.Load(Cache.Get(Convert.ToHexStringLower(mark), () => Shoot(Takes(look), recipe.Kind == Kind.Thing)));
    }

    /// <summary>A mark of the models rather than of the code that builds them: most changes there leave most models as they were.</summary>
    static byte[] MarkOf(IEnumerable<(string Name, Model Model, Shot Shot)> takes)
    {
        using var mark = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        mark.AppendData(Encoding.UTF8.GetBytes(Camera));
        foreach (var (name, model, shot) in takes)
        {
            mark.AppendData(Encoding.UTF8.GetBytes($"{name} {shot}"));
            model.AddTo(mark);
        }
        return mark.GetHashAndReset();
    }

    static byte[] Shoot(IEnumerable<(string Name, Model Model, Shot Shot)> takes, bool isThing)
    {
        (string Name, Photo Photo, bool Outline)[] photos = [.. takes.Select(take =>
            (take.Name, Studio.Shoot(take.Model, take.Shot), isThing && !take.Shot.Moving && take.Shot.Shade != Shade.Alone))];
        byte[] sheet = Sheet.Join(photos).Save();
        foreach (var (_, photo, _) in photos) photo.Image.Dispose();
        return sheet;
    }

    /// <summary>
    /// The photographs a recipe needs: "still", then "0" and up for the frames of what moves. Figures have one for each frame of each clip,
    /// and their shadow apart. All are taken of one model, which is rebuilt each time: there may be a hundred.
    /// </summary>
    IEnumerable<(string Name, Model Model, Shot Shot)> Takes(Look look)
    {
        var (recipe, settings) = (look.Recipe, look.Recipe.Settings);
        var shot = new Shot(settings.Number("icon", 0),
            recipe.Kind == Kind.Icon || settings.Text("shadow") == "none" ? Shade.None : Shade.Together, settings.Number("detail", 1),
            settings.Number("soften", 0));
        Model? model = null;
        if (settings.Has("figure"))
        {
            yield return ("shadow", Build(new(Turn: 45)), shot with { Shade = Shade.Alone, Detail = shot.Detail * ShadowDetail });
            foreach (var strip in recipe.Strips)
                for (int i = 0; i < strip.Frames; i++)
                    yield return ($"{strip.Name}_{i}", Build(new(i / (float)strip.Frames, strip.Pose, strip.Turn)),
                        shot with { Shade = Shade.None });
            yield break;
        }
        int frames = look.Ruined ? 0 : settings.Count("frames", 0);
        yield return ("still", Build(default, moving: frames == 0), shot);
        for (int i = 0; i < frames; i++)
            yield return ($"{i}", Build(new(i / (float)frames)), shot with { Shade = Shade.None, Moving = true });

        Model Build(Moment moment, bool moving = true) => model = recipes.Build(look, moment, moving, model);
    }
}
