using Town.Server;

namespace Town.Tests;

/// <summary>The week of presents and tasks for players who return after a long time.</summary>
public sealed class ComeBackTests : GameTest
{
    public ComeBackTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Server.Faults.Next("gameInit", Fault.Late(3)); // the clock ticks before anybody asks for the letter
        Enter("away");
    }

    static bool IsLetterOpen => GUIManager.Instance.GetLayoutData(LayoutType.ComeBackView)?.LayoutIntance is { isShow: true };

    /// <summary>Nothing else opens before the letter is read. When the server refuses its gift, it closes and stays away until the next
    /// map.</summary>
    [Fact]
    public void The_letter_comes_first_and_never_against_the_players_will()
    {
        Assert.False(moduleComeBack.CanShowFuncView());
        LoadMap(1);
        Until(static () => IsLetterOpen);
        Step(60);
        DoubleClick(Hand.PlaceOf(Window<ComeBackView>()!.btn_open)!.Value, gap: 34); // the second one doesn't take the chest
        Assert.False(moduleComeBack.CanShowFuncView());
        Server.Faults.Next("getComeBackFreeGift", Fault.Refuse(ErrorCodes.NOT_THERE));
        Tap(Window<ComeBackView>()!.btn_claim);
        Step(180);
        Assert.False(IsLetterOpen);
        LoadMap(1);
        Until(static () => IsLetterOpen);
    }

    [Theory]
    [InlineData(7, false), InlineData(8, true)]
    public void Whoever_plays_once_a_week_was_not_away_for_long(int days, bool isGreeted)
    {
        Enter("level8");
        GoOffline();
        Server.World.Ahead += TimeSpan.FromHours(24 * days + 2);
        Enter("level8");
        Assert.Equal(isGreeted, moduleComeBack.IsComeBack());
    }

    [Fact]
    public void Days_tasks_points_and_packs_pay_as_often_as_they_should()
    {
        Assert.True(Wait(moduleComeBack.GetComeBackFreeGift()));
        Assert.False(Wait(moduleComeBack.GetComeBackFreeGift()));
        Assert.True(moduleComeBack.CanShowFuncView());
        Assert.True(Wait(moduleComeBack.GetComeBackGiftSign()));
        Assert.False(Wait(moduleComeBack.GetComeBackGiftSign()));
        Server.World.Ahead += TimeSpan.FromDays(2);
        Until(static () => moduleComeBack.GetComeBackData() is { giftSignDay: 2, giftSignStatus: 0 });
        Assert.True(Wait(moduleComeBack.GetComeBackGiftSign()));
        Until(static () => moduleComeBack.GetComeBackData() is { giftSignDay: 3, giftSignStatus: 0 }); // the day that was missed has waited

        Assert.False(Wait(moduleComeBack.GetComeBackTaskRewards("3801")));
        Account.Did(Deeds.Mine, "1", "31001", 20);
        Account.Did(Deeds.SubmitOrderBoard, "1", "1001", 6);
        Until(static () => moduleComeBack.GetTaskData("3802") is { status: 2 });
        Assert.True(Wait(moduleComeBack.GetComeBackTaskRewards("3801")));
        Assert.True(Wait(moduleComeBack.GetComeBackTaskRewards("3802")));
        Assert.Equal(50, moduleComeBack.GetComeBackData()!.score);
        Assert.Equal([true, false, false], new[] { 0, 0, 1 }.Select(step => Wait(moduleComeBack.GetComeBackScoreRewards(step))));

        Assert.Equal([true, true, false], new[] { 1, 2, 3 }.Select(_ => Wait(moduleComeBack.BuyComeBackGift("3802"))));
        Assert.DoesNotContain(moduleComeBack.GetComeBackGiftTplList(), static gift => gift.id == "3802");
        Server.World.Ahead += TimeSpan.FromDays(5);
        Until(static () => !moduleComeBack.IsComeBack());
        Assert.False(Wait(moduleComeBack.BuyComeBackGift("3803")));
    }

    /// <summary>The letter brings the gold for two tasks and that of the first chest, which their points have opened.</summary>
    [Fact]
    public void What_was_earned_in_the_week_and_not_claimed_comes_by_letter_once()
    {
        Account.Did(Deeds.Mine, "1", "31001", 20);
        Account.Did(Deeds.SubmitOrderBoard, "1", "1001", 6);
        for (int day = 0; day < 9; day++)
        {
            Server.World.Ahead += TimeSpan.FromDays(1);
            Step(70);
            // What comes later is put into another letter.
            Account.Ask(new ReqReadMail([.. Account.Ask(new ReqGetMailList()).data.Select(static mail => mail.gId)]));
        }
        int gold = new[] { "3801", "3802" }.Sum(task => Account.Need<TplComeBackTask>(task).Brings(QMConfig.PRICE_TYPE_MONEY))
            + Account.Need<TplComeBackBase>("3801").rewardNums[0];
        Assert.Single(Account.Ask(new ReqGetMailList()).data.Where(static mail => mail.mailId == Mail.UNCLAIMED)
            .Select(mail => Account.Ask(new ReqGetMailInfo(mail.gId)).data.rewardNums),
            prizes => prizes is [var prize] && prize == gold);
    }
}
