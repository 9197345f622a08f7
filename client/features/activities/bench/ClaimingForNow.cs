/*
 * Sends a claim once and returns false only when no reply came; otherwise it raises the caller's
 * events first, then passes any prizes to the bag.
 */
namespace Town;

static class ClaimingForNow
{
    public static async Task<bool> Claim<T>(this ModuleBase module, object request, Func<T, RespCommon.RewardsInfo?> take, params string[] tells) where T : class
    {
        if (await ZOZire.moduleNet.SendOnceAsync<T>(request) is not { } reply) return false;
        var prizes = take(reply);
        foreach (string tell in tells) module.DispatchEvent(tell);
        // A reply without prizes still counts as claimed.
        if (prizes is not null) BagDataManager.Instance.OnMineOutput(new RespGetCommonReward { rewards = prizes }.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }
}
