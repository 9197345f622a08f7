/*
 * Feeds hand-written replies to the client's converters and checks what the screens would get. The
 * constructor makes the modules that the converters reach through statics, without a server or a
 * login, and sets the server's time to 1000, against which the end times in the tests are
 * measured. Tests that need templates put small tables into Content first. Rows turns lists of ids
 * and numbers into short text such as "1001x6", so that a whole result, order included, fits one
 * comparison.
 */
namespace Town.Tests;

/// <summary>What the client makes of replies before it shows them.</summary>
public sealed class ReplyTests : ClientTest
{
    public ReplyTests()
    {
        // The "now" of these tests: an end time of 999 or 1000 is over, and 1001 is still to come.
        moduleNet = new() { sysTime = 1000 };
        moduleMap = new();
        moduleUser = new();
        moduleSDK = new();
        moduleOrder = new();
        moduleSlot = new();
        moduleGuildAct = new();
        moduleOtherUser = new();
    }

    [Fact]
    public void Rewards_become_rows_in_a_fixed_order()
    {
        var reply = Json.Read<RespGetCommonReward>("""
            {rewards:[{type:13,data:[{plantId:'9',amount:1}]},{type:12,data:[{seedKey:'25_77',amount:2}]},{type:9,data:-5},{type:8,data:3},
            {type:7,data:[{type:'superMoney',amount:4},{type:'?',amount:5}]},{type:6,data:[{itemId:'1001',count:6}]},{type:2,data:[{id:'x',amount:7}]}]}
            """)!;
        var drops = reply.AsPlayerDropOut();
        Assert.Equal(3, drops.Type);
        // The kinds arrive as 13, 12, 9, 8, 7, 6, 2 and come out from 2 upwards. The id 'x' is no
        // number and becomes 0, superMoney becomes 1, an unknown currency 0 and stamina 3. Seeds
        // and plants get negative ids: '25_77' is -25 and plant 9 is -9. The exp of -5 makes no
        // row.
        Assert.Equal("0x7 1001x6 1x4 0x5 3x3 -25x2 -9x1", Rows(drops.ItemDrops));
        Assert.Equal("x 1001 superMoney ? stamina 25 9",
            string.Join(' ', reply.rewards!.AsPlayerRewardList().Select(static cell => cell.rewardId)));
        // A reply without rewards still gives an object, with type 2 and no rows, so callers
        // needn't check for null.
        Assert.Equal((2, ""),
            (new RespStarStoneRewardData().AsPlayerDropOut().Type, Rows(new RespStarStoneRewardData().AsPlayerDropOut().ItemDrops)));
    }

    [Fact]
    public void Drops_that_turn_into_money_are_shown_as_money()
    {
        Content.Table("ItemTemplate", """
            {'2001':{id:'2001',autoUse:1,logic:'AddFinance',para1:'superMoney'},'2002':{id:'2002',autoUse:0,logic:'AddFinance',para1:'money'},'2003':{id:'2003',logic:'Picture'}}
            """);
        var reply = Json.Read<RespCommonItemDrop>(
            "{itemDrop:[{itemId:'2001',count:1},{itemId:'2002',count:2}],gMineDropItems:[{itemId:'7',count:3,gMineBuffId:'b'}],collectionItems:[{itemId:'8',count:4}]}")!;
        var drops = reply.AsPlayerDropOut(5);
        // 2001 is used at once and adds superMoney, so it is shown as currency 1. 2002 adds money
        // too, but its autoUse is 0 and it stays an item. The row from gMineDropItems is the one
        // marked as a buff drop. The collection item is missing here, as it belongs to the special
        // drops below.
        Assert.Equal("1x1 2002x2 7x3", Rows(drops.ItemDrops));
        Assert.Equal([false, false, true], drops.ItemDrops.Select(static row => row.GMineBuffDrop));
        Assert.Equal("8x4", Rows(reply.AsPlayerSpecialDropOut(5).ItemDrops));
        // Here 2003 with the logic 'Picture' is left out, and so is 4, which has no row in the
        // table.
        Assert.Equal("2002x1", Rows(Json.Read<RespPutFragmentIn>(
            "{dropItems:[{itemId:'2003',count:1},{itemId:'2002',count:1},{itemId:'4',count:1}]}")!.AsPlayerDropOut().ItemDrops));
    }

