namespace Town.Tests;

/// <summary>Base of tests of the engine. Each has an empty scene and steps its frames by hand; an unexpected error in the log fails
/// it.</summary>
public abstract class EngineTest : IDisposable
{
    protected List<string> Errors { get; } = [];

    protected EngineTest()
    {
        MainThread.Enter();
        Luck.Source = Rehearsal.Dice();
        Preferences.Open(""); // nobody has played here yet
        Log.Written += Listen;
    }

    /// <summary>The length of a frame in seconds. Tests that play for hours may use longer ones.</summary>
    protected static float FrameTime { get; set; } = 1 / 60f;

    protected static void Step(int frames = 1)
    {
        MainThread.Enter(); // the test runner brings a context of its own, and waits until all work that began there has ended
        for (int i = 0; i < frames; i++) Loop.Frame(FrameTime);
    }

    public virtual void Dispose()
    {
        // First of all: what waits for the game's thread from here on would wait for ever.
        SynchronizationContext.SetSynchronizationContext(null);
        SpinWait.SpinUntil(static () => Background.Running == 0, 60_000); // what this test began in the background ends with it
        Loop.Clear();
        FrameTime = 1 / 60f;
        Texts.Find = static key => key;
        Texts.IsJapanese = false;
        Clock.Source = TimeProvider.System;
        Screen.Set(1920, 1080);
        Log.Written -= Listen;
        GC.SuppressFinalize(this);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    /// <summary>Removes the expected errors from the log. Any other still fails the test.</summary>
    protected void ExpectError(string part, int times = 1)
    {
        string all = string.Join("\n", Errors);
        Assert.True(Errors.RemoveAll(line => line.Contains(part)) == times,
            $"\"{part}\" should have been logged {times} times, but there was:\n{all}");
    }

    void Listen(string text, string stack, LogKind kind)
    {
        if (kind == LogKind.Error) Errors.Add(text);
    }
}
