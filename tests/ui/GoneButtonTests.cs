using Town.Server;

namespace Town.Tests;

/// <summary>At every button the connection breaks, or the server falls silent. The player only has to press once more to be back in town
/// with all belongings, also after the next press.</summary>
[Trait("Category", "Slow")]
public sealed class GoneButtonTests : FailingAnswerTest
{
    /// <summary>Each test takes one window out of this many.</summary>
    const int SHARES = 30;

    /// <summary>Seconds: the client waits 15 for the reply, and then for the town.</summary>
    const float PATIENCE = 30;

    readonly HashSet<string> _pressed = [];
    Fault _fault;
    GameConnection? _line;
    string[] _step = [];
    string _path = "";
    Vector2 _place;

    public static TheoryData<int> Few => [7];
    public static TheoryData<int> Many => RandomGame.Seeds(SHARES);

    [Theory]
    [MemberData(nameof(Few))]
    public void The_town_comes_back(int share) => Press(share);

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Many))]
    public void The_town_always_comes_back(int share) => Press(share);

    void Press(int share)
    {
        FrameTime = 1 / 20f;
        foreach (var fault in (Fault[])[Fault.Close, Fault.Drop])
        {
            int windows = 0;
            _fault = fault;
            _pressed.Clear();
            ForEach((_, step) => { if (windows++ % SHARES == share % SHARES) Press(step); });
        }
        Assert.True(Failed > 0);
        Assert.True(Complaints.Count == 0, string.Join('\n', Complaints));
    }

    void Press(string[] step)
    {
        _step = step;
        bool isThere = Show(step, mayBeGone: true);
        while (isThere && Buttons().FirstOrDefault(node => !_pressed.Contains(node.Path) && PlaceOf(node) is not null) is { } button)
        {
            string open = OpenWindows();
            int failed = Failed;
            _pressed.Add(button.Path);
            IsAboutToPress(button);
            HasAsked(Ask(button, patience: 8) ?? []);
            if (Failed > failed || OpenWindows() != open || GUIManager.Instance.IsBusy) isThere = Show(step, mayBeGone: true);
        }
    }

    protected override void IsAboutToPress(Node button)
    {
        _line = Server.Connections[^1];
        _path = button.Path;
        _place = PlaceOf(button)!.Value;
        base.IsAboutToPress(button);
    }

    /// <summary>Only the old connection fails.</summary>
    protected override Fault? FaultOf(string op) => Server.Connections[^1] == _line ? _fault : null;

    protected override Node? Recover(Node button)
    {
        Server.Faults.Each = FaultOf; // a server that has fallen silent says nothing more on this connection
        Touch(_place);
        Until(() => IsBack || IsSentAway, PATIENCE, _path);
        if (!IsBack) ComeInAgain();
        Server.Faults.Each = null;
        Errors.RemoveAll(static error => error.Contains("timed out: ", StringComparison.Ordinal)); // the server had fallen silent
        if (Show(_step, mayBeGone: true) && Buttons().FirstOrDefault(node => node.Path == _path) is { } again) Ask(again);
        return null; // what was done already need not be asked for again
    }

    bool IsBack => IsServed && RandomGame.IsOnMap && !moduleNet.isWaiting && !moduleView.isReconnect;

    /// <summary>Players who were on their way to another map have no town to wait in. A message says that they can try again.</summary>
    static bool IsSentAway => !moduleNet.isConnected && !moduleView.isReconnect && RandomGame.IsOpen(LayoutType.ConfirmView);

    void ComeInAgain()
    {
        Tap(Window<ConfirmView>()!.btn_ok);
        Tap(Opened<LoginView>().btnSDKLogin);
        Until(() => IsBack, PATIENCE, _path);
    }
}
