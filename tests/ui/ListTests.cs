/*
 * Fills LoopList, ListView and GridView with numbered or named rows and checks which cells exist,
 * what they say and where they stand. Read builds a window with one list from a piece of XML, the
 * list's Show fills its cells through a callback, and Rows and Corner read the result back from
 * the node tree. Fingers and wheels are fed in as input, which takes effect as Step or Until lets
 * frames pass. The expected places are worked out from a view of 400 by 350 units and cells 100
 * units high, unless a test sets another size.
 */
namespace Town.Tests;

/// <summary>Lists and grids made from a template, as windows fill them.</summary>
public sealed class ListTests : ClientTest
{
    const string Looks = """<Looks><Color name="ink" value="#102030"/></Looks>""";
    const string Pieces = """<Cells><Panel cell="person" size="fill 100"><Text text="{who}"/></Panel><Panel cell="thing" size="100"><Text text="{who}"/></Panel></Cells>""";

    readonly Node _screen = new("screen") { Layer = Layers.UI };

    public ListTests()
    {
        new Node("camera").Add<Camera>();
        _screen.Add<Canvas>();
        _screen.Add<CanvasScaler>();
    }

    public override void Dispose()
    {
        // The pointer goes to the corner, and one frame takes note of it while the screen still
        // exists. Only then may the base class clear up.
        Input.Feed(TouchPhase.Moved, default);
        Step();
        base.Dispose();
    }

    /// <summary>A window 400 units wide and 350 high that shows one list.</summary>
    T Read<T>(string attributes, string cell = "person") where T : Component
    {
        // Any sprite name gives the same blank picture of 4 by 4, so the tests need no image
        // files.
        var reader = new WindowReader(new(Looks), new(("cells.xml", Pieces)),
            static _ => new Sprite(new Texture(SkiaSharp.SKImage.Create(new(4, 4)))));
        // The id also names the cells, so row 3 is the node people_3 that Corner looks for. The
        // extra attributes may choose another class, as GridView does, and the cell template
        // decides between full width and a square of 100.
        string list = $"""<List id="people" size="fill" cell="{cell}" cell-class="PersonCell" fields="who:who" {attributes}/>""";
        var window = reader.Read($"""<Window><Panel size="400 350">{list}</Panel></Window>""", "probe", "probe.xml").Copy(_screen);
        // Whatever the reader complains about fails here, and not later as a puzzling position.
        Assert.Empty(reader.Problems);
        return window.FindDeep("people")!.Get<T>()!;
    }

    static void Fill(PersonCell cell, int row) => cell.who.Value = $"{row}";

    /// <summary>
    /// Cells are sorted by where they stand, not by their order in the tree: from the top down,
    /// because local y grows upwards, and from left to right within a row. Inactive cells don't
    /// count as shown.
    /// </summary>
    static IEnumerable<Node> Cells(Component list) =>
        list.Node.Find("Content")!.Children.Where(static cell => cell.ActiveSelf).OrderByDescending(static cell => cell.LocalPosition.Y)
            .ThenBy(static cell => cell.LocalPosition.X);

    /// <summary>
    /// Joins the texts that the cells really hold, so a cell that stands in the right place but was
    /// not filled again shows up as a wrong number.
    /// </summary>
    static string Rows(Component list) => string.Join(' ', Cells(list).Select(static cell => cell.Get<PersonCell>()!.who.Value));

    /// <summary>Upper left corner of a cell in the view, y down.</summary>
    static Vector2 Corner(Component list, int index)
    {
        var cell = list.Node.Find("Content")!.Find($"people_{index}")!;
        var view = list.Node;
        // With y pointing up, the upper left corner is the smallest x and the largest y. Both
        // corners are taken in the view's own space, so scrolling counts but the window's place
        // doesn't. The sign of y is turned round at the end.
        var corner = view.ToLocal(cell.ToWorld(new(cell.Rect.Area.Min.X, cell.Rect.Area.Max.Y, 0)))
            - new Vector3(view.Rect.Area.Min.X, view.Rect.Area.Max.Y, 0);
        return new(MathF.Round(corner.X), MathF.Round(-corner.Y));
    }

    /// <summary>A finger pulls from the middle and stays there a moment, so that nothing glides on.</summary>
    void Pull(Vector2 way)
    {
        var middle = new Vector2(960, 540);
        Input.Feed(TouchPhase.Began, middle);
        Step();
        // Ten small moves, one in each frame, make a drag. For a way of 240 units the finger is 24
        // further on after the first frame and 240 after the last.
        for (int i = 1; i <= 10; i++)
        {
            Input.Feed(TouchPhase.Moved, middle + way * i / 10);
            Step();
        }
        Step(60);
        Input.Feed(TouchPhase.Ended, middle + way);
        Step();
    }

