/*
 * Runs the packer over a small checkout in a temporary folder and checks the files, counts and
 * error messages that come out, then loads the bundles through the engine as the game would. The
 * constructor writes a checkout that packs without errors; a test adds or changes sources with
 * Write, runs Pack() and looks at the output through Packed. Run returns how many outputs it made,
 * or null if something was wrong, in which case the reasons go to the error console. Tests that
 * load bundles have to step the engine until the loading tasks end, which Wait does.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Xml.Linq;
using Town.Pack;

namespace Town.Tests;

/// <summary>Packs a tiny checkout, and opens the result as the game does.</summary>
public sealed class PackerTests : EngineTest
{
    /// <summary>
    /// These are constants because the InlineData attributes below build file names and expected
    /// messages from them, and attribute arguments must be known at compile time.
    /// </summary>
    const string MESSAGE = "content/garden/windows/MessageView.xml", RECIPES = "art/recipes/garden.json",
        STORY = "content/garden/stories/night.txt";

    /// <summary>
    /// xunit creates the class anew for each test case, so the rows of a theory get a folder each
    /// and don't see one another's files.
    /// </summary>
    readonly string _root = Directory.CreateTempSubdirectory("town").FullName;

    public PackerTests()
    {
        // The 48 under "icon" is the width that the loaded texture must have, and "also" gives the
        // picture a second name, under which it's looked up as "7".
        Write("art/recipes/itemicon.json",
            """{ "item-ball": { "icon": 48, "also": "7", "parts": [{ "blob": [0, 0], "size": [0.2, 0.2, 0.2], "color": "red" }] } }""");
        // One cell here counts as two in the tables: a building with this picture fits with sizeX
        // and sizeY 2, while 4 x 4 is refused because the picture "has 2 x 2".
        Write("art/recipes/things.json",
            """{ "ball": { "cells": [1, 1], "parts": [{ "blob": [0.5, 0.5, 0.2], "size": [0.2, 0.2, 0.2], "color": "red" }] } }""");
        // The @ marks a picture by name. The packed row holds the bundle and the picture instead,
        // ["itemicon","item-ball"], and gets its own key as "id".
        Write("content/core/tables/ItemTemplate.json", """{ "7": { "icon": "@item-ball" } }""");
        // The columns are key, English and Chinese. The quotation marks in the English text are
        // there to show that they are escaped in the packed JSON.
        Write("content/core/text.tsv", "item.name.7\tA \"ball\"\t球\n");
        Write("content/ui/windows/looks.xml", """<Looks><Color name="ink" value="#000000"/><Look name="panel card" pad="4"/></Looks>""");
        Write("content/ui/windows/cells.xml", "<Cells/>");
        // The string looks like a text key, but stands in an indexer instead of a call. If the
        // packer took it for a text, it would miss "item.count" and the runs that must succeed
        // would return null.
        Write("client/core/Counts.cs", "json[\"item.count\"]"); // this is no text
    }

    /// <summary>
    /// Follows one checkout through a first run, an idle one, an edit, a damaged output, a lost
    /// output folder and a deleted source. The counts show that no more is made than needed, and
    /// the comparisons of bytes that making the bundle again gives an identical file.
    /// </summary>
    [Fact]
    public void Packs_what_changed_and_always_the_same_bytes()
    {
        Assert.Equal(6, Pack().Run());
        Assert.Equal("""{"7":{"id":"7","icon":["itemicon","item-ball"]}}""", File.ReadAllText(Packed("Template/ItemTemplate.json")));
        // The line breaks are part of the expected format, \r\n on every system, so they are
        // spelled out rather than left to the line endings of this source.
        Assert.Equal("[\r\n{\r\n\"id\":\"item.name.7\",\r\n\"str\":\"A \\\"ball\\\"\"\r\n}\r\n]",
            File.ReadAllText(Packed("Template/Language_English.json")));
        // Kept as the yardstick for both later rebuilds of this bundle.
        byte[] before = File.ReadAllBytes(Packed("assetbundles/android/assets/ball"));

        // A new Packer on the same folder must recognise from what the last run left there that
        // nothing has changed.
        Assert.Equal(0, Pack().Run());
        // Only the English column changes, so one output is stale and the count must be 1.
        Write("content/core/text.tsv", "item.name.7\tA ball\t球\n");
        Assert.Equal(1, Pack().Run());

        // The zeros have the same length as the real file, so its size can't give the damage away.
        File.WriteAllBytes(Packed("assetbundles/android/assets/ball"), new byte[before.Length]);
        File.SetLastWriteTimeUtc(Packed("assetbundles/android/assets/ball"), DateTime.UtcNow.AddSeconds(1)); // file times are coarse
        Assert.Equal(1, Pack().Run());
        Assert.Equal(before, File.ReadAllBytes(Packed("assetbundles/android/assets/ball")));

        // With the output folder, whatever was noted in it about earlier runs is gone as well, so
        // all 6 outputs are due again.
        Directory.Delete(Path.Combine(_root, ".packed"), recursive: true);
        Assert.Equal(6, Pack().Run());
        Assert.Equal(before, File.ReadAllBytes(Packed("assetbundles/android/assets/ball")));

        // An output whose source has gone must go too, or the game would still find the old
        // picture. The count of this run doesn't matter here.
        File.Delete(Path.Combine(_root, "art/recipes/things.json"));
        Pack().Run();
        Assert.False(File.Exists(Packed("assetbundles/android/assets/ball")));
    }

    /// <summary>
    /// Run calls back when the game may start. The list notes whether the photos existed at that
    /// moment: they may come later if there were none before, but outdated ones must be replaced
    /// first.
    /// </summary>
    [Fact]
    public void A_new_player_need_not_wait_for_every_picture()
    {
        const string SKETCH = "art/storybook/photos/ball.txt";
        string photos = Packed("assetbundles/android/assets/photos");
        List<bool> there = [];
        Write("art/recipes/glow.json",
            """{ "glow": { "icon": 8, "parts": [{ "blob": [0, 0], "size": [0.2, 0.2, 0.2], "color": "red" }] } }""");
        Write(SKETCH, "40 40 day 10\nball 1,1\n\nbbb\nbbb");
        // The number of outputs of a complete run, against which the interrupted run below is
        // measured.
        int all = Play();
        Assert.Equal([false], there);
        Assert.True(File.Exists(photos));
        // The photos were finished after the callback of the last run, and must still count as
        // done.
        Assert.Equal(0, Pack().Run());

        byte[] before = File.ReadAllBytes(photos);
        Write(SKETCH, "40 40 night 10\nball 1,1\n\nbbb\nbbb");
        Assert.Equal(1, Play()); // else the game would show what was there before
        Assert.Equal([false, true], there);
        Assert.NotEqual(before, File.ReadAllBytes(photos));

        // Without outputs this is a first start again, but "fog" makes the sketch faulty, so the
        // photos fail after the game has been let in.
        Directory.Delete(Path.Combine(_root, ".packed"), recursive: true);
        Write(SKETCH, "40 40 fog 10\nball 1,1\n\nbbb\nbbb");
        // The run as a whole fails and returns null, yet the callback has come, with a number
        // between 0 and all: the rest was made, the photos weren't.
        Assert.Null(Pack().Run(made => there.Add(made > 0 && made < all)));
        // If this callback ran, its false would be a fourth entry and spoil the comparison below.
        // The list must stay at three.
        Assert.Null(Pack().Run(_ => there.Add(false))); // the game had started without it once, but doesn't start the next time
        Assert.Equal([false, true, true], there);

        // Runs the packer and returns its count. Reading Value throws if the run has failed, so a
        // null can't pass unnoticed.
        int Play() => Pack().Run(_ =>
        {
            // While the callback runs, the game must be able to tell that more outputs are still
            // to come.
            Assert.True(Packing.IsGoingOn(Packed("")));
            Assert.True(File.Exists(Packed("assetbundles/android/assets/itemicon"))); // the title shows some
            there.Add(File.Exists(photos));
        })!.Value;
    }

    /// <summary>
    /// Jobs are handed out one at a time, and a wish voiced while one is being done moves another
    /// to the front. The jobs do nothing here, since only their order matters.
    /// </summary>
    [Fact]
    public void What_a_running_game_waits_for_is_made_next()
    {
        var made = new List<string>();
        foreach (var job in Pack().InOrder(new[] { "sea", "hill", "moon" }.Select(static name => Job.Bundle(name, "", static _ => { }))))
        {
            made.Add(Path.GetFileName(job.Output));
            // The wish comes in the body of the loop, while "sea" is out, so it only helps if
            // InOrder chooses the next job afterwards; a list fixed in advance would give sea,
            // hill, moon. It's repeated after "moon" has been made, which must not bring that one
            // back.
            Packing.Want(Packed(""), "moon");
        }
        Assert.Equal(["sea", "moon", "hill"], made);
    }

    /// <summary>
    /// Packs a story in its short notation and checks the three things that come of it: a row in
    /// the table of stories, texts in the language files, and a bundle with the steps.
    /// </summary>
    [Fact]
    public void Makes_a_row_texts_and_steps_of_a_story()
    {
        Write("content/garden/tables/MapBuildingTemplate.json",
            """{ "5": { "resName": "ball", "sizeX": 2, "sizeY": 2, "nameId": "field" } }""");
        // The story writes its speaker as "Moon", while the name given here is "Old Moon".
        Write("content/garden/text.tsv", "field\tField\t田\nnpc.name.9\tOld Moon\t月亮\n");
        // The closing quotes set the margin that is cut off, so the story lines begin in the first
        // column and their steps keep an indent of two.
        Write(STORY, """
            # good night
            70 receiveTask 7  guide
              Moon: Good night.
                    晚安。
              save
              harvest
            71 story 70
              wait 1 &
              caption Sleep well.
                      睡个好觉。
            """);
        Assert.NotNull(Pack().Run());
        var rows = JObject.Parse(File.ReadAllText(Packed("Template/StoryTemplate.json")));
        // Each heading becomes a row: the number is its id, then come "logic" and "param1". The
        // word "guide" shows up as type 1, and story 71 without it has type 0.
        Assert.Equal(["70 receiveTask 7 1", "71 story 70 0"],
            rows.Properties().Select(static row => $"{row.Name} {row.Value["logic"]} {row.Value["param1"]} {row.Value["type"]}").Order());
        Assert.Contains("Sleep well.", File.ReadAllText(Packed("Template/Language_English.json")));
        // Three lines give four steps: "save" adds no step but marks the one before it with an
        // attribute, and "harvest" unfolds into the last three.
        Assert.Equal(["NPCTalkTriggerEx save_end_trigger", "GotoCropsTrigger", "CropsTrigger", "PointOutCropsTrigger"],
            StepsOf("story_70"));

        // Reads the names of a story's steps in their order. The bundle is a zip archive with an
        // XML entry named after the story, and the steps are the children of its Node elements.
        string[] StepsOf(string story)
        {
            using var bundle = System.IO.Compression.ZipFile.OpenRead(Packed($"assetbundles/android/assets/{story}"));
            using var text = bundle.GetEntry(story + ".xml")!.Open();
            return [.. XElement.Load(text).Elements("Node").Elements()
                .Select(static step => step.Name + (step.Attribute("save_end_trigger") is null ? "" : " save_end_trigger"))];
        }
    }

    /// <summary>
    /// Each row adds one faulty file to the sound checkout and gives a part of what must be
    /// reported, mostly as file, line and reason. Some texts start with empty lines to show that
    /// lines are counted rightly. Rows that end after the line number leave the wording open. The
    /// window with "btnclose" stands here twice because one run must report both the missing field
    /// and the unknown name.
    /// </summary>
    [Theory]
    [InlineData("content/garden/tables/ItemTemplate.json", "{\n\n\"7\": {} }", "content/garden/tables/ItemTemplate.json:3: the id 7 is taken, see content/core/tables/ItemTemplate.json:1")]
    [InlineData("content/garden/text.tsv", "\nitem.name.7\ta\tb", "content/garden/text.tsv:2: the key item.name.7 is taken, see content/core/text.tsv:1")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": { \"icon\": \"@nothing\" } }", "content/garden/tables/MapTemplate.json:1: there is no picture \"nothing\"")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": \n\n { ]", "content/garden/tables/MapTemplate.json:3: ")]
    [InlineData("content/garden/tables/MapTemplate.json", "{ \"1\": { \"nmaeId\": \"x\" } }", "content/garden/tables/MapTemplate.json:1: TplMap has no field nmaeId")]
    [InlineData("content/garden/tables/MapTemplate.json", "{\n \"1\": { \"nameId\": \"map.nmae.1\" } }", "content/garden/tables/MapTemplate.json:2: there is no text \"map.nmae.1\"")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 4, \"sizeY\": 4 } }", "content/garden/tables/MapBuildingTemplate.json:1: it has 4 x 4 cells, its picture \"ball\" has 2 x 2")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 2, \"sizeY\": 2, \"logic\": \"poultyr\" } }", "content/garden/tables/MapBuildingTemplate.json:1: there is no building logic \"poultyr\"")]
    [InlineData("content/garden/tables/MapBuildingTemplate.json", "{ \"1\": { \"resName\": \"ball\", \"sizeX\": 2, \"sizeY\": 2, \"price\": [5], \"priceType\": \"mony\" } }", "content/garden/tables/MapBuildingTemplate.json:1: \"priceType\" must be money or superMoney, not \"mony\"")]
    [InlineData("content/garden/tables/ComposeTemplate.json", "{ \"7\": { \"costIds\": [\"7\", \"7\"], \"costNums\": [1] } }", "content/garden/tables/ComposeTemplate.json:1: \"costIds\" has 2 entries, but \"costNums\" has 1")]
    [InlineData("content/garden/tables/ComposeTemplate.json", "{ \"7\": { \"costIds\": [\"money\", \"8\"], \"costTypes\": [7, 6] } }", "content/garden/tables/ComposeTemplate.json:1: \"costIds\" names \"8\", which isn't in ItemTemplate")]
    [InlineData("content/garden/tables/ActivitySignUpRewardTemplate.json", "{ \"7\": { \"itemId\": \"8\" } }", "content/garden/tables/ActivitySignUpRewardTemplate.json:1: \"itemId\" names \"8\", which isn't in ItemTemplate")]
    [InlineData("content/garden/tables/MapBuildingParamTemplate.json", "{ \"7\": { \"paraname1\": \"speedMeltItemId\", \"para1\": \"8\" } }", "content/garden/tables/MapBuildingParamTemplate.json:1: \"speedMeltItemId\" names \"8\", which isn't in ItemTemplate")]
    [InlineData("content/garden/tables/ActivitySignUpRewardTemplate.json", "{ \"7\": {} }", "content/garden/tables/ActivitySignUpRewardTemplate.json:1: there is no \"itemId\"")]
    [InlineData("content/garden/tables/OrderBoardTemplate.json", "{ \"5\": { \"castItemId\": [\"7\"], \"castItemNum\": [2] } }", "content/garden/tables/OrderBoardTemplate.json:1: there is no text \"order.text.5\"")]
    [InlineData(MESSAGE, "<Window class=\"MessageView\">\n<Panel name=\"btnclose\"/></Window>", MESSAGE + ":1: MessageView.btnClose needs a suitable element with name=\"btnClose\"\n")]
    [InlineData(MESSAGE, "<Window class=\"MessageView\">\n<Panel name=\"btnclose\"/></Window>", MESSAGE + ":2: no field is called \"btnclose\"")]
    [InlineData(MESSAGE, "<Window>\n\n<Spacer/></Window>", MESSAGE + ":3: there is no element Spacer")]
    [InlineData(MESSAGE, "<Window bundle=\"layout_init\">\n<Image icon=\"ball\"/></Window>", MESSAGE + ": the picture \"ball\" isn't loaded yet when this window opens")]
    [InlineData(MESSAGE, "<Window bundle=\"layout_init\">\n<Image scene=\"woods\"/></Window>", MESSAGE + ": the picture \"scene-woods\" isn't loaded yet when this window opens")]
    [InlineData(MESSAGE, "<Window class=\"MesageView\"/>", MESSAGE + ":1: there is no class MesageView")]
    [InlineData(MESSAGE, "<Window>\n<Use cell=\"itme\"/></Window>", MESSAGE + ":2: there is no cell \"itme\"")]
    [InlineData(MESSAGE, "<Window>\n<Panel>\n</Window>", MESSAGE + ":3: ")]
    [InlineData("content/garden/text.tsv", "item.name.8\tA cup", "content/garden/text.tsv:1: \"item.name.8\" needs an English and a Chinese text")]
    [InlineData("content/languages/German.tsv", "\ncup\t{0} cups\tTassen", "content/languages/German.tsv:2: \"cup\" needs the same {0}")]
    [InlineData("content/garden/tables/BuildingQuestionTemplate.json", "{ \"1\": { \"answer1\": [\"item.nmae.7\"] } }", "content/garden/tables/BuildingQuestionTemplate.json:1: there is no text \"item.nmae.7\"")]
    [InlineData("client/garden/CupView.cs", "\nUtilsFunc.I18n(\"cup.nmae\", 1)", "client/garden/CupView.cs:2: there is no text \"cup.nmae\"")]
    [InlineData("client/garden/CupView.cs", "Say(\"itme.name.7\")", "client/garden/CupView.cs:1: there is no text \"itme.name.7\"")]
    [InlineData("client/garden/CupView.cs", "Ask(isFull ? \"item.name.7\" : \"ui.cup\")", "client/garden/CupView.cs:1: there is no text \"ui.cup\"")]
    [InlineData(RECIPES, "{ \"cup\": {\n \"parts\": [ }", RECIPES + ":2: ")]
    [InlineData(RECIPES, "{ \"cup\": { \"parts\": [{ \"blbo\": [0, 0] }] } }", RECIPES + ":1: \"cup\": there is no block or recipe \"blbo\"")]
    [InlineData(RECIPES, "{ \"cup\": { \"parts\": [{ \"blob\": [0, 0], \"color\": \"teel\" }] } }", RECIPES + ":1: \"cup\", part \"blob\": there is no colour \"teel\"")]
    [InlineData(RECIPES, "{ \"cup\": { \"parts\": [{ \"blob\": [0, 0], \"colour\": \"teal\" }] } }", RECIPES + ":1: \"cup\", part \"blob\": it has no setting \"colour\"")]
    [InlineData(RECIPES, "{ \"cup\": { \"icon\": 48, \"parts\": [{ \"blob\": [0, 0], \"color\": \"teel\" }] } }", RECIPES + ":1: \"cup\", part \"blob\": there is no colour \"teel\"")]
    [InlineData("art/storybook/photos/woods.txt", "", "woods.txt: a view of the town has the same name")]
    [InlineData(STORY, "71 enterMap 1\n  wait 1\n  jump", STORY + ":3: unknown line")]
    [InlineData(STORY, "71 enterMap 1\n  caption Good night.\n  wait 1", STORY + ":2: the next line must be the same text in Chinese")]
    [InlineData(STORY, "71 enterMap 1\n  caption Good night, good night, good night, good night, good night, good night, good night, good night.\n  晚安。", STORY + ":2: the text has 95 characters")]
    [InlineData(STORY, "71 enterMap 1\n  Somebody: Good night.\n  晚安。", STORY + ":2: there is nobody called \"Somebody\"")]
    [InlineData(STORY, "71 enterMap 1\n  tap btn_moon", STORY + ":2: no window has an element called \"btn_moon\"")]
    [InlineData(STORY, "71 enterMap 1\n  camera 5,5\n  JumpTrigger", STORY + ":3: there is no step JumpTrigger")]
    [InlineData(STORY, "71 enterMap 1\n  DelayTrigger tiem=5", STORY + ":2: DelayTrigger has no field tiem")]
    [InlineData(STORY, "71 enterMap 1\n  light", STORY + ":1: a light is left on")]
    [InlineData(STORY, "71 enterMap 1\n  wait 21", STORY + ":1: the player has to watch for 21 seconds")]
    [InlineData(STORY, "71 enterMap 1\n  camera 5,5 &\n  wait 0.5", STORY + ":2: the story would end before this step does")]
    [InlineData(STORY, "71 enterMap 1\n  wait 1\n71 enterMap 2\n  wait 1", STORY + ":3: the id 71 is taken, see " + STORY + ":1")]
    public void Says_what_is_wrong_and_where(string file, string text, string expected)
    {
        // Other tests call this method directly when the fault needs a second file, which they
        // write beforehand.
        Write(file, text);
        var errors = new StringWriter();
        // The error console belongs to the whole process, so it's put back in the finally block
        // even if the assertion fails.
        var console = Console.Error;
        Console.SetError(errors);
        try { Assert.Null(Pack().Run()); }
        finally { Console.SetError(console); }
        // A part is enough, as one fault can cause more than one message.
        Assert.Contains(expected, errors.ToString());
    }

    /// <summary>
    /// The outline is a text drawn from component classes. It must be equal for equal classes, and
    /// differ as soon as a class name, a field's name or type, or the number of fields does.
    /// </summary>
    [Fact]
    public void Windows_are_read_again_when_their_classes_change()
    {
        string before = Outline("Probe", ("title", typeof(Text)));
        Assert.Equal(before, Outline("Probe", ("title", typeof(Text))));
        // Five variants are compared with one another, so two that merely differ from the first
        // but share an outline would fail too.
        Assert.Distinct([before, Outline("Probe2", ("title", typeof(Text))), Outline("Probe", ("name", typeof(Text))),
            Outline("Probe", ("title", typeof(Image))), Outline("Probe", ("title", typeof(Text)), ("icon", typeof(Image)))]);

        // Builds a component class at run time, which lets "Probe" exist in several versions. Each
        // call defines an assembly of its own, so the names don't clash.
        static string Outline(string name, params (string Name, Type Type)[] fields)
        {
            var type = AssemblyBuilder.DefineDynamicAssembly(new(name), AssemblyBuilderAccess.Run).DefineDynamicModule(name)
                .DefineType(name, TypeAttributes.Public, typeof(Component));
            foreach (var field in fields) type.DefineField(field.Name, field.Type, FieldAttributes.Public);
            return WindowStep.Outline([type.CreateType()]);
        }
    }

    /// <summary>
    /// The German file starts with a key that no text has any more ("was"), one whose English has
    /// changed since ("gate") and one that is up to date ("cup"). Packing fills the gaps with
    /// English, and Translate rewrites the file so that a translator sees what is left.
    /// </summary>
    [Fact]
    public void What_nobody_has_translated_stays_English_and_waits_in_the_languages_file()
    {
        const string GERMAN = "content/languages/German.tsv";
        Write("content/garden/text.tsv", "cup\tA cup\t杯子\ngate\tA gate\t门\nmoved\tMoon\t月亮\nprize\tA cup\t奖杯\n");
        Write(GERMAN, "was\tMoon\tMond\ngate\tA door\tEine Tür\ncup\tA cup\tEine Tasse\n");
        var packer = Pack();
        packer.Run();
        // The three are gate, item.name.7 and prize. "moved" isn't among them: it has the English
        // of the vanished "was" and takes over its "Mond". "prize" shares its English with "cup",
        // which is still in use, and gets nothing from it.
        Assert.Equal("Texts that wait for a translation: German 3.", packer.Waiting);
        Assert.Equal(["Eine Tasse", "A gate", "A \"ball\"", "Mond", "A cup"],
            JArray.Parse(File.ReadAllText(Packed("Template/Language_German.json"))).Select(static text => $"{text["str"]}"));

        // The second round starts from the file that the first has written, and must leave it as
        // it is.
        for (int time = 1; time <= 2; time++)
        {
            Assert.Equal(3, packer.Translate("German"));
            // Finished lines come first, then the waiting ones with an empty last column. The
            // outdated translation of "gate" stays above its new line behind a #, as a help, and
            // "was" has gone.
            Assert.Equal(["cup\tA cup\tEine Tasse", "moved\tMoon\tMond", "#gate\tA door\tEine Tür", "gate\tA gate\t",
                    "item.name.7\tA \"ball\"\t", "prize\tA cup\t"],
                File.ReadAllLines(Path.Combine(_root, GERMAN)));
        }
        // All that a translator has to write.
        File.AppendAllText(Path.Combine(_root, GERMAN), "gate\tEin Tor\nitem.name.7\tEin Ball\nprize\tEin Pokal\n");
        // The appended lines hold just a key and a translation, and follow waiting lines with the
        // same keys. Translate joins the two, so nothing waits any longer.
        Assert.Equal(0, packer.Translate("German"));
        // All lines are finished now and sorted by key, which puts "gate" second, with its current
        // English filled in.
        Assert.Equal("gate\tA gate\tEin Tor", File.ReadAllLines(Path.Combine(_root, GERMAN))[1]);
    }

    [Fact]
    public void Nothing_may_go_into_the_tea_for_nothing()
    {
        const string TEA = "content/garden/tables/GuildMineSpirtualTemplate.json";
        // This score of 5 is the unit that the other table is checked against: 12 would leave a
        // remainder of 2.
        Write("content/garden/tables/GuildMineSpirtualOptionalTemplate.json", "{ \"7\": { \"score\": 5 } }");
        Says_what_is_wrong_and_where(TEA, "{ \"7\": { \"score\": 12 } }", TEA + ":1: \"score\" 12 isn't a multiple of 5");
    }

    [Fact]
    public void Nothing_on_a_map_stands_inside_something_else()
    {
        const string MAP = "content/garden/maps/1.txt";
        Write("content/garden/tables/MapBuildingTemplate.json", """{ "5": { "resName": "ball", "sizeX": 2, "sizeY": 2 } }""");
        // Each building covers 2 x 2 cells. Those at 0,0 and 2,0 only touch, but the one at 1,1
        // covers the cells from 1,1 to 2,2, and the first already stands on 1,1. The later line is
        // the one reported.
        Says_what_is_wrong_and_where(MAP, "size 4 4\n0 build 5 0,0\n0 build 5 2,0\n0 build 5 1,1", MAP + ":4: 5 and 5 both stand on 1,1");
    }

    [Fact]
    public void What_comes_back_does_so_somewhere()
    {
        Write("content/garden/tables/MapResourceTemplate.json", """{ "5": { "resName": "ball", "sizeX": 2, "sizeY": 2, "cdTime": 60 } }""");
        // The map calls the resource "ball", its resName, while the message gives the id of its
        // row and names the map without a line.
        Says_what_is_wrong_and_where("content/garden/maps/1.txt", "size 4 4\ntidy 0,0\n0 res ball 0,0\nsketch\n0",
            "map 1: resource 5 never grows back");
    }

    /// <summary>
    /// Loads packed bundles through the engine: the same picture as sprite and as texture, under
    /// both its names and from another bundle, and then what remains after closing a bundle with or
    /// without its assets.
    /// </summary>
    [Fact]
    public async Task Bundles_answer_to_every_kind_and_survive_damage()
    {
        Pack().Run();
        var icons = await Wait(Bundle.Open(Packed("assetbundles/android/assets/itemicon")));
        var things = await Wait(Bundle.Open(Packed("assetbundles/android/assets/ball")));
        var sprite = await Wait(icons!.LoadAsync<Sprite>("item-ball"));
        // Both kinds must lead to the same texture object, not to a second copy of the picture.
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

        // Closing with assets destroys what was loaded from the bundle, even while someone still
        // holds a reference. Further down, closing without them leaves the sprite of the model
        // alive.
        icons.Close(withAssets: true);
        Assert.False(sprite.Exists());

        string file = Packed("assetbundles/android/assets/ball");
        things.Close(withAssets: false);
        Assert.True(shown.Exists());
        // Leaves the first 500 bytes only. AsSpan throws if the bundle is shorter than that, so
        // the file is surely cut. Opening it must give null rather than an exception.
        File.WriteAllBytes(file, File.ReadAllBytes(file).AsSpan(0, 500));
        Assert.Null(await Wait(Bundle.Open(file)));
    }

    /// <summary>
    /// Packs a sound, a state machine and an effect that uses a picture and that machine by name,
    /// and checks that the loaded effect has found both.
    /// </summary>
    [Fact]
    public async Task Holds_sounds_effects_and_state_machines()
    {
        Write("sound/recipes/few.json", """{ "ding": { "parts": [{ "bell": "d5", "length": 0.2 }] } }""");
        Write("content/core/machines/door.xml", """<Machine bools="open"><State name="shut" clip="shut"/></Machine>""");
        Write("content/effects/knock.xml",
            """<Node name="knock"><Particles burst="3" sprites="item-ball"/><Animator machine="door"/></Node>""");
        Pack().Run();
        Assert.Equal("ding", (await Wait((await Open("sound")).LoadAsync<SoundClip>("ding")))!.Name);

        // The effect's own bundle holds neither "item-ball" nor "door", so the two bundles with
        // them are opened before it's made.
        await Open("itemicon");
        await Open("machines");
        var knock = (await Wait((await Open("knock")).LoadAsync<Template>("knock")))!.Make();
        Assert.Equal("item-ball", knock.Get<Particles>()!.Sprites[0].Name);
        // The first state holds as soon as the effect is made, whereas the particles of the burst
        // are counted after a step.
        Assert.True(knock.Get<Animator>()!.IsState("shut"));
        Step();
        Assert.Equal(3, knock.Get<Particles>()!.Count);
        Assert.Equal(typeof(SoundManager), AuthoredFields.TypeOf("SoundManager")); // templates name the game's components too
    }

    /// <summary>
    /// The exclamation mark only quiets the compiler: if the bundle can't be opened, the caller
    /// gets null and fails at its first use.
    /// </summary>
    async Task<Bundle> Open(string name) => (await Wait(Bundle.Open(Packed("assetbundles/android/assets/" + name))))!;

    /// <summary>
    /// Each call makes a new packer for the same two folders, so tests of repeated runs don't
    /// depend on what an earlier object held in its fields.
    /// </summary>
    Packer Pack() => new(_root, Path.Combine(_root, ".packed"));

    /// <summary>
    /// With an empty name this is the output folder itself, which is what Packing takes.
    /// </summary>
    string Packed(string name) => Path.Combine(_root, ".packed", name);

    /// <summary>
    /// Creates missing folders and replaces an existing file, so tests use it for new sources as
    /// well as for edits.
    /// </summary>
    void Write(string name, string text)
    {
        string file = Path.Combine(_root, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>Steps until a task has ended, and returns its result.</summary>
    static async Task<T> Wait<T>(Task<T> task)
    {
        // Loading may need the engine to move on, and nothing else steps it here. The short sleep
        // leaves time to work that runs on other threads.
        while (!task.IsCompleted)
        {
            Step();
            Thread.Sleep(1);
        }
        // The task has ended, so this doesn't wait. It hands over the result, or throws the task's
        // own exception without a wrapper.
        return await task;
    }

    public override void Dispose()
    {
        Directory.Delete(_root, recursive: true);
        base.Dispose();
    }
}
