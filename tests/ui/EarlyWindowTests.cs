using System.Text.RegularExpressions;
using Town.Server;

namespace Town.Tests;

/// <summary>Templates of windows are filled with samples, so that one sees what they are for. Players never read these, however long the
/// server takes to send what belongs there.</summary>
public sealed partial class EarlyWindowTests : GalleryTest
{
    static readonly HashSet<string> Samples =
    [
        .. from file in Directory.GetFiles(Path.Combine(TestContent.Packed, "..", "content"), "*.xml", SearchOption.AllDirectories)
           from value in Value().Matches(File.ReadAllText(file))
           select value.Groups[1].Value
    ];

    /// <summary>The samples that were in sight while an answer was on its way.</summary>
    readonly HashSet<(Text Text, string Value)> _early = [];

    [Fact]
    public void Nobody_reads_a_sample_before_the_server_has_answered()
    {
        FrameTime = 0.1f; // animations don't matter here, so frames may be long
        var wrong = new List<string>();
        int late = 0;
        ForEach((name, step) =>
        {
            ForgetAll();
            _early.Clear();
            Server.Faults.Each = static _ => Fault.Late(3);
            Show(step);
            Until(static () => !Net.isWaiting);
            Server.Faults.Each = null;
            Step(10);
            if (_early.Count > 0) late++;
            wrong.AddRange(_early.Where(static early => early.Text.Exists() && early.Text.Node.GetAbove<LayoutBase>() is { isShow: true }
                && (!early.Text.Node.Active || early.Text.Value != early.Value))
                .Select(early => $"{name}: {early.Text.Node.Path} says {early.Value} at first"));
        });
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(late > 5, $"only {late} windows had to wait");
    }

    protected override void Frame()
    {
        base.Frame();
        if (Net is { isWaiting: true } && Server.Faults.Each is not null)
            _early.UnionWith(WindowSight.Open.SelectMany(static window => window.All<Text>())
                .Where(static text => text.IsRunning && Samples.Contains(text.Value)).Select(static text => (text, text.Value)));
    }

    /// <summary>Single digits are left out, as numbers that were true before may look the same.</summary>
    [GeneratedRegex("\"([^\"]{2,})\"")]
    private static partial Regex Value();
}
