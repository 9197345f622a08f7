/*
 * Carries a recorded pan from one process to another and times it there. Save writes the pictures
 * and the list of draws to a folder; Run, in the process started with that folder, loads both,
 * replays the draws into an off-screen target and prints the median, which FrameRaylib reads.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Town.Bench;

/// <summary>Draws a recorded pan over the town with Raylib, in a process and a window of its own. Prints milliseconds a frame.</summary>
static partial class RaylibFrames
{
    /// <summary>
    /// The number in a picture's file name is its index in loop.Images, which is what Item.Image
    /// refers to.
    /// </summary>
    public static void Save(BareLoop loop, string folder)
    {
        for (int i = 0; i < loop.Images.Count; i++)
        {
            using var png = loop.Images[i].Encode(SKEncodedImageFormat.Png, 10);
            File.WriteAllBytes(Path.Combine(folder, $"{i}.png"), png.ToArray());
        }
        using var file = new BinaryWriter(File.Create(Path.Combine(folder, "frames")));
        foreach (var frame in loop.Frames)
        {
            file.Write(frame.Length);
            // Raw memory of the items, after their count: writer and reader must agree on the
            // layout of BareLoop.Item, and it can't hold references.
            file.Write(MemoryMarshal.AsBytes(frame.AsSpan()));
        }
    }

    public static void Run(string folder)
    {
        // Raylib logs to standard output, where the caller expects nothing but one number.
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        // Textures can only be loaded once the window has made its OpenGL context.
        Raylib.InitWindow(1920, 1080, "Raylib");
        // Loaded by number, not in the order of the listing, which might put 10.png before 2.png.
        var images = Enumerable.Range(0, Directory.GetFiles(folder, "*.png").Length).Select(i =>
        {
            var texture = Raylib.LoadTexture(Path.Combine(folder, $"{i}.png"));
            // Trilinear filtering blends between mipmaps, so they must exist first.
            Raylib.GenTextureMipmaps(ref texture);
            Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
            return texture;
        }).ToArray();
        var frames = Read(Path.Combine(folder, "frames"));
        var target = Raylib.LoadRenderTexture(1920, 1080);
        var times = new List<double>();
        for (int round = 0; round < 2; round++)
        {
            // Drops the first round, which only warmed up.
            times.Clear();
            foreach (var frame in frames)
            {
                long start = Stopwatch.GetTimestamp();
                Raylib.BeginTextureMode(target);
                Raylib.ClearBackground(Raylib_cs.Color.Black);
                foreach (var item in frame) Draw(images[item.Image], item);
                Raylib.EndTextureMode();
                // Waits until the graphics card is done; otherwise the time would cover little
                // more than handing over the commands.
                Finish();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
        Console.WriteLine(Measure.Median(times).ToString(CultureInfo.InvariantCulture));
    }

    static void Draw(Texture2D texture, in BareLoop.Item item)
    {
        var (from, place) = (item.From, item.Place);
        Rlgl.SetTexture(texture.Id);
        Rlgl.Begin(DrawMode.Quads);
        Rlgl.Color4ub(255, 255, 255, 255);
        Corner(0, 0);
        Corner(0, from.Height);
        Corner(from.Width, from.Height);
        Corner(from.Width, 0);
        Rlgl.End();

        // Takes a corner relative to the cut-out. With From.Left 64 and a texture 256 wide, x = 32
        // reads at 96 / 256 = 0.375, while Place maps the same x to the screen.
        void Corner(float x, float y)
        {
            var at = place.MapPoint(x, y);
            Rlgl.TexCoord2f((from.Left + x) / texture.Width, (from.Top + y) / texture.Height);
            Rlgl.Vertex2f(at.X, at.Y);
        }
    }

    static List<BareLoop.Item[]> Read(string path)
    {
        var frames = new List<BareLoop.Item[]>();
        using var file = new BinaryReader(File.OpenRead(path));
        // No count of frames is stored, so the end of the file ends the list.
        while (file.BaseStream.Position < file.BaseStream.Length)
        {
            var frame = new BareLoop.Item[file.ReadInt32()];
            file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(frame.AsSpan()));
            frames.Add(frame);
        }
        return frames;
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glFinish")]
    private static partial void Finish();
}
