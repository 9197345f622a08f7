namespace Town;

// Links that open the game at a window.
public sealed partial class ModuleSDK
{
    public const string DeepLinkAction_OpenView = "openview";

    /// <summary>The link that waits, even across a restart, until a window can open. Other threads may replace it at any time.</summary>
    static DeepLink _deepLink = DeepLink.None;

    /// <summary>Called when the player has opened a link, on any thread.</summary>
    public void ProcessDeepLink(string url)
    {
        Volatile.Write(ref _deepLink, DeepLink.Parse(url));
        TaskManager.instance.OrNull()?.AddMainThreadTasks(() =>
        {
            bool isOnMap = MapManager.Instance.OrNull() is { is_enter_map: false, isCreateObjs: false }
                && moduleMap is { curMapId: not (null or "") } && !moduleView.IsOnTitle;
            if (isOnMap && !StoryDataManager.Instance.IsCurrentStoryPlaying()) CheckOpenViewByDeepLink(checkTrigger: false);
        });
    }

    /// <summary>Opens the window of the waiting link, and forgets the link. Returns whether a window has opened.</summary>
    /// <param name="checkTrigger">Whether other windows that greet the player get their turn when this one closes.</param>
    public bool CheckOpenViewByDeepLink(bool checkTrigger)
    {
        var link = Volatile.Read(ref _deepLink);
        if (link.Action != DeepLinkAction_OpenView) return false;
        Interlocked.CompareExchange(ref _deepLink, DeepLink.None, link);
        if (OpenDeepLinkView(link) is not { } opened) return false;
        if (checkTrigger) EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, GoOn);
        return true;

        void GoOn(object?[] closed)
        {
            if (closed is not [LayoutData { layout_type: var type }, ..] || type != opened) return;
            EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, GoOn);
            if (!moduleView.IsAway) MapManager.Instance.OrNull()?.CheckTriggerExclusionEvents(checkDeepLink: false);
        }
    }

    /// <summary>Only two windows can be opened like this, and only if the player could open them by hand.</summary>
    static LayoutType? OpenDeepLinkView(DeepLink link)
    {
        switch (link.Object)
        {
            case "ActivityView" when ActivityView.CanShow() && moduleView.GetLayout(LayoutType.ActivityView) is null:
                ActivityView.Show(link.Params.GetValueOrDefault("act_id"));
                return LayoutType.ActivityView;
            case "ComeBackFuncView" when moduleComeBack.CanShowFuncView() && moduleView.GetLayout(LayoutType.ComeBackFuncView) is null:
                ComeBackFuncView.Show();
                return LayoutType.ComeBackFuncView;
            default:
                return null;
        }
    }
}
