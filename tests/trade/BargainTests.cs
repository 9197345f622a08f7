/*
 * Tries trades from shop, market, workshops and order board and checks to the piece what they cost
 * and bring. The four iterators describe each trade as a Bargain; the theory picks one of them by
 * place. For every bargain the loop sets the purse or bag with Own, runs Take and compares what
 * was gained and what is left. The iterators are lazy, so a bargain is built just before its turn,
 * after the earlier ones have been tried. Deviations are collected and reported together at the
 * end.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Buying, making and delivering cost and bring exactly what the client says. If one piece is missing, nothing happens.</summary>
public sealed class BargainTests : GameTest
{
    /// <summary>How many goods can wait in a new workshop.</summary>
    const int QUEUE = 3;

    /// <summary>From this workshop on, the builder has too few helpers.</summary>
    const string TOO_MANY = "2030005";

    /// <summary>
    /// Owned is read before and after Take, and the difference has to equal Gain. Take is a
    /// function, not a task, because each bargain is tried twice and must not start before its
    /// costs are set.
    /// </summary>
    sealed record Bargain(string Name, (string Id, int Count)[] Costs, Func<int> Owned, int Gain, Func<Task> Take);

    public BargainTests() : base(sampleWorld: true)
    {
        Start();
    }

    [Theory]
    [InlineData("shop", "builder", 5)]
    [InlineData("market", "market", 4)]
    [InlineData("workshops", "builder", 10)]
    [InlineData("orders", "orders", 3)]
    public void Exactly_enough_is_enough_and_one_less_is_not(string place, string ticket, int least)
    {
        Enter(ticket);
        LoadMap(1);
        Step(5);
        var wrong = new List<string>();
        // Counts the bargains, because an empty list would otherwise pass without a single check.
        int seen = 0;
        foreach (var bargain in place switch { "shop" => Shop(), "market" => Market(), "workshops" => Workshops(), _ => Orders() })
        {
            seen++;
            // The try with one piece too few comes first, so that a successful one can't use up
            // the offer before it.
            foreach (int missing in (int[])[1, 0])
            {
                Own(bargain.Costs, missing);
                // Read after Own, so that goods handed out there don't count as gain.
                int before = bargain.Owned();
                var taken = bargain.Take();
                Until(() => taken.IsCompleted);
                Step(2);
                int gain = bargain.Owned() - before;
                var left = bargain.Costs.Select(cost => Account.Count(cost.Id)).ToArray();
                if (gain != (missing == 0 ? bargain.Gain : 0))
                    wrong.Add($"{bargain.Name} brings {gain}, not {bargain.Gain}, with {missing} too few");
                // With costs of 3 and 2, a refused try has to leave 2 and 2, as only the first
                // good was short, and a successful one 0 and 0.
                if (!left.SequenceEqual(bargain.Costs.Select((cost, i) => missing == 0 ? 0 : i == 0 ? cost.Count - 1 : cost.Count)))
                    wrong.Add($"{bargain.Name} leaves {string.Join(' ', left)} with {missing} too few");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(seen >= least, $"only {seen}");
    }

    /// <param name="missing">How many pieces of the first good are missing.</param>
    void Own((string Id, int Count)[] costs, int missing)
    {
        // Gives the difference to the wanted amount, which is negative when there is too much: for
        // a cost of 5 with 1 missing and 8 owned it is 5 - 1 - 8 = -4, which leaves 4. The ids
        // must differ, or the later amount would win.
        for (int i = 0; i < costs.Length; i++)
            Account.Give(costs[i].Id, costs[i].Count - (i == 0 ? missing : 0) - Account.Count(costs[i].Id));
        Step(2);
    }

    static string Purse(string finance) => finance == QMConfig.PRICE_TYPE_MONEY ? QMConfig.ITEM_MONEY : QMConfig.ITEM_SUPERMONEY;

    /// <summary>
    /// Goods with autoUse are left out, since what is used at once never shows up in a count. An
    /// item without a row fails the pattern too.
    /// </summary>
    IEnumerable<Bargain> Shop() =>
        from goods in Account.Tables.Sorted<TplGoods>()
        where goods.type == QMConfig.GOODS_TYPE_ITEM && goods.itemNum > 0 && Account.Tables.Row<TplItem>(goods.itemId) is { autoUse: 0 }
        select new Bargain($"goods {goods.id}", [(Purse(goods.financeType), moduleItem.GetItemPrice(1, goods.financeNum))],
            () => Account.Count(goods.itemId), goods.itemNum, () => moduleItem.BuyGoods(goods.id, 1));

    /// <summary>
    /// The copy keeps the enumeration apart from the slot list, because the loop buys between two
    /// steps of it.
    /// </summary>
    IEnumerable<Bargain> Market() =>
        from slot in moduleTownMarket.GetMarketData()!.slotsList.ToArray()
        where slot.goodsInfo.Length == 1
        let goods = slot.goodsInfo[0]
        let row = Account.Need<TplMarketItem>(goods.id)
        let price = goods.num * goods.price
        select new Bargain($"stall {slot.slotIndex}", [(Purse(row.financeType), price)], () => Account.Count(row.itemId), goods.num,
            () => moduleTownMarket.BuyMarketGoods(slot.goodsId, slot.slotIndex, price));

    IEnumerable<Bargain> Workshops()
    {
        // TakeWhile ends at the first row with that id, so the rows sorted behind it are not tried
        // either.
        foreach (var row in Account.Tables.Sorted<TplMapBuilding>().Where(static row => row.logic == QMConfig.LOGIC_TYPE_COMPOSE)
                .TakeWhile(static row => row.id != TOO_MANY))
            foreach (string[] goods in row.composeItemIds.Distinct()
                .Where(good => Account.Tables.Row<TplItem>(good)?.levelLimit <= Account.Record.level).Chunk(QUEUE))
            {
                // Each chunk gets a building of its own, so no queue holds more than QUEUE goods:
                // 7 goods go to three workshops as 3, 3 and 1. The gain is counted among that
                // building's products, not in the bag.
                var building = PutUp(row.id);
                foreach (string good in goods)
                    if (moduleTpl.GetComposeTplByOutput(good) is { } recipe)
                        yield return new($"{good} of {row.id}", [.. recipe.costIds.Zip(recipe.costNums)],
                            () => Account.ProductsOf("1", $"{building.id}").Count(product => product.resourceId == good), 1,
                            () => moduleProduct.ProductMake(building.id, good, QMConfig.MAPITEM_TYPE_ITEM, building.resource_id));
            }
    }

    /// <summary>
    /// Without autoBuy a missing piece stays missing, and the order has to be refused.
    /// </summary>
    IEnumerable<Bargain> Orders() =>
        from order in OrderBoardDataManager.Instance.GetOrderItemData().ToArray()
        where order.end_time == 0
        select new Bargain($"order {order.OrderId}",
            [.. order.GetCostItemIdsNums().Select(static need => ($"{need.ItemId}", need.ItemNum))],
            () => Account.Finance(QMConfig.PRICE_TYPE_MONEY), order.GetGoldReward(),
            () => moduleOrder.MapOrderSubmit(order.OrderId, autoBuy: false));
}
