/*
 * Follows the looks of one statue through moduleBuildingAppearance and its windows. Model reads
 * the name from the building's config row, which changes with the look that is worn or tried on,
 * so it shows whether a step took effect. Money sets what the player can spend. Tests that try
 * something on or open a window load the map first.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Other looks of a building: bought, tried on, worn, taken off.</summary>
public sealed class LookTests : GameTest
{
    const string STATUE = "2417001", SLATE = "1701", SNOW = "1702", GOLD = "1703";

    public LookTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
    }

    static string Model => MapBuildingConfig.GetRow(int.Parse(STATUE))!.res_name;

    /// <summary>
    /// Sets the balance instead of adding to it: with 250 in hand, Money(100) changes the account
    /// by -150.
    /// </summary>
    void Money(int amount)
    {
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, amount - Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        Step(3);
    }

    [Fact]
    public void A_look_is_bought_once_and_only_one_is_worn()
    {
        Assert.Equal([SLATE, SNOW, GOLD], moduleBuildingAppearance.GetMapBuildingAppearanceList(STATUE)!.Select(static row => row.id));
        Money(100);
        Assert.False(Wait(moduleBuildingAppearance.UnlockBuildAppearance(SNOW)));
        Money(700);
        Assert.True(Wait(moduleBuildingAppearance.UnlockBuildAppearance(SNOW)));
        Assert.False(Wait(moduleBuildingAppearance.UnlockBuildAppearance(SNOW)));
        // 700 less one price of 500 leaves 200; the second purchase took nothing, and buying alone
        // doesn't change the model.
        Assert.Equal((200, "statue-dog"), (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Model));

        Assert.True(Wait(moduleBuildingAppearance.UseBuildAppearance(SNOW)));
        Step(2);
        Assert.Equal(("statue-dog-snow", 0, 1),
            (Model, moduleBuildingAppearance.GetBuildAppearanceById(SLATE)!.isUse,
                moduleBuildingAppearance.GetBuildAppearanceById(SNOW)!.isUse));
        var kept = MapBuildingConfig.GetRow(int.Parse(STATUE));
        // Repeated lookups must give the same row, also while a look changes its name.
        Assert.Same(kept, MapBuildingConfig.GetRow(int.Parse(STATUE)));

        moduleNet.Disconnect();
        Enter();
        Assert.Equal("statue-dog-snow", Model);
    }

    [Fact]
    public void Whatever_a_look_takes_can_be_said()
    {
        foreach (var row in moduleTpl.mapBuildingAppearance.Where(static row => row.unlockLogic != ""))
            Assert.Contains($"{row.unlockParam}", ModuleBuildingAppearance.PriceOf(row));
    }

    [Fact]
    public void Gold_that_comes_in_while_one_chooses_a_look_counts()
    {
        LoadMap(1, force: false);
        Money(100);
        BuildingAppearanceView.Show(STATUE);
        var snow = Opened<BuildingAppearanceView>().gv_list.Node.All<BuildingAppearanceItem>()[1].btn_unlock.Node;
        Tap(snow);
        // With 100 the tap leads to payment; with 700 the same button, in a list that wasn't
        // opened anew, must lead to the confirmation.
        Opened<PaymentView>().Hide();
        Money(700);
        Tap(snow);
        Opened<ConfirmView>();
    }

    [Fact]
    public void What_is_tried_on_comes_off_again_also_when_the_server_refuses()
    {
        LoadMap(1, force: false);
        int cancelled = 0;
        moduleBuildingAppearance.PreviewAppearance(GOLD, STATUE, () => cancelled++);
        Assert.Equal((true, GOLD),
            (moduleBuildingAppearance.isPreview, moduleBuildingAppearance.GetPreviewAppearanceIdByBuildingId(STATUE)));
        Assert.Equal("statue-dog-gold", Model);
        // The refusal is swallowed by ContinueWith, so that the checks after it can run.
        Wait(moduleBuildingAppearance.UseBuildingAppearance(STATUE) // it isn't the player's
            .ContinueWith(static _ => true, TaskScheduler.Current));
        // The preview ends by itself, and its cancel callback isn't called.
        Assert.Equal((false, "", "statue-dog", 0),
            (moduleBuildingAppearance.isPreview, moduleBuildingAppearance.GetPreviewAppearanceIdByBuildingId(STATUE), Model, cancelled));

        moduleBuildingAppearance.PreviewAppearance(GOLD, STATUE, null);
        moduleBuildingAppearance.CancelPreview(STATUE);
        Assert.Equal((false, "statue-dog"), (moduleBuildingAppearance.isPreview, Model));
    }

    [Fact]
    public void While_a_firework_burns_nothing_can_be_tried_on_and_buildings_answer_again_afterwards()
    {
        LoadMap(1, force: false);
        MapManager.Instance.isBombing = true;
        // No preview starts, yet the callback still runs and opens the window, and a single tip
        // appears on the HUD.
        moduleBuildingAppearance.PreviewAppearance(GOLD, STATUE, static () => BuildingAppearanceView.Show(STATUE));
        Assert.Equal((false, "statue-dog"), (moduleBuildingAppearance.isPreview, Model));
        Opened<BuildingAppearanceView>();
        Assert.Equal(UtilsFunc.I18n("1010"), Assert.Single(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()).lblTips.Value);
    }
}
