using Town.Server;

namespace Town.Tests;

/// <summary>The server refuses whatever a button asks for: the player reads why, switches go back to where they were, and the next press
/// asks again.</summary>
public abstract class RefusedButtonTest(string tour, string account) : FailingAnswerTest(tour, account)
{
    /// <summary>Frames that it takes to read a short sentence.</summary>
    const int A_GLANCE = 60;

    /// <summary>Requests that the next press doesn't send again: the page is open already, the row folds up again, the chests open or the
    /// reels turn by themselves, the rival is out of reach or a wish has expired by now, or there has to be a pause after every
    /// attempt.</summary>
    static readonly string[] NotTwice =
    [
        "getStatisticsData", "getMapRiftMaxChapter", "getOperationRankData", "guildGetMineRewardData", "guildMineGetGroupRankData",
        "guildMineGetGlobalRankData", "getMsgBoardLikedPlayers", "getAdventurerReward", "getSlotMachineTargetById", "submitOrderBoard",
        "setMsgBoardContent", "guildHelpResRequest", "spinSlotMachine"
    ];

    /// <summary>Requests after which the reason can't be read: another window opens over it, or the client asks once more by
    /// itself.</summary>
    static readonly string[] Covered = ["searchGoods", "flyingCakeStart", "guildMineGetPlayerScoreList", "getMapRiftReport",
        "getLotteryTurntableLog"];

    /// <summary>Requests whose reply nobody waits for.</summary>
    static readonly string[] Aside = [.. ByTheWay, "checkSeasonPass", "guildStartMsg", "guildCloseMsg", "guildCloseUpdate"];

    readonly List<string> _refused = [];
    readonly Dictionary<Toggle, bool> _switches = [];
    ModuleNet? _net;
    int _read;

    static List<Toggle> Switches => GUIManager.Instance.ugui_cache_root!.All<Toggle>();

    protected override Fault? FaultOf(string op) => Fault.Refuse(ErrorCodes.NOT_ENOUGH);

    protected override void IsAboutToPress(Node button)
    {
        if (_net != moduleNet)
            (_net = moduleNet).RegistListener(ModuleNet.EVENT_PROTO_ERROR, (_, reply) => Note($"{((JObject)reply[0]!)["op"]}"));
        _refused.Clear();
        _read = 0;
        _switches.Clear();
        foreach (var toggle in Switches) _switches[toggle] = toggle.On;
        base.IsAboutToPress(button);

        void Note(string op)
        {
            if (!Aside.Contains(op)) _refused.Add(op);
        }
    }

    protected override void Frame()
    {
        base.Frame();
        if (_refused.Count > 0 && GUIManager.Instance.HUDController?.FrontPanel.All<hud_tips_info>()
                .Exists(static tip => tip.Said.Contains($"({ErrorCodes.NOT_ENOUGH})")) == true)
            _read++;
    }

    protected override Node? Recover(Node button)
    {
        base.Recover(button);
        if (_refused.Count == 0) return null;
        string who = $"{button.Path} ({string.Join(", ", _refused)})";
        if (_read < A_GLANCE && !_refused.Exists(Covered.Contains)) Complaints.Add($"{who}: nobody says why");
        Complaints.AddRange(Switches.Where(toggle => _switches.TryGetValue(toggle, out bool before) && before != toggle.On)
            .Select(toggle => $"{who}: {toggle.Node.Path} stays {toggle.On}"));
        return _refused.Exists(NotTwice.Contains) ? null : button;
    }

    protected void RefuseEverything()
    {
        PressEverything();
        Assert.True(Complaints.Count == 0, $"{Failed} buttons were refused:\n{string.Join('\n', Complaints)}");
    }
}

[Trait("Category", "Slow")]
public sealed class RefusedButtonTests() : RefusedButtonTest("gallery", "gallery")
{
    [Fact]
    public void Every_button_works_again() => RefuseEverything();
}

/// <summary>The same for the windows beside the Hill's bed and in his dreams.</summary>
[Trait("Category", "Slow")]
public sealed class RefusedDreamButtonTests() : RefusedButtonTest("bedside", "dreamshop#1")
{
    [Fact]
    public void Every_button_works_again() => RefuseEverything();
}
