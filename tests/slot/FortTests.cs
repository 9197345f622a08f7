/*
 * Checks what the fort's rooms cost, when they open and how they are paid, first by plain calls to
 * SlotFortRules and then by building through moduleSlot and the windows. The rule tests share the
 * Event and Row tables. The played tests compare the same counters in up to three places: on the
 * screen, in the client's copy held by moduleSlot, and in Truth, which asks the server. Replies
 * take time to arrive, so each action is followed by Wait, Until or Step before anything is
 * compared.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The fort: what rooms cost, which are open, and that every star is paid once.</summary>
public sealed class FortTests : SlotTest
{
    /// <summary>
    /// Repairs cost 50 percent of the building price, and room 5 is the one whose whole damage is
    /// paid for in one go.
    /// </summary>
    static readonly TplSlotMachine Event = new() { buildingRepairRatio = 50, specialBuildingId = "5", buildingId1 = "1" };

    static TplSlotMachineBuilding Row(string id = "1") => new() { id = id, starStages = [3, 5, 8], buildCost = [10, 20, 30] };

    /// <summary>
    /// Twenty stars cover all three stages, yet the answer stops at 2, the last index.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5, 3 }, 4, 1)] // a later stage may be covered even if an earlier one isn't
    [InlineData(new[] { 3, 5, 8 }, 20, 2)]
    [InlineData(new[] { 3, 5, 8 }, 2, 0)]
    public void Stars_make_stages(int[] stages, int stars, int stage) => Assert.Equal(stage, SlotFortRules.StageOf(stages, stars));

    /// <summary>
    /// The price after one star is 20, so one point of repair costs half, 10. Room 5 pays for both
    /// points, 2 × 10 = 20. Four stars lie past the three prices, so 30 is taken.
    /// </summary>
    [Theory]
    [InlineData("1", 0, 0, 0, false, 10)]
    [InlineData("1", 1, 4, 0, false, 30)] // the last price holds for the rest
    [InlineData("1", 0, 1, 2, true, 10)]
    [InlineData("5", 0, 1, 2, true, 20)] // all of it at once
    public void Each_star_has_its_price(string id, int stage, int stars, int damage, bool isRepair, int price) =>
        Assert.Equal(price,
            SlotFortRules.Price(Event, Row(id), new() { tplId = id, stage = stage, stars = stars, damage = damage }, isRepair));

    [Fact]
    public void Odd_prices_are_halved_downwards() => Assert.Equal(7, SlotFortRules.RepairPrice(50, 15));

    /// <summary>
    /// With three rooms finished a room at stage 1 stays locked in village 0, but not in village 1.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 0, true)]
    [InlineData(1, 4, 0, false)]
    [InlineData(1, 3, 1, false)]
    public void No_room_runs_ahead_before_four_are_done(int stage, int finished, int village, bool isLocked) =>
        Assert.Equal(isLocked, SlotFortRules.IsLocked(stage, finished, village));

    /// <summary>
    /// The place is the index of the last threshold reached: 60 passes 50 but not 100, which gives
    /// 2.
    /// </summary>
    [Theory]
    [InlineData(60, 2)]
    [InlineData(49, 1)]
    [InlineData(100, 3)]
    public void Tea_opens_multipliers(int most, int place) => Assert.Equal(place, SlotFortRules.HighestMultiplier([0, 0, 50, 100], most));

    /// <summary>Taps on rooms at random: what can't be built is refused, and costs nothing.</summary>
    [Fact]
    public void A_fort_is_built_to_its_end_and_what_is_shown_is_what_is_paid()
    {
        Account.Give("3101", 600_000);
        Until(static () => moduleSlot.GetBaseData()!.actualMoney > 600_000);
        var dice = new Random(3);
        var chests = new List<string>();
        int gifts = 0;
        // A chest may pay money on top of the new star. Its share is noted here, or the balance
        // after that tap would not add up.
        moduleNet.RegistHandler("slotMachineStarReward", body =>
        {
            chests.Add((string)body!["tplId"]!);
            gifts = (Json.Read<RespGetCommonReward>(body)!.rewards!.items ?? []).Where(static item => item.itemId == "3101")
                .Sum(static item => item.count);
        });
        for (int tap = 0; tap < 160 && moduleSlot.GetBuildingFinishNum() < 5; tap++)
        {
            int index = dice.Next(ModuleSlot.ROOMS);
            string id = moduleSlot.GetBuildingTplByIndex(index)!.id;
            var room = moduleSlot.GetBuildingData(id);
            // Both answers must be read before the tap, because the work itself changes damage and
            // permission.
            bool isRepair = room.damage > 0, mayWork = moduleSlot.CanModifyBuilding(index);
            int price = moduleSlot.GetCost(id, isRepair);
            long before = moduleSlot.GetBaseData()!.actualMoney;
            // Damage is subtracted so that building and repairing can be checked alike: either one
            // raises this number by one.
            int stars = room.totalStars - room.damage;
            gifts = 0;
            bool isBuilt = Wait(isRepair ? moduleSlot.RepairSlotMachineBuilding(id) : moduleSlot.UpgradeSlotMachineBuilding(id));
            Step(2);
            Assert.Equal(mayWork, isBuilt);
            Assert.Equal(isBuilt ? before - price + gifts : before, moduleSlot.GetBaseData()!.actualMoney);
            Assert.Equal(isBuilt ? stars + 1 : stars, room.totalStars - room.damage);
        }
        var truth = Truth;
        // Without this floor the test would also pass if nearly all taps had been refused.
        Assert.True(truth.stars >= 40, $"only {truth.stars} stars");
        Assert.Equal((truth.actualMoney, truth.stars), (moduleSlot.GetBaseData()!.actualMoney, moduleSlot.GetBaseData()!.stars));
        Assert.Equal(["3103", "3104", "3105"], chests); // the two before were opened long ago
        Assert.Equal(truth.maxStars, Account.ScoreOf(moduleSlot.GetActiveScheduleId()).score);
    }

    [Fact]
    public void The_last_room_of_the_list_can_be_reached()
    {
        SlotUpgradeView.Show();
        var list = Opened<SlotUpgradeView>();
        Step(10);
        var (low, high) = list.scroll.Node.Rect.Area;
        // The last room must be out of sight at first, otherwise scrolling would prove nothing.
        Assert.False(IsSeen());
        list.scroll.Position = new(0, 1);
        Step(2);
        Assert.True(IsSeen());

        // The item's position is brought into the scroll's own space, where the visible area was
        // measured.
        bool IsSeen() => list.scroll.Node.ToLocal(list.items[^1].Node.Position).Y is var y && y > low.Y && y < high.Y;
    }

    [Fact]
    public void Each_chest_owns_the_same_piece_of_the_bar()
    {
        // Two chests own half the bar each. Three of 6 stars fill half of the first half, 0.25; 8
        // lies midway between 6 and 10, 0.5 + 0.25. Beyond the last chest the bar stays full.
        Assert.Equal([1, 0.25f, 0.75f, 1], new[] { SlotMapView.ShareOf(3, []), SlotMapView.ShareOf(3, [6, 10]),
            SlotMapView.ShareOf(8, [6, 10]), SlotMapView.ShareOf(99, [6, 10]) });
    }

    /// <summary>The button in the bubble brings a new star, and the counter loses exactly its price.</summary>
    [Fact]
    public void A_tap_on_a_room_builds_it()
    {
        var machine = ToMachine();
        Tap(machine.main.btn_buildings);
        var fort = Arrive<SlotMapView>();
        fort.buildings[1].OnClick();
        var tip = Opened<SlotBuildingTipsView>();
        Step(20);
        // The price is read off the label, separators included, so the test holds the player to
        // the number actually shown.
        long price = long.Parse(tip.txt_cost.Value, System.Globalization.NumberStyles.AllowThousands,
                System.Globalization.CultureInfo.CurrentCulture),
            before = fort.main.cash;
        Tap(tip.obj_btn);
        Until(() => !fort.buildings[1].isAnim, 10);
        Step(120);
        Assert.Equal((before - price, Truth.actualMoney, Truth.stars), (fort.main.cash, fort.main.cash, fort.main.star));
    }

    /// <summary>The answer that was on its way then doesn't disturb the next visit.</summary>
    [Fact]
    public void Whoever_leaves_while_a_room_is_being_built_finds_it_there_again()
    {
        var room = Visit().buildings[1];
        Server.Faults.Next("upgradeSlotMachineBuilding", Fault.Late(8));
        // Nobody awaits the animation, since the player has to leave while it still runs.
        room.ShowBuildAnimation(isRepair: false, null, null).Forget();
        Step(60);
        GUIManager.Instance.HideAllSlotView();
        Until(static () => IsInTown);
        room = Visit().buildings[1];
        // The watch of 10 is longer than the delay of 8, so the old reply comes in while the new
        // room is being observed.
        Never(() => room.isAnim || room.root_model.LocalScale.X != 1, 10);

        SlotMapView Visit()
        {
            SlotMapView.Show(SlotMapView.HOME);
            var fort = Arrive<SlotMapView>();
            Step(30);
            return fort;
        }
    }
}
