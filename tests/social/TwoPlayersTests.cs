using Town.Server;

namespace Town.Tests;

/// <summary>Two players on the same server. Each sees the other as a neighbour like all others, and what one of them loses the other one
/// gets.</summary>
public sealed class TwoPlayersTests : GameTest
{
    const string SEED = "2021";

    public TwoPlayersTests() : base(sampleWorld: true) => Start();

    /// <summary>Opens the account of the second player, who has played before.</summary>
    Account Friend(string ticket)
    {
        var friend = Server.World.Open(ticket);
        friend.Record.lastLoginTime = friend.Now;
        return friend;
    }

    T Ask<T>(object request) where T : class => Wait(Net.SendAsync<T>(request))!;

    [Fact]
    public void Two_players_meet_among_the_new_faces_and_in_contests()
    {
        Enter("tuesday");
        var friend = Friend("told");
        Assert.Contains(Ask<RespFriendRecommendData>(new { op = "getRecommends" }).data.recommends, one => one.accountId == friend.Id);
        string run = ScheduleRequests.FindOpen(Account, QMConfig.LOGIC_ACTIVITY_MARATHON)!.scheduleId;
        friend.AddScore(run, 1_000_000);
        foreach (int street in (int[])[1, 2])
            Assert.Equal(friend.Id,
                Ask<RespOperationRankData>(new { op = "getOperationRankData", scheduleId = run, type = street }).data[0].gId);
    }

    [Fact]
    public void Of_all_who_have_ever_played_those_of_today_are_the_new_faces()
    {
        Enter("tuesday");
        string[] older = [.. Enumerable.Range(1, 5).Select(number => Friend($"told#{number}")).Select(friend => friend.Id)];
        Server.World.Ahead += TimeSpan.FromDays(1);
        var friend = Friend("told");
        string[] faces =
            [.. Ask<RespFriendRecommendData>(new { op = "getRecommends" }).data.recommends.Select(static one => one.accountId)];
        Assert.Equal(friend.Id, faces[0]);
        Assert.Equal(3, older.Intersect(faces).Count());
    }

    [Fact]
    public void A_prize_has_one_winner()
    {
        Enter("tuesday");
        var friend = Friend("tuesday#2");
        string run = ScheduleRequests.FindOpen(Account, QMConfig.LOGIC_ACTIVITY_MARATHON)!.scheduleId;
        friend.AddScore(run, 1_000_000 - friend.ScoreOf(run).score);
        Account.AddScore(run, 1_000_000 - Account.ScoreOf(run).score);
        foreach (int street in (int[])[1, 2])
            foreach (var viewer in (Account[])[Account, friend])
                Assert.Equal([Account.Id, friend.Id], Ask(viewer, "getOperationRankData", new { scheduleId = run, type = street })["data"]!
                    .Take(2).Select(static row => (string?)row["gId"]));

        // The windows of both show it so.
        Account.Record.name = "Ada";
        friend.Record.name = "Bo";
        Assert.Equal(["Ada", "Bo"], Window());
        Net.Disconnect();
        Enter("tuesday#2");
        Assert.Equal(["Ada", "Bo"], Window());

        string[] Window()
        {
            Until(static () => GUIManager.Instance.IsInit);
            ScoreActivityGroupRankView.Show(run);
            var window = Opened<ScoreActivityGroupRankView>();
            Step(120);
            string[] names = [.. window.Node.All<ScoreActivityUserItem>().Where(static row => row.Node.ActiveSelf)
                .Select(static row => row.lbl_user_name.Value).Take(2)];
            window.Hide();
            return names;
        }
    }

