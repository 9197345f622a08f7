/*
 * Plays the fight with the boss Huff on dream 711, through his window and through bare requests to
 * the server. Change sets his numbers on the server and Meet opens his window; a turn then runs
 * over many frames, and moduleMap.huntingBuildingId stays other than 0 until it is over. Tests
 * that need the middle of a turn start it without waiting and watch the angle of the wheel.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Bosses of the guild mine: the wheel that wears them down, and their treats.</summary>
public sealed class BossHuntingTests : GuildMineTest
{
    const int HUFF = 2428301;
    const string BISCUIT = "2871";

    public BossHuntingTests() : base("huff", 711) { }

    /// <summary>
    /// Found by its kind, and anew at each use. Once he is beaten something else has his place and
    /// this throws, so a test that goes so far must note his id before.
    /// </summary>
    static BaseGameObjectData Huff => MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == HUFF);

    int Spiritual => Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL);

    /// <summary>
    /// Works on the server's record; map.Change passes it on, and five frames later Huff shows it
    /// on the client.
    /// </summary>
    void Change(Action<PlayerMap, RespCommon.MapItemInfo> change)
    {
        var map = PlayerMap.Of(Account, "711");
        var huff = map.Get($"{Huff.id}");
        change(map, huff);
        map.Change(huff);
        Step(5);
    }

    GuildMineBossHuntingView Meet()
    {
        GuildMineBossHuntingView.Show(Huff);
        var window = Opened<GuildMineBossHuntingView>();
        Step(5);
        return window;
    }

    [Fact]
    public void A_biscuit_raises_all_numbers_for_one_turn()
    {
        var window = Meet();
        // So much is left that neither four bites nor the turn can finish him.
        Change(static (_, huff) => huff.leftCost = huff.totalCost = 90_000);
        Finish(window.ItemHunting(BISCUIT));
        // One biscuit adds a quarter, and halves are rounded up: 10 becomes 12.5 and is shown as
        // 13, 50 becomes 63, 100 becomes 125. The bite itself takes 2 off what is left.
        Assert.Equal(("1.250", "13|25|63|15|38|125"),
            (window.lbl_ratio.Value, string.Join('|', window.hurts.Select(static label => label.Value))));
        Assert.Equal((89_998, 4), (Huff.LeftCost, Account.Count(BISCUIT, Bags.Dream)));
        for (int bite = 0; bite < 3; bite++) Finish(window.ItemHunting(BISCUIT));
        // Four bites of 250 each make 1000, which doubles the blow; more isn't possible, so the
        // fifth biscuit stays in the bag.
        Assert.Equal(1000, moduleMap.GetBossHuntingRatio($"{Huff.id}"));
        Finish(window.ItemHunting(BISCUIT)); // full up
        Assert.Equal(1, Account.Count(BISCUIT, Bags.Dream));

        int left = Huff.LeftCost, spiritual = Spiritual;
        window.Hunting().Forget();
        Until(() => window.turntable.LocalAngles.Z > 90, 5);
        Finish(window.ItemHunting(BISCUIT)); // not while it turns
        Until(static () => moduleMap.huntingBuildingId == 0, 5);
        var lit = Assert.Single(window.hurts, static label => label.Color == Color.White);
        // The label is back to its plain number by now, while the blow was dealt at double
        // strength: a lit 50 means that 100 were taken.
        Assert.Equal(left - Huff.LeftCost, lit.Value.ToInt() * 2);
        Assert.Equal((spiritual - 20, 1, "1.000"), (Spiritual, Account.Count(BISCUIT, Bags.Dream), window.lbl_ratio.Value));
    }

    [Fact]
    public void However_often_the_window_of_Big_Huff_closes_in_mid_turn_he_can_be_met_again()
    {
        // A fixed seed gives the same moments of closing in each run, so a failure can be
        // repeated.
        var random = new System.Random(4);
        for (int turn = 0; turn < 60; turn++)
        {
            Account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, 50);
            Change(static (_, huff) => huff.leftCost = 9000);
            var window = Meet();
            // Twelve of the sixty turns are refused, so that closing the window also meets an
            // answer that says no.
            if (turn % 5 == 0) Server.Faults.Next("huntingAttribute", Fault.Refuse(ErrorCodes.NOT_THERE));
            var asked = window.Hunting();
            Step(random.Next(0, 200));
            window.Hide();
            // The turn must come to its end although its window is gone.
            Finish(asked);
            Step(12 + 30); // 0.2 s, and the time until the window has shrunk away
            Assert.Equal(0, moduleMap.huntingBuildingId);
        }
    }

    [Fact]
    public void Whoever_is_cheered_up_leaves_what_he_sat_on()
    {
        int id = Huff.id;
        // With 1 left, any number on the wheel finishes him.
        Change(static (_, huff) => huff.leftCost = 1);
        var window = Meet();
        window.Hunting().Forget();
        Until(() => window.turntable.LocalAngles.Z > 90, 5);
        // The wheel is still turning, so the client must not give the outcome away yet.
        Assert.Equal(HUFF, MapManager.Instance.GetGameObjectData(id)!.resource_id);
        Until(() => !window.isShow && moduleMap.huntingBuildingId == 0, 8);
        Assert.Equal((OBJECT_TYPE.CHEST, 52871),
            (MapManager.Instance.GetGameObjectData(id)!.type, MapManager.Instance.GetGameObjectData(id)!.resource_id));
    }

    [Fact]
    public void News_waits_until_the_last_number_has_been_read()
    {
        var labels = GUIManager.Instance.HUDController!;
        Change(static (_, huff) => huff.leftCost = 1);
        Meet().Hunting().Forget();
        Until(() => labels.FrontPanel.All<hud_tips_info>().Any(static tip => tip.lblTips.Value.StartsWith('-')), 8);
        // The number floats as a tip that starts with a minus; as long as it is up, other news has
        // to wait.
        Assert.True(labels.IsTelling);
        Until(() => !labels.IsTelling, 4);
    }

    [Fact]
    public void Without_hush_nothing_turns_and_more_is_offered()
    {
        // Brings the purse to exactly 15, less than the 20 that a turn costs.
        Account.ChangeFinance(QMConfig.PRICE_TYPE_SPIRITUAL, 15 - Spiritual);
        Step(5);
        var window = Meet();
        window.Hunting().Forget();
        Step(30);
        Assert.Equal((0, 90, 15), (moduleMap.huntingBuildingId, Huff.LeftCost, Spiritual));
    }

    [Fact]
    public void The_server_refuses_turns_and_treats_that_cannot_be()
    {
        const string WHIRLPOOL = "7201", OTHER_DREAM = "713", OTHER_HUFF = "7123";
        // A valid request; each copy below spoils a part of it, so that a refusal can be traced to
        // that part.
        var turn = new ReqHuntingAttribute("711", $"{Huff.id}", "");
        foreach (string treat in (string[])["5320", "2800", "-1"]) Refused(ErrorCodes.IMPOSSIBLE, turn with { costItemId = treat });
        Refused(ErrorCodes.NOT_THERE, turn with { itemId = WHIRLPOOL }, turn with { mapId = OTHER_DREAM, itemId = OTHER_HUFF });
        var blow = new ReqHunting("711", $"{Huff.id}", useLuckItem: false); // as for a small Huff
        Refused(ErrorCodes.NOT_THERE, blow, blow with { itemId = WHIRLPOOL });
        Refused(ErrorCodes.LOCKED_MAP, blow with { mapId = OTHER_DREAM, itemId = OTHER_HUFF });
        // The unspoiled turn still passes, so the refusals came from what was changed and left
        // nothing behind that blocks him.
        Ask(turn);
    }
}
