/*
 * Sends the player's requests through moduleMap, waits for the replies, and compares the client's
 * map with the server's Account. The constructor enters the sample world and loads map 1. Of finds
 * an object on the client's side, while Give changes the server's side and steps so that the
 * client can follow. Tests on fog and dust work the other way round: they change the server's
 * PlayerMap and look at what the client makes of it.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What players do with single things in town, from the request to the map after the reply.</summary>
public sealed class ActionTests : GameTest
{
    public ActionTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        LoadMap(1);
    }

    /// <summary>
    /// Throws if nothing with this resource lies outside the fog. Call it again after an object has
    /// been replaced, since the data it returned before is then out of date.
    /// </summary>
    static BaseGameObjectData Of(int resource) =>
        MapManager.Instance.GetGameObjectDict().Values.First(data => data.resource_id == resource && !data.IsInFog());

    void Give(string item, int count)
    {
        Account.Give(item, count);
        Step(2);
    }

    [Fact]
    public void Clearing_costs_pep_gives_goods_and_what_grows_back_stays()
    {
        const int LOG_PILE = 31001;
        // Those around the square don't grow back.
        var pile = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => data.resource_id == LOG_PILE && !data.IsInFog() && data.left_count != 1);
        int stamina = Account.Record.stamina;
        // An offer of 0 is refused and must cost nothing: after the accepted request, the total is
        // down by exactly 1.
        Assert.False(Wait(moduleMap.MapMine("1", pile.id, 0, new(), 0, null)));
        Assert.True(Wait(moduleMap.MapMine("1", pile.id, 1, new(), 1, null)));
        Assert.Equal((stamina - 1, 2, 1), (Account.Record.stamina, Account.Count("1001"), Account.Record.exp));
        Assert.True(pile.cd_time > Now);
        Assert.False(Wait(moduleMap.MapMine("1", pile.id, 1, new(), 1, null))); // it has to grow first
        Assert.Equal(stamina - 1, Account.Record.stamina);
    }

    [Fact]
    public void Who_comes_near_a_chest_sees_that_it_can_be_opened()
    {
        var trunk = Of(51000);
        // Puts the player two cells from the chest without walking there.
        MapManager.Instance.CurPlayerGameobject!.SetLogicPosition(new(trunk.logic_pos.x - 2, trunk.logic_pos.y));
        Until(static () => Scene.Find("obj_normal") is not null, 5);
        Assert.Null(Scene.Find("obj_stone"));
    }

    [Fact]
    public void A_chest_opens_once_however_often_it_is_tapped()
    {
        var trunk = Of(51000);
        // WhenAll starts all twenty requests before any reply is awaited, so they overlap. One may
        // succeed, and the goods and experience are given once: 4 and 5, not twenty times that.
        bool[] results =
            Wait(Task.WhenAll(Enumerable.Range(0, 20).Select(_ => moduleMap.MapChest("1", trunk.id, trunk.resource_id, null))));
        Assert.Equal((1, 4, 5), (results.Count(static opened => opened), Account.Count("1007"), Account.Record.exp));
        Assert.Null(MapManager.Instance.GetGameObjectData(trunk.id));
    }

    [Fact]
    public void A_building_is_placed_moved_raised_stored_placed_again_and_sold()
    {
        const int SAWBENCH = 2030001;
        var row = Account.Need<TplMapBuilding>(SAWBENCH);
        Give("2", 100);
        var near = MapManager.Instance.CurPlayerGameobject!.GetLogicPosition();
        // Cell indexes of the 112 by 112 map where a 6 by 4 footprint is free by the server's
        // reckoning, nearest to the player first.
        int[] places = [.. Enumerable.Range(0, 112 * 112).Where(place => CanStand(place))
            .OrderBy(place => (MapManager.Instance.Index2Pos(place) - near).sqrMagnitude)];
        // The second place is more than 6 cells away along x, so that the two footprints can't
        // overlap: with the first at x = 40, it lies at 47 or beyond, or at 33 or before.
        int gold = Account.Count("2"), first = places[0],
            second = places.First(place => Math.Abs(MapManager.Instance.Index2Pos(place).x - MapManager.Instance.Index2Pos(first).x) > 6);

        using var reports = new LuaEnv(static _ => []);
        // Replaces the four report methods with ones that print the deed, map and resource. The
        // lines arrive in Log.Written, where Listen collects them.
        reports.DoString("""
            for _, deed in ipairs { 'Create', 'Upgrade', 'Packup', 'Sell' } do
              patch('Town.ModuleAnalyze', 'ReportBuild' .. deed, function(self, map, record) print(deed .. ' ' .. map .. ' ' .. record.resourceId) end)
            end
            """);
        List<string> told = [];
        Log.Written += Listen;

        Assert.True(Wait(moduleMap.BuildCreate(first, SAWBENCH, 0)));
        Assert.Equal(gold - row.price[0], Account.Count("2"));
        Assert.False(Wait(moduleMap.BuildCreate(second, SAWBENCH, 0))); // one is allowed
        var bench = Of(SAWBENCH);
        Assert.False(Wait(moduleMap.BuildMove(0, bench.id, 0))); // into the sea
        Assert.True(Wait(moduleMap.BuildMove(second, bench.id, 0)));
        Assert.Equal(MapManager.Instance.Index2Pos(second), bench.logic_pos);

        // Refused for want of materials. The goods given next let the same request through.
        Assert.False(Wait(moduleMap.BuildUpgrade(bench.id, SAWBENCH, 1, new(), null, null)));
        Give("1001", 4);
        Give("1002", 2);
        bool shown = false;
        Assert.True(Wait(moduleMap.BuildUpgrade(bench.id, SAWBENCH, 1, new(), null, () => shown = true)));
        // The callback may come after the reply, so it is awaited on its own.
        Until(() => shown);
        Assert.Equal((0, 0), (bench.status, Account.Count("1001")));
        Assert.True(moduleMap.CheckBuildingByMapId("1", $"{SAWBENCH}"));

        Assert.True(Wait(moduleMap.BuildPackup(bench.id)));
        Assert.Equal(1, Account.Stock($"{SAWBENCH}"));
        Assert.Null(MapManager.Instance.GetGameObjectData(bench.id));
        // This one comes out of stock and costs no gold, which is why the final sum contains the
        // price only once.
        Assert.True(Wait(moduleMap.BuildCreate(first, SAWBENCH, 0)));
        Assert.True(Wait(moduleMap.BuildSell(Of(SAWBENCH).id)));
        Assert.Equal((0, gold - row.price[0] + row.salePrice), (Account.Stock($"{SAWBENCH}"), Account.Count("2")));
        Log.Written -= Listen;
        // Refused requests and the move leave no report, but placing from stock counts as a
        // creation.
        Assert.Equal(["Create 1 2030001", "Upgrade 1 2030001", "Packup 1 2030001", "Create 1 2030001", "Sell 1 2030001"],
            told.Where(static line => line.EndsWith($"{SAWBENCH}", StringComparison.Ordinal)));

        void Listen(string text, string stack, LogKind kind) => told.Add(text);

        bool CanStand(int place) => PlayerMap.Of(Account, "1").IsFree(Account.Tables, MapManager.Instance.Index2Pos(place), new(6, 4));
    }

    [Fact]
    public void What_lies_under_dust_is_free_when_the_last_dust_has_gone()
    {
        moduleNet.Disconnect();
        Enter("attic");
        LoadMap(201);
        var trunk = Of(55032);
        // Each row names the sheet to remove and what should still cover the trunk. An empty list
        // means that it is free.
        foreach (var (sheet, left) in new[] { ("25001", "25002"), ("25002", "") })
        {
            PlayerMap.Of(Account, "201").Remove(sheet);
            Step(5);
            Assert.Equal(left, trunk.target_item_ids);
        }
    }

    [Fact]
    public void Fog_that_the_server_wants_open_opens_and_lies_the_same_later()
    {
        var fog = FogManager.Instance;
        // Finds a fogged block with nothing in it that would keep it shut. IsFog counts in blocks
        // and GetFogGridData in cells, 4 to a block: block (3, 5) begins at cell (12, 20).
        var place = (from x in Enumerable.Range(0, 28)
                     from y in Enumerable.Range(0, 28)
                     where fog.IsFog(x, y) && fog.GetFogGridData(x * 4, y * 4) is { } block && block.IsGridEmpty()
                         && !block.IsHaveBlock(exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true)
                     select new Vector2i(x, y)).First();
        PlayerMap.Of(Account, "1").ForceOpen(Account, place * 4);
        Step(10);
        Assert.False(fog.IsFog(place.x, place.y));
        // Client and server must agree on the fog byte for byte, and the server's order to open
        // must be used up.
        Assert.Equal(fog.GetFogData(), PlayerMap.Of(Account, "1").FogBytes);
        Assert.Empty(PlayerMap.Of(Account, "1").ForcedOpen);
    }
}
