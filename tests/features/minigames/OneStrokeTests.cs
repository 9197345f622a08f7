/*
 * Draws the strokes of the lamp puzzle by touch and by finger movement, and follows the boards to
 * their chests and prizes. Begin opens the window, Way reads the solution of a board from its
 * layout, and Touch presses those lamps, after which Pieces or the level kept by moduleUser shows
 * the effect. The later tests delay or refuse answers and close the window in between, to see that
 * progress and prizes count once.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The lamp wires: how a stroke grows and shrinks, and that every board can be lit and every chest opened, once.</summary>
public sealed class OneStrokeTests() : MenuTest("wires")
{
    const string BOARDS = "24100";

    OneStrokeGameView Begin()
    {
        OneStrokeGameView.Show(BOARDS);
        var window = Opened<OneStrokeGameView>();
        Step(60);
        return window;
    }

    static void Touch(OneStrokeGameView window, params int[] lamps)
    {
        foreach (int lamp in lamps)
        {
            // Both events go straight to the lamp without a step between them, so a whole way can
            // be touched within one frame.
            var listener = EventListener.Get(window.Node.FindDeep($"Lamp{lamp}")!);
            listener.onPress!(listener.Node, true);
            listener.onPress(listener.Node, false);
        }
    }

    static int[] Way(int board)
    {
        var grid = moduleTpl.GetOneStrokeLayoutTpl(moduleTpl.GetOneStrokeTpl("4100")!.layouts[board])!.grid;
        // The grid holds at each lamp the number of its step, and this turns it round: [2, 1, 3]
        // gives the lamps 1, 0, 2.
        return [.. Enumerable.Range(1, grid.Max()).Select(step => Array.IndexOf(grid, step))];
    }

    /// <summary>
    /// Lines that are fading or hidden stay in the window, so those with an alpha of 0.5 or less
    /// aren't counted.
    /// </summary>
    static int Pieces(OneStrokeGameView window) =>
        window.Node.All<Image>().Count(static image => image.Name.StartsWith("Line", StringComparison.Ordinal) && image.Color.A > 0.5f);

    [Fact]
    public void The_authored_ways_lead_from_neighbour_to_neighbour_through_all_lamps()
    {
        for (int board = 0; board < 5; board++)
        {
            var level = moduleTpl.GetOneStrokeLayoutTpl(moduleTpl.GetOneStrokeTpl("4100")!.layouts[board])!;
            int[] way = Way(board);
            Assert.Equal(level.lines * level.rows, level.grid.Length);
            Assert.DoesNotContain(0, level.grid);
            Assert.Equal(level.steps, way.Length);
            // The index is split by level.rows into line and place: with 3, lamp 5 is at (1, 2). A
            // sum of differences of 1 means side by side, so diagonals and jumps over the edge
            // fail.
            Assert.All(way.Zip(way[1..]), pair => Assert.Equal(1, Math.Abs(pair.First / level.rows - pair.Second / level.rows)
                + Math.Abs(pair.First % level.rows - pair.Second % level.rows)));
        }
    }

    [Fact]
    public void A_stroke_grows_to_neighbours_and_is_cut_where_it_is_touched()
    {
        var window = Begin();
        // Lamp 0 branches off lamp 3.
        foreach (var (lamps, pieces) in (ReadOnlySpan<(int[], int)>)[([8], 0), ([3], 1), ([4, 5], 3), ([2], 4), ([0], 2), ([0], 2),
            ([1, 2, 5], 5), ([3], 1), ([6], 0), ([4], 0)])
        {
            // The stroke is kept from one entry to the next and begins at lamp 6. With four pieces
            // it ends at lamp 2, which isn't beside lamp 0. Lamp 3 is, so the stroke is cut back
            // to its one piece and grows to two. Lamps 8 and 4 aren't beside lamp 6 and add
            // nothing.
            Touch(window, lamps);
            Step(20);
            Assert.True(pieces == Pieces(window), $"{Pieces(window)} after {string.Join(", ", lamps)}");
        }
    }

    /// <param name="moves">How many moves come within a frame. With the most, a frame lasts for two lamps.</param>
    [Theory]
    [InlineData(1), InlineData(12)]
    public void A_finger_draws_on_without_being_lifted(int moves)
    {
        var window = Begin();
        // Six lamps are joined by five pieces, the number expected below.
        var way = Way(0)[..6].Select(lamp => Hand.PlaceOf(window.Node.FindDeep($"Lamp{lamp}")!)!.Value).ToArray();
        Input.Feed(TouchPhase.Began, way[0]);
        Step(2);
        var places = from leg in way.Zip(way[1..])
                     from sixth in Enumerable.Range(1, 6)
                     select Vector2.Lerp(leg.First, leg.Second, sixth / 6f);
        foreach (var (i, place) in places.Index())
        {
            Input.Feed(TouchPhase.Moved, place);
            // With 12 moves a frame covers two legs of six, and the lamp between them must not be
            // skipped. The last six moves are then handled together with the lift of the finger.
            if ((i + 1) % moves == 0) Step();
        }
        Input.Feed(TouchPhase.Ended, way[^1]);
        Step(20);
        Assert.Equal(5, Pieces(window));
        Input.Feed(TouchPhase.Moved, way[0]); // a mouse that only passes draws nothing
        Step(20);
        Assert.Equal(5, Pieces(window));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void All_boards_bring_two_chests_also_when_the_window_was_closed_before_one(bool isClosedUnderTheLast)
    {
        var window = Begin();
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY), gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        for (int board = 0; board < 5; board++)
        {
            // The chest after the second board is refused once. The window is closed and opened
            // again below, and the prize must still arrive.
            if (board == 1) Server.Faults.Next("getOneStrokeReward", Fault.Refuse(ErrorCodes.TOO_EARLY));
            Until(() => window.isShow && window.Node.FindDeep($"Lamp{Way(board)[0]}")!.Active, 10);
            Step(90);
            Touch(window, Way(board));
            int now = board;
            // The level counts solved boards and becomes -1 after the last one.
            Until(() => moduleUser.GetOneStrokeLevel(BOARDS) == (now == 4 ? -1 : now + 1), 10);
            if (board == 4) break;
            if (board == 1)
            {
                Step(120);
                window.Hide();
                Step(60);
                window = Begin();
            }
            Step(board == 1 ? 400 : 120);
        }
        Opened<ClaimRewardsView>();
        Until(() => window.imgContent.Active, 10);
        Step(240);
        if (isClosedUnderTheLast) window.Hide();
        else EventListener.Get(window.btnOK).OnClick(new() { Pressed = window.btnOK });
        Until(() => !window.isShow && Window<ClaimRewardsView>() is not { isShow: true }, 20);
        // Each chest is added once to the sums from the start, so a prize that was lost or paid
        // twice shows up here.
        gold += Account.Need<TplOneStrokeReward>("4111").Brings(QMConfig.PRICE_TYPE_MONEY);
        gems += Account.Need<TplOneStrokeReward>("4112").Brings(QMConfig.PRICE_TYPE_SUPERMONEY);
        Assert.Equal((gold, gems), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)));
        Assert.True(moduleUser.HasFinishOneStroke(BOARDS));
        // With all boards solved the window must stay shut. The requests below try the same past
        // the window and must not bring more gems.
        OneStrokeGameView.Show(BOARDS);
        Never(() => window.isShow, 1);
        Assert.False(Wait(moduleUser.SubmitOneStrokeData(BOARDS)));
        Wait(moduleUser.GetOneStrokeReward(BOARDS, "4112", null));
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    [Fact]
    public void What_was_in_a_chest_is_seen_also_by_those_who_leave_before_it_opens()
    {
        CloseWindows();
        var window = Begin();
        Server.Faults.Next("getOneStrokeReward", Fault.Late(2));
        for (int board = 0; board < 2; board++)
        {
            Until(() => window.Node.FindDeep($"Lamp{Way(board)[0]}")!.Active, 10);
            Step(90);
            Touch(window, Way(board));
            Step(60);
        }
        window.Hide();
        // The answer is still on its way here. The prize window has to open later, although the
        // game window is gone.
        Assert.Null(Window<ClaimRewardsView>());
        Opened<ClaimRewardsView>();
    }

    [Fact]
    public void Nobody_lights_the_same_lamps_for_two_boards()
    {
        CloseWindows();
        var window = Begin();
        Step(60);
        // The late answer leaves the first board unsolved in the reopened window. When it comes,
        // the game moves on to the second board.
        Server.Faults.Next("submitOneStrokeData", Fault.Late(3));
        Touch(window, Way(0));
        window.Hide();
        Step(30);
        window = Begin();
        Step(240); // the answer comes
        Touch(window, Way(0));
        Step(60);
        // A level of 2 would mean that the repeated touches were taken for the second board.
        Assert.Equal(1, moduleUser.GetOneStrokeLevel(BOARDS));
    }

    /// <summary>
    /// The goals cut the bar into equal stretches, with one more for boards after the last goal.
    /// With goals 2 and 5 of 6 boards, 3 solved fill the first third and a third of the second: 1/3
    /// + 1/9 = 4/9. With 5 boards there are two stretches, and 1 solved is half of the first, 0.25.
    /// </summary>
    [Theory]
    [InlineData(new[] { 2, 5 }, 6, 3, 4 / 9f)]
    [InlineData(new[] { 2, 5 }, 6, 0, 0)]
    [InlineData(new[] { 2, 5 }, 6, 6, 1)]
    [InlineData(new[] { 2, 5 }, 5, 5, 1)]
    [InlineData(new[] { 2, 5 }, 5, 1, 0.25f)]
    public void Each_chest_has_a_stretch_of_the_bar(int[] goals, int boards, int solved, float share) =>
        Assert.Equal(share, OneStrokeGameView.Share(goals, boards, solved), 4);
}
