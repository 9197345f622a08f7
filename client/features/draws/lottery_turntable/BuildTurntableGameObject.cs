namespace Town;

/// <summary>The building of the player's wheel of fortune (the cheese wheel), here or in a friend's town.
/// Its bubble says that it can be turned, or else upgraded.</summary>
[ForBuildings(BuildType.LotteryTurntable)]
public sealed class BuildTurntableGameObject() : BuildWithBubble("hud_turntable_tips",
    BubbleRule.Built | BubbleRule.OutOfFog | BubbleRule.NotMoved, (LotteryTurntable, ModuleLotteryTurntable.EVENT_FRIEND_UPDATE),
    (LotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE), (null, EventConfig.BAG_INFO_UPDATE))
{
    static ModuleLotteryTurntable LotteryTurntable => ZOZire.moduleLotteryTurntable;

    protected override bool HasSomethingToDo =>
        LotteryTurntable.CanSpin() || !ZOZire.moduleOtherUser.Viewing && LotteryTurntable.CanUpgrade();

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(LotteryTurntable, ModuleLotteryTurntable.EVENT_LEVEL_UP, () => SetModelName(m_data.GetResName()));
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        ShowWhat();
    }

    protected override void FillBubble(Node bubble)
    {
        base.FillBubble(bubble);
        ShowWhat();
    }

    void ShowWhat()
    {
        Bubble?.Find("spin")?.SetActive(LotteryTurntable.CanSpin());
        Bubble?.Find("upgrade")?.SetActive(!LotteryTurntable.CanSpin());
    }

    public override bool AnswersVisitors => true;

    /// <summary>The model for the wheel's level; empty for a ruin, which has none yet.</summary>
    protected override string LookOfTheMoment(BaseGameObjectData data) => data.IsFinished ? LotteryTurntable.GetResName() : "";

    public override void OnClick()
    {
        if (!ZOZire.moduleOtherUser.Viewing || LotteryTurntable.CanSpinFriendTurntable()) LotteryTurntableView.Show();
        else ZOZire.moduleView.ShowStaticTips(LotteryTurntable.ConvertStatusToDesc());
    }
}
