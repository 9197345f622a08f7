/*
 * Builds small windows from XML templates on a bare canvas and checks how texts, buttons, bars,
 * book pages and dragged icons behave. A test usually calls Read, which turns the XML into a live
 * copy under the shared screen node and fails on any template problem. It then starts something on
 * a component and lets frames pass with Step before it looks at the result. The numbers of frames
 * therefore belong to the expectations: a few frames catch an animation under way, many let it
 * end. Some tests measure a TextLayout directly and need no window.
 */
namespace Town.Tests;

/// <summary>Texts that appear letter by letter, bars, switched looks and pages that turn.</summary>
public sealed class WidgetTests : ClientTest
{
    /// <summary>
    /// A style's name is added to the look it varies: a panel with look="row" and the style "own"
    /// gets "panel row own", and so the skin row-gold. The tests on styles compare these skin names
    /// and colour values literally, so change both together.
    /// </summary>
    const string Looks = """
        <Looks><Color name="ink" value="#102030"/><Color name="good" value="#00FF00"/>
        <Look name="panel row" skin="row"/><Look name="panel row own" skin="row-gold"/><Look name="text good" color="good"/>
        <Look name="button go" skin="row" outline="#00FF00"/><Look name="button off" outline="#808080"/></Looks>
        """;

    readonly Node _screen = new("screen") { Layer = Layers.UI };

    /// <summary>
    /// xUnit makes a new instance for every test case, so each begins with its own camera and an
    /// empty screen.
    /// </summary>
    public WidgetTests()
    {
        new Node("camera").Add<Camera>();
        _screen.Add<Canvas>();
        _screen.Add<CanvasScaler>();
    }

    /// <summary>
    /// What the reader returns is a template; the copy under _screen is what the tests work with.
    /// One Step follows, so that the copy has lived through a frame before a test touches it.
    /// </summary>
    Node Read(string xml)
    {
        var pictures = new Dictionary<string, Sprite>();
        // The same name gives the same sprite again, and the sprite bears that name, so a test can
        // tell from Sprite.Name which skin is in use. The picture itself is an empty 4 by 4 image.
        var reader = new WindowReader(new(Looks), new(), name => pictures.TryGetValue(name, out var known)
            ? known
            : pictures[name] = new(new(SkiaSharp.SKImage.Create(new(4, 4)))) { Name = name });
        var window = reader.Read($"<Window>{xml}</Window>", "probe", "probe.xml").Copy(_screen);
        // A misspelt attribute would otherwise pass unnoticed and make a later assertion fail for
        // no visible reason.
        Assert.Empty(reader.Problems);
        Step();
        return window;
    }

    [Fact]
    public void Whoever_writes_at_once_finds_the_cursor_where_words_begin()
    {
        var reader = new WindowReader(new(Looks.Replace("</Looks>", """<Color name="soft" value="#102030"/></Looks>""")),
            new(), static _ => null);
        var field = reader.Read("""<Window><Column size="600 200"><Input id="field" size="fill 100"/></Column></Window>""",
                "probe", "probe.xml")
            .Copy(_screen).FindDeep("field")!;
        field.Get<TextInput>()!.StartWriting();
        Step(2);
        // Both places are compared in world units: the cursor's own origin, and a point 24 units
        // to the right of the field's left edge. The field is empty, so this is where the first
        // letter would go.
        Assert.Equal(field.ToWorld(new(field.Rect.Area.Min.X + 24, 0, 0)).X, field.FindDeep("cursor")!.ToWorld(default).X, 0.01f);
        field.Get<TextInput>()!.StopWriting();
    }

    [Fact]
    public void An_emoji_looks_the_same_in_any_colour_of_skin()
    {
        // The second text adds a skin tone to the thumb, and a variation selector and a keycap
        // mark to the digit. None of these may take up width, or a line with emoji would be
        // measured too wide.
        Assert.Equal(WidthOf("👍1"), WidthOf("👍🏽1\uFE0F\u20E3"), 0.01f);

        static float WidthOf(string text) => new TextLayout(text, new(28)).Width;
    }

