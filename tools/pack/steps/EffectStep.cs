using System.Xml.Linq;
using Town.Art;

namespace Town.Pack;

/// <summary>Effects: every <c>effects/NAME.xml</c> becomes a bundle of that name. What they are made of lies in the bundle "effects".</summary>
sealed class EffectStep : IStep
{
    public const string Pictures = "effects";

    /// <summary>For templates of other bundles that bring an effect along.</summary>
    public static XElement Read(Source source, string name) => XElement.Parse(source.Text($"content/effects/{name}.xml"));

    public static IEnumerable<string> SpritesOf(XElement effect) => effect.DescendantsAndSelf().Attributes("sprites").SelectMany(static attribute => attribute.Value.Split(' ')).Distinct();

    public IEnumerable<Job> Plan(Source source)
    {
        foreach (string file in source.In("effects", ".xml"))
        {
            if (source.Xml(file) is not { } effect) continue;
            string name = Path.GetFileNameWithoutExtension(file), text = source.Text(file);
            string[] sprites = [.. SpritesOf(effect)];
            foreach (string missing in sprites.Where(sprite => !source.Recipes.Has(sprite))) source.Problem(file, $"there is no picture \"{missing}\"");
            yield return Job.Bundle(name, Cache.Mark(text), writer => writer.Add(new("template", name, name + ".xml") { ["needs"] = string.Join(' ', sprites) }, text), needs: Pictures);
        }
    }
}
