using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

/// <summary>Measures that look at the same town while the camera pans.</summary>
public abstract class FrameMeasure : Measure
{
    protected const int Steps = 120;

    private protected static TownScene Town => TownScene.Instance;

    protected override string Unit => "ms";

    /// <summary>The median of the frames of a pan, after another pan to warm up.</summary>
    private protected static (double Recorded, double Drawn) Pan()
    {
        var frames = new List<(double Recorded, double Drawn)>();
        for (int round = 0; round < 2; round++)
        {
            frames.Clear();
            Town.Restart();
            for (int i = 0; i < Steps; i++) frames.Add(Town.Frame());
        }
        return (Median(frames.Select(static frame => frame.Recorded)), Median(frames.Select(static frame => frame.Drawn)));
    }

    private protected static BareLoop Record()
    {
        var loop = new BareLoop();
        Town.Restart();
        for (int i = 0; i < Steps; i++)
        {
            Town.Frame();
            loop.Add(Town.Map);
        }
        return loop;
    }
}

/// <summary>A whole frame, compared with a bare loop of Skia that draws the same visible pictures of the map from one page.</summary>
public sealed class Frame : FrameMeasure
{
    public override string Name => "frame";
    protected override double Most => 1.5;

    protected override (double Ours, double Baseline) Take()
    {
        var loop = Record();
        using var surface = Drawing.MakeSurface(1920, 1080);
        var images = loop.Images.Select(static image => image.ToTextureImage(Drawing.Gpu, true)).ToArray();
        using var paint = new SKPaint();
        var (ours, bare) = (new List<double>(), new List<double>());
        for (int round = 0; round < 3; round++)
        {
            Town.Restart();
            foreach (var frame in loop.Frames)
            {
                // In turns, so that everything else the machine does affects both alike.
                ours.Add(Town.Frame().Drawn);
                bare.Add(Draw(frame));
            }
            if (round > 0) continue;
            ours.Clear(); // to warm up
            bare.Clear();
        }
        return (Median(ours), Median(bare));

        double Draw(BareLoop.Item[] frame)
        {
            long start = Stopwatch.GetTimestamp();
            surface.Canvas.Clear();
            foreach (var item in frame)
            {
                var transform = item.Place;
                surface.Canvas.SetMatrix(in transform);
                surface.Canvas.DrawImage(images[item.Image], item.From, new SKRect(0, 0, item.From.Width, item.From.Height),
                    Drawing.Smooth, paint);
            }
            surface.Canvas.ResetMatrix();
            Drawing.Gpu!.Flush(true, true);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}

/// <summary>Updating and recording alone, compared with the most that they may take.</summary>
public sealed class FrameRecorded : FrameMeasure
{
    public override string Name => "frame recorded";
    protected override double Most => 1;
    protected override (double Ours, double Baseline) Take() => (Pan().Recorded, 4);
}

/// <summary>Draw calls of the map, compared with the most that it may need.</summary>
public sealed class FrameDrawCalls : FrameMeasure
{
    public override string Name => "frame draw calls";
    protected override string Unit => "calls";
    protected override double Most => 1;

    protected override (double Ours, double Baseline) Take()
    {
        Town.Front.Enabled = false;
        Pan();
        int most = 0;
        for (int i = 0; i < Steps; i++) most = Math.Max(most, Town.CountDrawCalls(() => Town.Frame()));
        Town.Front.Enabled = true;
        return (most, 60);
    }
}

/// <summary>Full garbage collections in a minute of panning: there must be none.</summary>
public sealed class FrameCollections : FrameMeasure
{
    public override string Name => "frame collections";
    protected override string Unit => "a minute";
    protected override double Most => 0;

    protected override (double Ours, double Baseline) Take()
    {
        using var canvas = new SKNoDrawCanvas(1920, 1080);
        Minute(); // whatever comes into view for the first time is built then, and stays
        GC.Collect();
        int before = GC.CollectionCount(2);
        Minute();
        return (GC.CollectionCount(2) - before, 1);

        void Minute()
        {
            for (int i = 0; i < 3600; i++) Town.FrameWithoutPicture(canvas);
        }
    }
}

/// <summary>A whole frame, compared with the same pictures of the map drawn by Raylib. For comparison only.</summary>
public sealed class FrameRaylib : FrameMeasure
{
    public override string Name => "frame raylib";
    protected override double Most => double.PositiveInfinity;

    protected override (double Ours, double Baseline) Take()
    {
        double ours = Pan().Drawn;
        string folder = Directory.CreateTempSubdirectory("town-bench").FullName;
        RaylibFrames.Save(Record(), folder);
        using var display = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp")
        {
            RedirectStandardOutput = true, RedirectStandardError = true
        })!;
        try
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!, ["raylib", folder])
            {
                RedirectStandardOutput = true,
                Environment = { ["DISPLAY"] = ":" + display.StandardOutput.ReadLine() }
            };
            using var raylib = Process.Start(start)!;
            return (ours, double.Parse(raylib.StandardOutput.ReadToEnd(), CultureInfo.InvariantCulture));
        }
        finally
        {
            display.Kill();
            Directory.Delete(folder, recursive: true);
        }
    }
}
