/*
 * Drives the client's modules and windows, then holds their answers against the server's record of
 * the run. Truth fetches that record anew at each access, whereas moduleGuildMine answers from
 * what the client has been told, so frames have to pass before the two can agree. The way under
 * the bed takes two calls in this order: one draws the ways on offer, the other enters one of
 * them. The last test cuts in after the second call has been sent.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Places in the guild mine: the bowl of milk that lowers the danger level, and side ways to other maps.</summary>
public sealed class MeetingTests : GuildMineTest
{
    const string BED = "7111", BOWL = "7112";

    public MeetingTests() : base("underbed", 712) { }

    GuildMineRun Truth => GuildMine.Need(Account);

    [Fact]
    public void Tokens_are_at_home_and_buy_things_all_the_same()
    {
        Account.Give(ModuleGuildAct.CoinItemId, 30);
        Step(5);
        Assert.Equal(30, moduleGuildAct.GetActCoin());
    }

    [Fact]
    public void Warm_milk_calms_the_Hill_down_once()
    {
        int before = Truth.awakeValue;
        Assert.True(Wait(moduleGuildMine.GuildMinePensieve("712", BOWL)));
        Step(5);
        Assert.Equal((before - 30, before - 30, 0),
            (Truth.awakeValue, moduleGuildMine.GetBaseData()!.awakeValue, MapManager.Instance.GetGameObjectData(BOWL.ToInt())!.status));
        // The bowl is used up, as its status 0 shows above; a second drink must be refused and
        // leave the value alone.
        Assert.False(Wait(moduleGuildMine.GuildMinePensieve("712", BOWL)));
        Assert.Equal(before - 30, Truth.awakeValue);
    }

    [Fact]
    public void Under_the_bed_a_way_leads_to_another_dream_of_the_layer()
    {
        // No way leads back up: the player may already have passed whatever follows there.
        Assert.All(moduleTpl.Rows<TplGuildMineCellarQuestion>().Values,
            static way => Assert.DoesNotContain(way.postionList, static rows => rows < 0));
        Assert.True(Wait(moduleGuildMine.GuildMineRandomCellarQuestion("712", BED)));
        string[] ways = [.. moduleGuildMine.GetCellarQuestionData()!];
        // Asking again must give the same ways, or a player could go on asking until a better one
        // came.
        Assert.True(Wait(moduleGuildMine.GuildMineRandomCellarQuestion("712", BED)));
        Assert.Equal(ways, moduleGuildMine.GetCellarQuestionData());
        // A row that exists in the table but wasn't among those offered is refused.
        Assert.False(Wait(moduleGuildMine.GuildMineEnterMapByCellar("712", BED,
            moduleTpl.Rows<TplGuildMineCellarQuestion>().Keys.Except(ways).First())));

        GuildMineCellarView.Show(BED, 2428311);
        var window = Opened<GuildMineCellarView>();
        Assert.Equal(3, window.obj_direction.Count(static way => way.Node.Active));
        window.obj_direction[1].On = true;
        window.obj_direction[1].On = false;
        Tap(window.btn_certain);
        Step(240); // until the next message may be read
        Assert.Equal("101", Truth.stageId); // the choice was taken back
        // A double click has to count as one choice. Were it to switch on and off again as above,
        // the next tap would do nothing and the stage would stay 101.
        DoubleClick(Hand.PlaceOf(window.obj_direction[1].Node)!.Value);
        Tap(window.btn_certain);
        Until(() => Truth.stageId != "101", 5);
        Until(() => MapManager.CurMapId == Truth.MapId.ToInt() && moduleGuildMine.GetCurStageId() == Truth.stageId, 60);
        Assert.Contains(UtilsFunc.I18n("ui.guildmine.succeed", UtilsFunc.I18n(moduleTpl.GetMapTpl(Truth.MapId)!.nameId)),
            GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said));
        Assert.Equal((1, "101", null),
            (Truth.layer, Assert.Single(moduleGuildMine.GetMapInfo()!.finishStageList), moduleGuildMine.GetCellarQuestionData()));
    }

    [Fact]
    public void Who_turns_back_for_home_under_the_bed_stays_there()
    {
        Assert.True(Wait(moduleGuildMine.GuildMineRandomCellarQuestion("712", BED)));
        // Not awaited, so that the home button is tapped while the way down is still being taken.
        moduleGuildMine.GuildMineEnterMapByCellar("712", BED, moduleGuildMine.GetCellarQuestionData()![1]).Forget();
        Tap(Opened<GuildMineMapView>().btn_home);
        Until(static () => moduleMap is { curMapId: "1", hasEntered: true }, 60);
        // Time for a late arrival to drag the player off again, which must not happen.
        Step(120);
        Assert.Equal(("1", Truth.stageId), (moduleMap.curMapId, moduleGuildMine.GetCurStageId()));
        moduleGuildMine.GoThroughGate();
        Until(() => moduleMap.hasEntered && moduleMap.curMapId == Truth.MapId, 60);
    }
}
