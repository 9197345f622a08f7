namespace Town;

// The player's level, and what a new one brings.
public partial class ModuleUser
{
    public int GetLevel() => account?.level ?? 0;

    /// <summary>Whether the player has gained experience since the game began. Requests for a favour wait for that.</summary>
    public bool HasGainedExperience { get; private set; }

    void Rise(int before, int level)
    {
        HasGainedExperience = true;
        PlatformManager.Instance.PlatformSDK.SDKReportRoleLevelup();
        moduleSDK.FirebaseLogLevelup(level);
        moduleAnalyze.AccountSetLevel(level);
        AdjustCustomEvent("level", level);
        ShowLevelUp().Forget();
        modulePayment.SetPayLevelNew();
        DispatchEvent(EVENT_USER_LEVEL_UP);
        MarketDataManager.Instance.RefreshNewTips();
        if (IsAdSDKEnabled()) moduleSDK.InitAdSDK();
        if (before < GIFT_ONLINE_LEVEL && level >= GIFT_ONLINE_LEVEL) InitOnlineTimeReward(Now);
    }

    /// <summary>Whether the player has reached a new level, but hasn't been told yet.</summary>
    public bool OwesLevelUp { get; private set; }

    /// <summary>Opens the window for a new level, once and after whatever story or window comes first.
    /// Only the list of tasks closes for it.</summary>
    internal async Task ShowLevelUp()
    {
        if (OwesLevelUp) return;
        using (Meanwhile.On(on => OwesLevelUp = on))
            await GUIManager.Instance.AtOnceOrLater(static () => GUIManager.Instance.ShowLayout(LayoutType.LevelUpView));
    }
}
