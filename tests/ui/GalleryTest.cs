using Town.Server;

namespace Town.Tests;

/// <summary>Presses every button that the gallery shows, as a finger does. To add a window, write a line for it into <c>gallery.tour</c>,
/// or into another tour of that kind.</summary>
public abstract class GalleryTest : PlatformGame
{
    const string SENT = "<color=green>send</color> ";

    /// <summary>Frames in which a button has to show some reaction.</summary>
    const int PATIENCE = 60;

    /// <summary>Frames between two looks at the screen: a button that only nods is back in its place soon.</summary>
    const int A_NOD = 5;

    /// <summary>Buttons of at least this area, in square units, need not react at every spot.</summary>
    const int A_PAGE = 500_000;

    /// <summary>Requests that the game sends by itself, for example when a neighbour gossips or the map of an event draws nearer. They may
    /// come during any press, and don't count as its effect.</summary>
    protected static readonly string[] ByTheWay = ["minionGossip", "getActivityMapIndustryList", "getRewardTurntableData"];

    /// <summary>What is on the screen: the path of each node, and how it looks.</summary>
    sealed class View : Dictionary<Node, (string Path, string Look)>;

    readonly HashSet<string> _tried = [], _examined = [];
    readonly List<string> _silent = [], _sent = [];
    readonly Tour _hand;
    int _pages, _map = 1;

    readonly string _tour;

    /// <param name="tour">The tour that shows the windows.</param>
    /// <param name="account">An account that has something to show in all of them.</param>
    protected GalleryTest(string tour = "gallery", string account = "gallery")
    {
        _tour = tour;
        Log.Written += NoteRequests;
        Browser.Opener = _ => _pages++;
        Play(account);
        _hand = new Node("hand").Add<Tour>();
        Scene.KeepAcrossLoads(_hand.Node);
    }

    static GUIManager Windows => GUIManager.Instance;

    /// <summary>Whether the client is connected, and its player signed in.</summary>
    protected bool IsServed => moduleNet.isConnected && Server.Connections is [.., { Account: not null }];

