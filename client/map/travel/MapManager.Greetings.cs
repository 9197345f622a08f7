namespace Town;

// Many features want to greet a player who comes to a map. Only one may. After one that only has news, all others of that kind leave the
// player in peace for a while.
public partial class MapManager
{
    /// <summary>Asks the features one by one whether they have something to show; the first that does ends it.</summary>
    public void CheckTriggerExclusionEvents(bool checkDeepLink)
    {
        if (moduleOtherUser.Viewing) return;
        var stories = StoryDataManager.Instance;
        stories.skip_all_story = false;
        if (ShowGreeting(checkDeepLink))
        {
            if (moduleTask.HasNeedFingerAni()) moduleTask.ClearNeedFingerAni();
            LoginRewardDataManager.Instance.PopupLater().Forget();
        }
        if (stories.IsCurrentStoryPlaying()) return;
        ZOZire.Tell(static module => module.OnWindowsAllowed(allowed: true));
    }

    bool ShowGreeting(bool checkDeepLink)
    {
        if (moduleUser.IsOpenRealName() && !moduleUser.realNameInit && moduleUser.CheckRealName())
        {
            moduleUser.needCheckTrigger = true; // the window for the real name comes back here when it closes
            return true;
        }
        return StoryDataManager.Instance.IsCurrentStoryPlaying()
            || (checkDeepLink && Shows(() => moduleSDK.CheckOpenViewByDeepLink(checkTrigger: true)))
            || Greetings().Any(Shows);
    }

    static bool Shows(Func<bool> greeting)
    {
        try { return greeting(); }
        catch (Exception failure)
        {
            Log.Error("a greeting after loading the map", failure);
            return false;
        }
    }

    /// <summary>The greetings in the order of their importance.</summary>
    Func<bool>[] Greetings()
    {
        var stories = StoryDataManager.Instance;
        var activities = moduleActivity;
        return
        [
            moduleComeBack.CheckComeBack,
            moduleHomeEvent.CheckHomeEventEndTrigger,
            stories.CheckTiggeredWhenRelogin,
            () => stories.CheckEnterMapTriggered(GetSceneID()),
            stories.CheckEnterMapFinishStoryStory,
            stories.CheckEnterMapFinishTaskStory,
            moduleFavorability.CheckTriggerRewardStory,
            moduleRift.CheckRiftExclusive,
            moduleHomeEvent.CheckHomeEventTrigger,
            stories.CheckAllFteTriggered,
            moduleTask.CheckTriggerByTaskSub,
            moduleTask.CheckTaskMapViewOpen,
            moduleMap.checkNeedExclusiveItem,
            () => moduleMap.CheckMapEvaluatePop(""),
            moduleMaze.CheckMazeEntryGuide,
            moduleRift.TriggerNextStory,
            moduleGift.CheckActivityGiftSign,
            LoginRewardDataManager.Instance.CheckPopupLoginReward,
            () => activities.CheckScoreActivityReward(isClick: false, isUpdate: false),
            () => activities.Announce(activities.CheckScoreActivityStart),
            activities.CheckActivityOpenStory,
            () => moduleSlot.CheckGuideStory(isEnter: false),
            () => activities.Announce(activities.CheckShowPayPreferential),
            () => activities.Announce(activities.CheckActivityRewardShow),
            moduleGuild.CheckOfflineHelps,
            moduleUnionBuild.CheckStoryOnEnter,
            moduleSeasonPass.CheckSeasonPassShowStatusReward,
            () => activities.Announce(moduleSeasonPass.CheckSeasonPassCountDown),
            moduleUserFlow.CheckUserFlowGuideStory,
            () => activities.Announce(RateView.CheckOnEnterMap)
        ];
    }
}
