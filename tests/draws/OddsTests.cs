/*
 * Compares the numbers in the players' texts with the weights in the game's tables. The
 * constructor starts the game on the sample world and enters it before the tables are read. Says
 * checks a text in each language column, and AreEven checks that all fields of a wheel are equally
 * likely.
 */
using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>The odds that the game's texts name are the real ones, in both languages.</summary>
public sealed partial class OddsTests : GameTest
{
    [GeneratedRegex(@"\d+")]
    private static partial Regex Numbers();

    /// <summary>
    /// The first column is the key, the rest are the languages. A key that occurs twice makes the
    /// loading throw.
    /// </summary>
    static readonly Dictionary<string, string[]> Texts = File.ReadLines(Path.Combine(TestContent.Packed, "..", "content",
            "draws", "text.tsv"))
        .Select(static line => line.Split('\t')).ToDictionary(static line => line[0], static line => line[1..]);

    public OddsTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
    }

    /// <summary>
    /// The text must hold exactly these numbers in this order; any further digits fail it.
    /// </summary>
    static void Says(string key, params int[] numbers) =>
        Assert.All(Texts[key], text => Assert.Equal(numbers, Numbers().Matches(text).Select(static number => int.Parse(number.Value))));

    /// <summary>
    /// One distinct weight means equal odds; an empty table fails too.
    /// </summary>
    static void AreEven(IEnumerable<int> weights) => Assert.Single(weights.Distinct());

    [Fact]
    public void Help_and_tables_agree()
    {
        var tables = ZOZire.moduleTpl;
        Assert.All(tables.Sorted<TplLotteryTurntable>(), static level => Assert.Equal(10, level.chance)); // one turn in ten
        foreach (string library in (string[])["3201", "3202", "3203", "3204"])
            AreEven(tables.GetLotteryTurntableRewardTplByLibId(library)!.Select(static field => field.weight));
        AreEven(tables.GetRewardTurntableLibTplByLibId("3211")!.Select(static field => field.weight));
        var cards = tables.GetGamblingTableTurntableLibTplByLibId("3221")!;
        AreEven(cards.Select(static card => card.weight));
        // Cards that pay nothing aren't named in the text.
        Says("ui.cards.fair", [.. cards.Select(static card => card.rewardNum).Where(static pay => pay > 0).OrderDescending()]);
        Assert.Equal(9, ZOZire.Settings.FriendLotteryRewardIds.Length); // nine prizes, five chests
    }
}