    public override void Dispose()
    {
        Log.Written -= NoteRequests;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    void NoteRequests(string text, string stack, LogKind kind)
    {
        if (text.StartsWith(SENT, StringComparison.Ordinal) && !text.Contains("\"ping", StringComparison.Ordinal)
                && !ByTheWay.Any(op => text.Contains($"\"{op}\"", StringComparison.Ordinal)))
            _sent.Add(text[SENT.Length..]);
    }

    /// <summary>Called before a button is pressed.</summary>
    protected virtual void IsAboutToPress(Node button) { }

    /// <summary>Called after a button was pressed, with the requests that the client has sent since.</summary>
    protected virtual void HasAsked(IReadOnlyList<JArray> messages) { }

    /// <summary>Presses all buttons, and returns those that do nothing, and parts of buttons that don't react.</summary>
    protected List<string> PressEverything()
    {
        ForEach(PressAll);
        return _silent;
    }

    /// <summary>Goes through the tour in its order.</summary>
    /// <param name="visit">Called for each window, with its name and the step that shows it.</param>
    protected void ForEach(Action<string, string[]> visit)
    {
        string[][] steps = [.. File.ReadAllLines(Path.Combine(TestContent.Packed, "..", "tests", "tours", $"{_tour}.tour"))
            .Select(static line => line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(static words => words is not ([] or ["account" or "wait", ..]))];
        for (int i = 0; i < steps.Length; i++)
        {
            if (steps[i] is ["map", var id])
            {
                HearOut();
                _map = id.ToInt();
            }
            if (steps[i] is not ["look", var name, .. var step])
            {
                Do(steps[i]);
                continue;
            }
            visit(name, step);
            if (steps.ElementAtOrDefault(i + 1) is not (null or ["look" or "map", ..])) Show(step); // the next step needs it
        }
    }

    /// <summary>Taps through a story that is being told, as the map can't be left before its end.</summary>
    void HearOut()
    {
        for (int i = 0; i < 40 && StoryDataManager.Instance.IsCurrentStoryPlaying(); i++)
        {
            var tap = _hand.StartRoutine(FingerFollower.Act());
            Until(() => tap.IsOver, 20);
        }
    }

    void PressAll(string name, string[] step)
    {
        Show(step);
        var restless = Restless();
        string open = OpenWindows();
        Examine(name);
        while (Buttons().FirstOrDefault(node => !_tried.Contains(node.Path) && PlaceOf(node) is not null) is { } button)
        {
            string who = $"{name}: {button.Path}";
            _tried.Add(button.Path);
            if (!Answers(button, restless) && !AnswersAtRest(button, restless) && !AnswersAfterOthers(button, restless)) _silent.Add(who);
            _silent.AddRange(Errors.Select(error => $"{who}, but {error}"));
            Errors.Clear();
            if (OpenWindows() == open && !Windows.IsBusy) continue;
            if (!Show(step, mayBeGone: true)) return;
            restless = Restless();
            Examine(name);
        }
    }

    /// <summary>Finds parts of buttons that don't react. This comes before any press, as bubbles could hang over the buttons
    /// afterwards.</summary>
    void Examine(string name)
    {
        foreach (var button in Buttons().Where(static button => button.Rect.Width * button.Rect.Height < A_PAGE))
            if (_examined.Add(button.Path))
                _silent.AddRange(DeadPieces(button).Select(piece =>
                    $"{name}: {button.Path}, where one sees \"{piece.Name}\" and touches {PointerEvents.Hit(Hand.PlaceOf(piece)!.Value)?.Path}"));
    }

    // ---- back to the window, wherever the last button has led

    /// <param name="mayBeGone">Whether the thing on the map that opens it may be gone, because of the last button.</param>
    protected bool Show(string[] step, bool mayBeGone = false)
    {
        Loop.IsQuitting = false;
        if (moduleNet.isConnected)
        {
            // A journey that has begun has to end first.
            Until(static () => !Windows.IsBusy && !RandomGame.IsOpen(LayoutType.SwitchSceneView), 90);
            CloseAll();
        }
        Until(static () => RandomGame.IsOnMap, 90); // some buttons restart the game
        if (moduleOtherUser.Viewing)
        {
            moduleOtherUser.BackToSelfMap(isGarden: false);
            Until(static () => !moduleOtherUser.Viewing && RandomGame.IsOnMap, 90);
        }
        while (PlatformManager.Outside.Ask("back", []) is true) Step(20);
        if (moduleMap.curMapId != $"{_map}") Do(["map", $"{_map}"]);
        if (MapCameraController.instance.InputStatus != MapInputStatus.Normal)
        {
            Input.FeedEscape();
            Step(30);
        }
        CloseAll();
        Windows.ShowMainMenu();
        if (mayBeGone && step is ["touch" or "object", var kind]
                && MapManager.Instance.GetGameObjectDict().Values.All(data => data.resource_id != kind.ToInt()))
            return false;
        Do(step);
        Step((int)MathF.Round(0.5f / FrameTime));
        Until(static () => !Windows.IsBusy, 10);
        // Some buttons appear only after the prizes above them.
        for (int i = 0; i < 300 && Buttons().Any(static button => button.LocalScale == Vector3.Zero); i++) Step();
        return true;
    }

    /// <summary>Closes all windows, also those that open when another one closes.</summary>
    protected void CloseAll()
    {
        for (int i = 0; i < 3; i++)
        {
            // Otherwise the story would wait for a remark that is gone.
            if (StoryDataManager.Instance.IsCurrentStoryPlaying()) StoryDataManager.Instance.ForceEndCurrentStory().Forget();
            Windows.HideLayouts([LayoutType.MainMenuView]);
            Step(2);
            Until(static () => !Windows.IsBusy, 10);
        }
    }

    /// <summary>Makes sure that the next windows are built again, and keep nothing from those that were open before.</summary>
    protected void ForgetAll()
    {
        const int SPARE = 21; // seconds after which closed windows are no longer kept
        CloseAll();
        Time.Now += TimeSpan.FromSeconds(SPARE);
        ObjectPoolManager.Instance.RecycleNoUsedObjects();
    }

    void Do(string[] words)
    {
        var doing = _hand.StartRoutine(_hand.Play(words));
        Until(() => doing.IsOver, 70, string.Join(' ', words));
        Assert.False(Tour.HasFailed, string.Join(' ', words));
    }

    protected static string OpenWindows() =>
        string.Join(' ', Enum.GetValues<LayoutType>().Where(static type => Windows.GetLayoutData(type)?.LayoutIntance is not null));

    // ---- what can be pressed, and where

    protected static IEnumerable<Node> Buttons() => Scene.AllRoots.SelectMany(static root => root.Tree()).Where(IsButton);

    /// <summary>Backgrounds of lists and windows may listen, too, and so do underlined words in a text, but these are no buttons.</summary>
    static bool IsButton(Node node) =>
        node.Active && node.HasRect && node.GetAbove<LayoutBase>() is not null && node.Parent?.Get<CellView>() is null
        && node.Get<KeywordUnderline>() is null && node.Name != "bg"
        && node.Components.Any(static part => part.IsRunning && part is Button or Toggle or EventListener { onClick: not null });

    /// <summary>Where a finger can reach a button: in its middle, on one of its parts, or, for a veil behind a window, at the edge of the
    /// screen.</summary>
    protected static Vector2? PlaceOf(Node button) =>
        Pieces(button).Prepend(button).Select(Hand.PlaceOf).Append(new(8, Screen.Height / 2))
            .Append(new(Screen.Width - 8, Screen.Height / 2))
            .FirstOrDefault(at => at is { } place && PointerEvents.Handler<IClick>(PointerEvents.Hit(place)) == button);

    /// <summary>The texts and pictures that belong to a button.</summary>
    static IEnumerable<Node> Pieces(Node button) =>
        button.Tree()
            .Where(piece => piece != button && piece.Active && piece.Get<Graphic>() is { IsRunning: true } && OwnerOf(piece) == button);

    static Node? OwnerOf(Node? piece)
    {
        while (piece is not null && !IsButton(piece)) piece = piece.Parent;
        return piece;
    }

    /// <summary>Parts that look as if they belong to the button, but don't react to a tap.</summary>
    static IEnumerable<Node> DeadPieces(Node button) =>
        Pieces(button).Prepend(button).Where(piece => Hand.PlaceOf(piece) is { } at && at.X > 0 && at.Y > 0 && at.X < Screen.Width
            && at.Y < Screen.Height && !IsCut(piece, at) && !button.Name.Contains("mask", StringComparison.OrdinalIgnoreCase)
            && PointerEvents.Hit(at) is var hit && hit?.GetAbove<LayoutBase>() == button.GetAbove<LayoutBase>()
            && PointerEvents.Handler<IClick>(hit) is null);

    /// <summary>Whether this place is outside the visible part of a list.</summary>
    static bool IsCut(Node piece, Vector2 at)
    {
        for (var node = piece; node is not null; node = node.Parent)
            if (node.Get<Mask>() is { IsRunning: true, Area: var seen }
                && Camera.All.Last(camera => (camera.Mask & (1 << node.Layer)) != 0) is var camera)
            {
                var (low, high) = (camera.ToScreen(node.ToWorld(new(seen.Left, -seen.Bottom, 0))),
                    camera.ToScreen(node.ToWorld(new(seen.Right, -seen.Top, 0))));
                if (at.X < low.X || at.Y < low.Y || at.X > high.X || at.Y > high.Y) return true;
            }
        return false;
    }

    /// <summary>Presses a button if a finger can reach it, and returns the requests that the client sends within a second.</summary>
    protected IReadOnlyList<JArray>? Ask(Node button, int patience = PATIENCE)
    {
        if (!button.Exists() || !button.Active || PlaceOf(button) is not { } at) return null;
        _sent.Clear();
        Touch(at);
        Step(patience);
        return [.. _sent.Select(Json.ParseList)];
    }

    /// <summary>Taps with a finger.</summary>
    /// <param name="watch">Lets this many frames pass.</param>
    protected void Touch(Vector2 at, Action<int>? watch = null)
    {
        watch ??= Step;
        Until(() => !QuickTaps.IsNewPrice(at));
        Input.Feed(TouchPhase.Began, at);
        watch(3);
        Input.Feed(TouchPhase.Ended, at);
        watch(12); // until the button has popped up again
    }

    // ---- what counts as a reaction: something opens, closes, moves or is said, or a request is sent

    bool Answers(Node button, HashSet<string> restless)
    {
        IsAboutToPress(button);
        if (!button.Exists() || !button.Active) return true; // it has gone meanwhile
        if (PlaceOf(button) is not { } at) return false;
        Input.Feed(TouchPhase.Moved, at);
        Step(2);
        ForgetWords(); // a message that is still there wouldn't be shown again
        _sent.Clear();
        var before = Seen(button);
        int pages = _pages;
        string open = OpenWindows();
        bool hasAnswered = false;
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        int gems = Gems;
        var words = Words(button);
        Touch(at, Watch);
        for (int i = 0; i < PATIENCE && !hasAnswered; i += A_NOD)
        {
            Watch(A_NOD);
            hasAnswered |= Changes(before, Seen(button)).Any(path => !restless.Contains(path));
        }
        if (IsServed)
            foreach (int paid in (int[])[gold - Account.Finance(QMConfig.PRICE_TYPE_MONEY), gems - Gems])
                if (paid > 0 && !words.Contains($"{paid}") && !words.Contains($"{paid + 1}")) // some prices fall by the minute
                    _silent.Add($"{button.Path} takes {paid}, but its window says {string.Join(' ', words)}");
        HasAsked([.. _sent.Select(Json.ParseList)]);
        return hasAnswered;

        void Watch(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                Step();
                hasAnswered |= Windows.IsBusy || _sent.Count > 0 || _pages > pages || Loop.IsQuitting || OpenWindows() != open;
            }
        }
    }

    /// <summary>All texts with numbers in the window of a button. The price should be among them.</summary>
    static string[] Words(Node button) =>
        [.. button.GetAbove<LayoutBase>()!.Node.All<Text>().Select(static text => text.Value)
            .Where(static value => value.Any(char.IsDigit)).Distinct()];

    /// <summary>Tries again a little later, as a page may have been turning, or a list moving.</summary>
    bool AnswersAtRest(Node button, HashSet<string> restless)
    {
        Step(2 * PATIENCE);
        return !button.Exists() || !button.Active || Answers(button, restless);
    }

    /// <summary>Tries again after other buttons beside it: what is chosen already, and the arrow at the last page, react only then, or
    /// disappear.</summary>
    bool AnswersAfterOthers(Node button, HashSet<string> restless)
    {
        string open = OpenWindows();
        var others = (button.Parent?.Parent ?? button.Parent)!.Tree()
            .Where(node => IsButton(node) && node != button && !node.IsBelow(button) && !button.IsBelow(node) && PlaceOf(node) is not null)
            .OrderBy(node => node.Parent != button.Parent).Take(6).ToArray();
        foreach (var other in others)
        {
            if (!other.Exists() || !Answers(other, restless)) continue;
            if (OpenWindows() != open) return other.Name == button.Name; // the pages of some windows are windows, too
            if (!button.Exists() || !button.Active || Answers(button, restless)) return true;
        }
        return false;
    }

    /// <summary>Finds out what moves by itself, as that is no reaction to a press.</summary>
    HashSet<string> Restless()
    {
        ForgetWords();
        var all = new HashSet<string>();
        var before = Seen();
        for (int i = 0; i < 4; i++)
        {
            Step(16);
            all.UnionWith(Changes(before, Seen()));
        }
        // Messages may come at any time, but may also be the reaction to a press.
        all.RemoveWhere(static path => path.Contains(nameof(hud_tips_info), StringComparison.Ordinal));
        return all;
    }

    static void ForgetWords()
    {
        Windows.HUDController!.HideUITips();
        Windows.HUDController.HideUITipsStay();
    }

    static IEnumerable<string> Changes(View before, View after) =>
        before.Where(one => !after.TryGetValue(one.Key, out var now) || now.Look != one.Value.Look)
            .Concat(after.Where(one => !before.ContainsKey(one.Key))).Select(static one => one.Value.Path);

    /// <param name="pressed">The pressed button is left out, as it sinks in and pops up again even if it does nothing.</param>
    static View Seen(Node? pressed = null)
    {
        var seen = new View();
        var window = pressed?.GetAbove<LayoutBase>()?.Node;
        foreach (var node in Scene.AllRoots.SelectMany(static root => root.Tree()))
            if (node.Active && node.HasRect && node.Get<Graphic>() is { IsRunning: true } graphic)
            {
                // Something beside the button that only grows for a moment is a reaction, too, so its corner is compared, not its centre.
                var place = window is not null && node.IsBelow(window) && node != pressed && !node.IsBelow(pressed!)
                    ? node.ToWorld(new(node.Rect.Area.Max, 0))
                    : node.Position;
                seen[node] = (node.Path, $"{Vector3.Round(place * 50)} {(graphic as Text)?.Value} {(graphic as Image)?.Sprite?.Name} {(graphic as Image)?.FillAmount:F2} {graphic.Color}");
            }
        if (Camera.Main is { } eye) seen[eye.Node] = ("camera", $"{Vector3.Round(eye.Node.Position * 50)}");
        return seen;
    }
}
