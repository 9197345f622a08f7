/*
 * Writes small tables through TestContent and checks what moduleTpl and the config classes make of
 * them: exact and nearest matches, joined keys, sort orders, defaults and what a miss gives. A
 * test first sets its rows with Table, which can be chained, and then asks. Rows often stand out
 * of order or lack columns, so the expected values depend on the lookup's own sorting and
 * defaults.
 */
namespace Town.Tests;

/// <summary>What the game looks up in its tables, feature by feature, on a handful of rows.</summary>
public sealed class LookupTests : IDisposable
{
    /// <summary>
    /// xUnit makes an instance for each test case and disposes of it afterwards, so a case sets up
    /// its own tables.
    /// </summary>
    readonly TestContent _content = new();

    public void Dispose() => _content.Dispose();

    [Fact]
    public void Items()
    {
        _content.Table("NumberDict", """
                {
                    a: { id: 'a', keyList: ['1', '5', '10', '20'], valList: [11, 55, 100] }, b: { keyList: ['0'], valList: [7] }
                }
                """);
        Assert.Equal([55, null], new int?[] { moduleTpl.GetNumberValue("a", 5), moduleTpl.GetNumberValue("a", 7) });
        // Takes the nearest key at or below the step: 7 falls back to key 5 and gives 55, while 0
        // is below the first key and gives null. Key 20 has no value of its own, so 30, here as a
        // text, ends at the last value, 100.
        Assert.Equal([55, null, 100], new object[] { 7, 0, "30" }.Select(step => moduleTpl.GetNumberValueInRange("a", step)));
        Assert.Equal((7, null), (moduleTpl.GetNumberValueInRange("b", 3), moduleTpl.GetNumberValue("none", 1)));

        _content.Table("DropListTemplate", """
                {
                    12003: { id: '12003', dropListId: 12, order: 3 }, 12001: { id: '12001', dropListId: 12, order: 1 },
                    13001: { id: '13001', dropListId: 13 }
                }
                """);
        // List 12 and order 3 lead to row 12003, where the order fills three digits.
        Assert.Equal("12003", moduleTpl.GetDropListTpl("12", 3)?.id);
        Assert.Equal(["12001", "12003"], moduleTpl.GetDropLists(12)!.Select(row => row.id));
        Assert.Null(moduleTpl.GetDropLists(14));

        _content.Table("CollectionTemplate", "{ 10: { id: '10', castItemIds: ['x', 'y'] }, 9: { id: '9', castItemIds: ['x', 'z'] } }");
        // Item x is in both collections and gives 10, the one written first, not the lower number
        // 9.
        Assert.Equal(("10", "9", null),
            (moduleTpl.GetCollectionsTplByItemId("x"), moduleTpl.GetCollectionsTplByItemId("z"), moduleTpl.GetCollectionsTplByItemId("q")));
    }

    [Fact]
    public void Items_as_the_bag_shows_them()
    {
        _content.Table("GoodsTemplate", "{ g: { id: 'g', itemNum: 4, financeNum: 10, financeType: 'superMoney' } }")
            .Table("ComposeTemplate", """
                {
                    1: { id: '1', outputId: [7], outputType: 6, costTypes: [7], costNums: [30] },
                    2: { id: '2', outputId: [7, 8], outputType: 6 }
                }
                """)
            .Table("ModuleConfig", "{ 1: { module: 'finance', key: 'item2', type: 'strs', value: 'icons|gold|item.gold' } }")
            .Table("ItemTemplate", """
                {
                    7: { id: '7', nameId: 'seed', category: 'crops', goodsId: 'g', paraname1: 'energyValue', para1: '3' },
                    8: { id: '8', category: 'odd', autoUse: 1, logic: 'AddFinance', para1: 'spiritual', para2: '5' }
                }
                """);
        // The row is put together from several tables. Type 2 comes from the category crops, and
        // level 2.5 is the financeNum 10 of the goods divided by their itemNum 4. The price 30 is
        // the cost in recipe 1, which makes item 7 alone, unlike recipe 2. The energy is para1,
        // because paraname1 names it.
        var seed = ItemConfig.GetRow(7)!;
        Assert.Equal(("seed", 2, 2.5f, 30, 3, 0),
            (seed.name, seed.type, seed.level, seed.seed_price, seed.energy_value, seed.spiritual_value));
        // Item 8 has no goods, so its level is 0. The spiritual value 5 is para2 of the logic
        // AddFinance, whose para1 says what is added. The autoUse flag alone doesn't make it an
        // autouse box.
        var gift = ItemConfig.GetRow(8)!;
        Assert.Equal((0, 0f, 5, false), (gift.type, gift.level, gift.spiritual_value, gift.is_autouse_box));
        // Item 2 isn't in ItemTemplate: it comes from the finance setting item2, whose third part
        // is the name.
        Assert.Equal("item.gold", ItemConfig.GetRow(2)!.name);
        Assert.Null(ItemConfig.GetRow(9));
        // Rows are built once and kept, so callers share one object until ClearTplCaches makes the
        // next lookup build another.
        Assert.Same(seed, ItemConfig.GetRow(7));
        moduleTpl.ClearTplCaches();
        Assert.NotSame(seed, ItemConfig.GetRow(7));
    }

