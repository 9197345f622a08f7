/*
 * Runs a shelf of places on which players offer seeds and plants to each other and to townspeople.
 * A place goes from empty to on sale in Offer, then to sold or overdue in End, and back to empty
 * once the owner takes the coins or the goods. No timer is needed: Offer draws the moment of sale
 * in advance, and Pass applies it whenever the shelf is looked at. Townspeople have no stored
 * shelf; OffersOf works theirs out anew from the hour, and only what was bought from them is
 * remembered.
 */
namespace Town.Server;

/// <summary>The market for seeds and plants (the Honesty Shelf): what a player offers, and when townspeople buy it.
/// They are in no hurry, unless something is cheap.</summary>
static class PlantTrading
{
    /// <summary>
    /// The average wait for a buyer is QUICK at the lowest price and SLOW times as long at the
    /// highest: 600 against 18000, in the units of account.Now.
    /// </summary>
    const int QUICK = 600, SLOW = 30;

    [Kept("Town.Server.Shelf+Kept")]
    sealed class Kept
    {
        /// <summary>
        /// Places are only appended, so a place's index is also its position here and its key in
        /// soldAt.
        /// </summary>
        public List<PlantingStallData> places = [];

        /// <summary>When somebody will buy what is on offer, by place. Players aren't told in advance.</summary>
        public Dictionary<int, int> soldAt = [];
        /// <summary>
        /// Adds up full prices, before the ratio in the trading rules is applied, and grows only
        /// when the coins are taken.
        /// </summary>
        public int totalSales;
    }

    /// <summary>
    /// All rules of the shelf are in the row with id 1.
    /// </summary>
    static TplPlantingTradingBase Rules(Account account) => account.Need<TplPlantingTradingBase>(1);

    static string Coin(Account account) => account.Settings.RiftGoldItemId;

    /// <summary>Adds places to the shelf: one is free, others come with the garden's levels.</summary>
    public static void Grow(Account account, int gardenLevel)
    {
        // May be called again at any level: it only adds what is missing.
        var places = account.Get<Kept>().places;
        if (places.Count == 0) Add(account, QMConfig.PLANTINGSTALL_TYPE_FREE);
        // Counts the listed levels that have been reached: with 5, 10 and 15 in the list, level 12
        // gives 2. If the row is missing, none are due.
        int due = account.Tables.Row<TplPlantingTradingBase>(1)?.gardenLevelBox.Count(level => level <= gardenLevel) ?? 0;
        // Only places of this type count, so the free place and bought ones don't use up what the
        // levels bring.
        while (places.Count(static place => place.type == QMConfig.PLANTINGSTALL_TYPE_BEAUTY) < due)
            Add(account, QMConfig.PLANTINGSTALL_TYPE_BEAUTY);
    }

    static void Add(Account account, int type)
    {
        var places = account.Get<Kept>().places;
        // Count is read before the place is added, so the first one gets index 0.
        places.Add(new() { index = places.Count, type = type });
        account.Push(new RespUnlockPlantingStall { data = places[^1] });
    }

    /// <summary>Ends the offers that somebody has bought by now, and those that nobody wanted for too long.</summary>
    public static void Pass(Account account)
    {
        var kept = account.Get<Kept>();
        foreach (var place in kept.places)
        {
            // Without a noted sale the wait is endless, and endTime alone decides.
            int soldAt = kept.soldAt.GetValueOrDefault(place.index, int.MaxValue);
            // An offer is over at the earlier of the two times. The status test also keeps times
            // left over from former sales from mattering.
            if (place.status != QMConfig.PLANTINGSTALL_STATUS_SALE || account.Now < Math.Min(soldAt, place.endTime)) continue;
            // A sale must fall before endTime; a tie counts as unsold. With endTime 1000, a soldAt
            // of 400 brings a buyer and one of 1060 brings none. Which townsperson bought is drawn
            // only now.
            End(account, place,
                soldAt < place.endTime ? Townspeople.Of(account.World, account.World.Dice().Next(Townspeople.Count)) : null);
        }
    }