    /// <summary>Each is paid when they come back, and nobody moves up because another was paid before.</summary>
    [Fact]
    public void Prizes_that_come_by_letter_are_for_the_places_at_the_end()
    {
        Enter("tuesday");
        Account[] players = [Account, Friend("tuesday#2"), Friend("tuesday#3")];
        var run = ScheduleRequests.FindOpen(Account, QMConfig.LOGIC_ACTIVITY_MARATHON)!;
        foreach (var (index, player) in players.Index())
            player.AddScore(run.scheduleId, 1_000_000 - index - player.ScoreOf(run.scheduleId).score);
        Server.World.Ahead += TimeSpan.FromSeconds(run.showEndTime - Account.Now);
        Step(130);
        int[] gems = [.. players.Select(player => Gems(Letters(player)))],
            prizes = [.. run.actGroupRankRewardTpl!.list.Zip(run.actGlobalRankRewardTpl!.list)
                .Take(players.Length).Select(static place => Gems([place.First, place.Second]))];
        Assert.True(prizes[0] > prizes[1] && prizes[1] > prizes[2]);
        Assert.Equal(prizes.Select(prize => prize - prizes[2]), gems.Select(all => all - gems[2])); // all had the same chests, too

        static int Gems(IEnumerable<WithRewards> all) => all.SelectMany(static one => one.Rewards)
            .Sum(static reward => reward.Id == QMConfig.PRICE_TYPE_SUPERMONEY ? reward.Count : 0);

        WithRewards[] Letters(Account player)
        {
            for (int i = 0; i < 2; i++) Ask(player, "getOperationActivityScoreRewardInfo"); // the second time brings nothing
            return
            [
                .. from letter in Ask(player, "getMailList")["data"]!
                   where (string?)letter["mailId"] == "3903"
                   select Json.Read<RespMail.MailInfo>(Ask(player, "getMailInfo", new { gId = (string?)letter["gId"] }))!.data
            ];
        }
    }

    [Fact]
    public void What_lies_on_a_shelf_is_sold_once()
    {
        Enter("garden");
        var friend = Friend("garden#2");
        Ask(friend, "sellPlantingTradingGoods", new
        {
            index = 0, goodsType = QMConfig.MAPITEM_TYPE_SEED, goodsId = SEED, paramStr = Gardening.WILD, num = 1,
            price = friend.Need<TplGardenSeed>(SEED).tradingMaxPrice
        });
        Assert.Contains(Ask<RespPlantingTradingPlayerList>(new { op = "getPlantingTradingDataByShowList" }).showList,
            one => one.playerId == friend.Id);
        var offer = Assert.Single(
            Ask<RespPlantingTradingByPlayer>(new { op = "getPlantingTradingDataByPlayer", playerId = friend.Id, checkTime = 0 }).list);
        Assert.Equal([QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED, QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD],
            [Buy(friend.Id, offer), Buy(friend.Id, offer)]);
        var place = Ask(friend, "getPlantingTradingDataBySelf")["list"]![0]!;
        Assert.Equal((QMConfig.PLANTINGSTALL_STATUS_REWARD, Account.Id), ((int)place["status"]!, (string?)place["playerId"]));

        // what townspeople offer is sold once, too
        string somebody = Ask<RespPlantingTradingPlayerList>(new { op = "getPlantingTradingDataByShowList" }).showList[^1].playerId;
        var plant = Ask<RespPlantingTradingByPlayer>(
            new { op = "getPlantingTradingDataByPlayer", playerId = somebody, checkTime = 0 }).list[0];
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED, (int)Ask(friend, "buyPlantingTradingGoods",
            new { playerId = somebody, plant.index, plant.goodsId, plant.paramStr, plant.num, plant.price })["result"]!);
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD, Buy(somebody, plant));
    }

    int Buy(string playerId, PlantingStallData offer) => Ask<RespBuyPlanting>(new
    {
        op = "buyPlantingTradingGoods", playerId, offer.index, offer.goodsId, offer.paramStr, offer.num, offer.price
    }).result;

    [Fact]
    public void A_wish_filled_by_another_player_is_a_swap()
    {
        const string buildId = "2423000", clay = "1003", berries = "1006";
        const int num = 12;
        Enter("rope");
        var friend = Friend("rope#2");
        Account.Ask("guildSelect", new { content = "" }); // this founds the town's Circles
        foreach (var player in (Account[])[Account, friend]) Server.World.Guilds.First().Add(player);
        var mine = Goods(Account);
        var his = Goods(friend);
        string gId = (string)Ask(friend, "sendExchangeBoard",
            new { buildId, itemId = clay, num, exItemId = berries, exNum = num })["gId"]!;
        Ask(friend, "shareExchangeBoard", new { buildId, gId });
        Assert.True(Wait(ZOZire.moduleExchangeBoard.SubmitExchangeBoard(buildId, gId, "")));
        Server.World.Ahead += TimeSpan.FromHours(1);
        Assert.Throws<RefusedException>(() => Ask(friend, "cancelExchangeBoard", new { buildId, gId }));
        Ask(friend, "getExchangeBoardExItem", new { buildId, gId });
        Assert.Equal(((mine.Clay + num, mine.Berries - num), (his.Clay - num, his.Berries + num)), (Goods(Account), Goods(friend)));

        static (int Clay, int Berries) Goods(Account player) => (player.Count(clay), player.Count(berries));
    }
}
