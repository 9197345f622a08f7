/*
 * Checks the places that MoveToFreePlace finds for things from the shop. Light clears the fog
 * around a lamp and takes the lamp away, so a test can widen the player's view step by step. Offer
 * then takes a thing in hand from several points of view and checks that its place is allowed, in
 * sight and well on the screen. Two further tests check that the next of a row doesn't lie on the
 * last, and that a chest isn't covered.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>In the first hour, what players take from the shop with a tap is offered a good place by itself: allowed and in sight.</summary>
public sealed class OfferTests() : GameTest(sampleWorld: true)
{
    const int FIELD = 2000101, HEN = 2000102, HEN_FEED = 2000141, SAWBENCH = 2030001, KILN = 2030004, COTTAGE = 2010002;

    static MapManager Map => MapManager.Instance;

    static MapCameraController MapCamera => MapCameraController.instance;

    [Fact]
    public void A_new_thing_is_offered_a_good_place()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("told");
        LoadMap(1);
        // The lamps are lit one at a time between the offers, so each thing has to find room in
        // the part of town that is open by then.
        Light(2010101);
        Offer(SAWBENCH);
        Light(2010102);
        Offer(FIELD);
        Offer(HEN);
        Offer(HEN_FEED);
        Light(2010103);
        Offer(KILN);
        Offer(COTTAGE);
    }

    [Fact]
    public void The_next_in_a_row_leaves_room_for_the_last()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("told");
        LoadMap(1);
        Light(2010101);
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, 500);
        Step(30);
        MapCamera.PreCreatBuilding($"{FIELD}", new(62, 78), isPrize: false);
        MapCamera.MoveToFreePlace();
        Step(90);
        var first = MapCamera.CurEditingObj!.GetLogicPosition();
        var size = MapCamera.CurEditingObj.GetSize();
        MapCamera.RequestBuildBuilding().Forget();
        // No step lies in between: the next field must be in hand as soon as the request is sent,
        // without waiting for the server.
        var apart = MapCamera.CurEditingObj!.GetLogicPosition() - first;
        // Two equal rectangles stay clear of each other if they are a full size apart on one axis.
        // For 4 by 4, a distance of (4, 0) will do, but (3, 3) overlaps.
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
        var size = moduleTpl.GetMapBuildingTpl(SAWBENCH)!;
        // The chest stands just outside the cells of the first offer, so that place is still free;
        // only the view of the chest speaks against it.
        Map.CreateMapGameObject(new() { id = Map.GetUniqueID(), type = OBJECT_TYPE.CHEST, resource_id = CHEST,
            logic_pos = new(first.x + size.sizeX, first.y - 1) }, null);
        Assert.NotEqual(first, Offered());

        static Vector2i Offered()
        {
            MapCamera.PreCreatBuilding($"{SAWBENCH}", new(62, 78), isPrize: false);
            MapCamera.MoveToFreePlace();
            var place = MapCamera.CurEditingObj!.GetLogicPosition();
            // Putting it back leaves the map as it was, so the chest is all that differs between
            // the two calls.
            MapCamera.CancelBuilding();
            return place;
        }
    }

    static void Light(int lamp)
    {
        // Single needs the lamp to be on the map still, and it is removed below, so a lamp can be
        // lit only once.
        var data = Map.GetGameObjectDict().Values.Single(data => data.resource_id == lamp);
        FogManager.Instance.CheckUnlockFog(data, new());
        Map.RemoveGameObject(data.id);
    }

    /// <summary>Checks the place for a building wherever the player looks: at the square, the mill, a house, the road, the edge of the
    /// fog.</summary>
    void Offer(int kind)
    {
        foreach (var look in (Vector2i[])[new(62, 78), new(55, 73), new(58, 83), new(84, 86), new(50, 70)])
        {
            MapCamera.PreCreatBuilding($"{kind}", look, isPrize: false);
            MapCamera.MoveToFreePlace();
            Step(90); // the camera follows
            var held = MapCamera.CurEditingObj!;
            var place = held.GetLogicPosition();
            var size = held.GetSize();
            string what = $"{kind}, offered at {place} to somebody who looks at {look}";
            // Setting it where it already stands changes nothing, but the answer tells whether the
            // place is allowed.
            Assert.True(held.SetLogicPosition(place), $"{what}, can't stand there");
            Assert.True(MapManager.IsInSight(place, size), $"{what}, is hidden");
            var middle = Camera.Main!.ToScreen(held.GetCenterWorldPos());
            // The lower 30 percent of the screen don't count as a good place: on a height of 1000,
            // the middle must lie above 300.
            Assert.True(middle.X > 0 && middle.X < Screen.Width && middle.Y > 0.3f * Screen.Height
                    && middle.Y < Screen.Height && !MapCamera.IsUnderBar,
                $"{what}, lies at {middle} of the screen");
            // The next look has to start with empty hands.
            MapCamera.CancelBuilding();
            Step(5);
        }
    }
}
