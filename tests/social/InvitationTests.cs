/*
 * Follows invitations into the player's Circle from the button on a visited town's menu to the
 * answer of CheckInvitePlayer. A test first puts the Circle in place, and the friendship where it
 * needs one, and then calls Visit. What changes on the server afterwards must show in the menu
 * that is already open, without a second visit. The last test starts from a player's card instead
 * and follows the badge to the Circle's window.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Inviting people into the player's Circle while visiting their town.</summary>
public sealed class InvitationTests() : VisitTest("circle")
{
    [Fact]
    public void A_friend_is_asked_once_and_his_town_is_there_behind_the_invitation()
    {
        var pip = Neighbour(Townspeople.PIP);
        Let(() => pip.Membership.isOpen = true);
        Assert.True(Wait(moduleGuild.GuildCreate("Night Owls", "We are up anyway.", ModuleGuild.DefaultBadge,
            QMConfig.GUILD_STATUS_APPLY, (int)LanguageEnum.en, 10, QMConfig.GUILD_ROLE_MEMBER)));
        // The friendship is made on the server by both accounts; the reload below then tells the
        // client before the visit begins.
        Let(() =>
        {
            Account.Ask(new ReqFriendApply(pip.Id));
            pip.Ask(new ReqFriendAgree(Account.Id));
        });
        Assert.True(Wait(moduleFriend.GetFriendData()));
        Visit(pip.Id);
        var menu = Opened<OtherMainMenuView>();
        // without a look at the Circle's windows before
        Assert.Equal((true, ModuleGuild.Reason.None), (menu.btn_invite.Active, moduleGuild.CheckInvitePlayer(moduleOtherUser.account!)));
        Tap(menu.btn_invite);
        var invitation = Opened<GuildInviteView>();
        Tap(invitation.btnInvite);
        Until(() => !invitation.isShow, 5);
        // The invitation closes but the menu behind it stays, and the same check now answers that
        // she has been invited.
        Assert.Equal((true, ModuleGuild.Reason.Invited), (menu.isShow, moduleGuild.CheckInvitePlayer(moduleOtherUser.account!)));
        Tap(menu.btn_invite); // says that the invitation is out already
        Assert.False(Window<GuildInviteView>() is { isShow: true });
        GoHome();
        Assert.False(moduleOtherUser.Viewing);
    }

    [Fact]
    public void Whoever_leaves_his_circle_for_a_guest_can_be_asked_at_once()
    {
        string fern = Neighbour(Townspeople.FERN).Id;
        Assert.NotEmpty(Wait(moduleGuild.GuildSelect("Warm Windows"))!);
        Assert.True(Wait(moduleGuild.GuildCreate("Night Owls", "We are up anyway.", ModuleGuild.DefaultBadge,
            QMConfig.GUILD_STATUS_APPLY, (int)LanguageEnum.en, 10, QMConfig.GUILD_ROLE_MEMBER)));
        Let(() =>
        {
            Account.Ask(new ReqFriendApply(fern));
            Neighbour(Townspeople.FERN).Ask(new ReqFriendAgree(Account.Id));
        });
        Assert.True(Wait(moduleFriend.GetFriendData()));
        Visit(fern);
        var menu = Opened<OtherMainMenuView>();
        Tap(menu.btn_invite); // says that she is in another Circle
        // Watches for a while, since a window that opens late would be wrong as well.
        Never(static () => Window<GuildInviteView>() is { isShow: true }, 0.5f);
        Let(Townspeople.FERN, new ReqGuildQuit());
        // The same button in the same visit must now work, so an answer kept from the first tap
        // would fail here.
        Tap(menu.btn_invite);
        Opened<GuildInviteView>();
    }

    [Fact]
    public void Whoever_is_shown_out_on_a_visit_has_no_chair_to_offer_any_more()
    {
        // Single also demands that the name finds exactly one Circle.
        var guild = Wait(moduleGuild.GuildSelect("Warm Windows"))!.Single();
        Assert.True(Wait(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name)));
        Let(Townspeople.POSY, new ReqGuildApplyAgree(Account.Id));
        Visit(Neighbour(Townspeople.NOD).Id);
        var menu = Opened<OtherMainMenuView>();
        Assert.True(menu.btn_invite.Active);
        Let(Townspeople.POSY, new ReqGuildRemove(Account.Id));
        // The menu stays open all the while and has to drop its button when the news of the
        // removal arrives.
        Until(() => !menu.btn_invite.Active, 5);
    }

    [Fact]
    public void The_badge_on_a_player_s_card_leads_to_his_circle()
    {
        Assert.NotEmpty(Wait(moduleGuild.GuildSelect("Warm Windows"))!);
        RankOtherInfoView.Show(Neighbour(Townspeople.POSY).Id, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL, "", isActivity: false);
        var card = Opened<RankOtherInfoView>();
        // The card's content comes after the window itself, so the badge can't be judged before
        // this.
        Until(() => card.content.Active, 5);
        Assert.True(card.obj_guild.Active);
        Tap(card.btn_guild);
        Opened<GuildMainView>();
    }
}
