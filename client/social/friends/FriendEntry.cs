namespace Town;

/// <summary>The friends' entry in the main menu. A dot says that somebody wants to be one, or that Granny's home has changed.</summary>
public sealed class FriendEntry : MainMenuButton
{
    public override bool IsOpen =>
        ZOZire.moduleMap.IsHomeMap()
        && ZOZire.moduleUser.account?.level >= ZOZire.Settings.FriendOpenLevel;

    public override bool HasNews => ZOZire.moduleFriend.GetNewApplyCount() > 0 || ZOZire.moduleFriend.GetNewNPCHomeMapVersion();

    public override string Info => ZOZire.moduleFriend.GetNewApplyCount() switch { < 1 => "", > 99 => "99+", var count => $"{count}" };

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleFriend, ModuleFriend.EVENT_REFRESH_NEWTAG)];

    protected override void OnTapped() => FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND);
}