    /// <summary>
    /// The kind depends on the category of the output item together with the cost types. For crops,
    /// 2, 7 and 6 give three different kinds. For food, a lone 6 gives Compose, but with a 0 ahead
    /// of it, or without cost types, the recipe is Livestock.
    /// </summary>
    [Theory]
    [InlineData("crops", "[2]", TplCompose.Type.Livestock)]
    [InlineData("crops", "[7]", TplCompose.Type.Crops)]
    [InlineData("crops", "[6]", TplCompose.Type.Unknown)]
    [InlineData("food", "[6]", TplCompose.Type.Compose)]
    [InlineData("food", "[0, 6]", TplCompose.Type.Livestock)]
    [InlineData("food", "null", TplCompose.Type.Livestock)]
    public void Kinds_of_recipes(string category, string costTypes, TplCompose.Type type)
    {
        _content.Table("ItemTemplate", $"{{ 5: {{ id: '5', category: '{category}' }} }}").Table("ComposeTemplate",
            $"{{ 1: {{ outputId: [5], outputType: 6, costTypes: {costTypes} }}, 2: {{ outputId: [6], outputType: 6 }} }}");
        Assert.Equal((type, TplCompose.Type.Unknown), (moduleTpl.GetComposeTpl(1)!.type, moduleTpl.GetComposeTpl(2)!.type));
    }

    [Fact]
    public void Maps()
    {
        _content.Table("MapTemplate", "{ 1: { id: '1', type: 1, subMapIdList: ['5', '6'] }, 2: { id: '2', type: 9 }, 5: { id: '5' } }")
            .Table("ChapterTemplate", "{ 2: { id: '2', mapIds: ['3', '1'] }, 1: { id: '1', mapIds: ['1'] } }")
            .Table("MapResourceTemplate", """
                {
                    20: { id: '20', type: 3, sizeX: 2, sizeY: 1, group: 4, name: 'tree' }, 9: { id: '9', type: 3, sizeX: 2, sizeY: 1 },
                    8: { id: '8', type: 3, sizeX: 1, sizeY: 2, group: 4 }
                }
                """)
            .Table("MapExclusiveItemTemplate", "{ 2001005: { id: 'x' } }")
            .Table("MapItemActiveTemplate", "{ 902: { id: '902' } }")
            .Table("MiniBombTemplate", "{ 1: { costId: '7', buildingId: '8' } }")
            .Table("MapChestTemplate", "{ 1: { appearanceId: 'a' } }").Table("MapChestAppearanceTemplate", "{ a: { name: 'crate' } }");
        // Type 1 marks the home map and type 9 the garden. Map 6 has no row, but map 1 lists it as
        // a submap and so is its main map; map 2 belongs to no other and is its own.
        Assert.Equal(("1", "2", "1", "2"),
            (moduleTpl.GetHomeMapId(), moduleTpl.GetGardenMapId(), moduleTpl.GetMainMapId("6"), moduleTpl.GetMainMapId("2")));
        Assert.Equal((true, false), (moduleTpl.IsSubMap("5"), moduleTpl.IsSubMap("1")));
        // Chapters are taken by id, so chapter 1 gives 1 before chapter 2 gives 3 and 1. A map in
        // two chapters stays in the list twice.
        Assert.Equal(["1", "3", "1"], moduleTpl.chapterMapIds);
        // Type and both sizes must match, so the 1 by 2 resource 8 is left out. These ids are
        // numbers and ascend; the ids of a group below are texts, with 20 before 8.
        Assert.Equal([9, 20], moduleTpl.GetMapResList(3, 2, 1)!);
        Assert.Null(moduleTpl.GetMapResList(3, 3, 1));
        Assert.Equal(["20", "8"], moduleTpl.GetMapResourceGroupIds(4)!);
        Assert.Null(moduleTpl.GetMapResourceGroupIds("0"));
        // The key is made of both ids: 2001 and map 5 in three digits give 2001005. The next
        // lookup uses two digits for the map, so 9 and map 2 give 902.
        Assert.NotNull(moduleTpl.GetMapExclusiveItemTpl("5", "2001"));
        Assert.NotNull(moduleTpl.GetMapItemActiveTpl(2, "9"));
        Assert.Equal((true, false), (moduleTpl.IsMiniBomb("7"), moduleTpl.IsMiniBomb("8")));
        // The type chooses where the name comes from: 1 takes the map resource, and 4 goes from
        // the chest to its appearance and takes the name there. Chest 2 doesn't exist and gets an
        // empty name.
        var things = new[] { (1, "20"), (4, "1"), (4, "2"), (7, "superMoney"), (7, "spiritual"), (8, "") };
        Assert.Equal(["tree", "crate", "", "钻石", "", "体力"], things.Select(static thing => moduleTpl.GetNoteName(thing.Item1, thing.Item2)));
    }

