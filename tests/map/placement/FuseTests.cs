/*
 * Follows bombs from the bag, and fireworks that lie on the map, through aiming, burning and going
 * off. Come enters an account and loads a map; the tests then take a bomb in hand through
 * MapCameraController, put it down and watch isBombing. What was hit is read from the map, and
 * what was used up from the bag. The last test throws no bomb but asks GetBombResult a thousand
 * times, to check its sums when a discount applies.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A bomb from the bag to the bang.</summary>
public sealed class FuseTests : GameTest
{
    static MapManager Map => MapManager.Instance;

    public FuseTests() : base(sampleWorld: true)
    {
        Start();
        Come("told", 1);
    }

    void Come(string account, int map)
    {
        Enter(account);
        LoadMap(map);
        Step(30);
    }

    [Fact]
    public void A_bomb_goes_off_after_three_seconds_and_takes_what_is_near()
    {
        Account.Give("10099", 1);
        Step(10);
        var hand = MapCameraController.instance;
        hand.PreCreateBomb(new(1245, 573, 0));
        Assert.Equal(MapInputStatus.Bomb, hand.InputStatus);
        var cell = hand.CurEditingObj!.GetLogicPosition();
        var aimed = ((BombBase)hand.CurEditingObj!).bombResult;
        aimed.Release(); // no other bomb may hit what it holds
        int[] hit = [.. Map.GetBombIds(cell, moduleTpl.GetBombTpl("1")!.power).Keys];
        // Taken back before the bomb is put down, so that looking up the ids leaves the aiming as
        // it was.
        aimed.Hold();
        hand.CreateOrMoveBuilding();
        Assert.Equal((MapInputStatus.Normal, true), (hand.InputStatus, Map.isBombing));
        Step(170);
        // After 170 steps the fuse must still burn; the wait that follows gives it a limit for
        // going off.
        Assert.True(Map.isBombing);
        Until(() => !Map.isBombing, 5);
        Step(10);
        // Something hit is either gone from the map or still there with a cooldown running.
        Assert.Contains(hit, static id => Map.GetGameObjectData(id) is not { } left || left.cd_time > 0);
        Assert.Equal(0, BagDataManager.Instance.GetBombCount());
    }

    [Fact]
    public void A_map_has_small_bombs_of_its_own()
    {
        // The constructor has already entered another account, so that connection is closed first.
        moduleNet.Disconnect();
        Come("attic", 201);
        Account.Give("5013", 1);
        Step(10);
        int fireworks = BagDataManager.Instance.GetBombCount();
        MapCameraController.instance.PreCreateMiniBomb(new(640, 360, 0));
        Assert.IsType<BuildMiniBombGameObject>(MapCameraController.instance.CurEditingObj);
        MapCameraController.instance.CreateOrMoveBuilding();
        Until(() => !Map.isBombing, 5);
        Step(10);
        // The small bomb uses up its own item and leaves the number of ordinary bombs as it was.
        Assert.Equal((0, fireworks), (moduleItem.GetItemCount("5013"), BagDataManager.Instance.GetBombCount()));
    }

    [Fact]
    public void A_firework_whose_map_is_left_before_the_bang_lies_there_again()
    {
        const int FORGOTTEN = 2415003;
        var firework = (BuildBombStaticGameObject)PutUp($"{FORGOTTEN}").mBaseGameObject!;
        firework.OnClick(); // selects it
        firework.OnClick();
        // Leaves while the fuse burns; the steps after it are there for a bang that would wrongly
        // follow the player.
        LoadMap(101);
        Step(300);
        Assert.Equal(0, Account.Figures.bomb);
        LoadMap(1);
        Assert.NotNull(Map.GetObjectDataByResourceID(FORGOTTEN, find_in_fog: false));
    }

    [Theory]
    [InlineData(2415002, 12)]
    [InlineData(2415003, 0)]
    public void What_lies_about_says_its_price(int kind, int gems) => Assert.Equal(gems, BuildBombStaticGameObject.BombOf(kind)!.costNum);

    [Fact]
    public void With_a_discount_too_nothing_is_left_of_what_is_taken_whole()
    {
        Account.Give("1505", 1); // a sharp axe
        Step(10);
        // A fixed seed gives the same places and powers in each run, so a failure can be repeated.
        var random = new Random(1);
        int whole = 0;
        for (int i = 0; i < 1000; i++)
        {
            int power = random.Next(1, 60);
            Map.GetBombResult(new(random.Next(112), random.Next(112)), power, out string ids, out string costs, out string checks);
            // The three lists run side by side: the same index means the same thing in each of
            // them.
            var hit = Items(ids).Zip(Items(costs), Items(checks)).ToArray();
            Assert.True(hit.Sum(static one => one.Third) <= power);
            foreach (var (id, cost, check) in hit)
            {
                var data = Map.GetGameObjectData(id)!;
                Assert.InRange(cost, 1, data.LeftCost);
                // With less than the discounted price the thing is only partly taken, and the
                // range above is all that can be said.
                if (check < Map.CalGuildMineRealCost(data)) continue;
                // Whoever pays the discounted price must get the whole: with 10 left and a price
                // of 8, a check of 8 has to take a cost of 10. Such a case, with check below cost,
                // is counted.
                Assert.Equal(data.LeftCost, cost);
                if (check < cost) whole++;
            }
        }
        Assert.True(whole > 100); // the discount counted

        static int[] Items(string list) => Json.Read<JObject>(list)!["Items"]!.Values<int>().ToArray();
    }
}
