using Town.Server;

namespace Town.Tests;

/// <summary>In the first hour, what players take from the shop is offered a good place by itself: allowed, in sight, and near others of its
/// kind.</summary>
public sealed class OfferTests() : GameTest(sampleWorld: true)
{
    const int FIELD = 2000101, HEN = 2000102, COW = 2000103, NEST_HOUSE = 2000104, HEN_FEED = 2000141, COW_FEED = 2000142,
        SAWBENCH = 2030001, KILN = 2030004, COTTAGE = 2010002;

    static MapManager Map => MapManager.Instance;

    static MapCameraController Hand => MapCameraController.instance;

    [Fact]
    public void A_new_thing_is_offered_a_good_place()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("told");
        LoadMap(1);
        Light(2010101);
        Offer(SAWBENCH);
        Light(2010102);
        Offer(FIELD, FIELD);
        Offer(HEN, NEST_HOUSE);
        Offer(HEN_FEED, NEST_HOUSE);
        Light(2010103);
        Offer(KILN);
        Offer(COTTAGE);
        Offer(COW, NEST_HOUSE);
        Map.CreateMapGameObject(new() { id = Map.GetUniqueID(), type = OBJECT_TYPE.BUILD, resource_id = COW, logic_pos = new(66, 70) },
            null);
        Offer(COW_FEED, COW);
    }

    [Fact]
    public void The_next_in_a_row_leaves_room_for_the_last()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("told");
        LoadMap(1);
        Light(2010101);
        lock (Server.World.Lock) Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, 500);
        Step(30);
        Hand.PreCreatBuilding($"{FIELD}", new(62, 78), isPrize: false);
        Hand.MoveToFreePlace();
        Step(90);
        var (first, size) = (Hand.CurEditingObj!.GetLogicPosition(), Hand.CurEditingObj.GetSize());
        Hand.RequestBuildBuilding().Forget();
        var apart = Hand.CurEditingObj!.GetLogicPosition() - first;
        Assert.True(Math.Abs(apart.x) >= size.x || Math.Abs(apart.y) >= size.y, $"{apart} away, but it is {size} large");
    }

    [Fact]
    public void No_chest_vanishes_behind_what_is_offered()
    {
        const int CHEST = 51000;
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("told");
        LoadMap(1);
        Light(2010101);
        var first = Offered();
        var size = ZOZire.moduleTpl.GetMapBuildingTpl(SAWBENCH)!;
        Map.CreateMapGameObject(new() { id = Map.GetUniqueID(), type = OBJECT_TYPE.CHEST, resource_id = CHEST,
            logic_pos = new(first.x + size.sizeX, first.y - 1) }, null);
        Assert.NotEqual(first, Offered());

        static Vector2i Offered()
        {
            Hand.PreCreatBuilding($"{SAWBENCH}", new(62, 78), isPrize: false);
            Hand.MoveToFreePlace();
            var place = Hand.CurEditingObj!.GetLogicPosition();
            Hand.CancelBuilding();
            return place;
        }
    }

    static void Light(int lamp)
    {
        var data = Map.GetGameObjectDict().Values.Single(data => data.resource_id == lamp);
        FogManager.Instance.CheckUnlockFog(data, new());
        Map.RemoveGameObject(data.id);
    }

    /// <summary>Checks the place for a building wherever the player looks, or lets it go: at the square, the mill, a house, the road, the
    /// edge of the fog.</summary>
    void Offer(int kind, int neighbour = 0)
    {
        foreach (bool isChosen in (bool[])[false, true])
        foreach (var look in (Vector2i[])[new(62, 78), new(55, 73), new(58, 83), new(84, 86), new(50, 70)])
        {
            Hand.PreCreatBuilding($"{kind}", look, isPrize: false);
            Hand.MoveToFreePlace(isChosen);
            Step(90); // the camera follows
            var held = Hand.CurEditingObj!;
            var (place, size) = (held.GetLogicPosition(), held.GetSize());
            string what = $"{kind}, offered at {place} to somebody who looks at {look}";
            Assert.True(held.SetLogicPosition(place), $"{what}, can't stand there");
            Assert.True(isChosen ? MapManager.HiddenPoints(place, size) < 3 : MapManager.IsInSight(place, size), $"{what}, is hidden");
            Assert.True(neighbour == 0 || isChosen && kind is not (HEN or COW or HEN_FEED or COW_FEED)
                    || Map.GetGameObjectDict().Values.Any(data => data.resource_id == neighbour && data != held.m_data
                        && (data.logic_pos - place).sqrMagnitude <= (isChosen ? 18 * 18 : 12 * 12)),
                $"{what}, is alone");
            var middle = Camera.Main!.ToScreen(held.GetCenterWorldPos());
            Assert.True(middle.X > 0 && middle.X < Screen.Width && middle.Y > (isChosen ? 0 : 0.3f * Screen.Height)
                    && middle.Y < Screen.Height && !Hand.IsUnderBar,
                $"{what}, lies at {middle} of the screen");
            Hand.CancelBuilding();
            Step(5);
        }
    }
}
