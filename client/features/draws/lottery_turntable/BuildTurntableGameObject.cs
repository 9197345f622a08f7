namespace Town;

/// <summary>The building of the player's wheel of fortune (the cheese wheel), here or in a friend's town.
/// Its bubble says that it can be turned, or else upgraded.</summary>
[ForBuildings(BuildType.LotteryTurntable)]
public sealed class BuildTurntableGameObject() : BuildWithBubble("hud_turntable_tips",
    BubbleRule.Built | BubbleRule.OutOfFog | BubbleRule.NotMoved, (moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_FRIEND_UPDATE),
    (moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE), (null, EventConfig.BAG_INFO_UPDATE))
{
    protected override bool HasSomethingToDo =>
        moduleLotteryTurntable.CanSpin() || (!moduleOtherUser.Viewing && moduleLotteryTurntable.CanUpgrade());

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_LEVEL_UP, () => SetModelName(m_data.GetResName()));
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
        Bubble?.Find("spin")?.SetActive(moduleLotteryTurntable.CanSpin());
        Bubble?.Find("upgrade")?.SetActive(!moduleLotteryTurntable.CanSpin());
    }

    public override bool AnswersVisitors => true;

    /// <summary>The model for the wheel's level; empty for a ruin, which has none yet.</summary>
    protected override string LookOfTheMoment(BaseGameObjectData data) => data.IsFinished ? moduleLotteryTurntable.GetResName() : "";

    public override void OnClick()
    {
        if (!moduleOtherUser.Viewing || moduleLotteryTurntable.CanSpinFriendTurntable()) LotteryTurntableView.Show();
        else moduleView.ShowStaticTips(moduleLotteryTurntable.ConvertStatusToDesc());
    }
}
