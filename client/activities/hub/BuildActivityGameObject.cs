namespace Town;

/// <summary>The building that opens the list of events, a notice post. Its bell rings until the player has looked at what is on.</summary>
[ForBuildings(BuildType.Activity)]
public sealed class BuildActivityGameObject() : BuildWithBubble("hud_activity_bell",
    BubbleRule.Built | BubbleRule.AtHome | BubbleRule.NotMoved,
    (moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE), (moduleActivity, ModuleActivity.EVENT_ACTIVITY_CHECK),
    (moduleUser, ModuleUser.EVENT_USER_LEVEL_UP))
{
    protected override bool HasSomethingToDo => moduleActivity.GetShowBell();

    public override void OnClick()
    {
        if (PlayerDataManager.Instance.Player is not { } player || player.Level >= GetLevelLimited()) ActivityView.Show();
        else base.OnClick(); // says what it is
    }
}