    /// <summary>
    /// The same call of Show has two meanings: in a window that stayed open the list keeps its
    /// place, and after the node was switched off and on it starts at row 0.
    /// </summary>
    [Fact]
    public void A_list_keeps_its_place_while_it_is_seen_and_begins_anew_when_its_window_opens_again()
    {
        var list = Read<LoopList>("");
        list.Show<PersonCell>(100, Fill);
        // Rows 0 to 3 reach into the view of 350 units, and one spare cell waits below.
        Assert.Equal("0 1 2 3 4", Rows(list));
        list.Position = new(0, 1);
        Step();
        Assert.EndsWith(" 99", Rows(list));
        // The list stood at its end and has become two rows shorter, so it must move up to the new
        // last row, 97.
        list.Show<PersonCell>(98, Fill);
        Assert.EndsWith(" 97", Rows(list));
        list.Node.SetActive(false);
        list.Node.SetActive(true);
        list.Show<PersonCell>(98, Fill);
        Assert.StartsWith("0 ", Rows(list));
        // Zero rows leave no active cell behind.
        list.Show<PersonCell>(0, Fill);
        Assert.Equal("", Rows(list));
    }

    [Fact]
    public void A_finger_can_touch_a_list_before_it_has_rows()
    {
        // No Show has been called yet, so the pull meets a list without rows. It must neither fail
        // nor shift the place where the first filling begins.
        var list = Read<LoopList>("");
        Pull(new(0, 100));
        list.Show<PersonCell>(100, Fill);
        Assert.Equal("0 1 2 3 4", Rows(list));
    }

    /// <summary>Makes a list of 50 rows, each 100 units high, in a view of 350, and begins to scroll to one of them.</summary>
    (LoopList List, List<string> Ends) Scroll(int row)
    {
        var list = Read<LoopList>("");
        var ends = new List<string>();
        list.Show<PersonCell>(50, Fill);
        Step();
        // The callback adds a word to the list, so that a test can tell how often a scroll has
        // ended and which one it was. The scroll has only begun when this returns, as no frame has
        // passed since.
        list.ScrollTo(row, 2000, () => ends.Add("end"));
        return (list, ends);
    }

    /// <summary>
    /// 50 rows of 100 units in a view of 350 leave 5000 - 350 = 4650 units to scroll, and
    /// Position.Y is the part of them that has gone by. Row 20 begins at 2000. Row 49 begins at
    /// 4900, so the scroll stops at 4650.
    /// </summary>
    [Theory]
    [InlineData(0, 0)] // it is there already
    [InlineData(20, 2000)]
    [InlineData(49, 4650)] // the list ends before
    public void A_scroll_comes_to_its_row_and_says_so(int row, float gone)
    {
        var (list, ends) = Scroll(row);
        Step(180);
        Assert.Equal(gone / 4650, list.Position.Y, 0.001f);
        Assert.Single(ends);
        // Rows count from 0, so 50 is one too many. Such a call is passed over without calling
        // back.
        list.ScrollTo(50, 2000, () => ends.Add("there is no such row"));
        Step(10);
        Assert.Single(ends);
    }

    /// <summary>
    /// Top names the row at the upper edge and how much of it has gone by. Padding is kept above
    /// the target: row 20 begins at 2000, the edge stands at 1980, and that is row 19 with 80 gone.
    /// For row 49 the end decides: 5000 + 20 - 350 = 4670, which is row 46 with 70 gone. A negative
    /// number means that the padding is still in sight.
    /// </summary>
    [Fact]
    public void A_list_keeps_its_padding_before_the_first_row_and_behind_the_last()
    {
        var list = Read<LoopList>("""pad="20" """);
        list.Show<PersonCell>(50, Fill);
        Step();
        Assert.Equal((0, -20), list.Top);
        foreach (var (row, top) in ((int, (int, float))[])[(20, (19, 80)), (49, (46, 70)), (0, (0, -20))])
        {
            list.ScrollTo(row, 9000);
            Step(60);
            Assert.Equal(top, list.Top);
        }
    }

