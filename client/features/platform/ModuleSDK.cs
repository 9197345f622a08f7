namespace Town;

/// <summary>The platform's services: start-up, analytics, push and deep links.</summary>
public sealed partial class ModuleSDK : ModuleBase
{
    /// <summary>Says again which notices this machine wants: those of its language, and those of a guild at play.</summary>
    public void SetPushTags() { }

    public bool IsAdRewardReady() => false;

    public bool CheckOpenViewByDeepLink(bool checkTrigger) => false;
}