    [Fact]
    public void Objects_and_maps()
    {
        var item = Json.Read<RespCommon.MapItemInfo>(
            "{itemId:'-302',resourceId:'3001',output:{'1001':2,'1002':0,'1003':1},canEdit:2}")!.AsPlayerMapItem();
        Assert.Equal((-302, false, 0), (item.ItemId, item.CanEdit, item.TraderId));
        // Each id is repeated as often as its number says: 1001 twice, 1002 not at all, 1003 once.
        Assert.Equal([1001, 1001, 1003], item.Outputs);

        var part = new RespCommon.MapPartition { itemId = "15", partitionId = "2" }.AsMapItem(static id =>
            new() { itemId = id, resourceId = "3001", style = 4 });
        // The part takes its style from the item that the callback returns, but its resource is
        // that item's 3001 with the part's number in two digits behind it: 300102.
        Assert.Equal(("-302", "300102", 4), (part.itemId, part.resourceId, part.style));

        var over = new RespCommon.MapInfo { mapId = "3", endTime = 999, status = 1 };
        var endless = new RespCommon.MapInfo { mapId = "4", status = 1, mainActors = ["a", "b"] };
        // The conversion also writes status 2 into the record itself. C# evaluates a tuple from
        // left to right, so over.status is read after that has happened.
        Assert.Equal((Player.MapStatus.Done, 2), (over.AsPlayerMapInfo().MapState, over.status));
        // An endTime that was never set means no end, not one long past. Missing actors become an
        // empty text.
        Assert.Equal((Player.MapStatus.UnLocked, "a|b", ""),
            (endless.AsPlayerMapInfo().MapState, endless.AsPlayerMapInfo().MainActors, endless.AsPlayerMapInfo().FollowActors));

        var update = Json.Read<RespMapDataUpdate>(
            "{change:[{mapId:'9',itemId:'1',resourceId:'1'},{mapId:'',itemId:'2',resourceId:'1'}],remove:[{mapId:'',itemId:'3'},{mapId:'',itemId:'4'}]}")!;
        // The tag keeps item 4 out of the list of deletions below, which then holds only 3. Of the
        // two changes, the one on map 9 is left out.
        moduleMap._dictTag[""] = new() { ["4"] = new() { tag = "hunting" } };
        Assert.Equal(2, Assert.Single(update.AsPlayerMapData().mapItems).ItemId);
        Assert.Equal([3], update.AsPlayerMapDelete().ItemIdLists);
    }

    [Fact]
    public void Orders()
    {
        Content.Table("OrderShipTemplate", "{'1':{id:'1',castItemId:['10','20'],castItemNum:[5,6],extraRewardId1:'7'}}")
            .Table("OrderShipRewardTemplate", "{'7':{id:'7',rewardIds:['money'],rewardNums:[9],rewardTypes:[7]}}")
            .Table("OrderBoardTemplate", "{'1':{id:'1',npcId:'3',extraRewardId:'x',castItemId:['10'],castItemNum:[5]}}");
        var ship =
            Json.Read<RespCommon.OrderShipData>("{orderTplId:'1',status:2,refreshTime:50,progress:[[0],[1],[]]}")!.AsPlayerOrderShipInfo();
        // The template asks for 10x5 and 20x6 in each of three rounds, and progress lists the
        // positions already delivered. [0] clears the first number, [1] the second, and [] leaves
        // both.
        Assert.Equal("10x0 20x6 10x5 20x0 10x5 20x6", Rows(ship.OrderLists));
        Assert.Equal(("2x9", "2x9", 50), (Rows(ship.RewardIds), Rows(ship.LastRewardIds), ship.StartTime));
        // Template 2 isn't in the table; the ship then has no orders, but converting it doesn't
        // fail.
        Assert.Empty(new RespCommon.OrderShipData { orderTplId = "2" }.AsPlayerOrderShipInfo().OrderLists);

        // With a template, its values fill the order. Without one, the order's own fields count,
        // as in the next line. An order that has neither comes out empty as a whole: in the third
        // case even its npcId 4 and its extra reward are ignored.
        Assert.Equal((3, true, "10x5"), Info("{orderIdx:'8',orderTplId:'1'}"));
        Assert.Equal((4, false, "11x2"), Info("{orderIdx:'8',npcId:'4',castItemId:['11'],castItemNum:[2]}"));
        Assert.Equal((0, false, ""), Info("{orderIdx:'8',npcId:'4',extraRewardId:'x'}"));
        Assert.Equal((0, false, "11x2"), Info("{orderIdx:'8',npcId:'',castItemId:['11'],castItemNum:[2]}"));
        var idle = Json.Read<RespCommon.ProductInfo>("{itemId:'5',resourceId:'',endTime:9}")!.AsPlayerComposeItem();
        Assert.Equal((5, 0), (idle.ItemId, idle.ResourceId));

        static (int, bool, string) Info(string order)
        {
            var info = Json.Read<RespCommon.OrderData>(order)!.AsPlayerOrderInfo();
            return (info.NpcId, info.WithTools, Rows(info.OrderLists));
        }
    }

