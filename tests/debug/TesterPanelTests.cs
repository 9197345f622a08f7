/*
 * Runs the tester panel and the debug.json that unlocks it against a running game. Every test
 * begins with StartWith, which writes the settings before the game starts and then enters it. Say
 * passes a line straight to the panel's code and steps on, so that the asserts see the outcome.
 */
using Town.Server;

namespace Town.Tests;

public sealed class TesterPanelTests : GameTest
{
    const string KEY = "00112233445566778899aabbccddeeff";

    public TesterPanelTests() : base(sampleWorld: true) { }

    static string File => Path.Combine(Folders.Home, "debug.json");

    /// <summary>
    /// With null no file is written, while an empty string leaves an empty file; the last test
    /// tells the two apart.
    /// </summary>
    void StartWith(string? settings)
    {
        if (settings is not null) System.IO.File.WriteAllText(File, settings);
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter();
        Step(10);
    }

    void Say(string line)
    {
        csGMLayout.Run(line);
        Step(10);
    }

    /// <summary>
    /// Within one line the last amount for an item wins, so 1001+7,1001+5 gives 5 and not 12, and
    /// only the first building is delivered. Separate lines add up: 5 and then 1 make 6.
    /// </summary>
    [Fact]
    public void Orders_are_carried_out()
    {
        StartWith($$"""{"gmKey":"{{KEY}}"}""");
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        int exp = Account.Record.exp;
        Say("money+1000,exp+3,1001+7,1001+5");
        Assert.Equal((gold + 1000, exp + 3, 5), (Account.Count(QMConfig.ITEM_MONEY), Account.Record.exp, Account.Count("1001")));
        Say("2020001+5,2020002+3");
        Assert.Equal((5, 0), (Account.Stock("2020001"), Account.Stock("2020002")));
        Say("2020001+5,1001+1"); // where a line names items, its buildings are ignored
        Assert.Equal((5, 6), (Account.Stock("2020001"), Account.Count("1001")));
        Say("1031:o,1031:F");
        Assert.Equal(TaskState.DONE, moduleTask.GetTaskMain("1031")?.status);
    }

    [Theory]
    [InlineData("ffffffffffffffffffffffffffffffff")]
    [InlineData("")]
    public void Without_the_key_nothing_happens(string other)
    {
        StartWith($$"""{"gmKey":"{{KEY}}"}""");
        // Swapped in memory only after the start, so the file still holds KEY while the orders are
        // given with another one.
        QMDebugData.CurrentData!.gmKey = other;
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        Say("money+1000,exp+3,clearMapFog,openAllMap,2020001+5");
        Assert.Equal((gold, 0), (Account.Count(QMConfig.ITEM_MONEY), Account.Stock("2020001")));
    }

    [Theory]
    [InlineData("money")]
    [InlineData("money+")]
    [InlineData("money+-5")]
    [InlineData("nothing+5")]
    [InlineData("g")]
    [InlineData("send {")]
    [InlineData("send {}")]
    [InlineData("setfog 1")]
    [InlineData("setfog 900 900 1")]
    public void Nonsense_does_no_harm(string line)
    {
        StartWith($$"""{"gmKey":"{{KEY}}"}""");
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        Say(line);
        // Both send lines must log this error once, the other lines not at all.
        ExpectError("the request can't be sent", times: line.StartsWith("send ", StringComparison.Ordinal) ? 1 : 0);
        Assert.Equal(gold, Account.Count(QMConfig.ITEM_MONEY));
    }

    [Fact]
    public void The_panel_comes_with_its_key_and_goes_after_an_order()
    {
        StartWith($$"""{"gmKey":"{{KEY}}"}""");
        Input.FeedTools();
        Step(3);
        var panel = csGMLayout.Instance!;
        Assert.True(panel.activeSelf && panel.mInput.IsWriting);
        // The two choices fill in exp+1000, which is then overwritten as if by hand.
        panel.gm_type.Value = 2;
        panel.gm_choose.Value = 3;
        Assert.Equal("exp+1000", panel.mInput.Text);
        panel.mInput.Text = "exp+2";
        Typing.Feed(EditKey.Enter);
        Step(10);
        Assert.False(panel.activeSelf);
        Assert.Equal("", panel.mInput.Text);
    }

    /// <summary>
    /// The mere presence of the file makes a developer, even if it can't be read; settings exist
    /// only if it parses, for which {} is enough.
    /// </summary>
    [Theory]
    [InlineData(null, false, false)]
    [InlineData("", true, false)]
    [InlineData("{ damaged", true, false)]
    [InlineData("{}", true, true)]
    public void The_file_says_who_is_a_developer(string? settings, bool isOne, bool hasSettings)
    {
        StartWith(settings);
        Assert.Equal((isOne, hasSettings), (isDebugVersion, QMDebugData.CurrentData is not null));
    }
}
