namespace Town;

// Banners that tell of what was reached: one at a time, and never over a story, a window, or while a map is on its way.
public sealed partial class ModuleAchievement
{
    /// <summary>Each opens one and calls back when it has gone.</summary>
    readonly Queue<Action<Action>> _banners = [];

    const float BREATH = 0.5f;

    bool _mayPop, _isPopupWindow;

    /// <summary>Stories and maps on their way hold the banners back.</summary>
    public void SetWindowPopStatus(bool allowed) => _mayPop = allowed;

    public override void OnStage(bool isFree)
    {
        SetWindowPopStatus(isFree);
        if (isFree) CheckAchievementDone();
    }

    /// <summary>A window has closed. Another may open in its place at once.</summary>
    void CheckLater(object?[] _)
    {
        if (_banners.Count > 0) TimerManager.Instance.DelayCallFunc(_ => CheckAchievementDone(), BREATH);
    }

    /// <summary>Shows the next one, if the stage is free.</summary>
    public void CheckAchievementDone()
    {
        if (!_mayPop || _isPopupWindow || StoryDataManager.Instance.IsCurrentStoryPlaying()
                || GUIManager.Instance.HasViewOpenExceptMainMenu() || !_banners.TryDequeue(out var show))
            return;
        _isPopupWindow = true;
        GUIManager.Instance.WhenFree(() => show(() =>
        {
            _isPopupWindow = false;
            if (!_mayPop) _banners.Enqueue(show); // a story has closed it, or the way to another map: it is read afterwards
            CheckAchievementDone();
        })).Forget();
    }
}
