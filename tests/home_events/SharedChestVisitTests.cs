/*
 * Plays a visit to another member's shared pot through the real map and windows, and follows what
 * happens to pot, chat and window when somebody leaves the guild. Guild and pot are made on the
 * server first; the client then learns of them through GameInit and CheckPush. SitDown takes the
 * player as far as the open claim window, and the tests go on from there with taps or with
 * requests by the cook.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Somebody in the player's Circle has cooked: the player goes there and picks a bowl.</summary>
public sealed class SharedChestVisitTests : VisitTest
{
    /// <summary>Brings the player to a member's pot, and opens its window.</summary>
    (Account Cook, RespHomeEvent.SharedChest Pot, SharedChestClaimView View) SitDown()
    {
        var cook = Neighbour(Townspeople.FERN);
        RespHomeEvent.SharedChest? pot = null;
        Let(() =>
        {
            Account.Membership.isOpen = cook.Membership.isOpen = true;
            var guild = Server.World.CreateGuild();
            guild.Sign.name = "Spoons";
            guild.Add(cook, QMConfig.GUILD_ROLE_LEADER);
            guild.Add(Account);
            pot = SharedChests.PutUp(cook);
            cook.Ask(new ReqShareSharedChest(pot.gId, idx: 1));
        });
        Assert.True(Wait(ZOZire.GameInit(null)));
        LoadMap(1);
        Wait(moduleGuild.CheckPush());
        Visit(cook.Id);
        // The click below needs the pot among the map's objects, so the test waits until the
        // visited map shows its bubble.
        Until(static () => HasBubble, 5);
        MapManager.Instance.OnClickSceneObj(MapManager.Instance.GetGameObjectData(pot!.itemId.ToInt())!.mBaseGameObject);
        // The pot handed back is the object that PutUp returned. Later claims show up in its
        // rewardList, so tests can read the result from it.
        return (cook, pot, Opened<SharedChestClaimView>());
    }

    [Fact]
    public void A_picked_bowl_has_the_visitors_face_and_is_his_alone()
    {
        var (cook, pot, view) = SitDown();
        Tap(view.btn_claim.Node); // nothing is picked yet
        Tap(view.reward_items[0].Node); // that one is the cook's
        // The second tap moves the choice from bowl 2 to bowl 3. The face is then on 0, which the
        // cook holds, and on 3, though nothing has been claimed yet.
        Tap(view.reward_items[2].Node);
        Tap(view.reward_items[3].Node);
        Assert.Equal([true, false, false, true, false, false], view.reward_items.Select(static bowl => bowl.obj_claimed.ActiveSelf));
        // Five quick taps must still take a single bowl and count once for the day.
        Tap(view.btn_claim.Node, times: 5);
        Until(static () => Window<SharedChestClaimView>() is null or { isShow: false }, 10);
        Assert.Equal([cook.Id, "", "", Account.Id, "", ""], pot.rewardList.Select(static bowl => bowl.playerId));
        Assert.True(moduleHomeEvent.IsSharedChestClaimed(pot.gId));
        Assert.Equal(1, moduleUser.account!.commonSharedChestCount);
        Assert.False(HasBubble);
        GoHome();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_chooses_a_bowl_once_the_cook_or_he_is_out_of_the_Circle(bool isCook)
    {
        var (cook, _, view) = SitDown();
        Tap(view.reward_items[2].Node);
        // The window is open with a bowl picked but not claimed. Both ways of parting, the cook
        // quitting and the cook removing the player, must close it without a tap.
        Let(() =>
        {
            if (isCook) cook.Ask(new ReqGuildQuit());
            else cook.Ask(new ReqGuildRemove(Account.Id));
        });
        Until(static () => Window<SharedChestClaimView>() is null, 3);
    }

    [Fact]
    public void A_cook_who_leaves_the_Circle_takes_his_pot_along()
    {
        var cook = Neighbour(Townspeople.FERN);
        Let(() =>
        {
            Account.Membership.isOpen = true;
            var guild = Server.World.CreateGuild();
            guild.Add(Account, QMConfig.GUILD_ROLE_LEADER);
            guild.Add(cook);
            cook.Ask(new ReqShareSharedChest(SharedChests.PutUp(cook).gId, idx: 1));
        });
        Assert.True(Wait(ZOZire.GameInit(null)));
        var guild = moduleGuild;
        Wait(guild.CheckPush());
        Assert.True(moduleHomeEvent.CanClaimAnySharedChest());
        Assert.Contains(guild.GetChatMsgs(), static item => item.IsSharedChest);
        Let(() => cook.Ask(new ReqGuildQuit()));
        // The message that announced the pot must disappear from messages already received, with
        // push still running.
        Until(() => guild.GetChatMsgs().TrueForAll(static item => !item.IsSharedChest), 5);
        guild.CancelPush();
        // The old push has to end before the next CheckPush, so that the second reading really
        // starts anew.
        Until(() => !guild.IsReceivingPush());
        Wait(guild.CheckPush()); // a player who reads on later gets all messages again
        Assert.DoesNotContain(guild.GetChatMsgs(), static item => item.IsSharedChest);
        Assert.False(moduleHomeEvent.CanClaimAnySharedChest());
    }

    /// <summary>
    /// A missing node counts as no bubble, because the pattern does not match null.
    /// </summary>
    static bool HasBubble => GUIManager.Instance.HUDController!.Node.FindDeep("hud_sharedchest_tips") is { Active: true };
}