    /// <summary>
    /// Equal width serves as the sign that a glyph was found: the rare character must be as wide as
    /// the common 月 at the same size.
    /// </summary>
    [Theory]
    [InlineData("玥"), InlineData("喆"), InlineData("赟")]
    public void A_rare_name_is_no_box(string name) => Assert.Equal(new TextLayout("月", new(28)).Width, new TextLayout(name, new(28)).Width, 0.01f);

    [Fact]
    public void A_line_appears_letter_by_letter_and_the_next_may_begin_when_it_ends()
    {
        var label = Read("""<Text id="talk" size="400 100"/>""").FindDeep("talk")!.Get<Text>()!;
        var writer = label.Node.Add<TypewriterEffectEx>();
        writer.charsPerSecond = 10;
        int ends = 0;
        writer.WordByWord("Hi <color=#FF0000>red</color>!", () => ends++);
        Step();
        // The first letter is there after a single frame, not only after the tenth of a second
        // that a letter takes at this speed.
        Assert.Equal((true, 1), (writer.isActive, label.ShownLetters));
        Step(12);
        // The three letters are "Hi ": the blank counts as one.
        Assert.Equal(3, label.ShownLetters);
        Step(60);
        Assert.Equal((false, 1), (writer.isActive, ends));

        // The pause comes after the blank has been shown, so "a b" stands at two letters until
        // half a second has passed.
        writer.delayOnSpace = 0.5f;
        writer.WordByWord("a b");
        Step(20); // two letters are there, the third waits
        Assert.Equal(2, label.ShownLetters);
        Step(30);
        Assert.False(writer.isActive);
        writer.delayOnSpace = 0;
        // The handler below compares the old value with 1. The end of "first" finds 1 and starts
        // "next"; the end of "next" finds 2, starts nothing and leaves 3. Without this line the
        // count would depend on the lines written before.
        ends = 1;

        writer.onFinished = () =>
        {
            if (ends++ == 1) writer.WordByWord("next");
        };
        writer.WordByWord("first");
        writer.Finish();
        // Finish calls onFinished before it returns, and the line begun in there must survive: the
        // writer is active again and the label already holds the new text.
        Assert.Equal((true, "next"), (writer.isActive, label.Value));
        Step(60);
        // A finished line has no limit on its letters, hence int.MaxValue and not the length of
        // "next".
        Assert.Equal((false, 3, int.MaxValue), (writer.isActive, ends, label.ShownLetters));
    }

    /// <summary>
    /// Each case gives a width and the lines expected at it. The lines are joined without anything
    /// between them, so a blank at the end of a line is part of the text and must be written in the
    /// data.
    /// </summary>
    [Theory]
    [InlineData(460, "外面是脆皮，里面是热气，", "中午就没了。")]
    [InlineData(460, "我想看点平的，还得一直平。", "篱笆、树篱、石墙都行。我就看看。")]
    [InlineData(300, "把掉进井里的", "月亮捞上来晒干叠好")] // no mark: after a particle, or where the lines are even
    [InlineData(160, "上次看是", "星期二的")]
    [InlineData(160, "一共有", "15只母鸡")]
    [InlineData(300, "地図へドラッグすると、", "「設計図」が増える。")]
    [InlineData(240, "火曜日はいつも", "キャッチボール")] // Japanese breaks no foreign words
    [InlineData(300, "渡し船の切符が", "当たりました。")] // and none of its own if there is another place
    [InlineData(160, "우리 모임은 ", "함께 나가요")] // Korean has blanks
    [InlineData(190, "Холм спит ", "и сопит.")] // Russian leaves no single letter at the end of a line
    public void Lines_end_at_a_mark_or_a_blank_where_they_can(int width, params string[] lines)
    {
        var text = Read($"""<Text id="talk" text="{string.Concat(lines)}" font="28" size="{width} 200"/>""").FindDeep("talk")!.Get<Text>()!;
        text.Wraps = true;
        // Balancing lines must not move these breaks, so centred and left-aligned text have to
        // agree.
        foreach (var align in new[] { Align.Center, Align.Left })
        {
            text.Align = align;
            // A line's range leaves out the blank at which it was broken, so the expected lines
            // lose theirs too.
            Assert.Equal(lines.Select(static line => line.TrimEnd()), text.Layout.Lines.Select(line => text.Value[line.Start..line.End]));
        }
    }