    [Fact]
    public void Taps_set_off_what_this_map_has_for_them_before_what_all_have()
    {
        _content.Table("InteractiveTemplate", """
            {
                1: { id: '1', triggerParam: ['a', 'b*2'], effectParam: 'jump*3*x', animParam: '*3', sfxParam: 'bell*2*40' },
                2: { id: '2', mapId: '5', triggerParam: ['a*1', 'b*2'] }, 3: { id: '3', mapId: '5', triggerParam: ['a*1', 'b*2'] }
            }
            """);
        TriggerItem a = new("a"), b = new("b", 2);
        // Triggers must match in order and count, where a plain a is the same as a*1. On map 5 the
        // later of two equal rows, 3, wins over the general row 1; map 6 has no row of its own and
        // falls back to 1.
        Assert.Equal(("3", "1", null),
            (moduleTpl.GetInteractionTpl([a, b], "5")?.id, moduleTpl.GetInteractionTpl([a, b], "6")?.id,
                moduleTpl.GetInteractionTpl([b, a], "5")?.id));
        var row = moduleTpl.GetInteractiveTpl(1)!;
        // The parts between the stars are a name and up to two numbers. The x is no number and is
        // dropped from jump*3*x, and *3 lacks a name and becomes null.
        Assert.Equal((new("jump", 3), null, new("bell", 2, 40)), (row.effectParam, row.animParam, row.sfxParam));
    }

    [Fact]
    public void Buildings()
    {
        _content.Table("MapBuildingTemplate", """
            {
                7: { id: '7', tag: 3, forHome: 1, logic: 'candyhouse', priceType: 'money', composeItemIds: ['superMoney', '12'], composeItemTypes: [7, 6] },
                8: { id: '8', tag: 7, logic: 'riftExit' }, 9: { id: '9', logic: 'garden' }
            }
            """)
            .Table("MapBuildingPartitionTemplate", """
                {
                    703: { id: '703', buildingId: '7', partitionId: 3, logic: 'field', composeTimeRatio: 2 },
                    701: { id: '701', buildingId: '7', partitionId: 1 }
                }
                """)
            .Table("MapBuildingPartTemplate", """
                {
                    1: { id: '1', buildingId: '7', placeId: '2' }, 2: { id: '2', buildingId: '7', placeId: '10', order: 2 },
                    3: { id: '3', buildingId: '7', placeId: '10', order: 1, para1: 'x' }
                }
                """)
            .Table("MapBuildingAppearanceTemplate", "{ 1: { id: '1', buildingId: '9', resName: 'spring', unlockParam: 4 } }")
            .Table("ModuleConfig", "{ 1: { module: 'build', key: 'giveUpBuildId', type: 'strs', value: '7|8' } }");
        var house = MapBuildingConfig.GetRow(7)!;
        // Asks once before the measurement, so that the row is already built and the loop has
        // nothing left to allocate.
        MapBuildingConfig.GetRow(9);
        Assert.Equal((16, 2), (house.type, house.price_type));
        Assert.Equal([1, 12], house.compose_item_id);
        long before = GC.GetAllocatedBytesForCurrentThread(); // asked for many times a frame, also for those that can change their looks
        for (int i = 0; i < 1000; i++) (house, _) = (MapBuildingConfig.GetRow(7)!, MapBuildingConfig.GetRow(9));
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal((24, 62, 0), (BuildingTypes.Of("riftEntry"), MapBuildingConfig.GetRow(9)!.type, BuildingTypes.Of("Field")));
        Assert.Equal((114, 95, 97), (BuildingTypes.Of("lumber"), BuildingTypes.Of("gMineSpiritual"), BuildingTypes.Of("huntingAttribute")));
        Assert.Equal([true, false, false], new[] { 7, 8, 703 }.Select(id => moduleTpl.GetMapBuildingInMarket(id)));
        Assert.Equal([true, false], new[] { 7, 1 }.Select(id => moduleTpl.GetMapBuildingInHome(id)));
        // A partition can be looked up like a building, under its own id, and brings its own logic
        // and time ratio.
        Assert.Equal(("field", 2f), (moduleTpl.GetMapBuildingTpl(703)!.logic, moduleTpl.GetMapBuildingTpl(703)!.composeTimeRatio));
        Assert.Equal("703", moduleTpl.GetMapBuildingPartition(7, 3)?.id);
        Assert.Equal(["701", "703"], moduleTpl.GetMapBuildingPartitionTplsByBuildId("7")!.Select(row => row.id));
        // Place 10 comes before place 2, as texts sort, and within place 10 the lower order comes
        // first, which puts part 3 ahead of 2.
        Assert.Equal(["3", "2", "1"], moduleTpl.GetMapBuildingPartTplsByBuildingId("7")!.Select(row => row.id));
        // Part 3 has a para1 but no name for it, so neither an empty nor an unknown name reaches
        // the x.
        Assert.Equal(("", ""), (moduleTpl.GetMapBuildingPartTpl(3)!.GetParam(""), moduleTpl.GetMapBuildingPartTpl(3)!.GetParam("none")));
        Assert.Equal(("8", null), (moduleTpl.GetGiveUpBuildId("8"), moduleTpl.GetGiveUpBuildId("9")));

        var garden = moduleTpl.GetMapBuildingTpl(9)!;
        // Changes the given building in place: garden itself has the new resName afterwards, and
        // the number 4 has become a text.
        moduleTpl.ChangeTplMapBuilding(garden, moduleTpl.GetMapBuildingAppearanceListById("9").Single());
        Assert.Equal(("spring", "4"), (garden.resName, garden.unlockParam));
    }

