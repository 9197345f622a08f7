using Town.Server;

namespace Town.Tests;

/// <summary>The server does what a button asks for, but nothing in its reply can be read. The log says so, and nothing else breaks.
/// Only maps and their orders can be read, because without them the player must sign in again.</summary>
[Trait("Category", "Slow")]
public sealed class OddReplyButtonTests : FailingAnswerTest
{
    static readonly string[] Answered =
        [.. RequestCheck.Records.Where(static type => type.BaseType!.IsGenericType).Except([typeof(ReqEnterMap), typeof(ReqGetOrderMapData)])
            .Select(Request.NameOf)];

    ModuleNet? _net;
    bool _isOdd;

    [Fact]
    public void No_reply_breaks_a_window()
    {
        PressEverything();
        Assert.True(Complaints.Count == 0, $"{Failed} replies were odd:\n{string.Join('\n', Complaints)}");
    }

    protected override Fault? FaultOf(string op) => null;

    protected override void IsAboutToPress(Node button)
    {
        if (_net != moduleNet)
        {
            _net = moduleNet;
            foreach (string op in Answered) moduleNet.RegistHandler(op, body => { if (_isOdd) OddReplyTests.Spoil(body, isOne: false); });
        }
        _isOdd = true;
        base.IsAboutToPress(button);
    }

    protected override void HasAsked(IReadOnlyList<JArray> messages)
    {
        base.HasAsked(messages);
        _isOdd = false;
    }

    protected override Node? Recover(Node button)
    {
        base.Recover(button);
        Errors.RemoveAll(static error => error.Contains("\" is no ", StringComparison.Ordinal));
        return null;
    }
}
