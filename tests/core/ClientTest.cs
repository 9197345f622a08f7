namespace Town.Tests;

/// <summary>The client without a window and without a server, on content that the test writes. Real time passes with its frames.</summary>
public abstract class ClientTest : EngineTest
{
    protected TestContent Content { get; } = new();

    protected SteppedClock Time { get; } = new();

    protected ClientTest() => Clock.Source = Time;

    protected static StartUp StartUp => Scene.Find("Startup")!.Get<StartUp>()!;

    protected new void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Time.Now += TimeSpan.FromSeconds(1 / 60.0);
            EngineTest.Step();
        }
    }

    /// <summary>Goes on until something is so; it fails the test when a minute of the game does not bring it about.</summary>
    protected void StepUntil(Func<bool> condition)
    {
        for (int i = 0; i < 3600 && !condition(); i++) Step();
        Assert.True(condition());
    }

    /// <summary>From the first scene to the point where the platform takes over.</summary>
    protected void Start()
    {
        FirstScene.Build();
        StepUntil(() => CoroutineManager.instance.Exists());
    }

    public override void Dispose()
    {
        App.DoCleanUp();
        TimerManager.Instance.Destroy();
        Scene.Find("Startup").DestroyNow();
        Content.Dispose();
        Clock.Source = TimeProvider.System;
        GC.SuppressFinalize(this);
        base.Dispose();
    }
}
