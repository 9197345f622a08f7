/*
 * Sends the market's requests and carries the answers over into the module's dictionaries. Most
 * methods change the records first and then raise the update event, because listeners read the
 * dictionaries at once. Windows hold on to single records, so an offer that ends gets a new status
 * on its old record instead of just vanishing. A request without an answer leaves the records as
 * they were.
 */
namespace Town;

// Requests about the garden's market. Goods and coins come with the updates of the bag.
public partial class ModulePlantTrading
{
    /// <summary>
    /// Below 0, so that callers can tell it from the server's results.
    /// </summary>
    const int NO_ANSWER = -1;

    public void GetPlantingTradingDataBySelf() => _GetPlantingTradingDataBySelf().Forget();

    public async Task<bool> _GetPlantingTradingDataBySelf()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetPlantingTradingDataBySelf()) is not { } reply) return false;
        totalSales = reply.totalSales;
        // Places are replaced by index; one that the reply leaves out stays as it was.
        foreach (var place in reply.list ?? []) _dictPlantingDataSelf[place.index] = place;
        _dictPlayerData[Me] = Self;
        RaiseChanged();
        return true;
    }

    static PlantingPlayerData Self => new()
    {
        playerId = Me, icon = moduleUser.GetCurrentAccountIconTpl()?.id ?? "",
        name = PlayerDataManager.Instance.Player?.UserName ?? "", accountLevel = PlayerDataManager.Instance.Player?.Level ?? 0
    };

    /// <param name="openView">Whether the caller shows the new list itself, so that no event is needed.</param>
    public async Task<bool> GetPlantingTradingDataByShowList(bool openView)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetPlantingTradingDataByShowList()) is not { } reply) return false;
        showTime = reply.showTime;
        // The player's record is saved across the clearing and put back before the neighbours,
        // since the dictionary's order is the order of the list and the player comes first.
        var self = _dictPlayerData.GetValueOrDefault(Me) ?? Self;
        _dictPlayerData.Clear();
        _dictPlayerData[Me] = self;
        foreach (var neighbour in reply.showList ?? [])
        {
            // GetPlantingTradingDataByPlayer sets the time once it has loaded offers.
            neighbour.checkTime = 0;
            _dictPlayerData[neighbour.playerId] = neighbour;
        }
        if (!openView) RaiseChanged();
        return true;
    }

    /// <summary>Loads what a neighbour offers, unless nothing has changed since the last time.</summary>
    public async Task<bool> GetPlantingTradingDataByPlayer(string playerId, int checkTime)
    {
        // False means only that there was no answer. For unchanged offers the result is true, and
        // the places already known stay in use.
        if (await moduleNet.SendAsync(new ReqGetPlantingTradingDataByPlayer(playerId, checkTime)) is not { } reply) return false;
        if (reply.result == RespPlantingTradingByPlayer.GONE && _dictPlantingDataPlayer.Remove(playerId, out var gone))
            foreach (var place in gone.Values) place.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY; // the player may look at one of them
        if (reply.result != RespPlantingTradingByPlayer.CHANGED) return true;
        if (_dictPlayerData.GetValueOrDefault(playerId) is { } neighbour)
        {
            neighbour.checkTime = reply.checkTime;
            neighbour.totalSales = reply.totalSales;
        }
        var places = _dictPlantingDataPlayer.GetOrAdd(playerId);
        // Everything counts as gone until the reply names it. Say places 0, 1 and 2 are known, and
        // the reply has 0 unchanged and 2 at a new price: 0 goes back on sale, 1 stays empty, and
        // 2 gets a new record while its old one stays empty, which closes a window showing it.
        foreach (var known in places.Values) known.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY;
        foreach (var place in reply.list ?? [])
        {
            var known = places.GetValueOrDefault(place.index);
            if (known is null || !IsSame(known, place)) places[place.index] = known = place; // else the player may look at the old one
            known.status = QMConfig.PLANTINGSTALL_STATUS_SALE;
        }
        return true;
    }

    /// <summary>
    /// Status is left out on purpose: the caller has just set the known record to empty, so
    /// comparing it would make standing offers look new.
    /// </summary>
    static bool IsSame(PlantingStallData one, PlantingStallData other) =>
        (one.goodsType, one.goodsId, one.paramStr, one.num, one.price, one.endTime)
        == (other.goodsType, other.goodsId, other.paramStr, other.num, other.price, other.endTime);

    /// <param name="index">The place on the shelf.</param>
    /// <param name="goodsType">A seed or a plant: QMConfig.MAPITEM_TYPE_*.</param>
    /// <param name="paramStr">What a seed was bred from, or the pollen that a plant still has.</param>
    public async Task<bool> SellPlantingTradingGoods(int index, int goodsType, string goodsId, string paramStr, int num,
        int price, string plantGid)
    {
        // Only a plant is sent with an id of its own; for a seed, plantGid is ignored.
        string? plant = goodsType == QMConfig.MAPITEM_TYPE_SEED ? null : plantGid;
        if (!await moduleNet.SendAsync(new ReqSellPlantingTradingGoods(index, goodsType, goodsId, paramStr, num, price, plant)))
            return false;
        // The answer says only yes or no, so the offer is put together here. The type comes from
        // the old record, because GetSelfPlantingData counts places by type to see which can still
        // be had. The end time is reckoned from the player's clock and the table's selling time.
        _dictPlantingDataSelf[index] = new()
        {
            index = index, type = _dictPlantingDataSelf.GetValueOrDefault(index)?.type ?? 0,
            goodsType = goodsType, goodsId = goodsId, paramStr = paramStr, num = num, price = price,
            status = QMConfig.PLANTINGSTALL_STATUS_SALE,
            endTime = Now + (moduleTpl.GetPlantingTradingTpl()?.sellTime ?? 0)
        };
        RaiseChanged();
        return true;
    }

    /// <returns>One of QMConfig.PLANTINGSTALL_BUY_RESULT_*, or below 0 without an answer.</returns>
    public async Task<int> BuyPlantingTradingGoods(string playerId, int index, int goodsType, string goodsId, string paramStr, int num,
        int price)
    {
        // Read before sending, since the bag may change before the answer is handled. Listeners
        // get both numbers, such as 500 and 440.
        int before = Coins;
        var request = new ReqBuyPlantingTradingGoods(playerId, index, goodsType, goodsId, paramStr, num, price);
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return NO_ANSWER;
        // Any answer empties the place, not just a success: an offer that was sold or cancelled is
        // gone as well.
        if (_dictPlantingDataPlayer.GetValueOrDefault(playerId)?.GetValueOrDefault(index) is { } place)
            place.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY;
        RaiseChanged();
        if (reply.result == QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED) DispatchEvent(PlANTING_TRADING_GOLD_UPDATE, before, Coins);
        return reply.result;
    }

    public async Task<bool> GetPlantingTradingRewards(int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetPlantingTradingRewards(index)) is not { } reply) return false;
        // Set before Empty, whose event makes listeners read the total.
        totalSales = reply.totalSales;
        return Empty(index);
    }

    /// <summary>Takes back something that nobody wanted.</summary>
    public async Task<bool> GetPlantingTradingGoods(int index) =>
        !moduleNet.IsWaiting<ReqGetPlantingTradingGoods>() && await moduleNet.SendAsync(new ReqGetPlantingTradingGoods(index))
            && Empty(index);

    /// <summary>
    /// True only if the server agreed and the place is known here.
    /// </summary>
    public async Task<bool> CancelPlantingTradingGoods(int index) =>
        await moduleNet.SendOnceAsync(new ReqCancelPlantingTradingGoods(index)) && Empty(index);

    /// <summary>Buys another place. It comes with a push.</summary>
    public Task<bool> BuyPlantingTradingBox() => moduleNet.SendOnceAsync(new ReqBuyPlantingTradingBox());

    /// <summary>
    /// Changes only the status. The record keeps its index and type, so the place can be used
    /// again, and its goods, which the stall still reads for the animation afterwards.
    /// </summary>
    bool Empty(int index)
    {
        if (_dictPlantingDataSelf.GetValueOrDefault(index) is not { } place) return false;
        place.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY;
        RaiseChanged();
        return true;
    }
}
