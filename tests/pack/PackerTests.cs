using Town.Pack;

namespace Town.Tests;

/// <summary>A tiny checkout of its own, packed and opened again as the game does it.</summary>
public sealed class PackerTests : EngineTest
{
    const string MESSAGE = "content/garden/windows/MessageView.xml", RECIPES = "art/recipes/garden.json";

    readonly string _root = Directory.CreateTempSubdirectory("town").FullName;

    public PackerTests()
    {
        Write("art/recipes/itemicon.json", """{ "item-ball": { "icon": 48, "also": "7", "parts": [{ "blob": [0, 0], "size": [0.2, 0.2, 0.2], "color": "red" }] } }""");
        Write("art/recipes/things.json", """{ "ball": { "cells": [1, 1], "parts": [{ "blob": [0.5, 0.5, 0.2], "size": [0.2, 0.2, 0.2], "color": "red" }] } }""");
        Write("content/core/tables/ItemTemplate.json", """{ "7": { "icon": "@item-ball" } }""");
        Write("content/core/text.tsv", "item.name.7\tA \"ball\"\t球\n");
        Write("content/ui/windows/looks.xml", """<Looks><Color name="ink" value="#000000"/><Look name="panel card" pad="4"/></Looks>""");
        Write("content/ui/windows/cells.xml", "<Cells/>");
    }

    [Fact]
    public void Packs_what_changed_and_always_the_same_bytes()
    {
        Assert.Equal(6, Pack().Run());
        Assert.Equal("""{"7":{"id":"7","icon":["itemicon","item-ball"]}}""", File.ReadAllText(Packed("Template/ItemTemplate.json")));
        Assert.Equal("[\r\n{\r\n\"id\":\"item.name.7\",\r\n\"str\":\"A \\\"ball\\\"\"\r\n}\r\n]", File.ReadAllText(Packed("Template/Language_English.json")));
        byte[] before = File.ReadAllBytes(Packed("assetbundles/android/assets/ball"));

        Assert.Equal(0, Pack().Run());
        Write("content/core/text.tsv", "item.name.7\tA ball\t球\n");
        Assert.Equal(1, Pack().Run());

        File.WriteAllBytes(Packed("assetbundles/android/assets/ball"), new byte[before.Length]);
        File.SetLastWriteTimeUtc(Packed("assetbundles/android/assets/ball"), DateTime.UtcNow.AddSeconds(1)); // clocks of files are coarse
        Assert.Equal(1, Pack().Run());
        Assert.Equal(before, File.ReadAllBytes(Packed("assetbundles/android/assets/ball")));

        Directory.Delete(Path.Combine(_root, ".packed"), recursive: true);
        Assert.Equal(6, Pack().Run());
        Assert.Equal(before, File.ReadAllBytes(Packed("assetbundles/android/assets/ball")));

        File.Delete(Path.Combine(_root, "art/recipes/things.json"));
        Pack().Run();
        Assert.False(File.Exists(Packed("assetbundles/android/assets/ball")));
    }

