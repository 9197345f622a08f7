namespace Town;

/// <summary>The one way to fetch a reward that can be taken once.</summary>
public static class Claiming
{
    /// <summary>Never asks twice at once. The prizes fly only when the server has given them.</summary>
    /// <param name="request">With its "op".</param>
    /// <param name="take">Keeps what the reply says and returns the prizes that shall fly; null where the window that asked shows them, as
    /// <see cref="CommonChestRewardAnimView"/> does.</param>
    /// <param name="tells">The module's events that follow.</param>
    /// <returns>False: refused, or one like it is on its way. Nothing has changed, and it can be asked for again.</returns>
    public static async Task<bool> Claim<T>(this ModuleBase module, object request, Func<T, RespCommon.RewardsInfo?> take,
        params string[] tells) where T : class
    {
        if (await ZOZire.moduleNet.SendOnceAsync<T>(request) is not { } reply) return false;
        var prizes = take(reply);
        foreach (string tell in tells) module.DispatchEvent(tell);
        if (prizes is not null) BagDataManager.Instance.OnMineOutput(prizes.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