    [Fact]
    public void Centred_lines_end_where_a_sentence_does()
    {
        string[] lines = ["Planks for a podium.", "Point two should be", "said from higher up."];
        var text = Read($"""<Text id="talk" text="{string.Join(' ', lines)}" font="28" size="360 200"/>""").FindDeep("talk")!.Get<Text>()!;
        text.Wraps = true;
        // The joining blanks lie outside the ranges of the lines, so the pieces must equal the
        // array exactly.
        Assert.Equal(lines, text.Layout.Lines.Select(line => text.Value[line.Start..line.End]));
    }

    [Fact]
    public void No_word_stands_alone_under_centred_lines()
    {
        var text = Read("""<Text id="talk" text="Crust outside, steam inside, gone by noon." font="28" size="500 200"/>""")
            .FindDeep("talk")!.Get<Text>()!;
        text.Wraps = true;
        // Measured before Align is set, so this relies on a text from a template being centred by
        // default.
        float[] centred = [.. text.Layout.Lines.Select(static line => line.Width)];
        text.Align = Align.Left;
        float[] filled = [.. text.Layout.Lines.Select(static line => line.Width)];
        Assert.Equal((2, 2), (centred.Length, filled.Length));
        // Moving the break only moves words from one line to the other. The sums may differ a
        // little, but no word may be lost or shrunk.
        Assert.Equal(filled.Sum(), centred.Sum(), 10f);
        // Left-aligned, the first line is filled and the second is less than half as long;
        // centred, the second must reach more than 0.7 of the first.
        Assert.True(filled[1] < filled[0] / 2 && centred[1] > centred[0] * 0.7f,
            $"{string.Join(' ', filled)} became {string.Join(' ', centred)}");
    }

    [Fact]
    public void A_word_shrinks_before_it_is_torn()
    {
        var text = Read("""<Text id="name" text="Marmeladentopf" font="28" size="170 80"/>""").FindDeep("name")!.Get<Text>()!;
        text.Wraps = true;
        Assert.Single(text.Layout.Lines);
        // With marks off the size has to stay at 28, so the word no longer fits into 170 and is
        // broken into two lines. The layout must notice the change, as it has already been worked
        // out once above.
        text.HasMarks = false; // as while a player is typing
        Assert.Equal((28, 2), (text.Layout.Size, text.Layout.Lines.Count));
    }

    [Fact]
    public void A_centred_line_uses_all_its_room_before_it_is_cut()
    {
        var line =
            Read("""<Text id="title" text="The plans have outgrown the table, the door and the garden gate!" font="44" size="500 60"/>""")
                .FindDeep("title")!.Get<Text>()!.Layout;
        // The text is far too long for one line of 500. Cutting it may waste at most 50 units,
        // roughly the room of one or two letters at this size.
        Assert.InRange(line.Lines.Single().Width, 450, 500);
    }

