using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Effects: every <c>effects/NAME.xml</c> becomes a bundle of that name, or joins others in the one that it names. Their pictures
/// lie in the bundle "effects".</summary>
sealed class EffectStep : IStep
{
    public const string Pictures = "effects";

    /// <summary>For templates of other bundles that bring an effect along.</summary>
    public static XElement Read(Source source, string name) => XElement.Parse(source.Text($"content/effects/{name}.xml"));

    public static IEnumerable<string> SpritesOf(XElement effect) =>
        effect.DescendantsAndSelf().Attributes("sprites").SelectMany(static attribute => attribute.Value.Split(' ')).Distinct();

    public IEnumerable<Job> Plan(Source source)
    {
        List<(string Bundle, string Name, string Text, string[] Sprites)> effects = [];
        foreach (string file in source.In("effects", ".xml"))
        {
            if (source.Xml(file) is not { } effect) continue;
            string name = Path.GetFileNameWithoutExtension(file), bundle = (string?)effect.Attribute("bundle") ?? name;
            effect.Attribute("bundle")?.Remove();
            string[] sprites = [.. SpritesOf(effect)];
            foreach (string missing in sprites.Where(sprite => !source.Recipes.Has(sprite)))
                source.Problem(file, $"there is no picture \"{missing}\"");
            effects.Add((bundle, name, effect.ToString(), sprites));
        }
        foreach (var bundle in effects.GroupBy(static effect => effect.Bundle))
            yield return Job.Bundle(bundle.Key, Cache.Mark([.. bundle.Select(static effect => effect.Name + effect.Text)]), writer =>
            {
                foreach (var (_, name, text, sprites) in bundle)
                    writer.Add(new("template", name, name + ".xml") { ["needs"] = string.Join(' ', sprites) }, text);
            }, needs: Pictures);
    }
}
