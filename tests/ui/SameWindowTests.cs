using System.Text.RegularExpressions;
using Town.Server;

namespace Town.Tests;

/// <summary>A window shows how things are, whatever has changed while it was open, and whatever its pieces were used for before.</summary>
[Trait("Category", "Slow")]
public sealed partial class SameWindowTests : GalleryTest
{
    /// <summary>Frames until a window has settled.</summary>
    const int AGE = 15;

    /// <summary>More than anything costs.</summary>
    const int PURSE = 100_000;

    /// <summary>Windows that may look different when they are opened again. The log opens at the next page, and a report tells of another
    /// day. The sample of a jam pot is a bakery until there is news. The ingredients of breakfast were counted earlier, and tea leaves keep
    /// their order while the player chooses. An offer of weather shows what it was called with.</summary>
    static readonly string[] Others = ["log", "report", "jam-pot", "breakfast", "hush-tea", "weather-offer"];

    readonly List<string> _wrong = [];
    int _seen, _counted;

    [Fact]
    public void What_stayed_open_looks_like_what_is_opened_again_and_counts_what_one_has()
    {
        FrameTime = 0.1f; // animations don't matter here, so frames may be long
        ForEach((name, step) =>
        {
            if (Others.Contains(name) || step is ["object", ..]) return; // what stands on the map may be gone after a tap
            if (Differences(step).Length > 0)
            {
                ForgetAll();
                _wrong.AddRange(Differences(step).Select(difference => $"{name} {difference}")); // first-time messages are gone now
            }
            _wrong.AddRange(Miscounted().Select(text => $"{name} counts {text}"));
            Live(isPoor: true);
            Step(2);
            _wrong.AddRange(Miscounted().Select(text => $"{name} still counts {text}"));
        });
        CloseAll();
        _wrong.AddRange(Lent.Changed(template => Wait(template)));
        Assert.True(_wrong.Count == 0, string.Join('\n', _wrong));
        Assert.True(_seen > 10_000 && _counted > 20, $"only {_seen} pieces and {_counted} counts");
    }

    string[] Differences(string[] step)
    {
        Live(isPoor: true);
        ShowAlike(step);
        if (!WindowSight.Open.Any()) ShowAlike(step); // the first tap has fetched what was ready
        Live(isPoor: false);
        Step(AGE);
        var stayed = WindowSight.Still(Step);
        ShowAlike(step); // closes the window in the middle of its animations
        ShowAlike(step);
        Step(AGE);
        var again = WindowSight.Still(Step);
        _seen += again.Length;
        return [.. WindowSight.Difference(stayed, again).Take(6)];
    }

    /// <summary>Shows it with the same random numbers each time.</summary>
    void ShowAlike(string[] step)
    {
        Luck.Source = Rehearsal.Dice();
        Show(step);
    }

    /// <summary>Gives the player money and goods, or takes them away. The client is told of all goods in one message, as one for each would
    /// take most of the test's time.</summary>
    /// <param name="isPoor">Whether no money is left, and a single piece of each good.</param>
    void Live(bool isPoor)
    {
        foreach (string purse in (string[])[QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_SUPERMONEY])
            Account.ChangeFinance(purse, (isPoor ? 0 : PURSE) - Account.Finance(purse));
        // Things that improve a building would open a window of their own.
        RespCommon.BagItemInfo[] stacks = [.. Account.Stacks
            .Where(stack => Account.Tables.Row<TplItem>(stack.tplId)?.logic != QMConfig.ITEM_LOGIC_BUILDING_UPGRADECONPON)];
        foreach (var stack in stacks) stack.stack = isPoor ? 1 : stack.stack + 1;
        Account.Push(new RespItemUpdate { change = stacks });
    }

    // ---- what is counted

    /// <summary>Finds wrong counts. Red and green numbers such as "3/5" say how many the player has of what is pictured beside them, and
    /// whether that is enough.</summary>
    string[] Miscounted()
    {
        var lack = SettingConfig.Instance.LackColor;
        var full = SettingConfig.Instance.FullColor;
        var icons = moduleTpl.items.Where(static item => item.icon.Length > 1)
            .ToLookup(static item => item.icon[1], static item => item.id);
        var counts = (from window in WindowSight.Open
                      from text in window.All<Text>()
                      where text.Color == lack || text.Color == full
                      let number = Count().Match(text.Value)
                      where number.Success
                      select (text, number)).ToArray();
        _counted += counts.Length;
        return
        [
            .. from count in counts
               let own = count.number.Groups[1].Value.ToInt()
               where (own >= count.number.Groups[2].Value.ToInt()) != (count.text.Color == full)
                   || !PicturedBeside(count.text.Node).Any(item => moduleItem.GetItemCount(item) == own)
               select $"{count.text.Value} in {count.text.Node.Path}"
        ];

        IEnumerable<string> PicturedBeside(Node text)
        {
            for (var cell = text; cell is not null && cell.Get<LayoutBase>() is null; cell = cell.Parent)
                if (cell.All<Image>().SelectMany(image => icons[image.Sprite?.Name ?? ""]).ToArray() is { Length: > 0 } items)
                    return items;
            return [];
        }
    }

    [GeneratedRegex(@"^(\d+)/(\d+)$")]
    private static partial Regex Count();
}
