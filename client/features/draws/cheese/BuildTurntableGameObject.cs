namespace Town;

/// <summary>The cheese wheel on the map, here or in a friend's town. Its bubble says that it can be turned, or else upgraded.</summary>
[ForBuildings(BuildType.LotteryTurntable)]
public sealed class BuildTurntableGameObject() : BuildWithBubble("hud_turntable_tips",
    BubbleRule.Built | BubbleRule.OutOfFog | BubbleRule.NotMoved, (Wheel, ModuleLotteryTurntable.EVENT_FRIEND_UPDATE),
    (Wheel, ModuleLotteryTurntable.EVENT_BASE_UPDATE), (null, EventConfig.BAG_INFO_UPDATE))
{
    static ModuleLotteryTurntable Wheel => ZOZire.moduleLotteryTurntable;

    protected override bool HasSomethingToDo => Wheel.CanSpin() || !ZOZire.moduleOtherUser.Viewing && Wheel.CanUpgrade();

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(Wheel, ModuleLotteryTurntable.EVENT_LEVEL_UP, () => SetModelName(m_data.GetResName()));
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
        Bubble?.Find("spin")?.SetActive(Wheel.CanSpin());
        Bubble?.Find("upgrade")?.SetActive(!Wheel.CanSpin());
    }

    public override bool AnswersVisitors => true;

    /// <summary>The model for the wheel's level; empty for a ruin, which has none yet.</summary>
    protected override string LookOfTheMoment(BaseGameObjectData data) => data.IsFinished ? Wheel.GetResName() : "";

    public override void OnClick()
    {
        if (!ZOZire.moduleOtherUser.Viewing || Wheel.CanSpinFriendTurntable()) LotteryTurntableView.Show();
        else ZOZire.moduleView.ShowStaticTips(Wheel.ConvertStatusToDesc());
    }
}
