using System.Collections;
using System.Globalization;
using System.Reflection;
using SkiaSharp;

namespace Town;

/// <summary>
/// A scripted player: it reads a list of steps, taps and drags like a hand, and saves pictures that a person can judge.
/// The first step that finds nothing to do within a minute ends the game as failed.
/// </summary>
[OnlyPatched]
public sealed class Tour : Component
{
    const float PATIENCE = 60;

    string _file = "";
    string[] _steps = [];
    string? _pictures;

    /// <summary>What keeps the present step from being done.</summary>
    string _hindrance = "";

    Routine? _following;

    /// <summary>Somebody writes the steps while the game runs, and may try again.</summary>
    bool _isLive;

    public static bool HasFailed { get; private set; }

    protected override void OnCreated() => HasFailed = false;

    /// <param name="file">One step a line, "#" begins a remark. <see cref="Play"/> knows the words.</param>
    public static void Start(string file, string? pictures)
    {
        var node = new Node("Tour");
        Scene.KeepAcrossLoads(node);
        var tour = node.Add<Tour>();
        (tour._file, tour._steps, tour._pictures) = (file, File.ReadAllLines(file), pictures);
        if (tour._steps.Any(static step => step.StartsWith("map ", StringComparison.Ordinal))) Shortcut.ThroughTheTitle();
        if (tour._steps.Any(static step => step.StartsWith("gm ", StringComparison.Ordinal) || step == "tools")) Shortcut.ToTheTools();
        tour.StartRoutine(tour.Run());
    }

