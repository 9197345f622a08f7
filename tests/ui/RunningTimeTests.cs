using System.Globalization;
using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>Every countdown on the screen is still right after the game was asleep for a while.</summary>
public sealed partial class RunningTimeTests : GalleryTest
{
    const int WHILE = 600, CLOSE = 3;

    /// <summary>Windows that say how long something will take once it begins, which is no countdown yet.</summary>
    static readonly string[] Promises = [nameof(TimeHuntingView), nameof(TimeHuntingStartView)];

    [Fact]
    public void Ten_minutes_later_every_countdown_is_ten_minutes_shorter()
    {
        var wrong = new List<string>();
        int seen = 0;
        ForEach((name, step) =>
        {
            Show(step);
            var before = Countdowns();
            int from = Now;
            Time.Now += TimeSpan.FromSeconds(WHILE);
            Ask(new ReqPingTest(tick: 1)); // the reply tells the new time
            Step(90);
            int passed = Now - from;
            var after = Countdowns();
            foreach (var (label, left) in before)
                if (after.TryGetValue(label, out int now) && ++seen > 0 && left > passed && !Promises.Any(label.Path.Contains)
                        && Math.Abs(left - passed - now) > CLOSE)
                    wrong.Add($"{name}: {label.Path} said {left} s, and {passed} s later {now} s");
        });
        Assert.True(seen > 20, $"only {seen} countdowns");
        Assert.True(wrong.Count == 0, string.Join('\n', wrong.Distinct()));
    }

    /// <summary>The seconds that each countdown shows.</summary>
    static Dictionary<Node, int> Countdowns() =>
        Scene.AllRoots.SelectMany(static root => root.Tree()).Where(static node => node.Active && node.HasRect)
            .Select(static node => (node, Match: Clock().Match(node.Get<Text>()?.Value ?? ""))).Where(static label => label.Match.Success)
            .ToDictionary(static label => label.node, static label =>
                label.Match.Value.Split(':').Aggregate(0, static (sum, part) => sum * 60 + int.Parse(part, CultureInfo.InvariantCulture)));

    [GeneratedRegex(@"^\d+(:\d\d){1,2}$")]
    private static partial Regex Clock();
}
