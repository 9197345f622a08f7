using System.Runtime.CompilerServices;
using Town.Pack;

namespace Town.Tests;

/// <summary>Base of tests that run the client without a window or a server, on content that the test writes. The clock moves with the
/// frames.</summary>
public abstract class ClientTest : EngineTest
{
    protected TestContent Content { get; }

    protected SteppedClock Time { get; } = new();

    /// <summary>The current test. One whose constructor fails is never disposed of, so the next one does that.</summary>
    static ClientTest? _open;

    protected ClientTest(bool sampleWorld = false)
    {
        try { _open?.Dispose(); }
        catch (Exception) { } // its test has failed already
        _open = this;
        Clock.Source = Time;
        AppContext.SetData(QMConfig.PLATFORM_PORT, 1); // nobody answers there
        AppContext.SetData(QMConfig.ACCOUNT, null);
        Bundle.KeepsAll = true;
        Bundle.WorksAhead = ModuleUpdate.updateEnabled = ModuleUpdate.checksFiles = false;
        PlatformManager.Instance.PlatformSDK = new QuietPlatform();
        Content = new(sampleWorld);
        if (sampleWorld) return;
        Content.File("Lua/main.lua", "-- replaces nothing");
        // Every tap and step plays a sound.
        Content.Table("SoundTemplate",
            "{ choose: {id:'choose', type:2, resName:'choose', volume:100}, step_grass: {id:'step_grass', type:2, resName:'step_grass', volume:100} }");
        var manifest = new BundleWriter();
        manifest.Add(new("manifest", "AssetBundleManifest", "manifest"), "");
        Content.File(Job.Bundles + "assets", manifest.Finish());
    }

    protected static StartUp StartObject => Scene.Find("Startup")!.Get<StartUp>()!;

    /// <summary>The question that the client asks while it starts, before other windows exist; null if there is none.</summary>
    protected static StartUpConfirmView? StartQuestion =>
        Scene.Find("Startup")?.Get<StartUp>()?.startup_confirm_dialog is { Node.Active: true } dialog ? dialog : null;

    protected void AnswerStart(bool ok)
    {
        Until(() => StartQuestion is not null);
        var button = ok ? StartQuestion!.btn_ok : StartQuestion!.btn_cancel;
        MustBeInFront(button);
        EventListener.Get(button).onClick!(button);
        Step();
    }

    /// <summary>Fails the test if something covers the button, so that a tap wouldn't reach it.</summary>
    protected static void MustBeInFront(Node button)
    {
        var hit = PointerEvents.Hit(Hand.PlaceOf(button)!.Value);
        Assert.True(hit is not null && (hit == button || hit.IsBelow(button)), $"{hit?.Path} covers {button.Path}");
    }

    protected new void Step(int frames = 1)
    {
        Settle(); // work that the test itself has begun
        for (int i = 0; i < frames; i++)
        {
            Time.Now += TimeSpan.FromSeconds(FrameTime);
            Settle(); // work that the server does at this time
            Frame();
            Settle();
        }
    }

    /// <summary>Steps until the condition holds, checking it once a frame. Fails the test if that takes too many seconds of game
    /// time.</summary>
    protected void Until(Func<bool> condition, float seconds = 60, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        bool isSo = condition();
        for (int i = 0; i * FrameTime < seconds && !isSo; i++)
        {
            Step();
            isSo = condition();
        }
        Assert.True(isSo,
            $"{seconds} s have passed without {what}. The last complaints: {string.Join("; ", Content.Complaints.TakeLast(5))}");
    }

    /// <summary>Steps for this many seconds of game time, and fails the test if the condition holds in any of their frames.</summary>
    protected void Never(Func<bool> condition, float seconds, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (int i = 0; i * FrameTime < seconds; i++)
        {
            Step();
            if (condition()) Assert.Fail($"After {(i + 1) * FrameTime:0.00} s there was {what}.");
        }
    }

    /// <summary>Plays one frame. Where a second client takes part, it has its frames here, too.</summary>
    protected virtual void Frame() => EngineTest.Step();

    /// <summary>Waits for work that must be done before the clock goes on.</summary>
    protected virtual void Settle() { }

    /// <summary>Runs the client from its first scene to the point where the platform takes over.</summary>
    protected void Start()
    {
        FirstScene.Build();
        Until(() => CoroutineManager.instance.Exists());
    }

    /// <summary>Restarts the client, as a change of the language does.</summary>
    protected void Restart()
    {
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        Step();
        Until(() => CoroutineManager.instance.Exists());
    }

    /// <summary>The window of this class, or null if there is none.</summary>
    protected static T? Window<T>() where T : LayoutBase =>
        GUIManager.Instance.GetLayoutData(Enum.Parse<LayoutType>(typeof(T).Name))?.LayoutIntance as T;

    /// <summary>Waits until the window of this class is open and a player could use it, then returns it.</summary>
    protected T Opened<T>(float seconds = 10) where T : LayoutBase
    {
        Until(static () => Window<T>() is { isShow: true, is_open_animate: false } && !GUIManager.Instance.IsBusy, seconds);
        return Window<T>()!;
    }

    /// <summary>Opens a window that needs no arguments.</summary>
    protected T Open<T>() where T : LayoutBase
    {
        GUIManager.Instance.ShowLayout(Enum.Parse<LayoutType>(typeof(T).Name));
        return Opened<T>();
    }

    /// <summary>Taps a node of a window. Several taps come faster than any hand could: they bypass the gate that lets only the first one
    /// through.</summary>
    protected void Tap(Node node, int times = 1)
    {
        for (int i = 0; i < times; i++) EventListener.Get(node).onClick?.Invoke(node);
        Step(30);
    }

    /// <summary>Clicks on a place of the screen as a finger does: on whatever lies there, and the click may be held back.</summary>
    /// <param name="holds">How many frames the finger stays down.</param>
    protected void ClickAt(Vector2 at, int thenWait = 2, int holds = 2)
    {
        Input.Feed(TouchPhase.Began, at);
        Step(holds);
        Input.Feed(TouchPhase.Ended, at);
        Step(thenWait);
    }

    /// <param name="gap">How many frames lie between the two: a slow hand takes some 20 more.</param>
    protected void DoubleClick(Vector2 at, int gap = 6)
    {
        for (int i = 0; i < 2; i++) ClickAt(at, gap, holds: 4);
    }

    public override void Dispose()
    {
        _open = null;
        // All of them run, even if one fails: what one test leaves behind would fail all that follow.
        Action[] ends =
        [
            StartUp.RestoreHotfix, ZOZire.Destroy, EndWaits, App.DoCleanUp, static () => moduleUser?.ClearAllManager(),
            UtilsFunc.ClearOnRestart, GUIManager.Instance.UnRegisterLayoutData, AssetBundleManager.UnloadAll, TimerManager.Instance.Destroy,
            static () => Scene.Find("Startup").DestroyNow(), Content.Dispose
        ];
        foreach (var end in ends)
        {
            try { end(); }
            catch (Exception e) { Errors.Add($"cleaning up: {e}"); }
        }
        PlatformManager.Instance.PlatformSDK = new QuietPlatform();
        PlatformManager.Outside = new Sandbox();
        GC.SuppressFinalize(this);
        base.Dispose();
    }

    /// <summary>Lets everything that waits for the closed client end and clean up. Some code remembers that it waits, and would still do so
    /// in the next test.</summary>
    static void EndWaits()
    {
        for (int i = 0; i < 10; i++) MainThread.Run();
    }
}

/// <summary>A platform where nobody signs in until the test does it.</summary>
sealed class QuietPlatform : PlatformSDK;
