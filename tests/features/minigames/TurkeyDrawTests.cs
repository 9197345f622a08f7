/*
 * Follows a kite from the easel on map 301 through painting and handing in to the prize and to
 * later festivals. The constructor starts the client and brings the player before the easel, and
 * the helpers open the window, touch the canvas and submit. Checks compare the window's work, the
 * turkey draw module and the account. One test sends requests straight to the server to see what
 * it refuses, and a second class looks at a neighbour's kites as a guest.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The painting game, from the blank kite to the one that flies at home.</summary>
public sealed class TurkeyDrawTests : GameTest
{
    const int EASEL = 2448000;
    const string PAINTING = "4801", PRIZE = "2448001";

    public TurkeyDrawTests() : base(sampleWorld: true)
    {
        Start();
        Come();
    }

    /// <summary>
    /// Kept apart from the constructor because a test that restarts the client has to walk here
    /// again.
    /// </summary>
    void Come()
    {
        Enter("kites");
        LoadMap(301);
        Step(10);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Step(30);
    }

    /// <summary>
    /// Searched for at each use, since loading the map again gives new objects. Single also fails
    /// when there is no easel or more than one.
    /// </summary>
    static BuildGameObject Easel =>
        (BuildGameObject)MapManager.Instance.GetGameObjectDict().Values.Single(static data => data.resource_id == EASEL).mBaseGameObject!;

    static string Run => moduleActivity.GetCurMapScheduleId();

    /// <summary>
    /// The window opens before its painting is there, so Painting and Work may be used only after
    /// root.IsThere.
    /// </summary>
    TurkeyDrawView OpenEasel()
    {
        Easel.OnClick();
        var window = Opened<TurkeyDrawView>();
        Until(() => window.root.IsThere, 5);
        return window;
    }

    static PaintingItem Painting(TurkeyDrawView window) => window.root.Node.GetBelow<PaintingItem>()!;

    /// <summary>
    /// The position is in the canvas node's own coordinates, so (0, 100) lies straight above its
    /// origin.
    /// </summary>
    static void Paint(TurkeyDrawView window, float x, float y)
    {
        var painting = Painting(window);
        var touch = new PointerEvent
        {
            Position = GUIManager.Instance.m_ui_camera!.ToScreen(painting.canvas!.Node.ToWorld(new Vector3(x, y, 0))).xy()
        };
        ((IPress)painting).OnPress(touch);
        ((IRelease)painting).OnRelease(touch);
    }

    /// <summary>
    /// Waits for the stored kite of this run and then for both windows to close, so that the next
    /// tap does not meet a window on its way out.
    /// </summary>
    void HandIn(TurkeyDrawView window)
    {
        Tap(window.btnSubmit);
        Tap(Opened<TurkeyDrawConfirmView>().btnYes);
        Until(static () => moduleTurkeyDraw.GetData(PAINTING)?.scheduleId == Run, 5);
        Until(static () => Window<TurkeyDrawView>() is not { isShow: true } && Window<TurkeyDrawConfirmView>() is not { isShow: true }, 5);
    }

    int Prizes => Account.StoredBuildings.FirstOrDefault(static stock => stock.buildingId == PRIZE)?.amount ?? 0;

    [Fact]
    public void What_is_begun_stays_on_the_easel()
    {
        var window = OpenEasel();
        window.GoBack(); // nothing to keep: nobody asks
        Until(() => !window.isShow, 2);
        window = OpenEasel();
        Paint(window, 0, 100);
        string work = window.root.Work;
        // An empty text stands for no work, and two of those would be equal further down without
        // proving anything.
        Assert.NotEqual("", work);
        window.GoBack();
        Tap(Opened<ConfirmView>().btn_ok);
        Until(() => !window.isShow, 2);
        window = OpenEasel();
        Assert.Equal(work, window.root.Work);
        window.GoBack();
        Until(() => !window.isShow, 2);
    }

    [Fact]
    public void A_kite_stays_on_the_easel_when_the_game_ends_in_front_of_it()
    {
        var window = OpenEasel();
        Paint(window, 0, 100);
        string work = window.root.Work;
        // The window is not closed first, so the work must have been stored while it was still
        // open.
        Restart();
        Come();
        Assert.Equal(work, OpenEasel().root.Work);
    }

    [Fact]
    public void A_kite_flies_once_in_a_festival_and_next_time_one_of_two()
    {
        var window = OpenEasel();
        window.tglPickColors[4].On = true;
        Paint(window, 0, 100);
        HandIn(window);
        Assert.Equal((1, false), (Prizes, moduleTurkeyDraw.CanSubmit(PAINTING)));
        string first = moduleTurkeyDraw.GetContent(PAINTING);
        Until(static () => Window<ShowBuildingView>() is { isShow: true }, 5);
        Until(static () => Window<ShowBuildingView>()!.Node.GetBelow<PaintingItem>() is { IsBlank: false }, 2);
        Tap(Window<ShowBuildingView>()!.btn_ok);
        // Once a kite is handed in, the easel leads to the confirm window without its buttons
        // instead of to the painting.
        Easel.OnClick();
        var shown = Opened<TurkeyDrawConfirmView>();
        Assert.False(shown.objBtns.Active);
        shown.Hide();

        // Run is worked out at each call, so the old id has to be noted before the clock moves.
        string last = Run;
        Server.World.Ahead += TimeSpan.FromDays(14);
        Until(static () => moduleMap.curMapId == "1", 30); // the festival is over
        Step(120);
        LoadMap(301);
        Step(30);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Assert.NotEqual(last, Run);
        // A new festival allows another kite, but as a reproduction: the player must choose
        // between the old and the new one.
        Assert.True(moduleTurkeyDraw.CanSubmit(PAINTING) && moduleTurkeyDraw.IsReproduction(PAINTING));
        int pennies = Account.Count("1601");
        window = OpenEasel();
        // Painted at another spot than the first kite, so that the text shows which of the two was
        // kept.
        Paint(window, 0, -100);
        Tap(window.btnSubmit);
        var choice = Opened<TurkeyDrawReproductionView>();
        Tap(choice.btnYes.Node); // nothing happens before one is chosen
        Assert.True(Window<ConfirmView>() is not { isShow: true });
        Tap(choice.roots[0].Node);
        Tap(choice.btnYes.Node);
        Tap(Opened<ConfirmView>().btn_ok);
        // The second kite brings 30 of item 1601 in place of another building. The first root
        // holds the old kite, so the stored content stays as it was.
        Until(() => Account.Count("1601") == pennies + 30, 5);
        Assert.Equal((first, 1, false), (moduleTurkeyDraw.GetContent(PAINTING), Prizes, moduleTurkeyDraw.CanSubmit(PAINTING)));
    }

    [Fact]
    public void The_server_takes_one_kite_of_each_pattern_where_its_easel_stands()
    {
        string run = Run, text = Convert.ToBase64String(new byte[60]);
        var kite = new ReqSubmitTurkeyDrawData(run, PAINTING, text);
        // Each request differs from the valid one in a single field, so that field alone explains
        // the refusal. The 800,000 letters are well-formed Base64, since their number divides by
        // four, and fail by their length.
        Refused(ErrorCodes.TOO_EARLY, kite with { scheduleId = "map301-1" }, kite with { tplId = "4802" });
        Refused(ErrorCodes.NOT_THERE, kite with { tplId = "1" });
        Refused(ErrorCodes.IMPOSSIBLE, kite with { data = "" }, kite with { data = "no text!" }, kite with { data = new('A', 800_000) });
        // None of the refused requests may have left a kite behind. The valid one then passes
        // once, and its repetition is refused.
        Assert.Empty(Ask(new ReqGetTurkeyDrawData()).data!);
        Ask(kite);
        Refused(ErrorCodes.TOO_EARLY, kite);
    }
}

/// <summary>Guests see the kites that their host has painted, or none.</summary>
public sealed class ForeignTurkeyDrawTests : VisitTest
{
    [Fact]
    public void Kites_of_others_are_seen_in_their_town()
    {
        // Asked for by map number because this player is at home and not on the festival map.
        string run = moduleActivity.GetOperationSchedeleDataByMapID(301)!.scheduleId, text = Convert.ToBase64String(new byte[60]);
        Let(Townspeople.FERN, new ReqSubmitTurkeyDrawData(run, "4801", text));
        Visit(Neighbour(Townspeople.FERN).Id);
        Assert.Equal((text, ""), (moduleTurkeyDraw.GetContent("4801"), moduleTurkeyDraw.GetContent("4802")));
        GoHome();
        // The module holds the host's kites during the visit and must let go of them on the way
        // home, where this player has painted none.
        Assert.Equal("", moduleTurkeyDraw.GetContent("4801"));
    }
}