    [Fact]
    public void A_scroll_outlives_a_refill_but_not_a_finger_and_ends_with_its_window()
    {
        var (list, ends) = Scroll(20);
        list.Refill();
        Step(180);
        Assert.Equal(2000f / 4650, list.Position.Y, 0.001f);
        // This scroll is slow on purpose, so that it is still under way when the finger comes. Its
        // callback runs although row 49 was not reached, so whoever waits for it can go on.
        list.ScrollTo(49, 100, () => ends.Add("finger"));
        Step(10);
        Pull(new(0, 50));
        list.ScrollTo(49, 100, () => ends.Add("closed"));
        // Switching the node off ends the second slow scroll at once. No frame passes before the
        // callbacks are compared.
        list.Node.SetActive(false);
        Assert.Equal(["end", "finger", "closed"], ends);
    }

    [Fact]
    public void A_list_that_gets_a_new_first_row_stays_under_the_finger()
    {
        var list = Read<LoopList>("");
        list.Show<PersonCell>(50, Fill);
        Step();
        var at = new Vector2(960, 540);
        Input.Feed(TouchPhase.Began, at);
        Step();
        // The first moves get the drag going. Only then is one move measured as the pace to
        // compare with.
        for (int i = 0; i < 20; i++) Move();
        float step = Move();
        // A new row at the front pushes the others down by one. Row 7 with 30 gone becomes row 8
        // with 30 gone, so the same row stays under the finger, and the drag must go on at the
        // same pace.
        list.Count++;
        list.Refill(list.Top.Row + 1, list.Top.Gone);
        Assert.Equal(step, Move(), 0.1f);

        float Move()
        {
            // Read anew in each call, so the jump of 100 units that the new row causes is not
            // taken for movement.
            float before = Seen();
            Input.Feed(TouchPhase.Moved, at += new Vector2(0, 10));
            Step();
            return Seen() - before;
        }

        float Seen() => list.Top.Row * 100 + list.Top.Gone;
    }

    [Fact]
    public void A_list_view_keeps_cells_only_for_what_is_in_sight()
    {
        var list = Read<ListView>("""class="ListView" gap="10" pad="5" """);
        // Null tells a handler that was not called from one that said no.
        bool? isAtStart = null, isAtEnd = null;
        list.SlideToTopmHandler = near => isAtStart = near;
        list.SlideToBottomHandler = near => isAtEnd = near;
        list.Show<PersonCell>(10, Fill);
        Step();
        // With a padding of 5 and steps of 110, row 3 begins at 335 and is just in sight. Row 4
        // begins at 445 and is the spare one.
        Assert.Equal("0 1 2 3 4", Rows(list));
        Assert.Equal((new Vector2(5, 5), new Vector2(5, 225)), (Corner(list, 0), Corner(list, 2)));
        // 400 less the padding of 5 on both sides.
        Assert.Equal(390, Cells(list).First().Rect.Width);
        Assert.Equal((true, false), (isAtStart, isAtEnd));
        Pull(new(0, 240));
        Assert.Equal("1 2 3 4 5 6", Rows(list));
        Assert.Equal((false, false), (isAtStart, isAtEnd));
        // Without adaptPos the row comes to the top even if empty space follows. With it the list
        // stops at its end: 1100 units of content less 350 leave 750 to scroll, and row 9 at 995
        // then stands at 245.
        list.MoveToItemPos(9, tween: false, adaptPos: false);
        Assert.Equal(new Vector2(5, 5), Corner(list, 9));
        list.MoveToItemPos(9, tween: false);
        Assert.Equal(new Vector2(5, 245), Corner(list, 9)); // not beyond the end
        Assert.Equal((false, true), (isAtStart, isAtEnd));
        list.MoveNextPage(is_next: true, tween: false); // there is none
        Assert.Equal(new Vector2(5, 245), Corner(list, 9));
        // At the end, row 6 (665 to 765) is the first that still shows. A page back is three rows,
        // as many as fit whole, and leads to row 3.
        list.MoveNextPage(is_next: false, tween: true);
        Step(60);
        Assert.Equal(new Vector2(5, 5), Corner(list, 3));
        list.ResetPosition();
        Assert.Equal(new Vector2(5, 5), Corner(list, 0));
    }

    /// <summary>
    /// With cells of 350 and a gap of 10, a page is one item and a step of 360. Each item must come
    /// to rest where the first one stood, at the padding.
    /// </summary>
    [Fact]
    public void Items_as_long_as_the_view_are_turned_page_by_page()
    {
        var list = Read<ListView>("""class="ListView" gap="10" pad="20" """);
        list.cellSize = 350;
        list.Show<PersonCell>(4, Fill);
        float top = Corner(list, 0).Y;
        foreach (var (isNext, page) in ((bool, int)[])[(true, 1), (true, 2), (false, 1), (false, 0)])
        {
            list.MoveNextPage(isNext, tween: false);
            Step();
            Assert.Equal(top, Corner(list, page).Y);
        }
    }