    /// <param name="buyer">Null: nobody wanted it.</param>
    static void End(Account account, PlantingStallData place, Account? buyer)
    {
        // Overdue goods wait for TakeBack, sold ones leave coins for TakeCoins. Both Pass and Buy
        // end offers through here.
        place.status = buyer is null ? QMConfig.PLANTINGSTALL_STATUS_OVERDUE : QMConfig.PLANTINGSTALL_STATUS_REWARD;
        if (buyer is not null)
        {
            // Without a buyer these fields keep the empty texts set by Offer, and IsTakenBack
            // relies on that for playerId.
            place.playerId = buyer.Id;
            place.name = buyer.Record.name;
            place.icon = buyer.Record.icon;
        }
        account.Push(new RespUpdatePlantingTrading
        {
            index = place.index, status = place.status, playerId = place.playerId, name = place.name, icon = place.icon
        });
    }

    static PlantingStallData Find(Account account, int index, int status)
    {
        Garden.Of(account); // refuses players without a garden
        // Index and status must both fit, so each step is only possible from the right state. A
        // missing offer gets its own error because it may have ended while the client still showed
        // it.
        return account.Get<Kept>().places.Find(place => place.index == index && place.status == status)
            ?? throw new RefusedException(status == QMConfig.PLANTINGSTALL_STATUS_SALE ? ErrorCodes.TOO_LATE : ErrorCodes.NOT_THERE);
    }

    [Request<ReqGetPlantingTradingDataBySelf>]
    static RespPlantingTradingData GetOwn(Account account)
    {
        Garden.Of(account);
        // Settles the shelf first, so that the answer shows sales and time-outs up to now.
        Pass(account);
        return new() { totalSales = account.Get<Kept>().totalSales, list = [.. account.Get<Kept>().places] };
    }

    [Request<ReqSellPlantingTradingGoods>]
    static void Offer(Account account, int index, int goodsType, string goodsId, string paramStr, int num, int price, string plantGId = "")
    {
        var garden = Garden.Of(account);
        var place = Find(account, index, QMConfig.PLANTINGSTALL_STATUS_EMPTY);
        var rules = Rules(account);
        int lowest, highest;
        // Goods are either up to seedMaxNum seeds or one grown plant of the kind named by the
        // client. The row of the goods must allow trading; everything else is refused. For seeds
        // paramStr is the parent, and it stays with the place so that HandOver can give out the
        // same seeds.
        if (goodsType == QMConfig.MAPITEM_TYPE_SEED && account.Need<TplGardenSeed>(goodsId) is { canTrading: 1 } seed
            && num <= rules.seedMaxNum)
        {
            lowest = seed.tradingMinPrice;
            highest = seed.tradingMaxPrice;
            garden.PaySeed(goodsId, paramStr, num);
        }
        else if (goodsType == QMConfig.MAPITEM_TYPE_PLANT && num == 1 && garden.FindPlant(plantGId) is { IsGrown: true } plant
            && plant.plantId == goodsId && account.Need<TplGardenPlant>(goodsId) is { canTrading: 1 } row)
        {
            lowest = row.tradingMinPrice;
            highest = row.tradingMaxPrice;
            // Replaces what the client sent with the plant's own leftCost, which HandOver turns
            // back into a number.
            paramStr = $"{plant.leftCost}";
            garden.RemovePlant(plant);
        }
        else throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (price < lowest || price > highest) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Places the price between 0 at the lowest and 1 at the highest: 20 in a range from 10 to
        // 30 gives 0.5. Math.Max prevents a division by zero when both limits are equal.
        float greed = (price - lowest) / (float)Math.Max(highest - lowest, 1);
        // Draws an exponentially distributed wait whose average is QUICK * SLOW^greed. At greed
        // 0.5 the average is about 3286, and a draw of 0.5 gives about 2278. NextDouble stays
        // below 1, so the logarithm is finite.
        double patience = -Math.Log(1 - account.World.Dice().NextDouble()) * QUICK * Math.Pow(SLOW, greed);
        place.goodsType = goodsType;
        place.goodsId = goodsId;
        place.paramStr = paramStr;
        place.num = num;
        place.price = price;
        place.status = QMConfig.PLANTINGSTALL_STATUS_SALE;
        place.endTime = account.Now + rules.sellTime;
        // Nobody buys within the first 60 units. Capping the wait at sellTime keeps the cast in
        // range and puts a wait that is too long just after endTime, where Pass counts it as
        // unsold. With a sellTime of 3600, a wait of 2278 sells at 2338 and one of 5000 becomes
        // 3660, which is too late.
        account.Get<Kept>().soldAt[index] = account.Now + 60 + (int)Math.Min(patience, rules.sellTime);
        // Clears the buyer of an earlier sale from this place.
        place.playerId = "";
        place.name = "";
        place.icon = "";
    }

