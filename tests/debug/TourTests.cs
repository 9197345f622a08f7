namespace Town.Tests;

/// <summary>
/// Tours without a window, many times as fast as one can watch. With TOUR another one is played as well, and TOUR_PICTURES names the
/// folder for its pictures, TOUR_SIZE the size of their screen, TOUR_LANG their language, TOUR_SOUND a file for all that was heard: <c>TOUR=shop TOUR_PICTURES=/tmp/shop TOUR_LANG=zh_CN … -class Town.Tests.TourTests</c>.
/// </summary>
public sealed class TourTests() : GameTest(sampleWorld: true)
{
    static string? Wanted => Environment.GetEnvironmentVariable("TOUR");

    static string? Pictures => Environment.GetEnvironmentVariable("TOUR_PICTURES");

    public static TheoryData<string> Tours => Wanted is { } other ? new(other) : new("garden", "farm", "shelf", "hour");

    [Theory]
    [MemberData(nameof(Tours))]
    public void Comes_to_its_end(string name)
    {
        string[] steps = File.ReadAllLines(Path.Combine(TestContent.Packed, "..", "tests", "tours", name + ".tour"));
        if (Environment.GetEnvironmentVariable("TOUR_LANG") is { } language) Environment.SetEnvironmentVariable("LANG", language);
        if (steps.Any(static step => step.StartsWith("wait CoroutineManager", StringComparison.Ordinal) || step.StartsWith("wait btnAgree", StringComparison.Ordinal))) StartAtTheTitle(After("account ") ?? "told");
        else
        {
            Start();
            Until(static () => GUIManager.Instance.IsInit);
            Enter(After("account ") ?? "told");
            LoadMap((After("map ") ?? ZOZire.moduleUser.GetMapId()).ToInt());
            GUIManager.Instance.ShowMainMenu();
        }
        if (Pictures is not null && (Environment.GetEnvironmentVariable("TOUR_SIZE") ?? "1280x720").Split('x') is [var width, var height]) Screen.Set(width.ToInt(), height.ToInt());

        string left = Path.Combine(Folders.Home, "steps.tour");
        File.WriteAllLines(left, steps.Where(static step => Pictures is not null || !step.StartsWith("picture ", StringComparison.Ordinal)));
        if (name == "hour") FrameTime = 1 / 15f;
        string end = "";
        Log.Written += Note;
        string? sounds = Environment.GetEnvironmentVariable("TOUR_SOUND");
        var ear = sounds is null ? null : Ear.Open();
        double begin = Clock.Time;
        Tour.Start(left, Pictures);
        Until(static () => Loop.IsQuitting, 5400);
        ear?.Save(sounds!);
        Log.Written -= Note;
        Loop.IsQuitting = false;
        Assert.False(Tour.HasFailed, end);
        if (name == "hour") Assert.InRange((Clock.Time - begin) / 60, 42, 55); // a person needs a little longer

        string? After(string word) => Array.Find(steps, step => step.StartsWith(word, StringComparison.Ordinal))?[word.Length..].Trim();

        void Note(string text, string stack, LogKind kind)
        {
            if (text.StartsWith("The tour ended", StringComparison.Ordinal)) end = text;
        }
    }

    /// <summary>The whole way in, as with a window, and with all that the platform shows.</summary>
    void StartAtTheTitle(string account)
    {
        PlatformManager.Instance.PlatformSDK = new AndroidVexaPlatformSDK();
        Browser.Opener = static _ => { };
        Preferences.Open(Path.Combine(Folders.Home, "settings.json"));
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Start();
    }
}