    [Fact]
    public void Stars_of_the_slot_machine()
    {
        Content.Table("SlotMachineBuildingTemplate", "{'1':{id:'1',starStages:[5,5,10]}}");
        var building = new RespSlot.Building { tplId = "1", stage = 1, stars = 3, damage = 2 };
        // Stage 1 has the 5 stars of stage 0 behind it, so 3 more make 8. Damage takes 2 away, and
        // the 6 left are one star into stage 1, which needs 5.
        Assert.Equal((8, 1, 1, 5), (building.totalStars, building.actualStage, building.actualStars, building.stageStars));
        // 4 stars don't fill the first stage, so the result is 0; 6 reach stage 1. 99 are more
        // than all stages need, and the result stays at the last index, 2.
        Assert.Equal((1, 0, 2), (moduleSlot.GetBuildStageByStar("1", 6), moduleSlot.GetBuildStageByStar("1", 4),
            moduleSlot.GetBuildStageByStar("1", 99)));
    }

    [Fact]
    public void Help_is_wanted_until_its_time_is_over()
    {
        // The train is the outer loop, so the order is neither, ship alone, train alone, both. A
        // time equal to now, 1000, is already over.
        Assert.Equal("None Ship Train Both", string.Join(' ', from train in (int[])[1000, 1001]
            from ship in (int[])[1000, 1001]
            select new RespCommon.GuildChatDataOrderReq { shipExpireTime = ship, trainExpireTime = train }.GetReqType()));
        // The second is closed because of its newGameId "0", the third because it finished at 999.
        // The first has no finishTime, which doesn't count as finished.
        Assert.Equal([true, false, false],
            from flow in new RespInputUserGetData[] { new() { newGameId = "2", status = 1 }, new() { newGameId = "0", status = 1 },
                new() { newGameId = "2", status = 1, finishTime = 999 } }
            select flow.IsFlowOpen);
    }

    [Fact]
    public void Stamina_that_came_or_went_waits_for_the_main_menu()
    {
        TimerManager.Instance.Destroy(); // no other timer is due meanwhile
        int updates = 0;
        EventManager.Instance.RegisterEvent(EventConfig.PLAYER_INFO_UPDATE, _ => updates++);
        CsNetworkHandler.RpPlayerHandler(new Player.Player { PowerNum = 20, UserName = "Ada" });
        CsNetworkHandler.RpPlayerHandler(new Player.Player { PowerNum = 20, ChangePower = 5 });
        CsNetworkHandler.RpPlayerHandler("no record");
        // The text "no record" is ignored without an exception, so two updates are counted and not
        // three.
        Assert.Equal(2, updates);
        var change = Assert.Single(CsNetworkHandler.energy_change_queue);
        Assert.Equal(5, change.new_energy - change.old_energy);

        int shown = 0;
        EventManager.Instance.RegisterEvent(EventConfig.PLAYER_POWER_CHANGE, _ => shown++);
        // Adds 10 where the power event adds 1, so the 1 expected at the end means one power event
        // and no gem event.
        EventManager.Instance.RegisterEvent(EventConfig.PLAYER_GEM_CHANGE, _ => shown += 10);
        CsNetworkHandler.CheckEnengyChange(true);
        CsNetworkHandler.energy_change_queue.Clear();
        // Gives the timers half a second in all, in case the event waits for one.
        for (int i = 0; i < 5; i++) TimerManager.Instance.Tick(0.1f);
        Assert.Equal(1, shown);
    }

    static string Rows(IEnumerable<Player.StructIDNum> rows) => string.Join(' ', rows.Select(static row => $"{row.ItemId}x{row.ItemNum}"));
}
