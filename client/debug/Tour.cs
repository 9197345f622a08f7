using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Town;

/// <summary>
/// A scripted player: it reads a list of steps, taps and drags like a hand, and saves pictures that a person can judge.
/// The first step that finds nothing to do within a minute ends the game as failed.
/// </summary>
[OnlyPatched]
public sealed partial class Tour : Component
{
    const float PATIENCE = 60;

    string _file = "";
    string[] _steps = [];
    string? _pictures;

    /// <summary>What keeps the current step from being done.</summary>
    string _hindrance = "";

    Routine? _following;

    /// <summary>Whether somebody is writing the steps while the game runs, and may try again.</summary>
    bool _isLive;

    public static bool HasFailed { get; private set; }

    /// <summary>Raised when a step begins, with its text; null when all are done.</summary>
    public static event Action<string?>? Begins;

    protected override void OnCreated() => HasFailed = false;

    /// <param name="file">One step a line, "#" begins a remark. <see cref="Play"/> knows the words.</param>
    public static void Start(string file, string? pictures)
    {
        var node = new Node("Tour");
        Scene.KeepAcrossLoads(node);
        var tour = node.Add<Tour>();
        tour._file = file;
        tour._steps = File.ReadAllLines(file);
        tour._pictures = pictures;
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
            Console.WriteLine($"tour: {step}"); // even if the log leaves it out
            Begins?.Invoke(step);
            if (step == "more") yield return WaitForMore(i + 1);
            else yield return Play(step.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (HasFailed)
            {
                string failure = $"the tour failed in line {i + 1}: {step} ({_hindrance})";
                Console.WriteLine(failure);
                Log.Warning(failure);
                yield return Picture("failed");
            }
            if (_isLive) HasFailed = false;
        }
        Begins?.Invoke(null);
        Loop.Quit();
    }

    /// <summary>Waits until the file has more steps: whoever looks at the pictures decides what to do next.</summary>
    IEnumerator WaitForMore(int done)
    {
        _isLive = true;
        while (_steps.Length <= done)
        {
            yield return Wait.Seconds(0.2f);
            _steps = File.ReadAllLines(_file);
        }
    }

    /// <summary>Plays one step, given as words. Places and distances refer to a screen of 1920 x 1080, x to the right and y upwards from
    /// the lower left, whatever the size of the pictures.</summary>
    public IEnumerator Play(string[] words) => words switch
    {
        ["account", _] => Pause(0), // ./play has already used it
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
        ["map", var id] => ToMap(id.ToInt()),
        ["go", var id] => Shortcut.ToObject(id.ToInt()),
        ["build", var kind] =>
            Do(() => MapCameraController.instance.PreCreatBuilding(kind.ToInt(), new(Screen.Width / 2f, Screen.Height / 2f, 0))),
        ["buy", .. var building] => Buy(string.Join(' ', building)),
        ["fit"] => Do(static () => MapCameraController.instance.MoveToFreePlace()),
        ["wheel", var notches] => Do(() => Input.FeedWheel(Number(notches))),
        ["screen", var width, var height] => Do(() => Screen.Set(width.ToInt(), height.ToInt())),
        ["tell", var story] => StoryTeller.Tell(story, Picture),
        ["task", var task] => new Newcomer(Picture).Do(task.ToInt()),
        ["follow", var node] => Until(() => Scene.Find(node) is not null || Follow()),
        ["calm"] => Calm(),
        ["gm", .. var order] => Do(() => csGMLayout.Run(string.Join(' ', order))),
        ["tools"] => Do(Input.FeedTools),
        ["later", var seconds] => Shortcut.Later(seconds.ToInt()).AsEnum(),
        ["sleep"] => Shortcut.Sleep(),
        ["cut"] => Shortcut.CutTheLine().AsEnum(),
        ["back"] => Do(Input.FeedEscape),
        ["type", .. var text] => Do(() => Typing.Feed(string.Join(' ', text))),
        ["pause", var seconds] => Pause(Number(seconds)),
        ["picture", var name] => Picture(name),
        ["look", var name, .. var step] => Look(name, step),
        ["show", var name] => Show(name).AsEnum(),
        ["open", var window, .. var given] => Do(() => Open(window, given)),
        ["strip", var name, var count, var every, .. var meanwhile] => Strip(name, (int)Number(count), Number(every), meanwhile),
        ["sample", var sample] => Samples.Show(sample) ? Pause(0) : Fail("there is no such sample; look for [Sample] in the code"),
        _ => Fail("there is no such step; client/debug/Tour.cs lists them"),
    };

    /// <summary>Takes the player to a map, unless the start has failed: then no map would ever come.</summary>
    IEnumerator ToMap(int id)
    {
        yield return Until(() => CoroutineManager.instance.Exists() || IsHindered("the game hasn't started"));
        if (!HasFailed) yield return Shortcut.ToMap(id);
    }

    /// <summary>Closes whatever opens by itself after a start, and ends stories, until nothing more comes. Then nothing opens for a moment,
    /// so that the next step can begin.</summary>
    static IEnumerator Calm()
    {
        const float look = 0.5f, patience = 8, way = 6;
        for (float passed = 0; passed < patience; passed += look)
        {
            if (StoryDataManager.Instance.IsCurrentStoryPlaying()) StoryDataManager.Instance.ForceEndCurrentStory().Forget();
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
            yield return Wait.Seconds(look);
        }
        GUIManager.Instance.KeepViewFree(way);
    }

    bool IsHindered(string why)
    {
        _hindrance = why;
        return false;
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
                Console.WriteLine($"tour: still waiting: {_hindrance}");
            }
            if (Clock.RealSeconds > end)
            {
                HasFailed = true;
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Calls the window's own Show, with as many of its arguments as the step names; or opens it where it has none.</summary>
    static void Open(string window, string[] given)
    {
        var shows = typeof(Tour).Assembly.GetType($"Town.{window}")
            ?.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly).Where(static one => one.Name == "Show");
        var show = shows?.FirstOrDefault(one => one.GetParameters().Take(given.Length)
            .All(static parameter => typeof(IConvertible).IsAssignableFrom(parameter.ParameterType)));
        if (show is null) GUIManager.Instance.ShowLayout(Enum.Parse<LayoutType>(window));
        else
            show.Invoke(null, [.. show.GetParameters()
                .Select((parameter, i) => i < given.Length ? Read(given[i], parameter.ParameterType) : Left(parameter))]);

        static object Read(string word, Type type) =>
            type.IsEnum ? Enum.Parse(type, word) : Convert.ChangeType(word, type, CultureInfo.InvariantCulture);

        static object? Left(ParameterInfo parameter)
        {
            if (parameter.HasDefaultValue) return parameter.DefaultValue;
            return parameter.ParameterType.IsValueType ? Activator.CreateInstance(parameter.ParameterType) : null;
        }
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
