namespace Town.Engine;

/// <summary>The game loop: one frame of everything, in the order that the whole game relies on.</summary>
public static class Loop
{
    static double _fixedDue;

    public static bool IsQuitting { get; internal set; }

    /// <summary>The window gained (true) or lost (false) the focus.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>The window was hidden (true) or came back (false).</summary>
    public static event Action<bool>? PauseChanged;

    public static event Action? Quitting;

    public static void Quit() => IsQuitting = true;

    /// <summary>Runs one frame in which <paramref name="seconds"/> pass. <paramref name="draw"/> is left out where nobody looks.</summary>
    public static void Frame(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Guard("input", Input.Step);
        FixedSteps();
        Hooks.Start();
        Hooks.Updates.Run(static component => component.RunUpdate());
        Clock.EndDelays();
        Repeats.Run();
        Routine.Run(endOfFrame: false);
        MainThread.Run();
        Animated.Run();
        Tweens.Run(Clock.Delta);
        Hooks.LateUpdates.Run(static component => component.RunLateUpdate());
        Guard("layout", Layouts.Run);
        if (draw is not null) Guard("drawing", draw);
        Routine.Run(endOfFrame: true);
        Scene.EndFrame();
    }

    /// <summary>Runs something that mustn't stop what comes after it. If it fails, that is logged.</summary>
    public static void Guard(string what, Action action)
    {
        try { action(); }
        catch (Exception failure) { Log.Error(what, failure); }
    }

    internal static void RaiseFocus(bool focused) => FocusChanged?.Invoke(focused);

    internal static void RaisePause(bool paused) => PauseChanged?.Invoke(paused);

    internal static void RaiseQuit() => Quitting?.Invoke();

    /// <summary>Destroys everything and forgets all that was still to happen: each test begins as the first one did.</summary>
    internal static void Clear()
    {
        foreach (var node in Scene.AllRoots.ToArray()) node.DestroyNow();
        Clock.Clear();
        Repeats.Clear();
        MainThread.Clear();
        Tweens.Clear();
        Layouts.Clear();
        Input.Clear();
        _fixedDue = 0;
        Clock.FixedTime = Clock.Time;
        IsQuitting = false;
    }

    static void FixedSteps()
    {
        for (_fixedDue += Clock.Delta; _fixedDue >= Clock.FixedDelta; _fixedDue -= Clock.FixedDelta)
        {
            Clock.FixedTime += Clock.FixedDelta;
            Hooks.Start();
            Hooks.FixedUpdates.Run(static component => component.RunFixedUpdate());
        }
    }
}