    /// <summary>
    /// Two cells and a gap take 210 units. The 140 left over are shared, so the cells begin at 70
    /// and 180. Twenty rows are longer than the view and begin at the top as usual.
    /// </summary>
    [Fact]
    public void Few_items_can_stand_in_the_middle()
    {
        var list = Read<ListView>("""class="ListView" gap="10" ListView.centerPivot="yes" """);
        list.Show<PersonCell>(2, Fill);
        Assert.Equal((new Vector2(0, 70), new Vector2(0, 180)), (Corner(list, 0), Corner(list, 1)));
        list.Show<PersonCell>(20, Fill);
        Assert.Equal(new Vector2(0, 0), Corner(list, 0));
    }

    [Fact]
    public void Rows_close_the_gap_that_a_removed_one_leaves()
    {
        var list = Read<ListView>("""class="ListView" """);
        List<string> names = ["a", "b", "c", "d", "e", "f", "g", "h"];
        List<int>? gone = null;
        // The list asks this during Show which old rows are gone. It is set back to null right
        // afterwards, so that the next filling removes nothing.
        list.RefreshRemoveIndex = () => gone;
        Show();
        names.RemoveAt(1);
        gone = [1];
        Show();
        gone = null;
        Step(6);
        // The removed row is still there for a moment although names no longer holds it. Later its
        // cell goes, and f moves up only when the gap has closed.
        Assert.Equal("a b c d e", Rows(list));
        Step(12);
        Assert.Equal("a c d e", Rows(list));
        // While the gap is closing, a jump to a row is refused.
        Assert.False(list.MoveToItemPos(5, tween: false));
        Until(() => Rows(list) == "a c d e f", seconds: 2);
        Step(60);
        Assert.Equal("a c d e f", Rows(list));
        // Cells are looked up by number here, so this also proves that they were numbered anew
        // without a hole.
        Assert.Equal([0, 100, 200, 300, 400], Cells(list).Select((_, i) => (int)Corner(list, i).Y));

        void Show() => list.Show<PersonCell>(names.Count, (cell, row) => cell.who.Value = names[row]);
    }

    /// <summary>
    /// The second Show comes while the first gap is still closing, and with only one name left. A
    /// cell filled for an old row number would reach beyond the end of names.
    /// </summary>
    [Fact]
    public void More_rows_can_go_while_a_gap_is_closing()
    {
        var list = Read<ListView>("""class="ListView" """);
        List<string> names = ["a", "b", "c", "d"];
        List<int>? gone = null;
        list.RefreshRemoveIndex = () => gone;
        Show();
        names.RemoveAt(0);
        gone = [0];
        Show();
        gone = null;
        Step(6);
        names.RemoveRange(1, 2);
        Show();
        Until(() => Rows(list) == "b", seconds: 2);

        void Show() => list.Show<PersonCell>(names.Count, (cell, row) => cell.who.Value = names[row]);
    }

    /// <summary>
    /// Three columns and two gaps take 320 of 400 units, so the first begins at 40. Item 5 is in
    /// row 1, column 2: 40 + 2 * 110 = 260 and 120 down. Across, the columns attribute counts the
    /// cells below each other, so row 1, column 3 is 3 * 2 + 1 = 7.
    /// </summary>
    [Fact]
    public void A_grid_fills_rows_and_columns()
    {
        var grid = Read<GridView>("""class="GridView" columns="3" gap="10 20" """, "thing");
        grid.Show<PersonCell>(100, Fill);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9", Rows(grid));
        Assert.Equal((new Vector2(40, 0), new Vector2(260, 120)), (Corner(grid, 0), Corner(grid, 5))); // all columns together in the middle
        Assert.Equal(7, grid.RowColToIndex(2, 1));
        grid.MoveToItemPos(50, tween: false);
        Assert.Equal(new Vector2(260, 0), Corner(grid, 50));
        Assert.Equal("48 49 50 51 52 53 54 55 56 57", Rows(grid));

        var across = Read<GridView>("""class="GridView" columns="2" flow="across" gap="10" """);
        across.Show<PersonCell>(100, Fill);
        Assert.Equal(7, across.RowColToIndex(1, 3));
        across.IndexToRowCol(7, out int row, out int col);
        Assert.Equal((1, 3), (row, col));
        Assert.Equal(new Vector2(0, 180), Corner(across, 1)); // each fills half of the height
    }