    /// <summary>
    /// At 60 seconds a gem, 1800 seconds cost 30, and a single second still costs a whole gem. 7200
    /// seconds would come to 120, which orderTotalCost holds down to 100. Nothing left costs
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(100, 3600, 1800, 30)]
    [InlineData(100, 7200, 1, 1)]
    [InlineData(100, 7200, 7200, 100)]
    [InlineData(100, 3600, 0, 0)]
    public void Gems_for_an_order(int cap, int total, int left, int gems)
    {
        _content.Table("ModuleConfig", $$"""
            {
                1: { module: 'account', key: 'orderUnitTimeCost', type: 'num', value: 60 },
                2: { module: 'account', key: 'orderTotalCost', type: 'num', value: {{cap}} }
            }
            """);
        Assert.Equal(gems, moduleTpl.GetOrderSpeedupCostGem(left, total));
    }

    [Fact]
    public void Orders_and_industry()
    {
        _content.Table("ItemTemplate", "{ 1: { name: 'Egg' }, 2: { name: 'Milk' } }")
            .Table("OrderBoardTemplate", "{ 1: { castItemId: ['1', '2'], castItemNum: [3, 1] } }")
            .Table("OrderMapTemplate", "{ 4: { id: '4', npcId: '9', castItemId: ['2'], castItemNum: [5] } }")
            .Table("IndustryLevelDict", "{ 30001012: { id: 'x' } }")
            .Table("IndustryTemplate", "{ 1: { id: '1', unlockLogic: 'huntingarea', unlockParam: 'a' } }");
        Assert.Equal("Eggx3,Milkx1", moduleTpl.GetOrderBoardTpl(1)!.GetItemDesc());
        var order = moduleTpl.GetOrderMapTpl(4)!.AsPlayerOrderInfo();
        var asked = order.OrderLists.Single();
        Assert.Equal((4, 9, false, 2, 5), (order.OrderId, order.NpcId, order.WithTools, asked.ItemId, asked.ItemNum));
        // Industry 30001 and level 12, in three digits, make the key 30001012; the row's id x
        // plays no part.
        Assert.NotNull(moduleTpl.GetIndustryLevelTpl("30001", 12));
        Assert.Equal(("1", null), (moduleTpl.GetIndustryTplByHuntingArea("a")?.id, moduleTpl.GetIndustryTplByFreighter("a")?.id));
    }

    [Fact]
    public void Times_are_the_servers()
    {
        // An offset of -8 hours stands for the zone UTC+8, so it has to agree with the +8 from
        // which day, a midnight, is made.
        moduleNet.timeZoneOffsetSecond = -8 * 3600;
        int day = (int)new DateTimeOffset(2024, 5, 1, 0, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
        _content.Table("LimitBuildingComposeTemplate", """
            {
                2: { id: '2', buildingId: 'b', startTime: '2024-05-01', endTime: '2024-05-01' },
                1: { id: '1', buildingId: 'b', startTime: '2024-05-01 12:00:00', endTime: '2024-05-02 00:00:00' },
                3: { buildingId: 'c' }
            }
            """)
            .Table("RealNameConfirmTemplate",
                "{ 1: { logoutStartTime: '22:00:00', logoutTotalTime: 7200 }, 2: { logoutStartTime: '22:00:00' } }")
            .Table("RealNameConfirmHolidayTemplate", "{ 1: { startTime: '2024-05-01', endTime: '2024-05-02' } }");
        string? Recipe(int second)
        {
            moduleNet.sysTime = day + second;
            return moduleTpl.GetLimitComposeTplByBuildingId("b")?.id;
        }
        // The start itself is still too early: nothing at second 0, recipe 2 at second 1. Its end
        // is a bare date equal to its start, and means the whole day. Just after noon both rows
        // run and row 1 is given. At the next midnight both are over.
        Assert.Equal([null, "2", "1", null], new[] { 0, 1, 12 * 3600 + 1, 24 * 3600 }.Select(Recipe));
        Assert.Null(moduleTpl.GetLimitComposeTplByBuildingId("c"));

        bool MustStop(int hour, int second)
        {
            moduleNet.sysTime = day + hour * 3600 + second;
            return moduleTpl.GetRealNameConfirmTpl(1)!.IsOverLogoutStartTime();
        }
        // The time lasts 7200 seconds from 22:00:00, which is included, so 23:59:59 is still in
        // it. Hour 24 with 1800 seconds is half past midnight, when it is over.
        Assert.Equal([false, true, true, false], new[] { MustStop(21, 3599), MustStop(22, 0), MustStop(23, 3599), MustStop(24, 1800) });
        Assert.False(moduleTpl.GetRealNameConfirmTpl(2)!.IsOverLogoutStartTime());
        // The holiday runs from the first date to the end of the second, two whole days, without
        // the seconds at which it begins and ends.
        Assert.Equal([false, true, true, false],
            new[] { 0, 1, 2 * DAY - 1, 2 * DAY }.Select(at => moduleTpl.realNameConfirmHoliday[0].ContainsNow(day + at)));
    }

    [Fact]
    public void Task_chains()
    {
        _content.Table("TaskMainTemplate", """
            {
                0: { id: '0' }, 1: { id: '1', logic: 'start', condition: ['0'] }, 2: { id: '2', logic: 'finishTask', condition: ['1'], sort: 5 },
                3: { id: '3', condition: ['2', '6'], ownerMapId: '12' },
                6: { id: '6', logic: 'finishTask', condition: ['7'] }, 7: { id: '7', logic: 'finishTask', condition: ['6'] },
                100: { id: '100', condition: ['99'] }, 99: { id: '99', ownerMapIds: ['4', '5'] }
            }
            """)
            .Table("TaskScoreTemplate", "{ 2: { id: '2', ownerMapId: '4' }, 1: { id: '1', ownerMapId: '4' } }")
            .Table("ReproductionTaskTemplate", "{ t: { id: 't', relatedMapIds: ['8'] } }");
        // Task 3 leads back to 2 and 6, and these to 1 and 7. Tasks 6 and 7 wait for each other,
        // so the walk must take a task only once or it wouldn't end. Task 0 stays out, although 1,
        // whose logic is start, names it. The result goes by sort, then by id: 2 comes last for
        // its sort of 5.
        Assert.Equal(["1", "3", "6", "7", "2"], moduleTpl.GetTaskChainByTaskId(3).Select(task => task.id));
        // The ids compare as texts, so 100 comes before 99.
        Assert.Equal(["100", "99"], moduleTpl.GetTaskChainByTaskId("100").Select(task => task.id));
        Assert.Empty(moduleTpl.GetTaskChainByTaskId("none"));
        // Task 3 has an ownerMapId and isn't a main task, while 1 has none and is. Map 5 has a
        // task through the list ownerMapIds of task 99.
        Assert.Equal((true, false, true),
            (moduleTpl.GetTaskMainTpl(1)!.is_main_task, moduleTpl.GetTaskMainTpl(3)!.is_main_task, moduleTpl.HasTaskForMap(5)));
        Assert.Equal("1", moduleTpl.GetTaskScoreTplByMapId(4)?.id);
        Assert.Equal(("t", "9"), (moduleTpl.GetMainMapIdForReproduction("8"), moduleTpl.GetMainMapIdForReproduction("9")));
    }

    [Fact]
    public void Account()
    {
        _content.Table("AccountLevelDict", """
                {
                    10: { level: 10, showBadgeNum: 2 }, 1: { level: 1, showBadgeNum: 1 }, 4: { level: 4, showBadgeNum: 2 },
                    2: { level: 2, showBadgeNum: 1 }
                }
                """)
            .Table("GiftOnlineTemplate", "{ 1: { id: '1' }, 2: { id: '2' }, 10: { id: '10' } }")
            .Table("AdjustCustomEventTemplate", "{ level5: { token: 'a' }, level: { token: 'b' } }");
        Assert.Equal([1, 2, 4, 10], moduleTpl.accountlevels.Select(row => row.level));
        // Slots count from 0, and a slot opens at the first level that shows more badges than its
        // index: slot 1 needs two, which level 4 is the first to have. No level shows three, so
        // slot 2 gives 0.
        Assert.Equal([1, 4, 0], new[] { 0, 1, 2 }.Select(moduleTpl.GetUnlockBadgeSlotLevel));
        Assert.Equal(2, moduleTpl.GetMaxBadgeShowNum());
        Assert.Equal(["1", "10", "2"], moduleTpl.GetAllGiftOnlineTpls().Select(row => row.id));
        // The number 5 is appended to the name and finds level5, while 0 is left out and finds the
        // bare level.
        Assert.Equal(("a", "b"),
            (moduleTpl.GetAdjustCustomEventTpl("level", 5)?.token, moduleTpl.GetAdjustCustomEventTpl("level", 0)?.token));
    }

    [Fact]
    public void Shops()
    {
        _content.Table("PayGoodsTemplate", "{ 1001: { base: 60 } }")
            .Table("PayGoodsIdMapTemplate", "{ 1: { id: '1', payGoodsId: '1001', os: 'android', platform: 'google' } }")
            .Table("PayPreferentialTemplate", """
                {
                    10: { id: '10', libId: 'a', payGoodsId: 'x' }, 9: { id: '9', libId: 'a', payGoodsId: 'x' },
                    11: { id: '11', libId: 'a', payGoodsId: 'y' }
                }
                """)
            .Table("PayLevelGiftTemplate", "{ 1: { id: '1' }, 2: { id: '2', minLevel: 5, maxLevel: 10, type: 2 } }")
            .Table("LimitGoodsTemplate",
                "{ 1: { libId: 'a', rewardType: 2, unlockLevel: 30 }, 2: { libId: 'a', rewardType: 6, unlockLevel: 30 } }")
            .Table("PayTimeLimitTemplate", "{ 1: { rewardIds: ['5'], rewardTypes: [6], rewardNums: [2] } }");
        // The column base is read as baseReward. The second key joins payGoodsId, os and platform
        // with dots.
        Assert.Equal((60, "1"), (moduleTpl.GetPayGoodsTpl(1001)!.baseReward, moduleTpl.GetPayGoodsIdMapTpl("1001.android.google")?.id));
        Assert.Equal("9", moduleTpl.GetPayPreferentialTplByLibId("a", "x")?.id);
        // Rows 10 and 9 offer the same goods x, and only 9 remains of them.
        Assert.Equal(["9", "11"], moduleTpl.GetPayPreferentialTplsByLibId("a")!.Select(row => row.id));
        Assert.Null(moduleTpl.GetPayPreferentialTplsByLibId("b"));
        // Gift 1 has no limits and counts at all four levels; gift 2 joins it from 5 to 10, both
        // included.
        Assert.Equal([1, 2, 2, 1], new[] { 4, 5, 10, 11 }.Select(level => moduleTpl.GetLevelPayGiftListByLevel(level).Count));
        // A gift is new only at its minLevel, 5, and for its own type; at 6 it still runs but
        // isn't new.
        Assert.Equal((true, false, false),
            (moduleTpl.GetNewLevelPay(5, 2), moduleTpl.GetNewLevelPay(5, 1), moduleTpl.GetNewLevelPay(6, 2)));
        // Both goods have the unlockLevel 30, but only the one with rewardType 6 is held back by
        // it.
        Assert.Equal([true, false], moduleTpl.GetLimitStoreGoodsByLibId("a")!.Select(goods => goods.IsUnlocked));
        Assert.Equal(("5", 2),
            (moduleTpl.GetPayTimeLimitTpl(1)!.rewards.Single().rewardId, moduleTpl.GetPayTimeLimitTpl(1)!.rewards.Single().rewardCount));
    }

    [Fact]
    public void Activities()
    {
        _content.Table("AchievementStageTemplate", """
                {
                    100503: { id: '100503', achId: '1005', count: 100 }, 100501: { id: '100501', achId: '1005', count: 10 },
                    100502: { id: '100502', achId: '1005', count: 50 }
                }
                """)
            .Table("AchievementTemplate", "{ 1005: { id: '1005' } }")
            .Table("ComeBackGiftTemplate", "{ 1: { id: '1', comeBackId: 'a', times: 3 }, 2: { id: '2', comeBackId: 'b' } }")
            .Table("SeasonPassRewardTemplate", """
                {
                    3001: { id: '3001', groupId: '3', level: 1 }, 3010: { id: '3010', groupId: '3', level: 10 },
                    3009: { id: '3009', groupId: '3', level: 9 }
                }
                """)
            .Table("ActivityIllustrationLibTemplate",
                "{ 2: { actId: 'late', targetIds: ['7'] }, 1: { actId: 'early', targetIds: ['6', '7'] } }")
            .Table("AdventurerLevelTemplate", "{ 1: { level: '1', rewardList: ['a', 'b'] } }")
            .Table("AdventurerRewardTemplate", "{ b: { score: 70 } }");
        // The stage is one more than the number of counts reached among 10, 50 and 100: 99 has
        // reached two and is in stage 3. At 100 the answer is 4, one past the last row.
        Assert.Equal([1, 2, 3, 4], new[] { 0, 10, 99, 100 }.Select(curr => moduleTpl.GetAchievementStageTplByCurr(1005, curr)));
        Assert.Equal(("100501", "1005"),
            (moduleTpl.GetAchievementStageTplById(1005, 0)?.id, moduleTpl.GetAchievementTplByStageId(100502)?.id));
        Assert.Empty(moduleTpl.GetAchievementStageTplList(1));

        var gift = moduleTpl.GetComeBackGiftTplList("a").Single();
        // buyTimes starts as the row's times, 3, and a change to it here must not carry over to
        // the gifts of a later call.
        gift.buyTimes = 0;
        Assert.Equal(3, moduleTpl.GetComeBackGiftTplList("a").Single().buyTimes);

        Assert.Equal((10, 0), (moduleTpl.GetSeasonPassGroupMaxLevelByGroupId("3"), moduleTpl.GetSeasonPassGroupMaxLevelByGroupId("4")));
        // Missing pages are empty, but those after the end of a golden track aren't there at all.
        Assert.Equal(["3009", "", "", null], new[] { (9, false), (11, false), (8, true), (11, true) }
            .Select(page => moduleTpl.GetSeasonPassRewardTplByLevel("3", page.Item1, page.Item2)?.id));
        // Building 7 is a target of both rows, and early, with the lower key 1, is given. Level 1
        // takes its score from b, the last of its rewards; a has no row.
        Assert.Equal(("early", null, 70),
            (moduleTpl.GetActIdByBuildingId("7"), moduleTpl.GetActIdByBuildingId("8"), moduleTpl.GetCurrLevelMaxScore(1)));
    }

    [Fact]
    public void Garden()
    {
        _content.Table("GardenPlantTemplate", """
                {
                    p: { id: 'p', pollenId: '1', type: 'a' }, q: { id: 'q', pollenId: '2', type: 'a' }, r: { id: 'r', pollenId: '2' }
                }
                """)
            .Table("GardenHybridizationFormulaTemplate", "{ f: { id: 'f', parentPlantIds: ['p', 'q'] }, g: { parentPlantIds: ['p'] } }")
            .Table("GardenPlantTypeTemplate", "{ a: { type: 'a', sort: 2 }, z: { type: 'z' }, b: { type: 'b', sort: 1 } }")
            .Table("GardenPrestigeLevelDict", "{ 3: { levelUpExp: 300 }, 1: {}, 2: { levelUpExp: 100 } }")
            .Table("GardenPlantLibraryTemplate", "{ 1: { libId: 'x', plantId: 'q' }, 2: { libId: 'x', plantId: 'gone' } }")
            .Table("AccountCostumeTemplate", "{ 2: { id: '2', roleId: 'r' }, 1: { id: '1', roleId: 'r' } }");
        var pollens = new[] { ("1", "2"), ("2", "1"), ("1", "3") };
        // Pollens 1 and 2 belong to the parents p and q, in either order. Plant r shares pollen 2
        // without getting in the way, and formula g with its single parent has to be passed over.
        Assert.Equal(["f", "f", null],
            pollens.Select(static pair => moduleTpl.GetGardenHybridizationFormulaIdByPollenIds(pair.Item1, pair.Item2)?.id));
        Assert.Equal((2, "b", ""),
            (moduleTpl.GetGardenPlantTypeCount(), moduleTpl.GetGardenPlantTypeBySortId(1), moduleTpl.GetGardenPlantTypeBySortId(5)));
        // levelUpExp is the total needed to be in that level: 299 is past 100 but short of 300, so
        // level 2, and 300 itself is enough for 3.
        Assert.Equal([1, 2, 3], new[] { 99, 299, 300 }.Select(moduleTpl.GetGardenLevelByExp));
        // A plant that the library names but no row describes stays as null, so the list keeps its
        // length.
        Assert.Equal(["q", null], moduleTpl.GetGardenPlantLibByLibId("x")!.Select(plant => plant?.id));
        Assert.Equal(["p", "q"], moduleTpl.GetPlantIdsByType("a"));
        Assert.Equal(["1", "2"], moduleTpl.GetCostumeListByRoleId("r")!.Select(row => row.id));
        Assert.Null(moduleTpl.GetCostumeListByRoleId("s"));
    }

    [Fact]
    public void Rift()
    {
        _content.Table("RiftMapTemplate", "{ 801: { id: '801', resReplaceId: 'R2' } }")
            .Table("RiftResourceReplaceTemplate", """
                {
                    9001: { id: '9001', resReplaceId: 'R2', series: ['3', '4'] }, 9002: { id: '9002', resReplaceId: 'R1', series: ['5'] }
                }
                """)
            .Table("RiftEventTemplate", "{ 1: { id: '1', typeId: 't', sort: 2 }, 2: { id: '2', typeId: 't', sort: 1 } }")
            .Table("RiftBaseTemplate", "{ 1: { shopCosts: [100, 500], riftShopAdItemIds: ['a', 'b'] } }")
            .Table("RiftGlobalRewardTemplate", "{ 10: {}, 20: {} }");
        // Map 801 names the set R2, and in it the row whose series holds 4 is 9001. Series 5
        // belongs to R1, which this map doesn't use, and map 802 has no row.
        Assert.Equal(("9001", null, null),
            (moduleTpl.GetRiftReplaceId(801, 4), moduleTpl.GetRiftReplaceId(801, 5), moduleTpl.GetRiftReplaceId(802, 4)));
        Assert.Equal(["2", "1"], moduleTpl.GetRiftEventIdsByTypeId("t"));
        var ad = moduleTpl.GetRiftBaseTpl(1)!.GetAdGoodsTpl();
        Assert.Equal((true, "a", 6), (ad.isAdGoods, ad.rewardItem.rewardId, ad.rewardItem.rewardType));
        Assert.Equal((2, false, false),
            (moduleTpl.GetRiftGlobalRewardNum(), moduleTpl.CanGetRiftMilestoneReward(), moduleTpl.NeedNotifyAnyRiftEvent()));
    }

    [Fact]
    public void Guilds()
    {
        _content.Table("UnionBuildRankTemplate", """
                {
                    4: { id: '4', buildId: '7', start: 11, end: -1 }, 1: { id: '1', buildId: '7', start: 1, end: 1 },
                    2: { id: '2', buildId: '7', start: 2, end: 3 }, 5: { id: '5', buildId: '8', start: 1, end: -1 }
                }
                """)
            .Table("UnionBuildStageTemplate", "{ 1: { buildId: 'a', stage: 3 }, 2: { buildId: 'a', stage: 1 } }")
            .Table("GuildBadgeTemplate", "{ 1: { colors: ['FF0000'] } }")
            .Table("GuildMineBuffTemplate", """
                {
                    1: { logic: 'addAccountAttr', paraname1: 'gMineRecovery', para1: '5', paraname2: 'gMineShopDiscount', para2: '10' },
                    2: { logic: 'addAccountAttr' }, 3: {}
                }
                """)
            .Table("DreamStarPlateGemLevelTemplate", "{ 1203: { id: '1203', costIds: ['A', 'B'] }, 1204: { costIds: ['B', 'C'] } }");
        // A rank belongs to the row whose start and end enclose it, and an end of -1 means no end,
        // so 500 is in the row from 11. Ranks begin at 1, so 0 has no row, and building 8 has rows
        // of its own.
        Assert.Equal(["2", "4", null, "5"],
            new[] { (7, 3), (7, 500), (7, 0), (8, 3) }.Select(at => moduleTpl.GetUnionBuildRankTpl(at.Item1, at.Item2)?.id));
        Assert.Equal([1, 3], moduleTpl.GetUnionBuildStageTpls("a")!.Select(row => row.stage));
        Assert.Equal(new Vector4(1, 0, 0, 1), moduleTpl.guildBadges[0].colors.Single());
        // The answers differ: row 1 gives 10, the value of gMineShopDiscount; the logic
        // addAccountAttr without parameters gives null; a row without logic gives an empty text.
        Assert.Equal(["10", null, ""], new[] { 1, 2, 3 }.Select(id => moduleTpl.GetGuildMineBuffTpl(id)!.GetBuffValue()));
        Assert.Equal("1203", moduleTpl.GetDreamStarPlateGemLevelTpl("12", 3)?.id);
        Assert.Equal(["A", "B", "C"], moduleTpl.GetDreamStarPlateGemLevelMaterials());
    }

    [Fact]
    public void Games_and_draws()
    {
        _content.Table("MsgBoardRewardTemplate", "{ 3: { id: '3' }, 1: { id: '1' }, 2: { id: '2' } }")
            .Table("SlotMachineStarRewardTemplate", """
                {
                    1: { id: '1', libId: 'a', stars: 30 }, 2: { id: '2', libId: 'a', stars: 10 }, 3: { id: '3', libId: 'a', stars: 10 }
                }
                """)
            .Table("WaterSortingRewardTemplate", "{ 1: { libId: 'a', maxSpentTime: 30 }, 2: { libId: 'a', maxSpentTime: 90 } }")
            .Table("OneStrokeLayoutTemplate", "{ 1: { grid: [1, 0, 2, 0, 3, -1] } }")
            .Table("LotteryTurntableTemplate", "{ 1: { level: 1 }, 5: { level: 5 }, 3: { level: 3 } }")
            .Table("FreighterTemplate", "{ 3: { id: '3' }, 1: { id: '1' }, 2: { id: '2' } }")
            .Table("HuntingAreaTemplate", "{ 1: { specialItems: ['501'], specialItemAddRatios: ['5,10,15'] } }")
            .Table("HomeEventTemplate", "{ 1: { triggerCoordinates: ['a', 'b', 'c'] } }")
            .Table("MinionGossipTemplate", "{ 1: { id: '1', libId: 'a', types: [1, 3] } }");
        // After 2 comes 3; after 3 there is nothing more, so 3 is given again with last set. An
        // empty id starts at row 1. The tuple is filled from left to right, so the call sets last
        // before it is read.
        Assert.Equal([("3", false), ("3", true), ("1", false)],
            new[] { "2", "3", "" }.Select(id => (moduleTpl.GetMsgBoardNextRewardTpl(id, out bool last)?.id, last)));
        Assert.Equal(["2", "3", "1"], moduleTpl.GetSlotMachineStarRewardTplByLibId("a")!.Select(row => row.id));
        Assert.Equal([90, 30], moduleTpl.GetWaterSortingRewardTplsByLibId("a")!.Select(row => row.maxSpentTime));
        Assert.Equal((3, 5), (moduleTpl.GetOneStrokeLayoutTpl(1)!.steps, moduleTpl.GetLotteryTurntableMaxLevel()));
        // The index counts from 0 in the order of the ids, not of the rows, so freighter 3 has 2;
        // an unknown one has -1.
        Assert.Equal((2, -1, "2"),
            (moduleTpl.GetFreighterIndex("3"), moduleTpl.GetFreighterIndex("9"), moduleTpl.GetFreighterIdByIndex(1)));
        Assert.Equal([5, 10, 15], moduleTpl.GetHuntingAreaTpl(1)!.specialAddRatios["501"]);
        // The order is shuffled, so the result is sorted before it is compared.
        Assert.Equal(["a", "b", "c"], moduleTpl.GetHomeEventTpl(1)!.GetShuffledCoordinates().Order());
        Assert.Equal([1, 0, 0],
            new[] { ("a", 3), ("a", 2), ("b", 3) }.Select(static at => moduleTpl.GetMinionGossipTplListByType(at.Item1, at.Item2).Count));
    }
}
