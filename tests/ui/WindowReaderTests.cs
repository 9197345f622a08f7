/*
 * Feeds XML to WindowReader and checks the nodes, the fields, the layout and the messages that
 * come out. Read supplies fixed looks and one reusable cell, and returns the template together
 * with the problems found. Tests that need a working window copy the template first, and those
 * about sizes then run the layout before they measure.
 */
namespace Town.Tests;

/// <summary>How windows are made from their templates.</summary>
public sealed class WindowReaderTests : EngineTest
{
    /// <summary>
    /// The pad of 20 in "panel card" enters the sums of the test on places, and the 44 of "text
    /// title" is the font size expected of a bound field.
    /// </summary>
    const string Looks = """<Looks><Color name="ink" value="#102030"/><Color name="white" value="#FFFFFF"/><Look name="panel card" pad="20"/><Look name="button" size="240 80"/><Look name="text title" font="44"/></Looks>""";
    /// <summary>
    /// Words in braces are filled in by whoever uses the cell, through attributes or through fields
    /// that bind them to members of a class.
    /// </summary>
    const string Pieces =
        """<Cells><Panel cell="item" size="120"><Image icon="{icon}" size="80"/><Text show="{count}" text="{count}"/></Panel></Cells>""";

    /// <summary>
    /// Problems are handed back and not asserted, as one test wants them. Any picture name gets a
    /// sprite, so an icon never causes a problem here.
    /// </summary>
    static (Node Window, List<string> Problems) Read(string xml)
    {
        var reader = new WindowReader(new(Looks), new(("cells.xml", Pieces)),
            static _ => new Sprite(new Texture(SkiaSharp.SKImage.Create(new(4, 4)))));
        return (reader.Read(xml, "probe", "probe.xml"), reader.Problems);
    }

    [Fact]
    public void Fields_take_the_nodes_of_their_names()
    {
        // The template shows the ways to fill a field: an attribute with the class name sets
        // "most", a name binds a node, and numbered names fill an array, rewards0 and rewards1
        // becoming two entries.
        var (window, problems) = Read("""
            <Window class="ProbeWindow" ProbeWindow.most="7">
              <Panel name="mask" size="fill"/>
              <Panel look="card" size="400 300">
                <Text name="txt_name" look="title" text="ui.probe.name"/>
                <Use cell="item" name="rewards0" class="ProbeCell" fields="icon:item_icon count:item_num"/>
                <Use cell="item" name="rewards1" class="ProbeCell" fields="icon:item_icon count:item_num"/>
                <Panel name="tab"><Panel name="select"/><Panel name="unselect" off="yes"/></Panel>
              </Panel>
            </Window>
            """);
        Assert.Empty(problems);
        var probe = window.Copy().Get<ProbeWindow>()!;
        Assert.Equal((7, 44f, "ui.probe.name"), (probe.most, probe.txt_name.FontSize, probe.txt_name.Key));
        Assert.Equal(2, probe.rewards.Length);
        // Both cells come from one template, so each must be bound to its own nodes.
        Assert.NotSame(probe.rewards[0].item_num, probe.rewards[1].item_num);
        Assert.False(probe.tab.unselect.ActiveSelf);
        // This field has no element, yet no problem was reported: it may stay empty.
        Assert.Null(probe.btn_help);
    }

    [Fact]
    public void Named_pictures_take_touches_unless_they_are_light()
    {
        var window = Read("""<Window><Image name="sofa" icon="sofa" size="100"/><Image name="rays" icon="rays" light="yes" size="900"/></Window>""").Window;
        // Both pictures have names, so it is light="yes" alone that lets touches through.
        Assert.Equal((true, false), (window.FindDeep("sofa")!.Get<Image>()!.Hits, window.FindDeep("rays")!.Get<Image>()!.Hits));
    }

    [Fact]
    public void A_word_grows_with_its_text_up_to_its_limit()
    {
        var word = Read(
                """<Window><Row size="400 300"><Text id="word" text="" size="hug" largest="150" lines="3"/></Row></Window>""").Window.Copy()
            .FindDeep("word")!;
        // Lays the row out at once, so the width belongs to the text just set and not to the one
        // before.
        float Width(string text)
        {
            word.Get<Text>()!.Value = text;
            Layouts.Now(word.Parent!);
            return word.Rect.Width;
        }
        Assert.InRange(Width("short"), 20, 149);
        float high = word.Rect.Height;
        Assert.InRange(Width("a text that is much longer than that"), 100, 150);
        // Past the limit of 150 the text has to wrap: nearly twice the height means at least two
        // lines.
        Assert.True(word.Rect.Height > 1.9f * high);
        // Goes back to the short text, as a word that has once grown must also shrink again.
        Assert.InRange(Width("short"), 20, 149);
    }