    [Fact]
    public void Only_a_tap_on_the_underlined_word_counts()
    {
        var label = Read("""<Text id="terms" text="read the terms first" font="40" size="800 100"/>""").FindDeep("terms")!;
        int taps = 0;
        var link = label.Add<KeywordUnderline>();
        link.keyword = "terms";
        link.onClick = () => taps++;
        // The node "Underline" is looked up right after these frames, so the component must have
        // made it by then.
        Step(2);
        var line = label.Find("Underline")!;
        Tap(line.Position + new Vector3(0, 0.2f, 0));
        Assert.Equal(1, taps);
        Step(30);
        // Two world units to the left lies an earlier word of the same label, so the tap hits the
        // text but not the keyword.
        Tap(line.Position + new Vector3(-2, 0.2f, 0));
        Assert.Equal(1, taps);

        void Tap(Vector3 at)
        {
            // Taps are given in pixels while nodes have world positions, so the camera has to
            // translate.
            var pixel = Camera.All.First().ToScreen(at);
            ClickAt(new(pixel.X, pixel.Y));
        }
    }

    [Fact]
    public void A_button_sinks_also_while_it_grows_or_breathes_and_goes_on_with_that()
    {
        const float SMALL = 0.5f;
        var button = Read("""<Button id="go" press="0.9" size="200 100" place="center"/>""").FindDeep("go")!;
        button.LocalScale = new(SMALL);
        button.Scale(1, 0.1f);
        // The press falls into the growth from 0.5 to 1. If the button took its size at that
        // moment for its size at rest, it would stay too small after the release.
        Press();
        Assert.Equal(Vector3.One, button.LocalScale);

        // An endless animation from 1 to 1 writes the scale again and again without changing it.
        // The sinking must show all the same, and the expected numbers stay simple.
        button.Scale(1, 1).SetLoops(-1, LoopKind.BackAndForth);
        Assert.InRange(Press(), 0.9f, 0.98f);
        Assert.Equal(Vector3.One, button.LocalScale);

        // Returns the scale while the finger is still down; the 30 frames after the release let
        // the button rise again. The button is placed at the center, so the middle of the screen
        // hits it.
        float Press()
        {
            Step(2);
            Input.Feed(TouchPhase.Began, new(Screen.Width / 2f, Screen.Height / 2f));
            Step(4);
            float scale = button.LocalScale.X;
            Input.Feed(TouchPhase.Ended, new(Screen.Width / 2f, Screen.Height / 2f));
            Step(30);
            return scale;
        }
    }