    IEnumerator Run()
    {
        for (int i = 0; i < _steps.Length && !HasFailed; i++)
        {
            string step = _steps[i].Split('#')[0].Trim();
            if (step == "") continue;
            Console.WriteLine($"tour: {step}"); // whatever the log leaves out
            if (step == "more") yield return WaitForMore(i + 1);
            else yield return Play(step.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (HasFailed)
            {
                Log.Warning($"The tour ended in line {i + 1}: {step} ({_hindrance})");
                yield return Picture("failed");
            }
            if (_isLive) HasFailed = false;
        }
        Loop.Quit();
    }

    /// <summary>The file may grow while the game runs: whoever looks at the pictures decides what to do next.</summary>
    IEnumerator WaitForMore(int done)
    {
        _isLive = true;
        while (_steps.Length <= done)
        {
            yield return Wait.Seconds(0.2f);
            _steps = File.ReadAllLines(_file);
        }
    }

    /// <summary>One step, word by word.</summary>
    public IEnumerator Play(string[] words) => words switch
    {
        ["account", _] => Pause(0), // ./play has begun with it
        ["wait", var node] => Until(() => Scene.Find(node) is not null || IsHindered("there is no such node")),
        ["gone", var node] => Until(() => Scene.Find(node) is null || IsHindered("it is still there")),
        ["tap", var node] => Tap(node),
        ["drag", var node, var right, var up] => Drag(node, Way(right, up), isHeld: false),
        ["press", var x, var y] => Hand.Press(OnScreen(x, y), OnScreen(x, y)),
        ["stroke", var node, var kind] => Stroke(node, kind.ToInt()),
        ["hold", var node, var right, var up] => Drag(node, Way(right, up), isHeld: true),
        ["hold", var x, var y, var right, var up] => Hand.Hold(OnScreen(x, y), Way(right, up)),
        ["touch", var building] => Do(() => Touch(building.ToInt())),
        ["object", var kind, .. var which] => TapObject(kind.ToInt(), PlaceIn(which), isHeld: false),
        ["grip", var kind, .. var which] => TapObject(kind.ToInt(), PlaceIn(which), isHeld: true),
        ["map", var id] => Shortcut.ToMap(id.ToInt()),
        ["go", var id] => Shortcut.ToObject(id.ToInt()),
        ["build", var kind] => Do(() => MapCameraController.instance.PreCreatBuilding(kind.ToInt(), new(Screen.Width / 2f, Screen.Height / 2f, 0))),
        ["buy", .. var building] => Buy(string.Join(' ', building)),
        ["fit"] => Do(static () => MapCameraController.instance.MoveToFreePlace()),
        ["wheel", var notches] => Do(() => Input.FeedWheel(Number(notches))),
        ["notch", var pixels] => Do(() => Screen.Set(Screen.Width, Screen.Height, (Number(pixels), 0, Screen.Width - Number(pixels), Screen.Height))),
        ["screen", var width, var height] => Do(() => Screen.Set(width.ToInt(), height.ToInt())),
        ["tell", var story] => StoryTeller.Tell(story, Picture),
        ["task", var task] => new Newcomer(Picture).Do(task.ToInt()),
        ["follow", var node] => Until(() => Scene.Find(node) is not null || Follow()),
        ["calm"] => Calm(),
        ["gm", .. var order] => Do(() => csGMLayout.Run(string.Join(' ', order))),
        ["tools"] => Do(Input.FeedTools),
        ["sleep"] => Shortcut.Sleep().AsEnum(),
        ["cut"] => Shortcut.CutTheLine().AsEnum(),
        ["back"] => Do(Input.FeedEscape),
        ["type", .. var text] => Do(() => Typing.Feed(string.Join(' ', text))),
        ["pause", var seconds] => Pause(Number(seconds)),
        ["picture", var name] => Picture(name),
        ["look", var name, .. var step] => Look(name, step),
        ["show", var name] => Show(name).AsEnum(),
        ["open", var window, .. var given] => Do(() => Open(window, given)),
        ["strip", var name, var count, var every, .. var meanwhile] => Strip(name, (int)Number(count), Number(every), meanwhile),
        ["sample", var sample] => Samples.Show(sample) ? Pause(0) : Fail("there is no such sample"),
        _ => Fail("no step reads like this"),
    };

    /// <summary>Waits until the node is there and nothing lies over it.</summary>
    IEnumerator Tap(string path)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point, mustBeFree: true);
        if (HasFailed) yield break;
        yield return Hand.Press(at, at);
    }

    static Index PlaceIn(string[] which) => which switch
    {
        ["last"] => ^1, // what the player has put there himself
        [var number] => number.ToInt(),
        _ => 0
    };

    /// <summary>Brings an object of the map into view and taps it. Of several it is the one with that place in the order of their ids.</summary>
    IEnumerator TapObject(int kind, Index which, bool isHeld)
    {
        BaseGameObject? thing = null;
        yield return Until(() => (thing = MapManager.Instance.GetObjectDataListByResourceID(kind, true, false, out _).OrderBy(static data => data.id).ElementAtOrDefault(which)?.mBaseGameObject).Exists()
            || IsHindered("the map has none"));
        if (HasFailed) yield break;
        yield return Hand.Reach(thing!);
        Vector2 middle = Hand.PlaceOf(thing!), up = new(0, 12 * Screen.Height / 1080f);
        var seen = Enumerable.Range(0, 9).Select(step => middle + (step % 2 == 0 ? step : -step) * up).Where(place => MapManager.Instance.GetObjectByScreenPos(new(place, 0)) == thing!.GetSelectableObj()).ToArray();
        if (seen is []) Console.WriteLine("tour: something stands before it, \"touch\" reaches it all the same");
        var at = seen is [var free, ..] ? free : middle;
        yield return isHeld ? Hand.Hold(at, Vector2.Zero) : Hand.Press(at, at);
    }

    /// <summary>Takes a building out of the shop, by the name or number on its card, and puts it where there is room.</summary>
    IEnumerator Buy(string building)
    {
        int id = ZOZire.moduleTpl.mapBuildings.FirstOrDefault(row => building == row.id || building == UtilsFunc.I18n(row.nameId))?.id.ToInt() ?? 0;
        MarketView.Show(id);
        yield return Wait.Seconds(1);
        MarketDragDropItem? card = null;
        yield return Until(() => (card = MarketView.Current?.Node.All<MarketDragDropItem>().Find(card => card.building_id == id)) is not null || IsHindered(id == 0 ? "no building has that name" : "the shop doesn't show it"));
        if (HasFailed) yield break;
        yield return Hand.Hold(Hand.PlaceOf(card!.Node)!.Value, new Vector2(700, 0) * (Screen.Height / 1080f));
        yield return Until(() => MapCameraController.instance.InputStatus == MapInputStatus.Creating || IsHindered("the shop doesn't hand it out"));
        if (HasFailed) yield break;
        var held = MapCameraController.instance.CurEditingObj;
        MapCameraController.instance.MoveToFreePlace();
        yield return Tap("btn_ok");
        yield return Until(() => MapCameraController.instance.CurEditingObj != held || IsHindered("it isn't paid for"));
        yield return Wait.Seconds(1);
        if (MapCameraController.instance.InputStatus == MapInputStatus.Creating) yield return Tap("btn_cancel"); // the next of its kind is offered at once
    }

    /// <summary>Closes whatever opens by itself after a start, and ends what is told, until nothing more comes.</summary>
    static IEnumerator Calm()
    {
        const float look = 0.5f, patience = 8;
        for (float passed = 0; passed < patience; passed += look)
        {
            if (StoryDataManager.Instance.IsCurrentStoryPlaying()) StoryDataManager.Instance.ForceEndCurrentStory().Forget();
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
            yield return Wait.Seconds(look);
        }
    }

    /// <summary>Draws something out of a window across all buildings of a kind that are on the screen, such as a seed across fields.</summary>
    IEnumerator Stroke(string path, int kind)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point);
        if (!HasFailed) yield return Hand.Stroke(at, Hand.WayThrough(at, MapManager.Instance.GetGameObjectDict().Values.Where(data => data.resource_id == kind && !data.IsInFog())));
    }

    IEnumerator Drag(string path, Vector2 way, bool isHeld)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point);
        if (HasFailed) yield break;
        yield return isHeld ? Hand.Hold(at, way) : Hand.Press(at, at + way);
    }

    /// <summary>From points of a screen of 1920 x 1080, counted from the lower left. Other shapes show the same in their middle, as windows do.</summary>
    static Vector2 OnScreen(string x, string y)
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        return Vector2.Clamp(screen / 2 + Way(x, y) - CanvasScaler.DefaultReference / 2 * Scale, Vector2.One, screen - Vector2.One);
    }

    static Vector2 Way(string right, string up) => new Vector2(Number(right), Number(up)) * Scale;

    static float Scale => Math.Min(Screen.Width / CanvasScaler.DefaultReference.X, Screen.Height / CanvasScaler.DefaultReference.Y);

    IEnumerator Seek(string path, Action<Vector2> found, bool mustBeFree = false) => Until(() =>
    {
        if (Scene.Find(path) is not { } node) return IsHindered("there is no such node");
        if (Hand.PlaceOf(node) is not { } at) return IsHindered("no camera shows it");
        if (mustBeFree && node.HasRect && PointerEvents.Hit(at) is { } hit && hit != node && !hit.IsBelow(node)) return IsHindered($"{hit.Name} lies over it");
        if (mustBeFree && GUIManager.Instance.IsBusy && node.Get<EventListener>() is not { answersWhileBusy: true }) return IsHindered("a window is on its way, no tap counts");
        found(at);
        return true;
    });

    /// <summary>Does what the finger shows, one thing at a time, and reads on where somebody talks.</summary>
    bool Follow()
    {
        if (_following is { IsOver: false }) return IsHindered("the finger has shown something else last");
        _following = StartRoutine(FingerFollower.Act());
        return IsHindered("no finger leads there");
    }

    bool IsHindered(string why)
    {
        _hindrance = why;
        return false;
    }

    IEnumerator Picture(string name)
    {
        if (_pictures is null) yield break;
        yield return Wait.EndOfFrame;
        Console.WriteLine($"tour: {name} has {string.Join(", ", GUIManager.Instance.ugui_cache_root?.All<LayoutBase>().Select(static window => window.Node.Name) ?? [])}");
        foreach (string fault in Proofreader.Read()) Console.WriteLine($"tour: {name} shows {fault}");
        using var picture = Capture.Frame();
        Save(picture, name);
    }

    /// <summary>A picture of what the step opens, alone on the screen and at rest.</summary>
    IEnumerator Look(string name, string[] step)
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        yield return Wait.Seconds(0.5f);
        yield return Play(step);
        yield return Wait.Seconds(1.2f);
        yield return Picture(name);
    }

    void Save(Texture picture, string name)
    {
        if (_pictures is null) return;
        Directory.CreateDirectory(_pictures);
        File.WriteAllBytes(Path.Combine(_pictures, name + ".png"), picture.Encode(SKEncodedImageFormat.Png));
    }

    /// <summary>Goes to the first building of a kind on this map and taps it.</summary>
    static void Touch(int building) => MapManager.Instance.OnClickSceneObj(MapManager.Instance.GetGameObjectDict().Values.First(data => data.resource_id == building).mBaseGameObject, show_nearby: true);

    /// <summary>
    /// Several pictures of something that moves, from the frame before the step that sets it off. Meanwhile time passes by the frame,
    /// or a slow machine would show nothing but the end.
    /// </summary>
    IEnumerator Strip(string name, int count, float every, string[] meanwhile)
    {
        const float FRAME = 1 / 60f;
        int frames = Math.Max(1, (int)MathF.Round(every / FRAME));
        var pictures = new List<Texture>();
        Clock.Step = FRAME;
        yield return null;
        if (meanwhile is not []) StartRoutine(Play(meanwhile));
        for (int i = 0; pictures.Count < count; i++)
        {
            yield return Wait.EndOfFrame;
            if (i % frames == 0) pictures.Add(Capture.Frame());
        }
        Clock.Step = null;
        for (int i = 0; i < count; i++)
        {
            Save(pictures[i], $"{name}-{i:D2}");
            pictures[i].Dispose();
        }
    }

    IEnumerator Until(Func<bool> condition)
    {
        double begin = Clock.RealSeconds, end = begin + (_isLive ? PATIENCE / 10 : PATIENCE);
        bool hasTold = false;
        while (!condition())
        {
            if (!hasTold && Clock.RealSeconds > begin + PATIENCE / 12)
            {
                hasTold = true;
                Console.WriteLine($"tour: still waiting, {_hindrance}");
            }
            if (Clock.RealSeconds > end)
            {
                HasFailed = true;
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Puts a template of the bundle "debug" on the screen, with whatever pictures there are.</summary>
    static async Task Show(string name)
    {
        var bundles = await Task.WhenAll(((string[])["skin", "uiicon", "itemicon", "npcicon", "debug"]).Select(static bundle => Bundle.Open(FileManager.Instance.GetBundleReadOnlyPath() + bundle)));
        var window = (await bundles[^1]!.LoadAsync<Template>(name))!.Make(GUIManager.Instance.ugui_cache_root);
        window.Get<Canvas>()!.Order = 20000; // above all that the title may open
    }

    /// <summary>Calls the window's own Show, with as many of its arguments as the step names; or opens it where it has none.</summary>
    static void Open(string window, string[] given)
    {
        var shows = typeof(Tour).Assembly.GetType($"Town.{window}")?.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly).Where(static one => one.Name == "Show");
        var show = shows?.FirstOrDefault(one => one.GetParameters().Take(given.Length).All(static parameter => typeof(IConvertible).IsAssignableFrom(parameter.ParameterType)));
        if (show is null) GUIManager.Instance.ShowLayout(Enum.Parse<LayoutType>(window));
        else show.Invoke(null, [.. show.GetParameters().Select((parameter, i) =>
            i < given.Length ? parameter.ParameterType.IsEnum ? Enum.Parse(parameter.ParameterType, given[i]) : Convert.ChangeType(given[i], parameter.ParameterType, CultureInfo.InvariantCulture)
            : parameter.HasDefaultValue ? parameter.DefaultValue : parameter.ParameterType.IsValueType ? Activator.CreateInstance(parameter.ParameterType) : null)]);
    }

    IEnumerator Do(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            HasFailed = !IsHindered(error.GetBaseException().Message);
        }
        yield return null;
    }

    static IEnumerator Pause(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    IEnumerator Fail(string why)
    {
        HasFailed = !IsHindered(why);
        yield break;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
