namespace Town;

/// <summary>The building that opens the diary, a lectern. A badge over it tells of unread pages.</summary>
[ForBuildings(BuildType.Diary)]
public sealed class BuildDiaryGameObject : BuildGameObject
{
    readonly PooledHud _hud = new("hud_new_diary");

    static bool IsOpen => moduleUser.account is { diaryUnlock: > 0 };

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        Listen(moduleStory, ModuleStory.EVENT_DIARY_UPDATE, _RefreshTips);
        Listen(moduleStory, ModuleStory.EVENT_DIARY_LIST_INIT, _RefreshTips);
        _hud.Show(this, badge =>
        {
            badge.OnTap(DiaryView.ShowDiary);
            _RefreshTips();
        });
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        _hud.Piece?.SetActive(IsOpen && moduleStory.hasNewDiary && m_data.IsFinished && !IsEditing(editEnd));

    void _RefreshTips() => RefreshTips(false);

    public override void OnClick()
    {
        if (IsOpen)
        {
            DiaryView.ShowDiary();
            return;
        }
        moduleView.ShowStaticTipsWithId(CommonTexts.NO_FIRST_PAGE, "unlock_build_diary_tips");
        // The task that leads to the first page. Players who haven't got it yet would see another one in its place.
        int task = Settings.DiaryOpenTaskId.ToInt();
        if (TaskDataManager.Instance.IsHaveMainTask(task)) TaskView.Show(task, 0);
    }
}
