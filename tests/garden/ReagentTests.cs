/*
 * Follows a tea from its ingredients to the finished goods, and the player's way to the kettle
 * from the town map. Cup reads the state from the client module and Shown finds the matching cell
 * in the open window, both anew at each use, so assertions after a Step see the current state.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Teas for plants.</summary>
public sealed class ReagentTests : GardenTest
{
    const string TEA = "2001";

    static ReagentCultivationData Cup =>
        moduleReagent.GetReagentData().First(static cup => cup is { type: QMConfig.REAGENT_TYPE_GROWTH, canisterIdx: 0 });

    /// <summary>
    /// The cell is found by the text it shows, so this works only while the client speaks English
    /// and the window is open.
    /// </summary>
    static ReagentItem Shown => Opened().First(static cell => cell.lbl_name.Value.StartsWith("Growing", StringComparison.Ordinal));

    static List<ReagentItem> Opened() => Window<ReagentView>()!.scrollCtrl.Node.All<ReagentItem>();

    [Fact]
    public void A_tea_is_put_on_hurried_and_taken_off()
    {
        foreach (var (id, num) in Cup.castItemId.Zip(Cup.castItemNum)) Account.Give(id, num);
        Step(5);
        Assert.True(moduleReagent.GetCanMake());
        MapManager.Instance.GetObjectDataByResourceID(2420002)!.mBaseGameObject!.OnClick();
        Opened<ReagentView>();
        Tap(Shown.btn_start);
        Step(30);
        Assert.True(moduleReagent.IsWorking());
        Assert.True(Shown.obj_schedule.Active);
        Assert.All(Cup.castItemId, id => Assert.Equal(0, Account.Count(id)));

        int tea = Account.Count(TEA), gems = Account.Finance("superMoney");
        Assert.False(Wait(moduleReagent.GetReagentCultivationReward(QMConfig.REAGENT_TYPE_GROWTH, 0))); // it has to brew
        Tap(Shown.btn_speedup);
        Step(90);
        Assert.InRange(gems - Account.Finance("superMoney"), 1, 20);
        Assert.True(moduleReagent.GetCanCollet());
        // Two taps must bring one reward, 4 teas and not 8. A finishTime of 0 means that the cup
        // is empty again.
        Tap(Shown.Node, times: 2);
        Step(30);
        Assert.Equal((tea + 4, 0, false), (Account.Count(TEA), Cup.finishTime, moduleReagent.GetCanCollet()));
    }

    [Fact]
    public void Whoever_needs_tea_in_town_is_led_to_the_gate_and_behind_it_to_the_kettle()
    {
        const int GATE = 2420003, KETTLE = 2420002;
        LoadMap(1);
        moduleItem.ItemGoLogic(TEA, TEA);
        Until(static () => GuideArrow.Target?.m_data.resource_id == GATE, 5);
        MapManager.Instance.OnClickSceneObj(GuideArrow.Target);
        Tap(Opened<GardenEntryView>().btn_go);
        // The condition also acts: it hides the menu each time it is checked, because the menu may
        // come up at any moment while the garden loads.
        Until(static () =>
        {
            GUIManager.Instance.HideLayouts([LayoutType.GardenMenuView]); // the gifts of the day come first
            return GuideArrow.Target?.m_data.resource_id == KETTLE;
        }, 30);
    }

    /// <summary>Players don't aim at its posts.</summary>
    [Fact]
    public void A_tap_into_the_open_gate_means_the_gate()
    {
        LoadMap(1);
        var gate = MapManager.Instance.GetObjectDataByResourceID(2420003)!.mBaseGameObject!;
        var middle = gate.GetCenterWorldPos();
        MapCameraController.instance.SetCameraXYPosition(middle.X, middle.Y);
        Step(10);
        Assert.Equal(gate, MapManager.Instance.GetObjectByScreenPos(Camera.Main!.ToScreen(middle) + new Vector3(0, 40, 0)));
    }

    [Fact]
    public void The_next_cup_waits_for_the_garden_to_grow()
    {
        var cups = moduleReagent.GetReagentData();
        Assert.Equal((ModuleReagent.LOCKED, 4), (cups[^1].canisterIdx, ModuleReagent.NextLevelOf(QMConfig.REAGENT_TYPE_GROWTH)));
        // The level is raised in the server's record and in the client's copy, so both agree
        // without a real level-up. The locked entry at the end of the list must then give way to a
        // real cup.
        Truth.Record.maxLevel = 7;
        moduleGarden.GetBaseData()!.maxLevel = 7;
        Step(120);
        Assert.Equal([0, 0, 1, 2], moduleReagent.GetReagentData().Select(static cup => cup.canisterIdx));
    }
}
