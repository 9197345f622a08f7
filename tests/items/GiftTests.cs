/*
 * Sends requests to the server as a logged-in player. Ask expects them to be granted, Refused
 * expects a certain error, and the results are read from the account or its record. Days and hours
 * pass by raising Server.World.Ahead, mostly followed by steps in which the server can notice it.
 * The constructor only logs in; tests that depend on time spent in the game enter it themselves.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Gifts, prizes and purchases, as the server grants them.</summary>
public sealed class GiftTests : GameTest
{
    public GiftTests() : base(sampleWorld: true)
    {
        Start();
        Login();
    }

    [Fact]
    public void Fourteen_days_in_two_rounds()
    {
        for (int day = 1; day <= 15; day++)
        {
            var sign = Ask(new ReqGetSignData()).data;
            // Day 15 begins again at 1. Status 1 means that the gift of the day is still to be
            // had.
            Assert.Equal((day == 15 ? 1 : day, 1), (sign.signDay, sign.status));
            Ask(new ReqGetGiftSign(isViewAds: false, msgSendTime: 0));
            // The second request of the same day must fail, and must not use up the next day.
            Refused(ErrorCodes.NOT_TODAY, new ReqGetGiftSign(isViewAds: false, msgSendTime: 0));
            Server.World.Ahead += TimeSpan.FromDays(1);
        }
        // The last gift of each round is a building, which waits to be placed.
        Assert.Equal(["2020014", "2020019"], Ask(new ReqGetPrizeData()).data.Select(static prize => prize.tplId));
    }

    [Theory]
    [InlineData(QMConfig.MAPITEM_TYPE_CHEST, "51011")]
    [InlineData(QMConfig.MAPITEM_TYPE_RESOURCE, "1")]
    public void Prizes_of_every_kind_find_a_place(int type, string id)
    {
        // A resource that costs something is looked up in the tables, so the id given for this
        // case isn't used.
        if (type == QMConfig.MAPITEM_TYPE_RESOURCE) id = Account.Tables.Sorted<TplMapResource>().First(static row => row.cost > 0).id;
        Account.AddPrize(type, id, 1);
        string prizeId = Ask(new ReqGetPrizeData()).data.Single().gId;
        var home = PlayerMap.Home(Account);
        // A building stands here, so the place is taken. The refusal must leave the prize alone,
        // because the same one is placed below.
        int taken = home.Objects.First(static item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD).posId;
        Refused(ErrorCodes.NO_ROOM, new ReqPlacingPrize(prizeId, taken, style: 0));
        int free = FreePlace();
        Ask(new ReqPlacingPrize(prizeId, free, style: 0));
        // Single also fails if the place holds two things or none.
        Assert.Equal((type, id),
            home.Objects.Where(item => item.posId == free).Select(static item => (item.resourceType, item.resourceId)).Single());
    }

    [Fact]
    public void Who_fills_up_often_is_offered_more()
    {
        for (int times = 1; times <= 2; times++)
        {
            // Takes some stamina away each time, so that there is something to fill up.
            Account.ChangeStamina(-10);
            Ask(new ReqBuyGoods("50004", goodsNum: 1));
            Step(2);
            Assert.Equal(times, moduleUser.account!.fullStaminaCount);
        }
    }

    [Fact]
    public void A_costume_in_a_chest_hangs_in_the_wardrobe()
    {
        // The item turns into costume 5402 on arrival, so none of it is left to count.
        Account.Give("1911", 1);
        Until(static () => moduleDressUp.GetCostumeData("5402") is not null, 5);
        Assert.Equal(0, Account.Count("1911"));
    }

    [Theory]
    [InlineData(8, 15, 2)]
    [InlineData(8, 1, 1)] // too short for a film
    [InlineData(7, 15, 1)] // there are no adverts at this level
    public void An_advert_doubles_the_gift(int level, int seconds, int times)
    {
        Account.Record.level = level;
        int gold = Account.Finance("money");
        WatchFilm(seconds);
        Ask(new ReqGetGiftSign(isViewAds: true, msgSendTime: 0));
        // The gift is granted in each case. A short film or a low level only costs the second
        // helping.
        Assert.Equal(gold + times * Account.Need<TplGiftSign>("1").rewardNums[0], Account.Finance("money"));
    }

    [Fact]
    public void Selling_and_buying()
    {
        Account.Give("1402", 3);
        int gold = Account.Finance("money"), gems = Account.Finance("superMoney");
        // Three are owned. Nothing, less than nothing and one too many all get the same error.
        foreach (int amount in new[] { 0, -1, 4 }) Refused(ErrorCodes.NOT_ENOUGH, new ReqSellItem("Item-1402", amount));
        Ask(new ReqSellItem("Item-1402", amount: 2));
        // The price is cut to a whole number for each piece before it is doubled.
        Assert.Equal((1, gold + 2 * (int)Account.Need<TplItem>("1402").sellingPrice), (Account.Count("1402"), Account.Finance("money")));

        // A negative amount would otherwise take items away and pay gems for them.
        Refused(ErrorCodes.NOT_ENOUGH, new ReqBuyMissingIngredients([new() { itemId = "1402", count = -5 }]));
        Ask(new ReqBuyMissingIngredients([new() { itemId = "1402", count = 5 }, new() { itemId = "1101", count = 4 }]));
        // 5.5 and 0.8 gems, each rounded up.
        Assert.Equal((6, 4, gems - 7), (Account.Count("1402"), Account.Count("1101"), Account.Finance("superMoney")));
        Refused(ErrorCodes.NOT_ENOUGH, new ReqBuyMissingIngredients([new() { itemId = "1406", count = 99 }]));
    }

    [Fact]
    public void Tea_for_who_stays_and_new_tea_every_day()
    {
        Enter();
        Later(300); // there is no tea at this level yet
        // Enough experience to reach the level at which the wait for tea begins.
        Account.GiveExperience(10_000);
        Step(5);
        int ready = moduleUser.giftOnlineTimes[0];
        // 60 are too few. With the 65 after the second entry it is 125, which is enough, provided
        // that the first 60 still count.
        Later(60);
        Refused(ErrorCodes.TOO_EARLY, new ReqGetGiftOnline("1", extraReward: 0));
        Enter();
        Assert.InRange(moduleUser.giftOnlineTimes[0], ready - 1, ready); // a new login doesn't restart the wait
        Later(65);
        Ask(new ReqGetGiftOnline("1", extraReward: 0));
        // The first gift is gone, and the second has a wait of its own, hence two different
        // errors.
        Refused(ErrorCodes.NOT_THERE, new ReqGetGiftOnline("1", extraReward: 0));
        Refused(ErrorCodes.TOO_EARLY, new ReqGetGiftOnline("2", extraReward: 0));
        Server.World.Ahead += TimeSpan.FromDays(1);
        // Time for the server to notice the new day, which sets the gifts back to the beginning.
        Step(120);
        Assert.Equal(0, Account.Record.onlineGiftId);
    }

    /// <summary>A login has two steps, and the server may look at the clock between them.</summary>
    [Fact]
    public void Hours_away_dont_count_as_time_in_the_game()
    {
        Account.GiveExperience(10_000);
        Step(5);
        GoOffline();
        Server.World.Ahead += TimeSpan.FromHours(3);
        // Delays the second step of the login, so that the server's clock can run in between. If
        // the hours away counted, the time would be about 10,800 instead of at most 10.
        Server.Faults.Next("gameInit", Fault.Slow(2));
        Enter();
        Assert.InRange(Account.Record.onlineGiftTime, 0, 10);
    }

    [Fact]
    public void The_urn_saves_what_would_be_lost()
    {
        var record = Account.Record;
        // With full stamina nothing is missing, so all that comes back is surplus for the urn.
        record.stamina = record.maxStamina;
        Step(70);
        // 55 intervals bring 55 points, and a tenth of that, rounded down, is 5.
        Server.World.Ahead += TimeSpan.FromSeconds(record.staminaRecInterval * 55);
        Step(120);
        Assert.Equal(5, record.staminaPotVal); // a tenth
        // While stamina is full, the urn can't be emptied.
        Refused(ErrorCodes.NOT_ENOUGH, new ReqStaminaPotGetReward());
        Account.ChangeStamina(-10);
        Ask(new ReqStaminaPotGetReward());
        // Ten were missing and the urn gave five, so five are still missing.
        Assert.Equal((0, record.maxStamina - 5), (record.staminaPotVal, record.stamina));

        // Overnight: missing pep comes back first, the rest goes into the urn.
        Step(70);
        // The first 5 intervals fill the stamina up, and the other 41 leave 4 in the urn.
        Server.World.Ahead += TimeSpan.FromSeconds(record.staminaRecInterval * (5 + 41));
        Step(120);
        Assert.Equal((record.maxStamina, 4), (record.stamina, record.staminaPotVal));

        Refused(ErrorCodes.NOT_ENOUGH, new ReqStaminaPotLevelup(autoBuy: false));
        (string Id, int Num)[] materials = [("1301", 4), ("1303", 2), ("1302", 4)];
        foreach (var (id, num) in materials) Account.Give(id, num);
        // Each call pays for one stage. The second completes level 1, so the level rises and the
        // stage goes back to 0. Together they use up the materials exactly.
        Assert.Equal((1, 1), Pot());
        Assert.Equal((2, 0), Pot());
        Assert.Equal((35, 0), (record.staminaPotMax, materials.Sum(item => Account.Count(item.Id))));

        (int, int) Pot()
        {
            var pot = Ask(new ReqStaminaPotLevelup(autoBuy: false));
            return (pot.level, pot.stage);
        }
    }

    [Fact]
    public void Shelves_of_wonders_and_lost_property()
    {
        string[] shelf = Account.Tables.Row<TplSpecialCollection>("1811")!.castItemIds,
            lost = Account.Tables.Row<TplCollection>("1801")!.castItemIds;
        foreach (string id in shelf) Account.Give(id, 2);
        // Counts each piece, not each kind, so two of everything give twice the length of the
        // shelf.
        Assert.Equal(2 * shelf.Length, Ask(new ReqGetStatisticsData()).data!.specialCollection);
        // Two full sets pay twice, and the pieces stay on the shelf. The third request finds no
        // further set.
        Assert.Equal([1, 2], Enumerable.Range(0, 2).Select(_ => Ask(new ReqGetSpecialCollectionReward("1811")).rewardTimes));
        Refused(ErrorCodes.NOT_ENOUGH, new ReqGetSpecialCollectionReward("1811"));

        foreach (string id in lost.Skip(1)) Account.Give(id, 1);
        Refused(ErrorCodes.NOT_ENOUGH, new ReqCollectionItem("1801"));
        Account.Give(lost[0], 2);
        Ask(new ReqCollectionItem("1801"));
        // Lost property is handed in, one of each piece: 2 - 1 = 1 and 1 - 1 = 0.
        Assert.Equal((1, 0), (Account.Count(lost[0]), Account.Count(lost[1])));
    }

    [Fact]
    public void Wonders_out_of_chests_are_told_apart()
    {
        string[] chests = [.. PlayerMap.Of(Account, "1").Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_CHEST)
            .Select(static item => item.itemId)];
        // An array, because the replies are read twice, and a lazy query would ask for each chest
        // again.
        var replies = chests.Select(itemId => Ask(new ReqReceiveChest("1", itemId, costItemId: null))).ToArray();
        Assert.All(replies, reply =>
            Assert.Equal((false, true), (reply.itemDrop!.Any(drop => Account.IsSpecial(drop.itemId)),
                reply.collectionItems!.All(drop => Account.IsSpecial(drop.itemId)))));
        // Without any drops the checks above would pass for nothing.
        Assert.NotEmpty(replies.SelectMany(static reply => reply.itemDrop!));
    }
}
