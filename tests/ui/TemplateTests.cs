using SkiaSharp;

namespace Town.Tests;

/// <summary>Every window template fits the class that it names: each field finds its node, and each name a field.</summary>
public sealed class TemplateTests : ClientTest
{
    static readonly string Root = Path.GetFullPath(Path.Combine(TestContent.Packed, "..", "content"));

    public static TheoryData<string> Windows => [.. Directory.EnumerateFiles(Root, "*.xml", SearchOption.AllDirectories)
        .Where(static file => Path.GetFileName(Path.GetDirectoryName(file)) == "windows" && Path.GetFileName(file) is not ("looks.xml" or "cells.xml"))
        .Select(static file => Path.GetRelativePath(Root, file)).Order()];

    [Theory, MemberData(nameof(Windows))]
    public void Fields_and_nodes_belong_together(string file)
    {
        string shared = Path.Combine(Root, "ui", "windows");
        using var dot = SKImage.Create(new(4, 4));
        var picture = new Sprite(new Texture(dot));
        var reader = new WindowReader(new(File.ReadAllText(Path.Combine(shared, "looks.xml"))), File.ReadAllText(Path.Combine(shared, "cells.xml")), "cells.xml", _ => picture);
        reader.Read(File.ReadAllText(Path.Combine(Root, file)), Path.GetFileNameWithoutExtension(file), file);
        Assert.True(reader.Problems.Count == 0, string.Join("\n", reader.Problems));
    }
}
