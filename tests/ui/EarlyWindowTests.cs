using System.Text.RegularExpressions;
using Town.Server;

namespace Town.Tests;

/// <summary>Templates of windows are filled with samples, so that one sees what they are for. Players never read these, however long the
/// server takes to send what belongs there. Whoever closes a window and comes back before that finds the same as later.</summary>
public sealed partial class EarlyWindowTests : GalleryTest
{
    static readonly HashSet<string> Samples =
    [
        .. from file in Directory.GetFiles(Path.Combine(TestContent.Packed, "..", "content"), "*.xml", SearchOption.AllDirectories)
           from value in Value().Matches(File.ReadAllText(file))
           select value.Groups[1].Value
    ];

    /// <summary>Frames until a window has settled.</summary>
    const int AGE = 20;

    /// <summary>Windows that look different a moment later: something is still flying or breathing, a game has begun, or what was new has
    /// been seen.</summary>
    static readonly string[] Others = ["house", "plant-book", "cake-game", "friends-door", "board"];

    /// <summary>The samples that were in sight while an answer was on its way.</summary>
    readonly HashSet<(Text Text, string Value)> _early = [];

    [Fact]
    public void Nobody_reads_a_sample_or_misses_anything_because_the_server_is_slow()
    {
        FrameTime = 0.1f; // animations don't matter here, so frames may be long
        var wrong = new List<string>();
        int late = 0;
        ForEach((name, step) =>
        {
            ForgetAll();
            _early.Clear();
            Server.Faults.Each = static _ => Fault.Late(3);
            ShowAlike(step);
            bool waits = moduleNet.isWaiting && step is not ["object", ..] && !Others.Contains(name);
            if (waits) ShowAlike(step);
            Until(static () => !moduleNet.isWaiting);
            Server.Faults.Each = null;
            Step(AGE);
            if (_early.Count > 0) late++;
            wrong.AddRange(_early.Where(static early => early.Text.Exists() && early.Text.Node.GetAbove<LayoutBase>() is { isShow: true }
                && (!early.Text.Node.Active || early.Text.Value != early.Value))
                .Select(early => $"{name}: {early.Text.Node.Path} says {early.Value} at first"));
            if (!waits) return;
            var early = WindowSight.Still(Step);
            ShowAlike(step);
            Step(AGE);
            wrong.AddRange(WindowSight.Difference(early, WindowSight.Still(Step)).Take(6).Select(difference => $"{name} {difference}"));
        });
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(late > 5, $"only {late} windows had to wait");
    }

    /// <summary>Shows it with the same random numbers each time.</summary>
    void ShowAlike(string[] step)
    {
        Luck.Source = Rehearsal.Dice();
        Show(step);
    }

    protected override void Frame()
    {
        base.Frame();
        if (moduleNet is { isWaiting: true } && Server.Faults.Each is not null)
            _early.UnionWith(WindowSight.Open.SelectMany(static window => window.All<Text>())
                .Where(static text => text.IsRunning && Samples.Contains(text.Value)).Select(static text => (text, text.Value)));
    }

    /// <summary>Single digits are left out, as numbers that were true before may look the same.</summary>
    [GeneratedRegex("\"([^\"]{2,})\"")]
    private static partial Regex Value();
}