    [Request<ReqGetPlantingTradingRewards>]
    static RespGetPlantingTradingRewards TakeCoins(Account account, int index)
    {
        var place = Find(account, index, QMConfig.PLANTINGSTALL_STATUS_REWARD);
        // Only the status changes; num and price stay on the place and are read below.
        place.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY;
        account.Get<Kept>().totalSales += place.num * place.price;
        var rewards = account.Give([Coin(account)], [Gardening.Proceeds(place.num, place.price, Rules(account).ratio)],
            [QMConfig.MAPITEM_TYPE_ITEM], Causes.PlantTrade);
        return new() { totalSales = account.Get<Kept>().totalSales, rewards = rewards };
    }

    [Request<ReqGetPlantingTradingGoods>]
    static void TakeBack(Account account, int index) => Return(account, Find(account, index, QMConfig.PLANTINGSTALL_STATUS_OVERDUE));

    [Request<ReqCancelPlantingTradingGoods>]
    static void Cancel(Account account, int index)
    {
        var place = Find(account, index, QMConfig.PLANTINGSTALL_STATUS_SALE);
        // The offer is found first and returned last, so a payment that throws leaves it on sale.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, Rules(account).cancelCost, Causes.PlantTrade);
        Return(account, place);
    }

    static void Return(Account account, PlantingStallData place)
    {
        // The goods' fields are left as they are, because HandOver still reads them.
        place.status = QMConfig.PLANTINGSTALL_STATUS_EMPTY;
        HandOver(account, place);
    }

    /// <summary>
    /// Gives goods from a place to the account, whether it is the seller getting them back or a
    /// buyer. The meaning of paramStr depends on the type: a seed's parent or a plant's leftCost.
    /// </summary>
    static void HandOver(Account account, PlantingStallData goods)
    {
        var garden = Garden.Of(account);
        if (goods.goodsType == QMConfig.MAPITEM_TYPE_SEED) garden.GiveSeed(goods.goodsId, goods.paramStr, goods.num);
        else garden.GivePlant(goods.goodsId, "trade", goods.paramStr.ToInt());
    }

