namespace Town;

/// <summary>Claims rewards that can only be taken once.</summary>
public static class Claiming
{
    /// <summary>Claims a reward, with one request at a time. The prizes only fly once the server has granted them.</summary>
    /// <param name="take">Stores what the reply says and returns the prizes that should fly; null if the calling window shows them itself,
    /// as <see cref="CommonChestRewardAnimView"/> does.</param>
    /// <param name="tells">Events that the module dispatches afterwards.</param>
    /// <returns>False if the server refuses, or the same request is still on its way. The reward can then be claimed again.</returns>
    public static async Task<bool> Claim<T>(this ModuleBase module, Request<T> request, Func<T, RespCommon.RewardsInfo?> take,
        params string[] tells) where T : class
    {
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return false;
        var prizes = take(reply);
        foreach (string tell in tells) module.DispatchEvent(tell);
        if (prizes is not null) BagDataManager.Instance.OnMineOutput(prizes.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