    [Fact]
    public void Looks_change_together_and_an_unknown_style_changes_nothing()
    {
        // The style "other" is empty and means the plain look. The medal has when="self", so it
        // shows for that style and is hidden for others, even unknown ones.
        var window = Read("""
            <Panel id="row" look="row" styles="self: own | other:"><Text id="name" text="Tilda" styles="self: good | other:"/><Image id="medal" icon="medal" when="self" styles="self: at=5,7"/></Panel>
            """);
        var ground = window.FindDeep("row")!.Get<Image>()!;
        var label = window.FindDeep("name")!.Get<Text>()!;
        var medal = window.FindDeep("medal")!;
        var group = window.Add<GroupComponent>();
        medal.SetPositionTo("self");
        Assert.Equal(new(5, 7), medal.Rect.AnchoredPosition);
        // The order matters: "else" follows "self" to prove that an unknown style keeps the gold
        // row and the green text, and "other" comes last to prove that both can go back.
        foreach (var (style, expected) in ((string, string)[])[("self", "row-gold good True"), ("else", "row-gold good False"),
            ("other", "row ink False")])
        {
            group.SetStyle(style);
            Assert.Equal(expected, $"{ground.Sprite!.Name} {(label.Color == Color.Parse("#00FF00") ? "good" : "ink")} {medal.ActiveSelf}");
        }
    }

    [Fact]
    public void A_style_may_colour_a_picture_too()
    {
        var medal = Read("""<Image id="medal" icon="medal" styles="lost: color=#808080 | won: color=#FFFFFF"/>""")
            .FindDeep("medal")!.Get<Image>()!;
        // The colour stands in the style itself as color=, which is what makes it count for a
        // picture; the row further down has a style that merely names a look.
        medal.SetColorTo("lost");
        Assert.Equal(Color.Parse("#808080"), medal.Color);
        medal.SetColorTo("won");
        Assert.Equal(Color.White, medal.Color);
        var row = Read("""<Panel id="row" look="row" styles="self: own | other:"/>""").FindDeep("row")!.Get<Image>()!;
        row.SetColorTo("self"); // the colour of a look is for its text
        Assert.Equal(Color.White, row.Color);
    }

    [Fact]
    public void Words_on_a_button_have_the_outline_of_its_style_unless_they_have_their_own()
    {
        var button = Read("""
            <Button id="go" look="go" styles="on: | off: off"><Text id="word" text="Go"/><Text id="price" text="5" outline="#FF0000"/></Button>
            """);
        // "off" comes first, so that "on", an empty style, has to bring back the green outline of
        // the look "go". The price has its own outline in the template and stays red both times.
        foreach (var (style, expected) in ((string, string)[])[("off", "#808080"), ("on", "#00FF00")])
        {
            button.FindDeep("go")!.Get<Image>()!.SetSpriteTo(style);
            Assert.Equal((Color.Parse(expected), Color.Parse("#FF0000")), (EdgeOf("word"), EdgeOf("price")));
        }

        Color EdgeOf(string id) => button.FindDeep(id)!.Get<Outline>()!.Color;
    }

    [Fact]
    public void A_bar_runs_up_and_hears_nothing_while_it_is_hidden()
    {
        var slider = Read("""<Slider id="bar" size="400 40"/>""").FindDeep("bar")!.Get<Slider>()!;
        var bar = slider.Node.Add<MeshRendererSlider>();
        bar.ChangeProgress(0.5f);
        Step(5);
        // A few frames in, the bar must be on its way, neither still at 0 nor already at 0.5.
        Assert.InRange(slider.Value, 0.01f, 0.49f);
        Step(60);
        Assert.Equal(0.5f, slider.Value);
        // A value below the present one is ignored, so the bar stays at 0.5; going back takes
        // InitProgress.
        bar.ChangeProgress(0.2f);
        Step(60);
        Assert.Equal(0.5f, slider.Value);
        bar.ChangeProgress(0.9f);
        Step(5);
        // InitProgress must also stop the run towards 0.9. The 60 frames after it would show a run
        // that goes on.
        bar.InitProgress();
        Step(60);
        Assert.Equal(0, slider.Value);
        // After the reset 0.2 is a step up again, and without the animation it holds at once. The
        // 0.9 sent to the hidden bar must leave it there.
        bar.ChangeProgress(0.2f, isTween: false);
        slider.Node.SetActive(false);
        bar.ChangeProgress(0.9f, isTween: false);
        Assert.Equal(0.2f, slider.Value);
    }

    [Fact]
    public void A_leaf_turns_once_at_a_time_and_leaves_the_pages_where_they_were()
    {
        // The container finds its parts by these names, so they have to match its fields.
        const string pages = """<Panel name="LeftNext" size="400 600" place="left"/><Panel name="RightNext" size="400 600" place="right"/><Mask name="NextPageClip"/><Mask name="ClippingPlane"/>""";
        const string leaf = """<Panel name="Left" size="400 600"><Panel/></Panel><Panel name="Right" size="400 600"><Panel/></Panel><Panel name="ShadowLeft"/><Panel name="ShadowRight"/>""";
        var book = Read($"""<Panel id="book" class="PageContainer"><Panel name="BookPanel" size="800 600">{pages}{leaf}</Panel></Panel>""")
            .FindDeep("book")!.Get<PageContainer>()!;
        var home = book.RightNext.Position;
        int ends = 0;
        book.OnFlipEnd = () => ends++;
        book.FlipRightPage(); // there are no pages yet
        Assert.False(book.Right.Active);
        book.getPageCountHandler = static () => 4;
        book.FlipRightPage();
        Step(15);
        Assert.True(book.Right.Active);
        // The right leaf is still turning, so this request is dropped and not kept for later: one
        // end is counted, not two.
        book.FlipLeftPage();
        Step(40);
        // A page may be moved to another parent while a leaf turns, so both its parent and its
        // place in the world are compared with those before.
        Assert.Equal((1, false, book.BookPanel), (ends, book.Right.Active, book.RightNext.Parent));
        Assert.Equal(0, Vector3.Distance(home, book.RightNext.Position), 0.001f);
        // One leaf has been turned to the right, so there is one to turn back.
        book.FlipLeftPage();
        Step(60);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void An_icon_follows_the_finger_and_jumps_back_also_when_its_window_closes()
    {
        Start();
        var shelf = Read("""<Panel id="shelf" size="400"><Image id="seed" color="#FFFFFF" size="100" place="center"/></Panel>""")
            .FindDeep("shelf")!;
        var window = shelf.Add<Shelf>();
        var icon = shelf.Find("seed")!.Add<DragDropItem>();
        Screen.Set(1920, 540); // half as many pixels as units
        Step(2);
        Input.Feed(TouchPhase.Began, new(960, 270));
        Step();
        Input.Feed(TouchPhase.Moved, new(1010, 270));
        Step();
        // The finger has moved 50 pixels from 960 to 1010; at two units a pixel the icon has to
        // move 100.
        Assert.Equal((new Vector3(100, 0, 0), false), (icon.Node.LocalPosition, icon.is_end));

        var closed = new LayoutData(LayoutType.CropsPlantView, "", "", is_3d: false);
        closed.SetLayoutInstance(window);
        // The event is posted by hand, with data that point to the icon's window. The finger is
        // still down, so the next move must no longer take the icon along.
        EventManager.Instance.PostEvent(EventConfig.EVENT_UI_HIDE, closed);
        Input.Feed(TouchPhase.Moved, new(1060, 270));
        Step();
        Assert.Equal((Vector3.Zero, true), (icon.Node.LocalPosition, icon.is_end));
        Input.Feed(TouchPhase.Ended, new(1060, 270));
        Step();
    }

    /// <summary>
    /// The least that counts as a window, so that the dragged icon has one to belong to.
    /// </summary>
    sealed class Shelf : LayoutBase;

    /// <summary>
    /// The columns are where the finger pulls the corner, where it may go, and how far the sheet
    /// turns. Folding turns a sheet by twice the angle between the pull and the upright: for 80, 80
    /// that is twice 45, so 90 degrees.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 0, 100, 0)] // lifted straight up: not turned
    [InlineData(80, 80, 80, 80, -90)]
    [InlineData(-30, 50, 0, 50, 0)] // it can't leave the page
    [InlineData(30, -10, 0, 0, -180)]
    public void The_corner_of_a_page_folds_after_the_finger(float x, float y, float atX, float atY, float angle)
    {
        var page = Read("""
            <Panel id="desk" size="400 300"><Panel id="page" class="CurlEf" size="200 300">
              <Node name="parent" size="0"/><Node name="center" size="0"/><Node name="mask" size="0"/><Node name="gradOutter" size="10"/><Node name="front" size="200 300"/>
            </Panel></Panel>
            """).FindDeep("page")!.Get<CurlEf>()!;
        // The test only sets the place; the component corrects it and turns the sheet during the
        // next frame.
        page.front.LocalPosition = new(x, y, 0);
        Step();
        Assert.Equal((atX, atY), (page.front.LocalPosition.X, page.front.LocalPosition.Y));
        // Angles that differ by full turns are equal: 270 against -90 gives 360, whose remainder
        // is 0.
        Assert.Equal(0, MathF.IEEERemainder(page.front.Angles.Z - angle, 360), 0.01f);
        Assert.Equal(new(105, 900), page.gradOutter.Rect.Size);
    }
}
