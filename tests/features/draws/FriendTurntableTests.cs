/*
 * Visits a neighbour's town and clicks the wheel there, once as a friend who gets a turn and once
 * as a stranger who gets a refusal text. Both tests ask moduleLotteryTurntable whether a turn is
 * allowed.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A friend's wheel of fortune has prizes for visitors, costs none of the player's turns, and can be turned once a day.</summary>
public sealed class FriendTurntableTests : VisitTest
{
    const int TURNTABLE = 23201;

    static BuildGameObject House => (BuildGameObject)MapManager.Instance.GetGameObjectData(TURNTABLE)!.mBaseGameObject!;

    [Fact]
    public void A_visitor_turns_the_wheel_of_a_friend_once()
    {
        var fern = Neighbour(Townspeople.FERN);
        Visit(fern.Id);
        Assert.True(moduleLotteryTurntable.CanSpinFriendTurntable());
        House.OnClick();
        var view = Opened<LotteryTurntableView>();
        Assert.False(view.obj_self.Active);
        // Of two taps only one may count, as the day has a single turn.
        Tap(view.btn_spin.Node, times: 2);
        Step(60 * 6);
        var drawn = moduleTpl.GetLotteryTurntableRewardTpl(moduleLotteryTurntable.GetLastResult())!;
        // Library 3204 is the visitors' own. The host's prizes come from 3201 and 3202.
        Assert.Equal(("3204", $"x{drawn.rewardNum}"), (drawn.libId, LotteryTurntableTests.UnderThePointer(view.turntable)));
        Assert.False(moduleLotteryTurntable.CanSpinFriendTurntable());
        view.GoBack();
        House.OnClick();
        Step(30);
        // Once the turn is used, a click on the house opens no window: it is either absent or
        // hidden.
        Assert.False(Window<LotteryTurntableView>() is { isShow: true });
        GoHome();
        Assert.Equal("", moduleLotteryTurntable.GetLastResult()); // the player's own has never been turned
    }

    [Fact]
    public void A_stranger_may_only_look()
    {
        Visit(Neighbour(Townspeople.NOD).Id);
        Assert.Equal((false, UtilsFunc.I18n("ui.turntable.friend.tips.notfriend")),
            (moduleLotteryTurntable.CanSpinFriendTurntable(), moduleLotteryTurntable.ConvertStatusToDesc()));
    }
}