    [Fact]
    public void Words_leave_a_frame_that_has_become_too_narrow()
    {
        const string FRAME = """<Window><Panel size="0"><Panel id="frame" size="hug" pad="36" place="center"><Text id="word" text="" size="hug" largest="900" lines="3"/></Panel></Panel></Window>""";
        var frame = Read(FRAME).Window.Copy().FindDeep("frame")!;
        var word = frame.FindDeep("word")!.Get<Text>()!;
        // This text and the later one have seven characters each, so the frame should come out
        // equally wide for both.
        word.Value = "今天小镇很安静";
        Layouts.Run();
        float width = frame.Rect.Width;
        frame.Rect.Size = new(150, 200);
        // Squeezes the word into what the frame leaves it: 150 less 36 on either side, which is
        // 78.
        word.Node.Rect.Size = word.Measure(150 - 2 * 36);
        Layouts.Clear(); // as if there were nothing to lay out
        // With the waiting layouts cleared, this change alone must cause a new one, and that has
        // to measure from the limit of 900 and not from the narrow frame.
        word.Value = "明天小镇很安静";
        Layouts.Run();
        Assert.Equal(width, frame.Rect.Width, 1);
    }

    [Fact]
    public void Mistakes_are_said_with_file_and_line()
    {
        // Lines count from the Window element as 1. A mistake inside a cell is reported with the
        // line that uses it and, in brackets, the place in the cell's own text.
        var (_, problems) = Read("""
            <Window class="ProbeWindow">
              <Panel name="mask" size="fill"/>
              <Image name="txt_name"/>
              <Text name="txt_nmae"/>
              <Panel name="tab"><Panel name="select"/><Panel name="unselect"/></Panel>
              <Pannel/>
              <Row look="crad" gapp="16"/>
              <Use cell="item" icno="item-bread" class="ProbeCell" fields="icon:item_icon count:item_nmu"/>
              <Text text="a" font="big" color="ink"/><Row place="top-rihgt" gap="16"/>
            </Window>
            """);
        Assert.Equal(
        [
            "probe.xml:1: ProbeWindow.rewards needs a suitable element with name=\"rewards0\"",
            "probe.xml:1: ProbeWindow.txt_name needs a suitable element with name=\"txt_name\"",
            "probe.xml:3: ProbeWindow.txt_name must be of the type Text",
            "probe.xml:4: no field is called \"txt_nmae\" (if code looks up this element by name, write id instead of name)",
            "probe.xml:6: there is no element Pannel",
            "probe.xml:7: Row ignores gapp=\"16\"",
            "probe.xml:7: there is no look \"crad\"",
            "probe.xml:8 (cells.xml:1): ProbeCell.item_num needs a suitable element with name=\"item_num\"",
            "probe.xml:8 (cells.xml:1): no field is called \"item_nmu\" (if code looks up this element by name, write id instead of name)",
            "probe.xml:8: the cell \"item\" ignores icno=\"item-bread\"",
            "probe.xml:9: \"big\" isn't a number",
            "probe.xml:9: there is no place \"rihgt\"; combine left, right, top, bottom, center like this: top-left",
        ], problems.Order());
    }

    /// <summary>
    /// The card's pad of 20 leaves the area from 20, 20 to 380, 280, and positions are those of
    /// centres. For "top-right 12 8" that gives 380 - 12 - 50 = 318 and 280 - 8 - 25 = 247. With
    /// rim="yes" the pad is ignored: 50 and 300 - 25 = 275.
    /// </summary>
    [Theory]
    [InlineData("""size="100 50" place="top-right 12 8" """, 400, 300, 318, 247)]
    [InlineData("""size="100 50" place="center 10 20" """, 400, 300, 210, 170)]
    [InlineData("""size="fill 50" place="bottom" """, 400, 300, 200, 45)]
    [InlineData("""size="50%" place="left" """, 400, 300, 110, 150)]
    [InlineData("""size="100 50" place="top-left" rim="yes" """, 400, 300, 50, 275)]
    public void Places_count_inwards_from_the_edge(string place, float width, float height, float x, float y)
    {
        var (window, _) = Read(
            $"""<Window><Panel look="card" size="{width} {height}" place="bottom-left"><Panel id="it" {place}/></Panel></Window>""");
        var root = new Node("root");
        root.Rect.Size = new(1920, 1080);
        // With the pivot in the corner and the card at the bottom left, world positions count from
        // the card's own corner.
        root.Rect.Pivot = Vector2.Zero;
        var it = window.Copy(root).FindDeep("it")!;
        Assert.Equal(new Vector2(x, y), new Vector2(it.Position.X, it.Position.Y));
    }

    [Fact]
    public void What_is_copied_before_its_first_layout_is_laid_out_all_the_same()
    {
        var (window, _) = Read(
            """<Window><Panel size="400 300"><Panel id="cell" size="200"><Column id="done" place="center"><Text text="Taken"/><Text text="yesterday"/></Column></Panel></Panel></Window>""");
        var cell = window.Copy(new Node("root")).FindDeep("cell")!;
        // The copy is taken before any frame has run, so it inherits no finished layout and has to
        // ask for its own.
        var copy = cell.Copy(cell.Parent);
        Step(2);
        var first = copy.Find("done")!.Children[0].Rect;
        var second = copy.Find("done")!.Children[1].Rect;
        // Without a layout the two texts would lie on the same spot; a column puts the first above
        // the second.
        Assert.True(first.Width > 20 && first.AnchoredPosition.Y - second.AnchoredPosition.Y > 20);
    }
}