    [Theory]
    [InlineData("content/garden/tables/ItemTemplate.json", "{\n\n\"7\": {} }", "content/garden/tables/ItemTemplate.json:3: the id 7 is taken, see content/core/tables/ItemTemplate.json:1")]
    [InlineData("content/garden/text.tsv", "\nitem.name.7\ta\tb", "content/garden/text.tsv:2: the key item.name.7 is taken, see content/core/text.tsv:1")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": { \"icon\": \"@nothing\" } }", "content/garden/tables/MapTemplate.json:1: there is no picture \"nothing\"")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": \n\n { ]", "content/garden/tables/MapTemplate.json:3: ")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": { \"nmaeId\": \"x\" } }", "content/garden/tables/MapTemplate.json:1: TplMap has no field nmaeId")]
    [InlineData("content/garden/tables/MapTemplate.json", "{\n \"1\": { \"nameId\": \"map.nmae.1\" } }", "content/garden/tables/MapTemplate.json:2: there is no text \"map.nmae.1\"")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 4, \"sizeY\": 4 } }", "content/garden/tables/MapBuildingTemplate.json:1: it covers 4 x 4 cells, but its picture \"ball\" 2 x 2")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 2, \"sizeY\": 2, \"logic\": \"poultyr\" } }", "content/garden/tables/MapBuildingTemplate.json:1: no building has the logic \"poultyr\"")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 2, \"sizeY\": 2, \"price\": [5], \"priceType\": \"mony\" } }", "content/garden/tables/MapBuildingTemplate.json:1: buildings are paid in money or superMoney, not in \"mony\"")]
    [InlineData(MESSAGE, "<Window class=\"MessageView\">\n<Panel name=\"btnclose\"/></Window>", MESSAGE + ":1: MessageView.btnClose has no node of that name\n")]
    [InlineData(MESSAGE, "<Window class=\"MessageView\">\n<Panel name=\"btnclose\"/></Window>", MESSAGE + ":2: no field takes the name \"btnclose\"")]
    [InlineData(MESSAGE, "<Window>\n\n<Spacer/></Window>", MESSAGE + ":3: there is no element Spacer")]
    [InlineData(MESSAGE, "<Window class=\"MesageView\"/>", MESSAGE + ":1: there is no class MesageView")]
    [InlineData(MESSAGE, "<Window>\n<Use cell=\"itme\"/></Window>", MESSAGE + ":2: there is no cell \"itme\"")]
    [InlineData(MESSAGE, "<Window>\n<Panel>\n</Window>", MESSAGE + ":3: ")]
    [InlineData("content/garden/text.tsv", "item.name.8\tA cup", "content/garden/text.tsv:1: \"item.name.8\" needs an English and a Chinese text")]
    [InlineData("client/garden/CupView.cs", "\nUtilsFunc.I18n(\"cup.nmae\", 1)", "client/garden/CupView.cs:2: there is no text \"cup.nmae\"")]
    [InlineData(RECIPES, "{ \"cup\": {\n \"parts\": [ }", RECIPES + ":2: ")]
    [InlineData(RECIPES, "{ \"cup\": { \"parts\": [{ \"blbo\": [0, 0] }] } }", RECIPES + ":1: \"cup\": there is no block or recipe \"blbo\"")]
    [InlineData(RECIPES, "{ \"cup\": { \"parts\": [{ \"blob\": [0, 0], \"color\": \"teel\" }] } }", RECIPES + ":1: \"cup\", part \"blob\": there is no colour \"teel\"")]
    public void Says_what_is_wrong_and_where(string file, string text, string expected)
    {
        Write(file, text);
        var errors = new StringWriter();
        var console = Console.Error;
        Console.SetError(errors);
        try { Assert.Null(Pack().Run()); }
        finally { Console.SetError(console); }
        Assert.Contains(expected, errors.ToString());
    }

    [Fact]
    public async Task Bundles_answer_to_every_kind_and_survive_damage()
    {
        Pack().Run();
        var icons = await Wait(Bundle.Open(Packed("assetbundles/android/assets/itemicon")));
        var things = await Wait(Bundle.Open(Packed("assetbundles/android/assets/ball")));
        var sprite = await Wait(icons!.LoadAsync<Sprite>("item-ball"));
        Assert.Same(sprite!.Texture, await Wait(icons.LoadAsync<Texture>("item-ball")));
        Assert.Equal(48, sprite.Texture.Width);
        Assert.NotNull(await Wait(icons.LoadAsync<Texture>("7")));
        Assert.Null(await Wait(icons.LoadAsync<Sprite>("nothing")));
        Assert.Same(sprite, things!.Find<Sprite>("item-ball")); // shared pictures are found from everywhere

        var model = (await Wait(things.LoadAsync<Template>("ball")))!.Make();
        var shown = model.Get<SpriteRenderer>()!.Sprite!;
        Assert.NotEmpty(shown.Outlines);
        Assert.Contains(shown.Outlines[0], point => point.Y > 0.3f); // the ball lies above its cell's left corner ...
        Assert.DoesNotContain(shown.Outlines[0], point => point.X < 0.3f); // ... and to the right of it

        icons.Close(withAssets: true);
        Assert.False(sprite.Exists());

        string file = Packed("assetbundles/android/assets/ball");
        things.Close(withAssets: false);
        Assert.True(shown.Exists());
        File.WriteAllBytes(file, File.ReadAllBytes(file).AsSpan(0, 500));
        Assert.Null(await Wait(Bundle.Open(file)));
    }

    [Fact]
    public async Task Holds_sounds_effects_and_state_machines()
    {
        Write("sound/recipes/few.json", """{ "ding": { "parts": [{ "bell": "d5", "length": 0.2 }] } }""");
        Write("content/core/machines/door.xml", """<Machine bools="open"><State name="shut" clip="shut"/></Machine>""");
        Write("content/effects/knock.xml", """<Node name="knock"><Particles burst="3" sprites="item-ball"/><Animator machine="door"/></Node>""");
        Pack().Run();
        Assert.Equal("ding", (await Wait((await Open("sound")).LoadAsync<SoundClip>("ding")))!.Name);

        await Open("itemicon");
        await Open("machines");
        var knock = (await Wait((await Open("knock")).LoadAsync<Template>("knock")))!.Make();
        Assert.Equal("item-ball", knock.Get<Particles>()!.Sprites[0].Name);
        Assert.True(knock.Get<Animator>()!.IsState("shut"));
        Step();
        Assert.Equal(3, knock.Get<Particles>()!.Count);
        Assert.Equal(typeof(SoundManager), AuthoredFields.TypeOf("SoundManager")); // templates name the game's components too
    }

    async Task<Bundle> Open(string name) => (await Wait(Bundle.Open(Packed("assetbundles/android/assets/" + name))))!;

    Packer Pack() => new(_root, Path.Combine(_root, ".packed"));

    string Packed(string name) => Path.Combine(_root, ".packed", name);

    void Write(string name, string text)
    {
        string file = Path.Combine(_root, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>Lets frames pass until an answer is there.</summary>
    static async Task<T> Wait<T>(Task<T> task)
    {
        while (!task.IsCompleted)
        {
            Step();
            Thread.Sleep(1);
        }
        return await task;
    }

    public override void Dispose()
    {
        Directory.Delete(_root, recursive: true);
        base.Dispose();
    }
}
