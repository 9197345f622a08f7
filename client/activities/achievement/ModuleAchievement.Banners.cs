namespace Town;

// Banners that say what was reached: one at a time, and never during a story, over a window, or while a map is loading.
public sealed partial class ModuleAchievement
{
    /// <summary>Banners that are waiting. Each entry opens one, and calls back when it has gone.</summary>
    readonly Queue<Action<Action>> _banners = [];

    const float BREATH = 0.5f;

    bool _mayPop, _isPopupWindow;

    /// <summary>Allows banners, or holds them back during a story or while a map is loading.</summary>
    public void SetWindowPopStatus(bool allowed) => _mayPop = allowed;

    /// <summary>Notes whether a banner is on the screen. Others wait until it has gone.</summary>
    public void SetWindowPopShowStatus(bool isShown) => _isPopupWindow = isShown;

    public override void OnWindowsAllowed(bool allowed)
    {
        SetWindowPopStatus(allowed);
        if (allowed) CheckAchievementDone();
    }

    /// <summary>Tries again a moment after a window has closed, as another may open in its place at once.</summary>
    void CheckLater(object?[] _)
    {
        if (_banners.Count > 0) TimerManager.Instance.DelayCallFunc(_ => CheckAchievementDone(), BREATH);
    }

    /// <summary>Shows the next banner, if nothing else is going on.</summary>
    public void CheckAchievementDone()
    {
        if (!_mayPop || _isPopupWindow || StoryDataManager.Instance.IsCurrentStoryPlaying()
                || GUIManager.Instance.HasViewOpenExceptMainMenu() || !_banners.TryDequeue(out var show))
            return;
        SetWindowPopShowStatus(true);
        ShowWhenFree().Forget();

        async Task ShowWhenFree()
        {
            try
            {
                await GUIManager.Instance.WhenFree(() =>
                {
                    if (_mayPop) show(Gone);
                    else Gone(); // it has its turn when banners may come again
                });
            }
            catch (OperationCanceledException) { SetWindowPopShowStatus(false); } // another player has signed in
        }

        void Gone()
        {
            SetWindowPopShowStatus(false);
            if (!_mayPop) _banners.Enqueue(show); // a story or a new map has closed it: it is shown again afterwards
            CheckAchievementDone();
        }
    }
}
