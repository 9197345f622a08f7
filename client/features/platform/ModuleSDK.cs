namespace Town;

/// <summary>The platform's services: start-up, analytics, push and deep links.</summary>
public sealed partial class ModuleSDK : ModuleBase
{
    /// <summary>It has so little memory that nothing idle is kept for long.</summary>
    public static bool IsPoolMemDevice() => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes <= 1L << 30;

    /// <summary>Says again which notices this machine wants: those of its language, and those of a guild at play.</summary>
    [Unbuilt] public void SetPushTags() { }

    [Unbuilt] public bool IsAdRewardReady() => false;

    [Unbuilt] public bool CheckOpenViewByDeepLink(bool checkTrigger) => false;

    /// <summary>What advertisers know this machine by: nothing.</summary>
    [Unbuilt] public static string AdId => "";

    /// <summary>Tells the makers of an error that somebody should look into.</summary>
    public static void BuglyReport(string name, string reason) => Log.Info($"report {name}: {reason}");

    [Unbuilt] public void SetUserId(string userId) { }
    [Unbuilt] public void InitAdSDK() { }
    [Unbuilt] public void FirebaseLogGuideBegin() { }
    [Unbuilt] public void FirebaseLogGuideFinish() { }
    [Unbuilt] public void FirebaseLogRegist(string method) { }
    [Unbuilt] public void FirebaseLogLogin() { }
    [Unbuilt] public void FirebaseLogLevelup(int level) { }
}
