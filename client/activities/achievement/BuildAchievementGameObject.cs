namespace Town;

/// <summary>The building that opens the achievements, a bench where people boast.
/// Bubbles over it say that something can be claimed: a full album, or else an achievement.</summary>
[ForBuildings(BuildType.Achievement)]
public sealed class BuildAchievementGameObject : BuildGameObject
{
    readonly PooledHud _deed = new("hud_achievement_tips"), _album = new("hud_illustration_tips");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        foreach (string news in (string[])[ModuleAchievement.EVENT_ACHIEVEMENT_UPDATE, ModuleAchievement.EVENT_ACTIVITYILLUSTRATION_UPDATE])
            Listen(moduleAchievement, news, () => RefreshTips(false));
        foreach (var bubble in (PooledHud[])[_deed, _album])
            bubble.Show(this, piece =>
            {
                piece.OnTap(OnClick);
                RefreshTips(false);
            });
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        bool isFree = m_data.IsFinished && !IsEditing(editEnd), hasAlbum = moduleAchievement.GetHasIllustrationReward();
        _album.Piece?.SetActive(isFree && hasAlbum);
        _deed.Piece?.SetActive(isFree && !hasAlbum && moduleAchievement.GetRewardStatus());
    }

    public override void OnClick() => AchievementView.Show(1);
}