    /// <summary>While a grid moves, its cells are filled again in each frame, and taps on prices that change don't count.</summary>
    [Fact]
    public void A_grid_comes_to_rest_wherever_a_finger_lets_go_of_it()
    {
        var grid = Read<GridView>("""class="GridView" columns="2" """, "thing");
        grid.Show<PersonCell>(4, Fill);
        // Four items take only 200 of 350 units, so there is nothing to scroll, and each pull ends
        // in the grid springing back. Twenty lengths are tried, as a remainder might depend on
        // where the finger lets go.
        for (int way = 10; way <= 200; way += 10)
        {
            Pull(new(0, way));
            Step(120);
            var rest = grid.Content.Rect.AnchoredPosition;
            Never(() => grid.Content.Rect.AnchoredPosition != rest, 0.1f);
            Assert.Equal(default, grid.Node.Get<Mask>()!.Soft); // all items are in sight, so no edge fades
        }
    }

    [Fact]
    public void A_grid_can_keep_one_item_in_the_middle()
    {
        var grid = Read<GridView>("""class="GridView" flow="across" GridView.CenterChildMode="yes" """, "thing");
        var heard = new List<string>();
        grid.onDragCenter = (cell, isIn) => heard.Add($"{cell!.Name} {isIn}");
        int chosen = 0;
        grid.onEndDragCenter = index => chosen = index;
        grid.Show<PersonCell>(10, Fill);
        Assert.Equal(new Vector2(150, 125), Corner(grid, 0));
        // Show has already announced the first item, and only the pull is of interest.
        heard.Clear();
        // 170 units are 1.7 cells, so item 2 is the nearest to the middle. Item 1 passes through
        // it on the way, and is announced as coming and going.
        Pull(new(-170, 0));
        Step(60);
        Assert.Equal(new Vector2(150, 125), Corner(grid, 2));
        Assert.Equal(["people_0 False", "people_1 True", "people_1 False", "people_2 True"], heard);
        Assert.Equal(2, chosen);
        // Far more than the nine steps to the last item, which must still stop in the middle and
        // not at the edge.
        for (int i = 0; i < 6; i++) Pull(new(-400, 0));
        Step(60);
        Assert.Equal((new Vector2(150, 125), 9), (Corner(grid, 9), chosen));
        // The last pull left the pointer 400 to the left of the middle. It has to be over the grid
        // again for the wheel.
        Input.Feed(TouchPhase.Moved, new(960, 540));
        // One notch is one item, and a positive number leads back. Half notches add up: the first
        // leaves 6 in place, the second leads on to 7. Nine more would lead to 16, but the last
        // item is 9.
        foreach (var (notches, index) in ((float, int)[])[(1, 8), (2, 6), (-0.5f, 6), (-0.5f, 7), (-9, 9), (-1, 9)])
        {
            Input.FeedWheel(notches);
            Step(2);
            Assert.Equal(index, chosen); // a button that is pressed at once means this item
            Step(60);
            Assert.Equal((new Vector2(150, 125), index), (Corner(grid, index), chosen));
        }
        // The notches come faster than the grid moves. Each must count from the item chosen last,
        // 9, 8, 7, and not from the one still passing through the middle.
        for (int i = 0; i < 3; i++)
        {
            Input.FeedWheel(1);
            Step(2);
        }
        Step(60);
        Assert.Equal((new Vector2(150, 125), 6), (Corner(grid, 6), chosen));
    }

    [Theory]
    [InlineData("")]
    [InlineData("""class="GridView" columns="1" """)]
    public void Lists_stand_still_while_a_story_points_at_a_cell(string kind)
    {
        Start();
        // Both kinds have a ScrollArea. A LoopList is one itself, whereas a GridView is a second
        // component on the same node.
        var list = Read<ScrollArea>(kind);
        if (list is LoopList loop) loop.Show<PersonCell>(50, Fill);
        else list.Get<GridView>()!.Show<PersonCell>(50, Fill);
        Step();
        // False holds the lists still and true sets them free. The same kind of pull is tried in
        // both states, so the first result can't come from a pull that missed the list.
        moduleStory.DispatchEvent(ModuleStory.EVENT_BTNTRIGGER_SLIDE, false);
        Pull(new(0, 200));
        Assert.StartsWith("0 ", Rows(list));
        moduleStory.DispatchEvent(ModuleStory.EVENT_BTNTRIGGER_SLIDE, true);
        Pull(new(0, 300));
        Assert.False(Rows(list).StartsWith("0 ", StringComparison.Ordinal));
    }
}
