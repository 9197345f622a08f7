/*
 * Decides whether the player may see adverts, and hands event tokens to the platform SDK, either
 * looked up by logic and value or read from a message body.
 */
namespace Town;

// Whether the player may see adverts, and what advertisers want to know.
public partial class ModuleUser
{
    /// <summary>
    /// Gives 0 while there is no account, which IsAdOpen takes as no adverts.
    /// </summary>
    public int GetAdStatus() => account?.adStatus ?? 0;

    public bool IsAdSDKEnabled() => auth?.adOpen ?? false;

    /// <summary>Whether this player may see adverts.</summary>
    public bool IsAdOpen() => GetAdStatus() != 0 && GetLevel() >= Settings.AdMinLevel && IsAdSDKEnabled();

    public void AdjustCustomEvent(string logic, int value)
    {
        if (moduleTpl.GetAdjustCustomEventTpl(logic, value) is not { token: var token }) return;
        Log.Info($"call AdjustCustomEvent with token {token}");
        PlatformManager.Instance.PlatformSDK.AdjustCustomEvent(token);
    }

    void _OnAdjustCustomEvent(JObject? body)
    {
        if (account is null || Json.Read<RespAdjustCustomEvent>(body) is not { token: not "" and var token }) return;
        Log.Info($"_OnAdjustCustomEvent token: {token}");
        PlatformManager.Instance.PlatformSDK.AdjustCustomEvent(token);
    }
}
