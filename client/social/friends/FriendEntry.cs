namespace Town;

/// <summary>The friends' entry in the main menu. A dot says that somebody wants to be one, or that Granny's home has changed.</summary>
public sealed class FriendEntry : MainMenuButton
{
    public override bool IsOpen =>
        moduleMap.IsHomeMap()
        && moduleUser.account?.level >= Settings.FriendOpenLevel;

    public override bool HasNews => moduleFriend.GetNewApplyCount() > 0 || moduleFriend.GetNewNPCHomeMapVersion();

    public override string Info => moduleFriend.GetNewApplyCount() switch { < 1 => "", > 99 => "99+", var count => $"{count}" };

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleFriend, ModuleFriend.EVENT_REFRESH_NEWTAG)];

    protected override void OnTapped() => FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND);
}
