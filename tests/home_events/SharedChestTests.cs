/*
 * Runs shared chests from being put up until they are emptied, carried away or cold, and checks
 * both the server's pot and what the client knows of it. Each test calls Found before anyone
 * cooks. Cook then puts up a pot, and a share that names the cook's own bowl opens it to the
 * others. Let sends requests for neighbours and Ask sends the player's. Requests count bowls from
 * 1 to 6 while rewardList starts at 0, and an empty playerId marks a bowl that is still free.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Chests that a guild shares: nobody gets two rewards, and no reward is taken twice.</summary>
public sealed class SharedChestTests : GuildTest
{
    RespHomeEvent.SharedChest Cook(Account person) => SharedChests.PutUp(person);

    [Fact]
    public void The_cook_has_the_first_bowl_and_the_circle_the_rest()
    {
        Found();
        var own = Cook(Account);
        Step(5);
        int[] circle = [Townspeople.POSY, Townspeople.DENG, Townspeople.FERN, Townspeople.MAN, Townspeople.NOD];
        foreach (int who in circle) Seat(who);
        Refused(ErrorCodes.NOT_THERE, Neighbour(circle[0]), new ReqGetSharedChestReward(own.gId, idx: 2)); // the pot isn't shared yet
        // Sharing also takes bowl 3 for the cook. A pot can be shared once, so the next call fails
        // although bowl 4 is free.
        Assert.True(Wait(moduleHomeEvent.ShareSharedChest(own.gId, 3)));
        Assert.False(Wait(moduleHomeEvent.ShareSharedChest(own.gId, 4)));
        Assert.Contains(moduleGuild.GetChatMsgs(), item => item.IsSharedChest && item.sharedChest!.chestId == own.gId);
        Assert.False(moduleHomeEvent.CanDeleteSharedChest(own.itemId));
        Refused(ErrorCodes.TOO_LATE, Neighbour(circle[0]), new ReqGetSharedChestReward(own.gId, idx: 3)); // the cook's
        int[] bowls = [1, 2, 4, 5];
        // Zip stops at the shorter list: four of the five neighbours get bowls 1, 2, 4 and 5. The
        // fifth is left over to empty the pot with bowl 6 further down.
        foreach (var (who, idx) in circle.Zip(bowls)) Let(who, new ReqGetSharedChestReward(own.gId, idx));
        Refused(ErrorCodes.NO_MORE, Neighbour(circle[0]), new ReqGetSharedChestReward(own.gId, idx: 6)); // one each
        var shown = moduleHomeEvent.GetSharedChestDataByChestId(own.gId)!;
        // The cook and four neighbours make five different ids. The sixth bowl has an empty
        // playerId and is filtered out.
        Assert.Equal(5, shown.rewardInfoList.Select(static bowl => bowl.playerId).Where(static player => player != "").Distinct().Count());
        Let(circle[4], new ReqGetSharedChestReward(own.gId, idx: 6));
        Step(30);
        Assert.Null(moduleHomeEvent.GetSharedChestDataByChestId(own.gId)); // the pot is empty, and gone
        Assert.Null(PlayerMap.Home(Account).Find(own.itemId));
    }

    [Fact]
    public void A_pot_that_nobody_opened_goes_without_a_word_to_the_others()
    {
        Found();
        var cook = Seat(Townspeople.FERN);
        var pot = Cook(cook);
        SharedChests.CarryAway(cook, pot.itemId);
        Step(5);
        Assert.Empty(GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>());
    }

    [Fact]
    public void Who_was_away_while_his_pot_got_cold_is_not_told_that_it_is_gone()
    {
        Found();
        var pot = Cook(Account);
        Step(5);
        Assert.True(Wait(moduleHomeEvent.ShareSharedChest(pot.gId, 1)));
        moduleNet.Disconnect();
        Step();
        Server.World.Ahead += TimeSpan.FromDays(1);
        Restart();
        List<object?> refused = [];
        // The listener has to be in place before Enter. An error raised during the login would
        // otherwise go unseen, and the empty list would prove nothing.
        moduleNet.RegistListener(ModuleNet.EVENT_PROTO_ERROR, (_, reply) => refused.AddRange(reply));
        Server.Faults.Next("gameInit", Fault.Late(3)); // the pot goes before the client knows whose it is
        Enter("circle");
        Assert.Empty(refused);
    }

    [Fact]
    public void Three_bowls_a_day_are_enough()
    {
        Found();
        int[] cooks = [Townspeople.POSY, Townspeople.DENG, Townspeople.FERN, Townspeople.MAN];
        // ToArray runs the lazy Select once, at this point. Without it each walk over the pots
        // would cook and share again.
        var pots = cooks.Select(who =>
        {
            var pot = Cook(Seat(who));
            Let(who, new ReqShareSharedChest(pot.gId, idx: 1));
            return pot;
        }).ToArray();
        Until(moduleHomeEvent.CanClaimAnySharedChest, 5);
        foreach (var pot in pots[..3]) Ask(new ReqGetSharedChestReward(pot.gId, idx: 2));
        Refused(ErrorCodes.NOT_TODAY, new ReqGetSharedChestReward(pots[3].gId, idx: 2));
        Step(5);
        Assert.Equal(3, moduleUser.account!.commonSharedChestCount);
        // The fourth pot still has free bowls, so it is the daily count of three that makes this
        // false.
        Assert.False(moduleHomeEvent.CanClaimAnySharedChest());
    }

    [Fact]
    public void Whoever_had_three_bowls_yesterday_may_have_more_today()
    {
        Found();
        var neighbour = Seat(Townspeople.NOD);
        foreach (int who in (int[])[Townspeople.POSY, Townspeople.DENG, Townspeople.FERN])
        {
            var pot = Cook(Seat(who));
            Let(who, new ReqShareSharedChest(pot.gId, idx: 1));
            Ask(new ReqGetSharedChestReward(pot.gId, idx: 2));
            Let(neighbour, new ReqGetSharedChestReward(pot.gId, idx: 3));
        }
        Server.World.Ahead += TimeSpan.FromDays(1);
        Assert.Equal(0, Ask(new ReqGameInit(Self, "", "", "", "", "", "", "")).account!.commonSharedChestCount); // as at a login
        // The neighbour also had three bowls, and no ReqGameInit is sent for him here after the
        // change of day. His request has to work without one.
        Let(neighbour, new ReqShareSharedChest(Cook(neighbour).gId, idx: 1));
    }

    [Fact]
    public void Neighbours_come_for_their_bowl_and_cook_themselves()
    {
        Found();
        var own = Cook(Account);
        Step(5);
        Assert.True(Wait(moduleHomeEvent.ShareSharedChest(own.gId, 1)));
        Account[] neighbours = [Seat(Townspeople.FERN), Seat(Townspeople.MAN)];
        // The rounds are not whole days: the waits between them add up to 20 hours and 10 seconds.
        // The player's pot is there in the first round and must be gone after the third.
        for (int day = 0; day < 3; day++)
        {
            foreach (var person in neighbours) HabitAttribute.Run(person);
            Step(5);
            if (day == 0)
                Assert.Equal([Account.Id, neighbours[0].Id, neighbours[1].Id, "", "", ""],
                    own.rewardList.Select(static bowl => bowl.playerId));
            if (day < 2) Later(day == 0 ? 3600 : 19 * 3600 + 10); // the first pot is cold
        }
        Assert.Null(moduleHomeEvent.GetSharedChestDataByChestId(own.gId));
        for (int i = 0; i < 4; i++) Later(8 * 3600);
        foreach (var person in neighbours) HabitAttribute.Run(person);
        // With the player's own pot gone, a bowl to claim can only come from a pot that a
        // neighbour's habits have cooked and shared.
        Until(moduleHomeEvent.CanClaimAnySharedChest, 5);
    }
}
