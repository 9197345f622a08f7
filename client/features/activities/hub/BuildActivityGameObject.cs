/*
 * Puts a bell over the activity building and opens ActivityView on a tap. Init subscribes to
 * activity and level events, and these, like a model change, lead to RefreshTips, which alone
 * decides whether the bell is seen.
 */
namespace Town;

/// <summary>The notice post. Its bell rings until the player has looked at what is on.</summary>
[ForBuildings(BuildType.Activity)]
public sealed class BuildActivityGameObject : BuildGameObject
{
    readonly PooledHud _bell = new("hud_activity_bell");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (ZOZire.moduleOtherUser.Viewing) return;
        Listen(ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () => RefreshTips(false));
        Listen(ZOZire.moduleActivity, ModuleActivity.EVENT_ACTIVITY_CHECK, () => RefreshTips(false));
        Listen(ZOZire.moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, () => RefreshTips(false));
        // Piece may still be null when an event arrives, and RefreshTips then does nothing; so the
        // callback refreshes once the piece is there.
        _bell.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            RefreshTips(false);
        });
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        _bell.Piece?.SetActive(!IsEditing(editEnd) && m_data.status == Construction.FINISHED && !ZOZire.moduleOtherUser.Viewing
            && ZOZire.moduleActivity.GetShowBell());

    public override void OnClick()
    {
        // Without player data the level test is skipped and the view opens.
        if (PlayerDataManager.Instance.Player is not { } player || player.Level >= GetLevelLimited()) ActivityView.Show();
        else base.OnClick(); // says what it is
    }
}
