/*
 * Writes a first template for each concrete subclass of LayoutBase and reads it back at once, as a
 * mismatch between the two shows only when the text is parsed against the class. The reader works
 * with the shared looks and cells from the content folder and gathers what doesn't fit in its
 * Problems, which have to stay empty.
 */
using SkiaSharp;
using Town.Art;

namespace Town.Tests;

/// <summary>The template that is generated for a new window fits its class: each field finds its node, and each name a field. The packer
/// checks this for all other templates.</summary>
public sealed class TemplateTests : ClientTest
{
    static readonly string Root = Path.GetFullPath(Path.Combine(TestContent.Packed, "..", "content"));

    /// <summary>
    /// Lazy, so that the recipes are read once, at the first picture name that needs them, and not
    /// again for each class.
    /// </summary>
    static readonly Lazy<HashSet<string>> Pictures = new(static () => [.. new Recipes(Path.Combine(Root, "..", "art", "recipes")).All
        .SelectMany(static recipe => recipe.Names)]);

    [Fact]
    public void A_first_template_can_be_written_from_every_class()
    {
        foreach (var window in typeof(LayoutBase).Assembly.GetTypes()
                .Where(static type => type.IsSubclassOf(typeof(LayoutBase)) && !type.IsAbstract))
            Read(WindowWriter.Write(window), window.Name);
    }

    /// <summary>
    /// Only whether a picture's name is known matters, so one sprite of 4 by 4 pixels answers for
    /// all of them. Names that begin with "scene-" pass without a recipe.
    /// </summary>
    static void Read(string template, string file)
    {
        string shared = Path.Combine(Root, "ui", "windows");
        using var dot = SKImage.Create(new(4, 4));
        var picture = new Sprite(new Texture(dot));
        var reader = new WindowReader(new(File.ReadAllText(Path.Combine(shared, "looks.xml"))),
            new([.. Directory.GetFiles(Root, "cells.xml", SearchOption.AllDirectories)
                .Select(static file => (file, File.ReadAllText(file)))]),
            name => name.StartsWith("scene-", StringComparison.Ordinal) || Pictures.Value.Contains(name) ? picture : null);
        reader.Read(template, Path.GetFileNameWithoutExtension(file), file);
        Assert.True(reader.Problems.Count == 0, string.Join("\n", reader.Problems));
    }
}
