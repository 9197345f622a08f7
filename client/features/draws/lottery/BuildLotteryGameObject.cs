namespace Town;

/// <summary>The building of the lottery (clover booth). Its bubble says that the player has enough clovers for a draw.</summary>
[ForBuildings(BuildType.Lottery)]
public sealed class BuildLotteryGameObject() : BuildWithBubble("hud_lottery_tips",
    BubbleRule.Built | BubbleRule.AtHome | BubbleRule.NotMoved, (moduleFriend, ModuleFriend.EVENT_LOTTERY_UPDATE),
    (null, EventConfig.BAG_INFO_UPDATE))
{
    protected override bool HasSomethingToDo => CloverPrice.Owned >= CloverPrice.Each;

    public override void OnClick() => LotteryView.Show();
}
