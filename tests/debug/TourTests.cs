using System.Reflection;

namespace Town.Tests;

/// <summary>
/// Snapshot testing: plays the tour that TOUR names without a window, many times as fast as one can watch, and compares what a
/// <see cref="Witness"/> sees in it with its page in <c>tours/seen</c>. <c>./test tours</c> plays all, <c>./test keep</c> rewrites
/// their pages. TOUR_PICTURES names a folder for pictures, TOUR_SIZE the size of their screen, TOUR_LANG their language, TOUR_SOUND
/// a file for all that was heard.
/// </summary>
public sealed class TourTests() : GameTest(sampleWorld: true)
{
    static readonly string Folder = Path.Combine(TestContent.Packed, "..", "tests", "tours");

    readonly Witness _witness = new Node(nameof(Witness)).Add<Witness>();

    static string? Setting(string name) => Environment.GetEnvironmentVariable(name);

    public static TheoryData<string> Tours => Setting("TOUR") is { } name ? [name] : [];

    [Theory(SkipTestWithoutData = true)]
    [MemberData(nameof(Tours))]
    public void Shows_what_it_has_always_shown(string name)
    {
        string[] steps = File.ReadAllLines(Path.Combine(Folder, name + ".tour"));
        string? pictures = Setting("TOUR_PICTURES"), sounds = Setting("TOUR_SOUND");
        if (Setting("TOUR_LANG") is { } language) Environment.SetEnvironmentVariable("LANG", language);
        if (pictures is not null && (Setting("TOUR_SIZE") ?? "1280x720").Split('x') is [var width, var height])
            Screen.Set(width.ToInt(), height.ToInt());
        string left = Path.Combine(Folders.Home, "steps.tour");
        File.WriteAllLines(left, steps.Select(step => pictures is null && step.StartsWith("picture ", StringComparison.Ordinal) ? "" : step));
        if (name == "hour") FrameTime = 1 / 15f;
        string end = "";
        Log.Written += Note;
        double begin = Clock.Time;

        // The tour begins as in a real window, with all that the platform shows.
        PlatformManager.Instance.PlatformSDK = new AndroidVexaPlatformSDK();
        Browser.Opener = static _ => { };
        if (name == "start")
            Content.File("Lua/main.lua", File.ReadAllText(Path.Combine(TestContent.Packed, "Lua", "main.lua")) + PassEveryMethod());
        Preferences.Open(Path.Combine(Folders.Home, "settings.json"));
        AppContext.SetData(QMConfig.ACCOUNT, After("account ") ?? "told");
        Scene.KeepAcrossLoads(_witness.Node);
        Start();
        var ear = sounds is null ? null : Ear.Open();
        Tour.Start(left, pictures);
        Until(static () => Loop.IsQuitting, 5400);
        ear?.Save(sounds!);
        Log.Written -= Note;
        Loop.IsQuitting = false;
        Assert.False(Tour.HasFailed, end);
        if (name == "hour") Assert.InRange((Clock.Time - begin) / 60, 42, 55); // a person needs a little longer
        if (pictures is null && Setting("TOUR_LANG") is null) Compare(name);

        string? After(string word) => Array.Find(steps, step => step.StartsWith(word, StringComparison.Ordinal))?[word.Length..].Trim();

        void Note(string text, string stack, LogKind kind)
        {
            if (text.StartsWith("the tour failed", StringComparison.Ordinal)) end = text;
        }
    }

    /// <summary>A script that replaces every method by a function that calls it. Players must see no difference.</summary>
    static string PassEveryMethod()
    {
        const BindingFlags EVERY = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.DeclaredOnly;
        var methods = from assembly in new[] { typeof(StartUp).Assembly, typeof(Json).Assembly }
                      from type in assembly.GetTypes()
                      where !type.FullName!.Contains('<') // made by the compiler
                      from method in type.GetMembers(EVERY).OfType<MethodBase>()
                      select $"pass([=[{type.FullName}]=], [=[{$"{method}".Split(' ', 2)[1]}]=])";
        return """

            local function pass(class, method)
              local old
              local is_open, result = pcall(patch, class, method, function(...) return old(...) end)
              assert(is_open or result:find "there is no class" or result:find "can't be patched", result)
              old = result
            end

            """ + string.Join('\n', methods);
    }

    void Compare(string name)
    {
        string file = Path.Combine(Folder, "seen", name + ".txt");
        string[] seen = _witness.Page, kept = File.Exists(file) ? File.ReadAllLines(file) : [];
        if (Setting("KEEP") is not null) File.WriteAllLines(file, seen);
        else if (Enumerable.Range(0, Math.Max(seen.Length, kept.Length))
                .FirstOrDefault(i => seen.ElementAtOrDefault(i) != kept.ElementAtOrDefault(i), -1) is >= 0 and var line)
            Assert.Fail($"""
                tours/seen/{name}.txt, line {line + 1}, in "{seen.Take(line + 1).LastOrDefault(static words => !words.StartsWith(' '))}":
                was {kept.ElementAtOrDefault(line)}
                now {seen.ElementAtOrDefault(line)}
                If players should see it so, ./test keep writes the pages anew.
                """);
    }

    /// <summary>Waits even after the client has disconnected, while the server still saves what it sent last.</summary>
    protected override bool IsQuiet() =>
        base.IsQuiet()
        && (moduleNet?.Traffic is { Ended: false } || Server.Connections.All(static link => link.IsClosed || link.Account is null));

    protected override void HasKept(string owner, string part, string before, string now) =>
        _witness?.Keep(owner, part, before, now, Server.World.Now);
}
