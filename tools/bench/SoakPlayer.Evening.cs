using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

// What a player waits for in an evening. Frames are painted, and measured in processor time, because others may use the machine, too.
static partial class SoakPlayer
{
    const int Rounds = 30, Trips = 5, Opening = 10;

    const float Widest = 20;

    static SKSurface? _screen; // keeps its canvas alive

    /// <summary>Has frames painted on the graphics card, without a visible window.</summary>
    static void Paint()
    {
        _ = new Window("Town", (1920, 1080), offscreen: true);
        _screen = Drawing.MakeSurface(1920, 1080);
        _canvas = _screen.Canvas;
    }

    /// <summary>Everything from as far away as one gets, compared with the bare ground.</summary>
    static (double, double) Map() => Compare(static renderer => !renderer.Node.Path.Contains("MapBgObject", StringComparison.Ordinal));

    /// <summary>With smoke, shadows of clouds, petals and gulls, compared with the same without.</summary>
    static (double, double) Air() => Compare(static renderer => renderer is Particles);

    /// <summary>The average frame from as near as one gets, while gusts follow each other, compared with one in a calm.</summary>
    static (double, double) Wind()
    {
        const int gust = 8 * 60;
        CloseAll();
        var wind = MapManager.Instance.m_map_root_obj!.All<Wind>()[0];
        (wind.least, wind.most) = (0, 0);
        double calm = 0, windy = 0;
        for (int round = 0; round < 2; round++)
        {
            wind.Enabled = false;
            for (int i = 0; i < gust; i++) calm += PaintedFrame();
            wind.Enabled = true;
            for (int i = 0; i < gust; i++) windy += PaintedFrame();
        }
        return (calm / gust / 2, windy / gust / 2);
    }

    static (double, double) Compare(Predicate<Renderer> isExtra)
    {
        CloseAll();
        foreach (var camera in MapCameraController.instance.Node.All<Camera>()) camera.Size = Widest;
        for (int i = 0; i < 100; i++) PaintedFrame();
        Renderer[] extra =
            [.. Drawing.InOrder.Where(renderer => renderer.IsRunning && renderer.Node.Layer != Layers.UI && isExtra(renderer))];
        var (with, without) = (new List<double>(), new List<double>());
        for (int round = 0; round < Rounds; round++)
        {
            with.AddRange([PaintedFrame(), PaintedFrame(), PaintedFrame()]);
            foreach (var renderer in extra) renderer.Enabled = false;
            PaintedFrame();
            without.AddRange([PaintedFrame(), PaintedFrame(), PaintedFrame()]);
            foreach (var renderer in extra) renderer.Enabled = true;
            PaintedFrame();
        }
        return (Measure.Median(without), Measure.Median(with));
    }

    static (double, double) Story()
    {
        const int settled = 60;
        var (town, told) = (new List<double>(), new List<double>());
        foreach (var tell in (Action[])[Speak, static () => StoryReviewView.Show("years"), DiaryView.ShowDiary])
        {
            CloseAll();
            var frames = new List<double>();
            Look(town);
            tell();
            Look(frames);
            told.Add(Measure.Median(frames));
            StoryMask.Close();
        }
        return (Measure.Median(town), told.Max());

        static void Look(List<double> frames)
        {
            for (int i = 0; i < settled; i++) PaintedFrame();
            for (int i = 0; i < Rounds; i++) frames.Add(PaintedFrame());
        }
    }

    /// <summary>Has the Mayor say something, in a lit circle.</summary>
    static void Speak()
    {
        const int mayor = 25003;
        StoryMask.FadeIn(0.4f, new(0.5f), 0.5f, over_ui: false);
        GUIManager.Instance.ShowLayout(LayoutType.NPCTalkView,
            static window => (window as NPCTalkView)?.SetData(mayor, 25001, mayor, "story.10010.02"));
    }

