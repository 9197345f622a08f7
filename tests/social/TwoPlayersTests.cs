/*
 * Puts a second account beside the player's own on one server and checks that what one of them
 * does reaches the other. Each test first calls Enter, which logs the player's client in, and then
 * Friend, which opens another account at the server without a client; Ask sends a request for the
 * account given, or for the player if none is. Server.World.Ahead moves the clock for both, and
 * HabitAttribute.Run makes a townsperson act, so the tests decide who comes when. Where a test
 * needs a Circle that the town itself founds, ReqGuildSelect must come first.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Two players on the same server. Each sees the other as a neighbour like all others, and what one of them loses the other one
/// gets.</summary>
public sealed class TwoPlayersTests : GameTest
{
    const string SEED = "2021", MAP = "1", TREE = "23901";

    public TwoPlayersTests() : base(sampleWorld: true) => Start();

    /// <summary>Opens the account of the second player, who has played before.</summary>
    Account Friend(string ticket)
    {
        var friend = Server.World.Open(ticket);
        // No client logs in here, so the login time is set by hand. The test of the new faces
        // depends on it: accounts opened before the clock moves on a day count as yesterday's.
        friend.Record.lastLoginTime = friend.Now;
        return friend;
    }

    [Fact]
    public void Two_players_meet_among_the_new_faces_and_in_contests()
    {
        Enter("tuesday");
        var friend = Friend("told");
        Assert.Contains(Ask(new ReqGetRecommends()).data.recommends, one => one.accountId == friend.Id);
        string run = ScheduleRequests.FindOpen(Account, QMConfig.LOGIC_ACTIVITY_MARATHON)!.scheduleId;
        friend.AddScore(run, 1_000_000);
        foreach (int street in (int[])[1, 2]) Assert.Equal(friend.Id, Ask(new ReqGetOperationRankData(run, street)).data[0].gId);
    }

    [Fact]
    public void Of_all_who_have_ever_played_those_of_today_are_the_new_faces()
    {
        Enter("tuesday");
        string[] older = [.. Enumerable.Range(1, 5).Select(number => Friend($"told#{number}")).Select(friend => friend.Id)];
        // The five were here yesterday and only the friend opened next is here today, so that one
        // must lead the list, and just three of the five still find a place in it.
        Server.World.Ahead += TimeSpan.FromDays(1);
        var friend = Friend("told");
        string[] faces = [.. Ask(new ReqGetRecommends()).data.recommends.Select(static one => one.accountId)];
        Assert.Equal(friend.Id, faces[0]);
        Assert.Equal(3, older.Intersect(faces).Count());
    }

    [Fact]
    public void A_prize_has_one_winner()
    {
        Enter("tuesday");
        var friend = Friend("tuesday#2");
        string run = ScheduleRequests.FindOpen(Account, QMConfig.LOGIC_ACTIVITY_MARATHON)!.scheduleId;
        // Adds only what is missing, so both end at exactly 1,000,000: somebody with 250,000 gets
        // 750,000. The friend gets there first, yet the player is expected in front, whoever
        // looks: a tie must not be decided by who asks.
        friend.AddScore(run, 1_000_000 - friend.ScoreOf(run).score);
        Account.AddScore(run, 1_000_000 - Account.ScoreOf(run).score);
        foreach (int street in (int[])[1, 2])
            foreach (var viewer in (Account[])[Account, friend])
                Assert.Equal([Account.Id, friend.Id],
                    Ask(viewer, new ReqGetOperationRankData(run, street)).data.Take(2).Select(static row => row.gId));

        // The windows of both show it so.
        Account.Record.name = "Ada";
        friend.Record.name = "Bo";
        Assert.Equal(["Ada", "Bo"], Window());
        moduleNet.Disconnect();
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
        // Gives 1,000,000, 999,999 and 999,998 points, whatever each had before, so the three are
        // never level and their order is certain.
        foreach (var (index, player) in players.Index())
            player.AddScore(run.scheduleId, 1_000_000 - index - player.ScoreOf(run.scheduleId).score);
        Server.World.Ahead += TimeSpan.FromSeconds(run.showEndTime - Account.Now);
        Step(130);
        // A prize is worked out by place from two tables: Zip pairs their rewards for the first
        // place, the second and so on, and Gems adds up each pair.
        int[] gems = [.. players.Select(player => Gems(Letters(player)))],
            prizes = [.. run.actGroupRankRewardTpl!.list.Zip(run.actGlobalRankRewardTpl!.list)
                .Take(players.Length).Select(static place => Gems([place.First, place.Second]))];
        // Without this, two equal prizes would hide that players had been paid for each other's
        // places.
        Assert.True(prizes[0] > prizes[1] && prizes[1] > prizes[2]);
        // Compares only the distances to the third place, so that what all have got alike drops
        // out: prizes of 300, 200 and 100 and gems of 350, 250 and 150 both give 200, 100 and 0.
        Assert.Equal(prizes.Select(prize => prize - prizes[2]), gems.Select(all => all - gems[2])); // all had the same chests, too

        static int Gems(IEnumerable<WithRewards> all) => all.SelectMany(static one => one.Rewards)
            .Sum(static reward => reward.Id == QMConfig.PRICE_TYPE_SUPERMONEY ? reward.Count : 0);

        WithRewards[] Letters(Account player)
        {
            // Asking for the reward info is what sends the letters that are due. Were they sent
            // twice, each prize would count double and the distances above would no longer fit.
            for (int i = 0; i < 2; i++) Ask(player, new ReqGetOperationActivityScoreRewardInfo()); // the second time brings nothing
            return
            [
                .. from letter in Ask(player, new ReqGetMailList()).data
                   where letter.mailId == "3903"
                   select Ask(player, new ReqGetMailInfo(letter.gId)).data
            ];
        }
    }

    [Fact]
    public void All_read_the_same_about_who_was_first_at_a_milestone_of_the_rifts()
    {
        Enter("rift");
        Server.World.Ahead += TimeSpan.FromDays(1); // the friend comes to town later
        var friend = Friend("rift#2");
        TplRiftGlobalReward[] milestones = [.. Account.Tables.Sorted<TplRiftGlobalReward>()];
        var (early, last) = (milestones[1], milestones[^1]); // at the early one, there is room for one of them
        foreach (var player in (Account[])[friend, Account])
        {
            foreach (var milestone in (TplRiftGlobalReward[])[early, last]) RiftMilestones.Reach(player, milestone.id.ToInt());
            Server.World.Ahead += TimeSpan.FromHours(1);
        }
        // Others may stand in the early list, so it is cut down to the two players before
        // comparing, and the later one must be missing. The last list is compared whole: nobody
        // but these two may be in it.
        Assert.Equal([friend.Id], First(Account, early).Select(static one => one.Id).Intersect([friend.Id, Account.Id]));
        Assert.Equal([friend.Id, Account.Id], First(Account, last).Select(static one => one.Id));
        Assert.Equal(last.id.ToInt(), Ask(new ReqGetMapRiftMaxChapter()).riftMaxChapter);
        Assert.Equal(First(Account, early), First(friend, early));

        (string Id, int Time)[] First(Account viewer, TplRiftGlobalReward milestone) =>
            [.. Ask(viewer, new ReqGetMapRiftTopFinishList(milestone.id.ToInt())).list!.Select(static one => (one.playerId, one.time))];
    }

    [Fact]
    public void The_towns_Circles_keep_their_names_while_somebody_reads_them()
    {
        Enter("circle");
        var friend = Friend("circle#2");
        Ask(new ReqGuildSelect("")); // this founds the town's Circles
        // Keeps the sign itself, not a copy of its name, so that the asserts see when the server
        // renames the Circle.
        var sign = Server.World.Guilds.Last(static guild => guild.Members.Count > 1).Sign;
        string english = sign.name;
        Ask(friend, new ReqSetLang((int)LanguageEnum.de));
        Assert.Equal(english, sign.name);
        Ask(new ReqSetLang((int)LanguageEnum.de)); // now nobody reads English any more
        Assert.NotEqual(english, sign.name);
    }

    /// <summary>Siblings with one computer are never online together: one comes in the afternoon, the other after dinner.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(19)]
    public void What_is_for_somebody_who_comes_at_another_hour_waits_for_them(int hours)
    {
        const string wheat = "1101";
        Enter("circle");
        var friend = Friend("circle#2");
        Account.Ask(new ReqGuildSelect("")); // this founds the town's Circles
        // Both join the Circle that Posy is in. She has one only after the request above, so the
        // order of these two steps matters.
        foreach (var player in (Account[])[friend, Account]) Townspeople.Neighbour(Server.World, Townspeople.POSY).Guild!.Add(player);
        var soup = SharedChests.PutUp(friend);
        Ask(friend, new ReqShareSharedChest(soup.gId, idx: 1));
        Ask(friend, new ReqGuildSetResRequest(wheat));
        HangUpNote(friend);

        Server.World.Ahead += TimeSpan.FromHours(hours);
        // Lets each neighbour act five times, in turns, so that they have every chance to take the
        // soup, fill the wish and push the note off the board before the player comes.
        for (int i = 0; i < 5 * Townspeople.NeighbourCount; i++)
            HabitAttribute.Run(Townspeople.Neighbour(Server.World, i % Townspeople.NeighbourCount));
        Ask(new ReqGetSharedChestReward(soup.gId, soup.rewardList.First(static bowl => bowl.playerId == "").idx));
        Server.World.Ahead += TimeSpan.FromHours(3); // wishes last longer than soup stays warm
        // With autoBuy off, the wheat must come from the player's own store, so one is put there
        // first. The wish is then 8 or 22 hours old.
        Have(wheat, 1);
        Ask(new ReqGuildHelpResRequest(friend.Id, wheat, autoBuy: false));
        Assert.Contains(Ask(new ReqGetMsgBoardContent(MAP, TREE)).msgList, note => note.playerId == friend.Id);
    }

    void HangUpNote(Account player)
    {
        Ask(player, new ReqGetMsgBoardContent(MAP, TREE));
        Ask(player, new ReqSetMsgBoardContent(MAP, TREE, ["3901", "3931"]));
    }

    [Fact]
    public void A_note_is_liked_although_everybody_has_long_liked_that_of_somebody_else()
    {
        Enter("circle");
        var friend = Friend("circle#2");
        HangUpNote(friend);
        // Uses up the like of all townspeople, not just the neighbours, for the friend's note. A
        // habit that passed by the board because it finds an already liked note there would leave
        // the player's total at 0.
        for (int number = 0; number < Townspeople.Count; number++)
            Ask(Townspeople.Of(Server.World, number), new ReqSetMsgBoardliked(MAP, TREE, friend.Id));
        Server.World.Ahead += TimeSpan.FromDays(30);
        HangUpNote(Account);
        Server.World.Ahead += TimeSpan.FromHours(1);
        for (int i = 0; i < 5 * Townspeople.NeighbourCount; i++)
            HabitAttribute.Run(Townspeople.Neighbour(Server.World, i % Townspeople.NeighbourCount));
        Assert.NotEqual(0, Ask(new ReqGetMsgBoardBaseData()).likedTotal);
    }

    [Fact]
    public void Whoever_is_let_in_while_they_are_away_hears_of_it()
    {
        Enter("circle");
        var host = Friend("circle#2");
        string guest = Account.Id;
        Found(host, QMConfig.GUILD_STATUS_APPLY);
        Ask(new ReqGuildApply(host.Guild!.Id));
        Ask(new ReqFriendApply(host.Id));
        GoOffline();
        Ask(host, new ReqGuildApplyAgree(guest));
        Ask(host, new ReqFriendAgree(guest));
        Server.World.Ahead += TimeSpan.FromHours(1);
        Server.Faults.Next("gameInit", Fault.Slow(2)); // the server looks at the clock before the client knows its friends
        Enter("circle");
        Assert.Equal(1, moduleGuild.GetChatNum());
        Until(() => GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>()
            .Exists(tip => tip.Said == UtilsFunc.I18n("ui.friend.add", host.Record.name)), 30);
        Assert.True(moduleFriend.GethasFriendById(host.Id));
    }

    [Fact]
    public void Pip_knocks_at_a_Circle_that_he_can_get_into()
    {
        Enter("circle");
        Found(Friend("circle#2"), QMConfig.GUILD_STATUS_APPLY); // its leader is away
        Found(Account, QMConfig.GUILD_STATUS_CLOSE);
        var pip = Townspeople.Neighbour(Server.World, Townspeople.PIP);
        HabitAttribute.Run(pip);
        Server.World.Ahead += TimeSpan.FromHours(25); // now he has a Circle house
        HabitAttribute.Run(pip);
        Assert.Empty(pip.Membership.applications);
        var guild = Account.Guild!;
        // Changes the server's record directly, with no request. The test changes nothing else
        // after the last run, so the application that follows must come from the new status.
        guild.Sign.status = QMConfig.GUILD_STATUS_APPLY;
        HabitAttribute.Run(pip);
        Assert.Contains(guild.Id, pip.Membership.applications.Keys);
    }

    /// <summary>
    /// Founds Circles that differ only in leader and status. The name is the same even for the two
    /// in Pip's test, so compare Circles by Id, not by name.
    /// </summary>
    void Found(Account leader, int status) => Ask(leader, new ReqGuildCreate("Two Pillows", "", ModuleGuild.DefaultBadge, status,
        (int)LanguageEnum.en, 10, QMConfig.GUILD_ROLE_MEMBER));

    /// <summary>For a moment after the login, the player's client doesn't know yet that somebody has said yes.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Both_agree_whether_they_are_friends_if_one_has_second_thoughts(bool isGuest)
    {
        Enter("circle");
        var host = Friend("circle#2");
        Ask(new ReqFriendApply(host.Id));
        string guest = Account.Id;
        GoOffline();
        Ask(host, new ReqFriendAgree(guest));
        Enter("circle");
        // Withdraws the application through the client, which still takes it for open, and doesn't
        // wait for the answer. As the host has already agreed, this comes too late; in the other
        // case the host ends a friendship that exists.
        if (isGuest) moduleFriend.CancelFriend(host.Id).Forget();
        else Ask(host, new ReqFriendDelete(guest));
        Step(5);
        // For true, the pair is (true, false): the friendship stands and the application is gone.
        // For false, it is (false, false). The next line then asks the server for the host's side,
        // which must say the same.
        Assert.Equal((isGuest, false), (moduleFriend.GethasFriendById(host.Id), moduleFriend.GetSendApplyById(host.Id)));
        Assert.Equal(isGuest, Ask(host, new ReqGetFriendData()).data.friends.Any(friend => friend.accountId == guest));
    }

    [Fact]
    public void What_lies_on_a_shelf_is_sold_once()
    {
        Enter("garden");
        var friend = Friend("garden#2");
        foreach (var person in (Account[])
            [.. new[] { Townspeople.POSY, Townspeople.DENG, Townspeople.FERN }.Select(who => Townspeople.Neighbour(Server.World, who)), friend])
        {
            Ask(Account, new ReqFriendApply(person.Id));
            Ask(person, new ReqFriendAgree(Account.Id));
        }
        int price = friend.Need<TplGardenSeed>(SEED).tradingMaxPrice;
        Ask(friend, new ReqSellPlantingTradingGoods(index: 0, QMConfig.MAPITEM_TYPE_SEED, SEED, Gardening.WILD, num: 1, price));
        Assert.Contains(Ask(new ReqGetPlantingTradingDataByShowList()).showList, one => one.playerId == friend.Id);
        var offer = Assert.Single(Ask(new ReqGetPlantingTradingDataByPlayer(friend.Id, checkTime: 0)).list);
        Assert.Equal([QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED, QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD],
            [Ask(Buy(friend.Id, offer)).result, Ask(Buy(friend.Id, offer)).result]);
        var place = Ask(friend, new ReqGetPlantingTradingDataBySelf()).list[0];
        Assert.Equal((QMConfig.PLANTINGSTALL_STATUS_REWARD, Account.Id), (place.status, place.playerId));

        // nobody is said to have bought what its owner has taken back
        Ask(friend, new ReqGetPlantingTradingRewards(index: 0));
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD, Ask(Buy(friend.Id, offer)).result);
        Ask(friend, new ReqSellPlantingTradingGoods(index: 0, QMConfig.MAPITEM_TYPE_SEED, SEED, Gardening.WILD, num: 1, price));
        Ask(friend, new ReqCancelPlantingTradingGoods(index: 0));
        // The old offer fits the new one in place, goods and price, so the answer must follow what
        // happened last at that place: it was taken back, not sold.
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_CANCEL, Ask(Buy(friend.Id, offer)).result);

        // what townspeople offer is sold once, too
        string somebody = Ask(new ReqGetPlantingTradingDataByShowList()).showList[^1].playerId;
        var plant = Ask(new ReqGetPlantingTradingDataByPlayer(somebody, checkTime: 0)).list[0];
        // Here the friend buys and the player comes too late, while above the player tried twice.
        // The sale must count for everybody, not just for the one who bought.
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SUCCEED, Ask(friend, Buy(somebody, plant)).result);
        Assert.Equal(QMConfig.PLANTINGSTALL_BUY_RESULT_SOLD, Ask(Buy(somebody, plant)).result);

        // Copies what the buyer saw, price and number included, so an offer can be sent again
        // after the place has changed.
        static ReqBuyPlantingTradingGoods Buy(string playerId, PlantingStallData offer) =>
            new(playerId, offer.index, offer.goodsType, offer.goodsId, offer.paramStr, offer.num, offer.price);
    }

    [Fact]
    public void A_wish_filled_by_another_player_is_a_swap()
    {
        const string buildId = "2423000", clay = "1003", berries = "1006";
        const int num = 12;
        Enter("rope");
        var friend = Friend("rope#2");
        Account.Ask(new ReqGuildSelect("")); // this founds the town's Circles
        foreach (var player in (Account[])[Account, friend]) Server.World.Guilds.First().Add(player);
        var mine = Goods(Account);
        var his = Goods(friend);
        string gId = Ask(friend, new ReqSendExchangeBoard(buildId, clay, num, berries, num)).gId;
        Ask(friend, new ReqShareExchangeBoard(buildId, gId));
        Assert.True(Wait(moduleExchangeBoard.SubmitExchangeBoard(buildId, gId, "")));
        Server.World.Ahead += TimeSpan.FromHours(1);
        Refused(ErrorCodes.NOT_THERE, friend, new ReqCancelExchangeBoard(buildId, gId));
        // The friend fetches the berries before the goods are counted. Both sides move by num: the
        // player has 12 clay more and 12 berries fewer, the friend the reverse.
        Ask(friend, new ReqGetExchangeBoardExItem(buildId, gId));
        Assert.Equal(((mine.Clay + num, mine.Berries - num), (his.Clay - num, his.Berries + num)), (Goods(Account), Goods(friend)));

        static (int Clay, int Berries) Goods(Account player) => (player.Count(clay), player.Count(berries));
    }
}
