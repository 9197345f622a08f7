/*
 * Plays a two-frame film through a VideoPlayer and checks which events it raises, in which order,
 * and what its screen shows at each frame. One test takes a single player through playing,
 * rewinding and a file that holds no film. The other lets a slow web request and a quick file
 * compete for the same player. Both drive the engine by stepping frames, and Wait does so until a
 * preparation task has finished.
 */
using System.Net;
using System.Net.Sockets;

namespace Town.Tests;

/// <summary>Films on a texture.</summary>
public sealed class VideoTests : EngineTest
{
    /// <summary>Red, then blue, a tenth of a second each.</summary>
    const string Film =
        "R0lGODlhBAAEAPAAAP8AAAAAACH5BAAKAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAABAAEAAACBISPCQUAIfkEAAoAAAAsAAAAAAQABACAAAD/AAAAAgSEjwkFADs=";

    [Fact]
    public void A_film_plays_to_its_end_and_again()
    {
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, Convert.FromBase64String(Film));
        var player = new Node("film").Add<VideoPlayer>();
        player.Screen = new Node("screen").Add<RawImage>();
        var calls = new List<string>();
        player.Prepared += () => calls.Add("prepared");
        player.FrameReady += () =>
            calls.Add(player.Screen.Texture!.Image.PeekPixels().GetPixelColor(1, 1) == SkiaSharp.SKColors.Red ? "red" : "blue");
        player.Ended += () => calls.Add("end");
        player.Play();
        // Play before any Prepare has no effect.
        Assert.False(player.IsPlaying);

        Wait(player.Prepare(file));
        player.Play();
        Step(13);
        Assert.Equal(["prepared", "red", "blue", "end"], calls);
        player.Time = 0;
        player.Play();
        Step(3);
        Assert.Equal("red", calls[^1]);

        File.WriteAllText(file, "no film");
        Wait(player.Prepare(file));
        Assert.False(player.IsPrepared);
        File.Delete(file);
    }

    [Fact]
    public void Of_two_films_the_one_asked_for_last_is_shown()
    {
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, Convert.FromBase64String(Film));
        using var web = new TcpListener(IPAddress.Loopback, 0);
        web.Start();
        var player = new Node("film").Add<VideoPlayer>();
        int prepared = 0;
        player.Prepared += () => prepared++;
        // Nobody answers this request until the file below is prepared, so the earlier call surely
        // finishes last.
        var late = player.Prepare($"http://{web.LocalEndpoint}/film");
        Wait(player.Prepare(file));
        using (var line = web.AcceptTcpClient())
        {
            // The answer names no length, so the body ends only when this block closes the
            // connection. That must happen before late is awaited.
            line.GetStream().ReadAtLeast(new byte[4096], 1);
            line.GetStream().Write([.. "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n"u8, .. Convert.FromBase64String(Film)]);
        }
        Wait(late);
        Assert.Equal((1, true), (prepared, player.IsPrepared));
        File.Delete(file);
    }

    static void Wait(Task work)
    {
        while (!work.IsCompleted) Step();
        // Rethrows what the task failed with, so a broken preparation can't pass for a finished
        // one.
        work.GetAwaiter().GetResult();
    }
}
