/*
 * Fells the oak through the game window and by direct requests. OpenGame clicks the tree to get
 * the window, and Swing starts a stroke, stops it after a given time and waits until input is free
 * again. The tests then compare the window's effect on the client's tree with Left, the server's
 * count, and with the player's tools and stamina.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The felling game, stroke by stroke against the server.</summary>
public sealed class LumberTests : GameTest
{
    const string WOOD = "101", TREE = "24500";

    public LumberTests() : base(sampleWorld: true)
    {
        Start();
        Enter("oak");
        LoadMap(WOOD.ToInt());
        Step(10);
    }

    /// <summary>
    /// Looked up at each use, because the felled oak gets another resource_id and may be gone from
    /// the map.
    /// </summary>
    static BaseGameObjectData? Tree => MapManager.Instance.GetGameObjectData(TREE.ToInt());

    LumberView OpenGame()
    {
        Tree!.mBaseGameObject!.CheckClick();
        return Opened<LumberView>();
    }

    void Swing(LumberView game, float seconds)
    {
        Tap(game.btn_start); // half a second passes
        // The tap has used up 30 steps already: a swing of 1.5 seconds waits 60 more. Times under
        // half a second don't work.
        Step((int)(60 * seconds) - 30);
        // The second click stops the tool. It is raised directly, since Tap would let another half
        // second pass. At three seconds there is no click, and the stroke has to end by itself.
        if (seconds < 3) EventListener.Get(game.btn_start).onClick!(game.btn_start);
        Until(() => !game.IsInputBlocked, 8);
        Step(30);
    }

    int Left => PlayerMap.Of(Account, WOOD).Find(TREE)?.leftCost ?? 0;

    [Theory]
    [InlineData(0, 0.6f, 1)]
    [InlineData(0, 1.5f, 3)]
    [InlineData(0, 3f, 1)]
    [InlineData(1, 1.5f, 9)]
    public void The_number_under_the_tool_is_what_the_oak_loses(int tool, float seconds, int damage)
    {
        var game = OpenGame();
        game.SetSelectItem(tool, tween: false);
        int saws = Account.Count("4502"), stamina = Account.Record.stamina;
        Swing(game, seconds);
        Assert.Equal((60 - damage, 60 - damage), (Left, Tree!.LeftCost));
        // The index doubles as the number of saws used: tool 0 costs none and tool 1 costs one.
        // Stamina falls by one with either.
        Assert.Equal((saws - tool, stamina - 1), (Account.Count("4502"), Account.Record.stamina));
    }

    [Fact]
    public void The_oak_shrinks_gives_its_prizes_and_ends_as_a_seat()
    {
        Account.Give("4503", 10);
        Step(5);
        var game = OpenGame();
        game.SetSelectItem(2, tween: false);
        // Here 4503 is a row of rewards, not the item of the same number given above.
        int gold = Account.Count(QMConfig.ITEM_MONEY),
            prizes = new[] { "4501", "4503" }.Sum(part => Account.Need<TplRewardLib>(part).Brings(QMConfig.PRICE_TYPE_MONEY));
        List<string> looks = [Tree!.GetResName()];
        for (int i = 0; i < 4; i++)
        {
            Swing(game, 2.1f);
            // The fourth stroke turns the oak into 2445001, so it adds no look. The list holds the
            // look at the start and those after three strokes.
            if (Tree is { resource_id: 2445000 } tree) looks.Add(tree.GetResName());
        }
        Assert.Equal(["stubborn-oak_1", "stubborn-oak_2", "stubborn-oak_2", "stubborn-oak_3"], looks);
        Assert.Equal((2445001, gold + prizes), (Tree!.resource_id, Account.Count(QMConfig.ITEM_MONEY)));
        Until(static () => Window<LumberView>() is null or { isShow: false }, 5);
    }

    [Fact]
    public void Whatever_goes_wrong_the_tool_comes_back()
    {
        var game = OpenGame();
        Server.Faults.Next("lumber", Town.Server.Fault.Refuse(ErrorCodes.NOT_THERE));
        // Swing returns once input is free, so this line already proves that the refused stroke
        // ended.
        Swing(game, 1.5f);
        Tap(game.btn_start);
        EventListener.Get(game.btn_start).onClick!(game.btn_start);
        MapManager.Instance.CurPlayerGameobject!.StopAllRoutines(); // he is called away in the middle of the stroke
        Until(() => !game.IsInputBlocked, 6);
        // The window can be closed again, which shows that the broken stroke left nothing locked.
        Tap(game.mask);
        Assert.False(game.isShow);
    }

    [Fact]
    public void Without_pep_or_tool_nothing_swings()
    {
        var game = OpenGame();
        game.SetSelectItem(2, tween: false);
        Tap(game.btn_start);
        Assert.False(game.IsInputBlocked);
        // Tool 0 needs no item, so with the stamina at zero it is the missing stamina that stops
        // the stroke and opens the gem window.
        Account.ChangeStamina(-Account.Record.stamina);
        Step(5);
        game.SetSelectItem(0, tween: false);
        Tap(game.btn_start);
        Assert.False(game.IsInputBlocked);
        Opened<GemChargeView>();
    }

    [Theory]
    [InlineData(0, "2", 0)]
    [InlineData(3, "1", 0)]
    [InlineData(0, "1", 3)]
    [InlineData(0, "1", -1)]
    [InlineData(2, "3", 3, ErrorCodes.NOT_ENOUGH)] // the player has no axe
    public void The_server_takes_no_stroke_that_cannot_be(int toolIdx, string toolId, int dmgIdx, int reason = ErrorCodes.IMPOSSIBLE)
    {
        Refused(reason, new ReqLumber(WOOD.ToInt(), TREE.ToInt(), toolIdx, toolId, dmgIdx));
        // A refused stroke must leave the oak at its full 60.
        Assert.Equal(60, Left);
    }
}
