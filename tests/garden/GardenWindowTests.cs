/*
 * Opens the garden's windows and panels in a prepared garden, taps their buttons and checks what
 * they show and what the account gained or lost. The login tests at the end don't start from that
 * garden: they call Start and Enter themselves, because refusals have to be armed, or the day's
 * gifts watched, before or while the player comes in.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What the garden's windows and panels show.</summary>
public sealed class GardenWindowTests : GardenTest
{
    [Fact]
    public void A_bed_shows_what_can_be_done_with_it()
    {
        var young = Bed(static bed => bed.plant_data is { IsGrown: false });
        young.OnClick();
        Tap(Opened<GardenBuildView>().btnBuild);
        young.OnClick();
        Step(5);
        // The panel is fetched after the second click, when the tea has been poured, so it has to
        // offer the hurry and a price for it.
        var panel = GUIManager.Instance.HUDController!.CostPanel.GetBelow<HudCField>()!;
        Assert.True(panel.obj_cultivate.Active && !panel.obj_finished.Active && !panel.obj_empty.Active);
        Assert.NotEqual("0", panel.txt_gem_cost.Value);
        GardenStorageSelectView.Show(false);
        Opened<GardenStorageSelectView>();
        Assert.False(panel.Node.Active); // another window closes it
    }

    [Fact]
    public void The_question_about_the_hamper_is_about_the_garden_as_it_is_now()
    {
        GardenRewardView.Show();
        var window = Opened<GardenRewardView>();
        Tap(window.btn_claim);
        int level = moduleGarden.GetBaseData()!.level;
        Assert.Equal((true, $"{level}"), (window.obj_confirm.Active, window.txt_confirm_cur_lvl.Value));
        // Raises the level on the server while the question is open, and has the server tell it.
        // The window has to write the new level without being opened again.
        Truth.Record.level++;
        Truth.TellRecord();
        Until(() => moduleGarden.GetBaseData()!.level > level);
        Assert.Equal((true, $"{level + 1}"), (window.obj_confirm.Active, window.txt_confirm_cur_lvl.Value));
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 60, true)]
    [InlineData(4, 60, false)]
    public void Only_what_grows_has_a_price(int status, int remain, bool hasPrice)
    {
        var bed = Bed(static bed => bed.plant_data is not null);
        // Replaces the plant on the client only, to set any status at will. The time left is
        // passed to GetSpeedupCostGem directly: status 1 with 60 seconds has a price, the same 60
        // seconds at status 4 have none.
        bed.plant_data = new() { gId = "77", plantId = "2051", status = status, leftCost = 1, endTime = 0 };
        bed.ShowPanel(HudCField.ShowType.Cultivate);
        Step(2);
        int price = GUIManager.Instance.HUDController!.CostPanel.GetBelow<HudCField>()!.GetSpeedupCostGem(remain);
        Assert.Equal(hasPrice, price > 0);
    }

    [Fact]
    public void While_a_look_is_tried_on_a_slow_click_picks_up_no_plant()
    {
        var bed = Bed(static bed => bed.plant_data is { IsGrown: true });
        moduleBuildingAppearance.PreviewAppearance("2092", $"{BED}", null);
        MapCameraController.instance.MoveToTarget(bed.m_data, ZoomType.Stay);
        Step(120);
        // Held for 30 steps on a grown plant, which would otherwise take it up. While a look is
        // tried on, the input has to stay Normal.
        ClickAt(Camera.Main!.ToScreen(bed.GetCenterWorldPos()).xy(), holds: 30);
        Assert.Equal(MapInputStatus.Normal, MapCameraController.instance.InputStatus);
        Tap(Opened<ConsoleView>().btn_cancel);
        Assert.False(moduleBuildingAppearance.isPreview);
    }

    [Fact]
    public void A_story_that_begins_while_a_look_is_tried_on_is_not_covered()
    {
        // The callback would open the storage once the trying on ends. A story ends it too, but
        // the storage must not come up over the story.
        moduleBuildingAppearance.PreviewAppearance("2092", $"{BED}", static () => GardenStorageView.Show(QMConfig.GARDEN_TYPE_FIELD));
        Opened<ConsoleView>();
        Assert.True(StoryDataManager.Instance.TriggerStoryById(moduleTpl.Sorted<TplStory>().First(static row => row.mapId == $"{MAP}").id));
        Step(60);
        Assert.Equal((null, false), (Window<GardenStorageView>(), moduleBuildingAppearance.isPreview));
    }

    [Fact]
    public void A_crossing_needs_two_that_go_together()
    {
        GardenStorageFuncView.Show(QMConfig.GARDEN_TYPE_POLLEN, 0, 0);
        var view = Opened<GardenStorageFuncView>();
        var cells = view.Node.All<GardenStorageFuncItem>();
        Assert.Equal(3, cells.Count);
        int seeds = moduleGarden.GetSeedDatas()!.Sum(static seed => seed.stack);
        // Nothing is chosen yet, so this tap must leave the seeds as they are. Only with two cells
        // chosen does the same button add one.
        Tap(view.btn_compose);
        Assert.Equal(seeds, moduleGarden.GetSeedDatas()!.Sum(static seed => seed.stack));
        Tap(cells[0].Node);
        Tap(cells[1].Node);
        Tap(view.btn_compose);
        Assert.Equal(seeds + 1, moduleGarden.GetSeedDatas()!.Sum(static seed => seed.stack));
    }

    [Fact]
    public void A_picture_in_the_storage_keeps_its_place_when_the_list_is_pulled()
    {
        GardenStorageFuncView.Show(QMConfig.GARDEN_TYPE_POLLEN, 0, 0);
        var cell = Opened<GardenStorageFuncView>().Node.All<GardenStorageFuncItem>()[0];
        Step(60);
        var at = Hand.PlaceOf(cell.Node)!.Value;
        var place = cell.icon.Node.LocalPosition;
        // Runs beside the steps that follow, so the list is being pulled while they pass. The
        // icon's place is taken relative to its cell, which may itself move.
        CoroutineManager.instance!.StartRoutine(Hand.Press(at, at + new Vector2(0, 80)));
        Step(60);
        Assert.Equal(place, cell.icon.Node.LocalPosition);
    }

    [Fact]
    public void The_book_pays_for_each_discovery_once()
    {
        int waiting = moduleGarden.GetHandbookNoticeCount(), gems = Account.Finance("superMoney");
        GardenHandbookView.Show();
        var view = Opened<GardenHandbookView>();
        var entry = view.items.First(static item => item.obj_gem.Active);
        // Three taps in a row, but the notices may go down by just one and the gems rise by 1 to
        // 9, so the further taps pay nothing.
        Tap(entry.btn_collect, times: 3);
        Step(60);
        Assert.Equal(waiting - 1, moduleGarden.GetHandbookNoticeCount());
        Assert.InRange(Account.Finance("superMoney") - gems, 1, 9);
    }

    [Fact]
    public void A_button_that_waited_for_an_answer_is_green_again_for_the_next_chest()
    {
        // The second round is the real test: a button left with its waiting material by the first
        // claim would still have it when the next chest is shown.
        for (int i = 0; i < 2; i++)
        {
            CommonChestRewardAnimView.ShowRewards([new("1401", QMConfig.MAPITEM_TYPE_ITEM, 2)],
                protocol: new ReqGetGardenWeeklyReward(), onClaim: moduleGarden.GetGardenWeeklyReward);
            var chest = Opened<CommonChestRewardAnimView>();
            Step(240);
            Assert.Null(chest.btn_claim.Get<Graphic>()!.Material);
            Tap(chest.btn_claim);
            Until(static () => Window<CommonChestRewardAnimView>() is null, 5);
        }
    }

    [Fact]
    public void Whoever_sells_gets_moonpennies()
    {
        string coin = ModulePlantTrading.RiftGoldItemId, gId = moduleGarden.GetSeedGIdsByType("all", isTrading: false)![0];
        int coins = Account.Count(coin), stack = moduleGarden.GetSeedData(gId)!.stack;
        GardenSellView.Show(QMConfig.GARDEN_TYPE_SEED, gId, null);
        var view = Opened<GardenSellView>();
        // Presses and lets go nine times. The amount has to stop at the stack, because the sum
        // expected at the end is that of the whole stack and no more.
        for (int i = 0; i < 9; i++) // no more than there are
        {
            EventListener.Get(view.btnAdd).onPress!(view.btnAdd, true);
            EventListener.Get(view.btnAdd).onPress!(view.btnAdd, false);
        }
        // The first sale is refused, so the button has to come back. The second sells everything,
        // and the coins are counted from before both.
        Server.Faults.Next("sellSeed", Fault.Refuse(7));
        Tap(view.btnSell);
        Step(30);
        Assert.Null(view.btnSell.Get<Graphic>()!.Material); // it can be tapped again
        Tap(view.btnSell);
        Step(30);
        Assert.Null(moduleGarden.GetSeedData(gId));
        // The part of the seed's id before the dash is its row in the table. Three seeds at a
        // price of 5 would bring 15.
        Assert.Equal(coins + stack * Account.Need<TplGardenSeed>(gId.Split('-')[0]).sellingPrice, Account.Count(coin));
    }
}

/// <summary>Players whose garden hasn't begun, or can't be read.</summary>
public sealed class GardenLoginTests() : GameTest(sampleWorld: true)
{
    [Fact]
    public void Nobody_needs_a_garden()
    {
        Start();
        Enter("new");
        // Without a garden there are no base data, and each question about it has to answer 0 or
        // false instead of failing.
        Assert.Null(moduleGarden.GetBaseData());
        Assert.Equal((0, 0, false, false), (moduleGarden.GetGardenMaxLevel(), moduleGarden.GetHandbookNoticeCount(),
            moduleGarden.HasNotice(), moduleGarden.CanClaimReward()));
    }

    [Fact]
    public void A_garden_that_is_refused_keeps_nobody_outside()
    {
        Start();
        // Armed before Enter, as both requests belong to the login. The player still has to get
        // in, just without garden data.
        foreach (string op in (string[])["checkGardenStatus", "getGardenBaseData"]) Server.Faults.Next(op, Fault.Refuse(7));
        Enter("garden");
        Assert.Null(moduleGarden.GetBaseData());
    }

    [Fact]
    public void What_the_garden_has_become_is_told_after_the_gift_of_the_day()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("garden");
        moduleActivity.GetActivityGiftSignScheduleData()?.status = ActivityState.OVER; // else that of an event comes first
        LoadMap(9);
        var gift = Opened<LoginRewardView>();
        // As long as the gift is open, the garden's news has to wait; it may come only after the
        // gift has been hidden.
        Never(static () => Window<GardenLevelUpView>() is not null, 5);
        gift.Hide();
        Opened<GardenLevelUpView>();
    }
}
