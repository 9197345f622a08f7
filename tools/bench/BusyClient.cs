using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

/// <summary>
/// A busy client without a window: a town of 3,000 things through which the camera pans, people who walk, counters that run down.
/// Frames are recorded, not painted: what a graphics card would do is left out. Prints milliseconds a frame.
/// </summary>
public static class BusyClient
{
    const int Things = 3000, People = 60, Counters = 40, Side = 55;

    public static void Run(int count)
    {
        Console.SetOut(TextWriter.Null);
        Bundle.WorksAhead = false;
        MainThread.Enter();
        FirstScene.Build();
        while (!CoroutineManager.instance.Exists()) Loop.Frame(1 / 60f);
        Scene.Find("StartUpScreen").DestroyNow();
        Camera.Main!.Node.SetActive(false); // what it sees would only be copied from a kept picture
        var camera = Build();
        Step(camera, count); // until everything is compiled as well as it will be
        long start = Stopwatch.GetTimestamp();
        Step(camera, count);
        double each = Stopwatch.GetElapsedTime(start).TotalMilliseconds / count;
        Console.SetOut(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
        Console.WriteLine(each.ToString("0.####", CultureInfo.InvariantCulture));
    }

    static void Step(Camera camera, int count)
    {
        using var recorder = new SKPictureRecorder();
        for (int i = 0; i < count; i++)
        {
            camera.Node.LocalPosition = new(MathF.Sin(i / 200f) * Side / 3, MathF.Cos(i / 300f) * Side / 3, 0);
            Loop.Frame(1 / 60f, () => Drawing.Frame(recorder.BeginRecording(SKRect.Create(Screen.Width, Screen.Height))));
            recorder.EndRecording().Dispose();
        }
    }

    static Camera Build()
    {
        var picture = new Sprite(new Texture(SKImage.Create(new(128, 128))));
        var map = new Node("map");
        for (int i = 0; i < Things; i++) Stand($"thing {i}", i % Side - Side / 2, i / Side - Side / 2);
        for (int i = 0; i < People; i++) Stand($"person {i}", i % 10 - 5, i / 10 - 3).Add<Walker>();

        var hud = new Node("hud") { Layer = Layers.UI };
        hud.Add<Canvas>().Order = 1000;
        hud.Add<CanvasScaler>();
        for (int i = 0; i < Counters; i++)
        {
            var text = new Node($"counter {i}", hud) { Layer = Layers.UI }.Add<Text>();
            text.Node.Rect.AnchoredPosition = new(i % 8 * 200 - 700, i / 8 * 100 - 200);
            int left = 3600 + i;
            TimerManager.Instance.RepeatCallFunc(_ => text.Value = UtilsFunc.FormatCooldownTime(left--), 1);
        }
        var camera = new Node("camera").Add<Camera>();
        new Node("window camera").Add<Camera>().Mask = 1 << Layers.UI;
        camera.Mask = 1 << Layers.Default;
        return camera;

        Node Stand(string name, float x, float y)
        {
            var node = new Node(name, map) { LocalPosition = new(x, y, y) };
            var renderer = node.Add<SpriteRenderer>();
            (renderer.Sprite, renderer.Order) = (picture, (int)-y);
            return node;
        }
    }

    /// <summary>Walks from cell to cell, as the people of the town do.</summary>
    sealed class Walker : Component
    {
        Vector2i _cell = Vector2i.one;
        float _way;

        protected override void Update()
        {
            _way += Clock.Delta;
            if (_way > 1)
            {
                _way = 0;
                _cell = _cell == Vector2i.one ? Vector2i.zero : Vector2i.one;
                EventManager.Instance.PostEvent(EventConfig.MAP_INFO_UPDATE, _cell);
            }
            Node.SetLocalX(Node.GetLocalX() + (_cell.x - 0.5f) * Clock.Delta);
            Node.SetLocalY(Node.GetLocalY() + (_cell.y - 0.5f) * Clock.Delta);
        }
    }
}
