/*
 * Steps the game through frames of fixed length and prints an early and a late figure, so that
 * growth shows as the gap between them. Run sets the folders, port and account, builds the first
 * scene and waits for the map; then OpenWindows counts the nodes alive, or Restart takes the
 * managed memory. Both move the game on through Frame and wait for it through Until. Run ends the
 * process itself.
 */
using System.Diagnostics;
using System.Globalization;
using Town.Engine;

namespace Town.Bench;

/// <summary>Plays on a map without a screen, as fast as it goes, for as long as it takes. Prints two figures:
/// the baseline, then ours.</summary>
static class SoakPlayer
{
    const int Windows = 10_000, Restarts = 10;

    public static void Run(string what, string home, string port)
    {
        // Kept before the console is silenced: what the game prints is dropped, and the two
        // figures still get out through this writer.
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        Folders.Set(home: Path.Combine(home, what));
        AppContext.SetData(QMConfig.PLATFORM_PORT, port);
        AppContext.SetData(QMConfig.ACCOUNT, "level8");
        Bundle.WorksAhead = false;
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1); // otherwise the title waits for a tap
        MainThread.Enter();
        FirstScene.Build();
        Enter();
        // A value other than "windows" selects the restarts.
        var (first, last) = what == "windows" ? OpenWindows() : Restart();
        output.Write(string.Create(CultureInfo.InvariantCulture, $"{first} {last}"));
        Environment.Exit(0);
    }

    /// <summary>The windows to open. Some names have none, and some windows close at once when there is nothing to show.</summary>
    static LayoutType[] Types =>
        [.. Enum.GetValues<LayoutType>().Where(static type => typeof(StartUp).Assembly.GetType($"Town.{type}") is not null
            && !GUIManager.AllMainMenuViews.Contains(type) && type is not (LayoutType.LoginView or LayoutType.SwitchSceneView))];

    static (double, double) OpenWindows()
    {
        var types = Types;
        // The fixed seed gives the same order of windows in each run, so two runs can be compared.
        var random = new Random(1);
        foreach (var type in types) OpenAndClose(type);
        for (int i = 0; i < 100; i++) OpenAndClose(types[random.Next(types.Length)]);
        // Counted after one pass over the types and 100 random picks, so that nodes made on a
        // first opening belong to the baseline and don't look like growth.
        double early = Alive();
        for (int i = 0; i < Windows; i++) OpenAndClose(types[random.Next(types.Length)]);
        return (early, Alive());

        static void OpenAndClose(LayoutType type)
        {
            GUIManager.Instance.ShowLayout(type);
            Frame();
            GUIManager.Instance.HideLayout(type);
            Until(static () => !GUIManager.Instance.IsBusy);
        }

        // Hides the main views first, so that the count doesn't depend on which of them happen to
        // be open.
        static double Alive()
        {
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews.ToArray());
            Until(static () => !GUIManager.Instance.IsBusy);
            return Scene.AllRoots.Sum(static root => root.Tree().Count());
        }
    }

    static (double, double) Restart()
    {
        double first = 0, last = 0;
        for (int i = 0; i < Restarts; i++)
        {
            EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
            // Until tests its condition before it runs a frame, so a map still settled from before
            // the restart would end the wait at once.
            Frame();
            Frame();
            Enter();
            // In megabytes, after a full collection, so that garbage not yet collected isn't
            // counted.
            last = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
            if (i == 0) first = last;
        }
        return (first, last);
    }

    /// <summary>Goes from the title to the map.</summary>
    static void Enter() => Until(static () => ZOZire.moduleMap is { } map && map.IsMapSettled());

    /// <summary>
    /// Runs no frame if the condition holds already. The limit is a minute of real time, not of
    /// game time, and is looked at between frames.
    /// </summary>
    static void Until(Func<bool> condition)
    {
        long start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 60) throw new TimeoutException("the game has been stuck for a minute");
            Frame();
        }
    }

    static void Frame() => Loop.Frame(1 / 60f);
}