    /// <summary>A pan while the Mayor says something, compared with the same pan without her.</summary>
    static (double, double) Talk()
    {
        const int settled = 60;
        CloseAll();
        var (quiet, told) = (new List<double>(), new List<double>());
        for (int round = 0; round < Rounds / 5; round++)
        {
            Pan(quiet);
            Speak();
            for (int i = 0; i < settled; i++) Frame();
            Pan(told);
            GUIManager.Instance.HideLayout(LayoutType.NPCTalkView);
            StoryMask.FadeOut(0.5f);
            for (int i = 0; i < settled; i++) Frame();
        }
        return (Measure.Median(quiet), Measure.Median(told));

        static void Pan(List<double> frames)
        {
            for (int i = 0; i < Rounds; i++)
            {
                MapCameraController.instance.MoveCameraXY(i < Rounds / 2 ? 0.1f : -0.1f, 0);
                frames.Add(PaintedFrame());
            }
        }
    }

    /// <summary>The way home from Lashwood, compared with the most that it may take.</summary>
    static (double, double) Trip()
    {
        CloseAll();
        Go("101");
        var home = new List<double>();
        for (int i = 0; i < Trips; i++)
        {
            home.Add(Go("1"));
            Go("101");
        }
        return (500, Measure.Median(home));
    }

    /// <summary>In Lashwood, the frame in which all of the town is thrown away at once, because it was left long ago.</summary>
    static (double, double) Sweep()
    {
        const int idle = 21;
        CloseAll();
        var (plain, swept) = (new List<double>(), new List<double>());
        for (int i = 0; i < Trips; i++)
        {
            Go("101");
            CloseAll();
            for (int j = 0; j < Rounds; j++) plain.Add(PaintedFrame());
            Clock.Step = idle;
            Frame();
            Clock.Step = null;
            swept.Add(Work(ObjectPoolManager.Instance.RecycleNoUsedObjects) + PaintedFrame());
            Go("1");
        }
        return (Measure.Median(plain), Measure.Median(swept));
    }

    static double Go(string map) => Work(() =>
    {
        ZOZire.moduleMap.SwitchMap(map, false);
        Until(() => ZOZire.moduleMap.curMapId == map && ZOZire.moduleMap.IsMapSettled()
            && ZOZire.moduleView.GetLayout(LayoutType.SwitchSceneView) is null);
    });

    /// <summary>The town as one sees it, with everything that goes on there:
    /// while it stands still, and while the mouse wheel zooms to and fro.</summary>
    static (double, double) Zoom()
    {
        const int notch = 6;
        const float whole = 1;
        CloseAll();
        for (int i = 0; i < 100; i++) PaintedFrame();
        var (still, zooming) = (new List<double>(), new List<double>());
        for (int round = 0; round < Rounds; round++)
        {
            if (Enum.GetValues<LayoutType>().Any(IsOpen)) CloseAll();
            for (int i = 0; i < notch; i++) still.Add(PaintedFrame());
            for (int i = 0; i < notch; i++)
            {
                EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_SCROLL_CHANGED, (round % 4 < 2 ? whole : -whole) / notch);
                zooming.Add(PaintedFrame());
            }
            for (int i = 0; i < notch; i++) PaintedFrame();
        }
        return (Measure.Median(still), zooming.Average());
    }

    /// <summary>The longest frame while the bag opens again, compared with a plain frame of the map. No other window is heavier.</summary>
    static (double, double) Bag()
    {
        CloseAll();
        var (plain, longest) = (new List<double>(), new List<double>());
        for (int i = 0; i < Rounds; i++)
        {
            plain.Add(PaintedFrame());
            GUIManager.Instance.ShowLayout(LayoutType.BagView);
            longest.Add(Enumerable.Range(0, Opening).Max(static _ => PaintedFrame()));
            GUIManager.Instance.HideLayout(LayoutType.BagView);
            Until(static () => !GUIManager.Instance.IsBusy);
        }
        return (Measure.Median(plain), Measure.Median(longest));
    }

    static bool IsOpen(LayoutType type) =>
        !GUIManager.AllMainMenuViews.Contains(type) && GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is { isShow: true };

    static void CloseAll()
    {
        do
        {
            for (int i = 0; i < 100; i++) Frame();
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
            for (int i = 0; i < 100; i++) Frame();
        }
        while (Enum.GetValues<LayoutType>().Any(IsOpen)); // greetings come one after the other
    }

    static double PaintedFrame() => Work(static () =>
    {
        DrawnFrame();
        Drawing.Gpu!.Flush(true, true);
    });

    static double Work(Action work)
    {
        var start = Environment.CpuUsage.TotalTime;
        work();
        return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
    }
}
