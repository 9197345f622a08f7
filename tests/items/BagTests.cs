/*
 * Checks how the client keeps the bag in step with the server and what it works out from it. The
 * constructor puts in small content tables, starts the game and listens for bag updates. The tests
 * about owned things enter the game, push stacks through the account, let the client run a few
 * steps and compare its counts with what was pushed. The tests of prices, sand clocks and flying
 * pictures need no login, since they only calculate from the tables.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The bag as the server reports it, and what the rest of the game asks of it.</summary>
public sealed class BagTests : GameTest
{
    /// <summary>
    /// The fixed seed makes every run push the same stacks, so a failure can be repeated.
    /// </summary>
    readonly Random _random = new(7);
    /// <summary>
    /// xUnit makes a new instance for each test, so this counts the updates of one test alone.
    /// </summary>
    int _updates;

    public BagTests()
    {
        // The rows refer to each other: 14 changes into 11, 901 is worth 30, and building 50 is a
        // bomb that is counted through item 900.
        Content
            .Table("ModuleConfig", """
                {
                    1: { module: 'item', key: 'bombItemId', type: 'num', value: '900' },
                    2: { module: 'build', key: 'ProductionSpeedTimeItemId', type: 'str', value: '901' },
                    3: { module: 'map', key: 'specialCollectionItemNum', type: 'num', value: '2' },
                    4: { module: 'item', key: 'NeedChangeAnimCountItemIdList', type: 'strs', value: '12' }
                }
                """)
            .Table("GoodsTemplate", "{ 10: { id: '10', itemNum: 7, financeNum: 1, financeType: 'superMoney' } }")
            .Table("ItemTemplate", """
                {
                    11: { id: '11', category: 'crops', goodsId: '10' }, 12: { id: '12', category: 'crops' }, 13: { id: '13', category: 'tool', type: 'gMineConsume' },
                    14: { id: '14', autoUse: 1, logic: 'ChangeItem', para1: '11' },
                    900: { id: '900' }, 901: { id: '901', paraname1: 'speedTime', para1: '30' }
                }
                """)
            .Table("MapBuildingTemplate", "{ 50: { id: '50', logic: 'bomb' }, 51: { id: '51' } }")
            .Table("CollectionTemplate", "{ 1: { id: '1', castItemIds: ['11', '12'] } }")
            .Table("SpecialCollectionTemplate", "{ 7: { id: '7', castItemIds: ['71', '72'] } }");
        Start();
        // Listening starts before the login, so that an update raised while entering isn't missed.
        EventManager.Instance.RegisterEvent(EventConfig.BAG_INFO_UPDATE, _ => _updates++);
    }

    /// <summary>
    /// Position 0 is bag 1 and position 1 is bag 2.
    /// </summary>
    static RespCommon.BagItemInfo Stack(int gid, int id, int count, int position = 0) =>
        new() { gId = $"Item-1-{gid}", tplId = $"{id}", stack = count, position = position };

    /// <summary>
    /// Steps after the push, because the client has to take it in before a count can change.
    /// </summary>
    void Push(params RespCommon.BagItemInfo[] stacks)
    {
        Account.Push(new RespItemUpdate { change = stacks });
        Step(2);
    }

    /// <summary>
    /// Bag 0 isn't the sum of both bags: four of item 13 at position 1 give 0 here, but 4 with bag
    /// 2.
    /// </summary>
    static int Count(int id, int bag = 0) => BagDataManager.Instance.GetItemCountById(id, bag);

    [Fact]
    public void Counts_follow_every_push_also_those_that_come_during_the_login()
    {
        Login();
        Server.Faults.Next("getAdChestData", Fault.Late(2));
        // The entry is started but awaited only after the loop, so that pushes can arrive while it
        // is still loading.
        var entering = ZOZire.GameInit(null);
        var owned = new Dictionary<string, RespCommon.BagItemInfo>();
        int pushes = 0;
        for (; pushes < 400; pushes++)
        {
            // Draws zero to three stacks, so some pushes are empty and one push can name the same
            // stack twice. The template 0 is overwritten below.
            RespCommon.BagItemInfo[] changed =
                [.. Enumerable.Range(0, _random.Next(4)).Select(_ => Stack(_random.Next(30), 0, _random.Next(1, 99)))];
            foreach (var stack in changed)
            {
                // Kind and bag follow from the number, so a stack never changes either. Number 7
                // gives 11 + 7 % 3 = 12 and position 1, which is bag 2.
                int gid = (int)ModuleItem.NumberOf(stack.gId);
                stack.tplId = $"{11 + gid % 3}";
                stack.position = gid % 2;
                // If a push names a stack twice, the later entry wins, and the client has to
                // decide likewise.
                owned[stack.gId] = stack;
            }
            // A stack that is changed in this push isn't removed by it. The array fixes the
            // choice: a lazy query would draw new random numbers at each pass, and the account and
            // the push would disagree.
            string[] removed = [.. owned.Keys.Except(changed.Select(static stack => stack.gId)).Where(_ => _random.Next(12) == 0)];
            foreach (string gid in removed) owned.Remove(gid);
            Account.Push(new RespItemUpdate { change = changed, remove = removed });
            Step();
        }
        Assert.True(Wait(entering));
        Step(5);
        foreach (int id in new[] { 11, 12, 13 })
            foreach (int bag in new[] { 1, 2 })
                Assert.Equal(owned.Values.Where(stack => stack.tplId == $"{id}" && stack.position == bag - 1)
                    .Sum(static stack => stack.stack), Count(id, bag));
        // Exactly one event for each push, also for empty ones and for those during the login.
        Assert.Equal(pushes, _updates);
    }

    [Fact]
    public void Gold_that_comes_during_the_login_counts()
    {
        Login();
        Server.Faults.Next("getAccountBuffs", Fault.Late(2));
        var entering = ZOZire.GameInit(null);
        Step(60);
        // Changes the gold between the start and the end of the entry. The client must neither
        // lose the change nor count it twice, so the two totals are compared.
        Account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, 7);
        Assert.True(Wait(entering));
        Assert.Equal(Account.Finance(QMConfig.PRICE_TYPE_MONEY), moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY));
    }

    [Fact]
    public void What_counts_as_what()
    {
        Enter();
        // The town may begin with buildings in the bag, so they are remembered, and 51 is expected
        // behind them.
        int[] gifts = [.. BagDataManager.Instance.GetBuildingIDsInBag()];
        Push(Stack(12, 11, 5), Stack(9, 11, 3), Stack(3, 13, 4, position: 1), Stack(4, 900, 2));
        Account.Push(new RespBuildingStockUpdate { change = [new() { buildingId = "51", amount = 6 }] });
        Step(2);
        // 11 has 5 + 3 = 8, and 14 counts as what it changes into. 13 lies in the second bag only.
        // 50 takes the two of item 900, 51 comes from the building stock, and 12 was never pushed.
        Assert.Equal((8, 8, 0, 4, 2, 6, 0), (Count(11), Count(14), Count(13), Count(13, 2), Count(50), Count(51), Count(12)));
        // Ordered by number, not by arrival or as text, where 12 would come before 9.
        Assert.Equal(["Item-1-9", "Item-1-12"], moduleItem.GetGidsByTpl(11)!);
        Assert.Equal([.. gifts, 51], BagDataManager.Instance.GetBuildingIDsInBag());

        // The last id was never owned. Removing it must not disturb the others.
        Account.Push(new RespItemUpdate { remove = ["Item-1-9", "Item-1-12", "Item-1-77"] });
        Step(2);
        Assert.Equal((0, 0), (Count(11), moduleItem.GetGidsByTpl(11)!.Count));
        // A kind whose stacks are all gone has an empty list, one that never had a stack has null.
        // Callers must expect both.
        Assert.Null(moduleItem.GetGidsByTpl(12));

        // The first call may still allocate, so it is made before measuring. The hundred that
        // follow must not allocate on this thread.
        Count(51);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Count(51);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Count times price, rounded up: 3 × 0.5 = 1.5 becomes 2. As a float, 1/7 is slightly too
    /// large, so 21 of them come to just over 3, and a bare ceiling would give 4.
    /// </summary>
    [Theory]
    [InlineData(3, 0.5f, 2)]
    [InlineData(21, 1 / 7f, 3)] // not 4, although the division isn't exact
    [InlineData(22, 1 / 7f, 4)]
    [InlineData(100_000, 0.1f, 10_000)]
    [InlineData(5, 2, 10)]
    [InlineData(0, 3, 0)]
    public void A_part_of_a_gem_is_a_gem(int count, float each, int gems) => Assert.Equal(gems, moduleItem.GetItemPrice(count, each));

    [Fact]
    public void Sand_clocks_by_the_time_they_save()
    {
        // One clock saves 30, so 61 needs three, 60 needs two and 0 none.
        Assert.Equal((3, 2, 0, 60), (moduleItem.GetNeedSpeedupComposeItemCount(61), moduleItem.GetNeedSpeedupComposeItemCount(60),
            moduleItem.GetNeedSpeedupComposeItemCount(0), moduleItem.GetSpeedupComposeItemTime(2)));
        Content.Table("ModuleConfig", "{}");
        // A new moduleTpl forgets the old configuration. With no clock configured, both answers
        // are -1.
        moduleTpl = new();
        Assert.Equal((-1, -1), (moduleItem.GetNeedSpeedupComposeItemCount(61), moduleItem.GetSpeedupComposeItemTime(2)));
    }

    /// <summary>
    /// Seven make seven pictures of 1. Twelve make ten shares of 2 and a last one of 12 - 20 = -8,
    /// so the shares always add up to the amount.
    /// </summary>
    [Theory]
    [InlineData(7, 1001, "1 1 1 1 1 1 1")]
    [InlineData(0, 1001, "")]
    [InlineData(12, 2, "2 2 2 2 2 2 2 2 2 2 -8")]
    [InlineData(100, 4, "10 10 10 10 10 10 10 10 10 10 0")]
    public void Amounts_fly_in_shares(int amount, int id, string shares) =>
        Assert.Equal(shares, string.Join(' ',
            BagDataManager.Instance.PicturesOf([new() { ItemId = id, ItemNum = amount }]).Select(static picture => picture.value_anim)));

    [Fact]
    public void What_comes_in_large_numbers_has_25_pictures_at_most_and_always_the_whole_amount()
    {
        for (int amount = 1; amount <= 5000; amount += 7)
        {
            // Item 12 is the one listed under NeedChangeAnimCountItemIdList in the tables above.
            var pictures = BagDataManager.Instance.PicturesOf([new() { ItemId = 12, ItemNum = amount }]);
            Assert.InRange(pictures.Count, 1, 25);
            Assert.Equal(amount, pictures.Sum(static picture => picture.value_anim));
        }
    }

    [Fact]
    public void Special_things_pay_once_for_each_round()
    {
        Enter();
        // Status 1 means that a piece is still missing, 2 that the round can be claimed. Two of 71
        // don't make up for the missing 72.
        Assert.Equal(1, moduleItem.GetSpecialClaimStatus("7"));
        Find("71", 1);
        Assert.True(moduleItem.GetSpecialNewTag("71"));
        moduleItem.RemoveNewTag("71");
        Find("71", 2);
        // The tag belongs to the first find. Once removed, it doesn't come back with a larger
        // amount.
        Assert.False(moduleItem.GetSpecialNewTag("71"));
        Assert.Equal(1, moduleItem.GetSpecialClaimStatus("7"));
        Find("72", 1);
        Assert.Equal(2, moduleItem.GetSpecialClaimStatus("7"));

        void Find(string id, int amount)
        {
            Account.Push(new RespSpecialCollectionUpdate { data = new() { itemId = id, tplId = "7", firstTime = 5, amount = amount } });
            Step(2);
        }
    }

    [Fact]
    public void Nothing_is_sent_for_nothing()
    {
        Enter();
        Push(Stack(1, 11, 5));
        // Read after the push, so that only the calls below could raise it. The stack holds five,
        // so 0, 6 and -1 must all be turned down by the client itself.
        var sent = moduleNet.Traffic?.Sent;
        Assert.False(Wait(moduleItem.ItemSell("Item-1-1", 0)));
        Assert.False(Wait(moduleItem.ItemSell("Item-1-1", 6)));
        Assert.False(Wait(moduleItem.ItemUse("Item-1-1", -1)));
        Assert.False(Wait(moduleItem.BuyMissing([11, 12], [0, -2])));
        Assert.False(Wait(moduleItem.BuyGoods(10, 0)));
        Assert.Equal(sent, moduleNet.Traffic?.Sent);
    }
}
