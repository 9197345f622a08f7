/*
 * Checks rules that can be tested by plain calls: how DeepLink.Parse splits a link, how far a film
 * is enlarged, and that the report methods of ModuleAnalyze have callers. The last is found by
 * searching the compiled code of the assembly.
 */
using System.Reflection;

namespace Town.Tests;

/// <summary>Small rules for links, reports and films that need no running game.</summary>
public sealed class PlatformRulesTests
{
    /// <summary>
    /// In the third row the later "a" replaces the earlier one, and its value is unescaped only
    /// after the split, so "%26" becomes a "&amp;" inside it. "=e", "f" and "g=h=i" are dropped, as
    /// they are not one key with one value.
    /// </summary>
    [Theory]
    [InlineData("town://openview/ActivityView?act_id=12", "openview", "ActivityView", "act_id=12")]
    [InlineData("openview/ActivityView", "openview", "ActivityView", "")]
    [InlineData("x://openview/ActivityView?a=%20b&a=c%26d&=e&f&g=h=i", "openview", "ActivityView", "a=c&d")]
    [InlineData("a/b/c", "a/b/c", "a/b/c", "")]
    [InlineData("", "", "", "")]
    public void Links_are_taken_apart(string url, string action, string target, string values)
    {
        var link = DeepLink.Parse(url);
        Assert.Equal((action, target, values),
            (link.Action, link.Object, string.Join(' ', link.Params.Select(static pair => $"{pair.Key}={pair.Value}"))));
    }

    [Fact]
    public void Whatever_is_worth_counting_is_reported_somewhere()
    {
        const BindingFlags ALL = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
            | BindingFlags.NonPublic;
        // The callvirt instruction, which is followed by the four-byte token of the method it
        // calls.
        const byte CALL = 0x6F;
        var reports = typeof(ModuleAnalyze);
        // ModuleAnalyze itself is left out, so a report called only from there counts as unused.
        // Methods without a body give null, which OfType removes.
        byte[][] others = [.. reports.Assembly.GetTypes().Where(type => type != reports).SelectMany(static type => type.GetMethods(ALL))
            .Select(static method => method.GetMethodBody()?.GetILAsByteArray()).OfType<byte[]>()];
        Assert.Empty(reports.GetMethods(ALL).Where(static method => method.Name.StartsWith("Report", StringComparison.Ordinal))
            .Where(method => !others.Any(body => body.AsSpan().IndexOf([CALL, .. BitConverter.GetBytes(method.MetadataToken)]) >= 0))
            .Select(static method => method.Name));
    }

    [Fact]
    public void No_text_is_too_odd_for_a_link()
    {
        // The fixed seed makes a failure repeatable. Nothing is compared: the test fails if Parse
        // throws.
        var dice = new Random(1);
        const string letters = "openview/?&=%:A7 é\n";
        for (int i = 0; i < 20000; i++)
            DeepLink.Parse(string.Concat(Enumerable.Range(0, dice.Next(40)).Select(_ => letters[dice.Next(letters.Length)])));
    }

    /// <summary>
    /// In the second row a 4:3 film fills only (4/3) / (16/9) = 0.75 of the width of its 16:9
    /// frame, so on a 4:3 screen it can grow by 1 / 0.75 = 1.3333.
    /// </summary>
    [Theory]
    [InlineData(16 / 9f, 19.5f / 9, 4 / 3f, 1)]
    [InlineData(16 / 9f, 4 / 3f, 4 / 3f, 1.3333f)]
    [InlineData(4 / 3f, 16 / 9f, 16 / 9f, 1.3333f)]
    [InlineData(16 / 9f, 16 / 9f, 16 / 9f, 1)]
    public void Films_fill_the_screen_as_far_as_they_can(float frame, float screen, float film, float scale) =>
        Assert.Equal(scale, VideoAdPlayer.ScaleOf(frame, screen, film), 0.001f);
}