    [Request<ReqBuyPlantingTradingBox>]
    static void BuyPlace(Account account)
    {
        Garden.Of(account);
        var rules = Rules(account);
        // Only bought places count towards the limit, which is checked before anything is paid.
        if (account.Get<Kept>().places.Count(static place => place.type == QMConfig.PLANTINGSTALL_TYPE_COST) >= rules.buyBoxNum)
            throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, rules.buyBoxCost, Causes.PlantTrade);
        Add(account, QMConfig.PLANTINGSTALL_TYPE_COST);
    }

    // ---- what neighbours offer: players what is on their shelves, townspeople the same for everybody, and something new every hour

    const int NEIGHBOURS = 6;

    /// <summary>What was bought from townspeople this hour. From then on its place is empty for everybody.</summary>
    [Kept("Town.Server.Shelf+Bought")]
    sealed class Bought
    {
        public int hour;
        public HashSet<string> offers = [];
    }

    /// <summary>
    /// The running number of the hour. It seeds the townspeople's offers and moves the start of
    /// their part of the neighbours' list by 12 each hour, wrapping round at their number.
    /// </summary>
    static int HourOf(Account account) => account.Now / HOUR;

    /// <summary>The neighbours on a player's list. All have a garden; friends come first, and of these the players, then other players.
    /// </summary>
    static IEnumerable<Account> Neighbours(Account account) =>
    [
        .. account.Friends.Select(account.World.Find).OfType<Account>().OrderBy(static friend => Townspeople.IsOne(friend))
            .Union(account.LatestPlayers).Where(HasGarden).Take(NEIGHBOURS / 2)
            .Union(Enumerable.Range(0, Townspeople.Count)
                .Select(i => Townspeople.Of(account.World, (HourOf(account) * 2 * NEIGHBOURS + i) % Townspeople.Count)).Where(HasGarden))
            .Take(NEIGHBOURS)
    ];

    /// <summary>
    /// Find is used because Of would refuse, where here a person is only to be left out.
    /// </summary>
    static bool HasGarden(Account person) => Garden.Find(person) is not null;

    /// <summary>
    /// Starts an empty set at the first look in a new hour. It returns the shared set itself, so
    /// what Buy adds is seen by all players.
    /// </summary>
    static HashSet<string> Taken(Account account)
    {
        var bought = account.World.Shared.Get<Bought>();
        if (bought.hour != HourOf(account))
        {
            bought.hour = HourOf(account);
            bought.offers = [];
        }
        return bought.offers;
    }

    static List<PlantingStallData> OffersOf(Account account, string playerId)
    {
        // A window that is open keeps its neighbours when others come into the list.
        if (account.World.Find(playerId) is not { } person || person == account || !HasGarden(person)) return [];
        // For a player these are the place objects of the shelf itself, so Buy can pass one to End
        // and change the seller's shelf.
        if (Townspeople.NumberOf(person) is not { } neighbour) return [.. OnSale(person)];
        // The seed is made of hour and townsperson only, so every call within the hour rebuilds
        // the same offers for everybody. Buy and GetNeighbour depend on this; a draw that varied
        // by player would break it.
        var dice = new Random(HourOf(account) * 1000 + neighbour);
        var plants = account.Tables.Sorted<TplGardenPlant>().Where(static row => row.canTrading != 0).ToArray();
        var formulas = account.Tables.Sorted<TplGardenHybridizationFormula>();
        var offers = new List<PlantingStallData>();
        // Gives 3 to 5 offers: townsperson 7 has 3 + 1 = 4.
        for (int index = 0; index < 3 + neighbour % 3; index++)
        {
            bool isPlant = dice.Next(3) == 0;
            var plant = plants[dice.Next(plants.Length)];
            var formula = formulas[dice.Next(formulas.Length)];
            var seed = account.Need<TplGardenSeed>(formula.seedId);
            var (lowest, highest) = isPlant ? (plant.tradingMinPrice, plant.tradingMaxPrice) : (seed.tradingMinPrice, seed.tradingMaxPrice);
            // The upper limit of Next is exclusive, hence the "+ 1" for pollen and price. Seeds
            // come in lots of 1 to 3.
            offers.Add(new()
            {
                index = index, status = QMConfig.PLANTINGSTALL_STATUS_SALE, endTime = (HourOf(account) + 1) * HOUR,
                goodsType = isPlant ? QMConfig.MAPITEM_TYPE_PLANT : QMConfig.MAPITEM_TYPE_SEED,
                goodsId = isPlant ? plant.id : seed.id,
                paramStr = isPlant ? $"{dice.Next(plant.pollenCount + 1)}" : formula.id,
                num = isPlant ? 1 : dice.Next(1, 4),
                price = dice.Next(lowest, highest + 1)
            });
        }
        // Bought offers are removed only after all have been drawn, so the others keep their index
        // and contents.
        offers.RemoveAll(offer => Taken(account).Contains($"{playerId}/{offer.index}"));
        return offers;
    }

    static IEnumerable<PlantingStallData> OnSale(Account player)
    {
        // Settles the seller's shelf first, so that nothing already sold or overdue is offered.
        Pass(player);
        return player.Get<Kept>().places.Where(static place => place.status == QMConfig.PLANTINGSTALL_STATUS_SALE);
    }

    /// <summary>
    /// Townspeople's sales are made up from their level, 200 at level 10; players have a real
    /// total.
    /// </summary>
    static int SalesOf(Account neighbour) =>
        Townspeople.IsOne(neighbour) ? neighbour.Record.level * neighbour.Record.level * 2 : neighbour.Get<Kept>().totalSales;

    [Request<ReqGetPlantingTradingDataByShowList>]
    static RespPlantingTradingPlayerList GetNeighbours(Account account)
    {
        Garden.Of(account);
        return new()
        {
            showTime = (HourOf(account) + 1) * HOUR,
            showList = [.. Neighbours(account).Select(static one =>
                new PlantingPlayerData
                {
                    playerId = one.Id, name = one.Record.name, icon = one.Record.icon, accountLevel = one.Record.level,
                    totalSales = SalesOf(one)
                })]
        };
    }

    /// <param name="checkTime">The stamp that the client got at its last look.</param>
    [Request<ReqGetPlantingTradingDataByPlayer>]
    static RespPlantingTradingByPlayer GetNeighbour(Account account, string playerId, int checkTime)
    {
        if (account.World.Find(playerId) is not { } neighbour || OffersOf(account, playerId) is not { Count: > 0 } offers)
            return new() { result = RespPlantingTradingByPlayer.GONE };
        // The stamp is a hash of the offers, not a time, so it changes with their contents. "| 1"
        // keeps it from being 0, so a client that sends 0 gets the full list.
        int stamp = (int)(FarGuilds.Hash(Json.Write(offers)) >> 1) | 1;
        return checkTime == stamp
            ? new() { result = RespPlantingTradingByPlayer.CURRENT }
            : new()
            {
                result = RespPlantingTradingByPlayer.CHANGED, checkTime = stamp, totalSales = SalesOf(neighbour), list = [.. offers]
            };
    }

    [Request<ReqBuyPlantingTradingGoods>]
    static RespBuyPlanting Buy(Account account, string playerId, int index, string goodsId, string paramStr, int num, int price)
    {
        Garden.Of(account);
        // The offers are worked out again, and everything the client saw must still fit. If the
        // seller has since put something else or another price on the place, the purchase fails
        // before anything is paid.
        if (OffersOf(account, playerId).Find(offer => offer.index == index) is not { } offer
            || (offer.goodsId, offer.paramStr, offer.num, offer.price) != (goodsId, paramStr, num, price))
            return new()
            {
                result = IsTakenBack(account.World.Find(playerId), index)
                    ? QMConfig.PLANTINGSTALL_BUY_RESULT_CANCEL
                    : QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD
            };
        account.Pay(Coin(account), num * price, Causes.PlantTrade);
        var seller = account.World.Find(playerId)!;
        // A townsperson's offer is noted under the same key that OffersOf filters by. A player's
        // place turns to sold, and the coins wait there for the seller.
        if (Townspeople.IsOne(seller)) Taken(account).Add($"{playerId}/{index}");
        else End(seller, offer, buyer: account);
        HandOver(account, offer);
        return new() { result = QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED };
    }

    /// <summary>Whether what a player had at this place has gone without a buyer.</summary>
    static bool IsTakenBack(Account? seller, int index) =>
        seller is not null && !Townspeople.IsOne(seller)
        && seller.Get<Kept>().places.Exists(place => place.index == index && place.playerId == "");
}
