namespace Town;

// Orders of other maps. They have no waiting times: once filled, an order is paid for and gone.
public partial class ModuleOrder
{
    const int REWARDS_FLY = 1200; // milliseconds until the window with the present may come

    readonly List<string> _orderMapTplIds = [];

    /// <summary>The rows of the orders that are open on this map, in the order of their numbers.</summary>
    [ForScripts] public List<string> orderMapTplIds => _orderMapTplIds;

    /// <summary>Loads the orders of the map that was just entered. Returns false when the server doesn't answer.</summary>
    public async Task<bool> HandleOrderMapData()
    {
        _orderMapTplIds.Clear();
        if (!moduleMap.IsHomeMap())
        {
            if (await moduleNet.SendAsync(new ReqGetOrderMapData()) is not { } reply) return false;
            _orderMapTplIds.Clear();
            _orderMapTplIds.AddRange((reply.data ?? []).Select(static order => order.orderTplId).OrderBy(TextExtension.ToInt));
        }
        NotifyOrderBoardUpdate();
        return true;
    }

    void ChangeMapOrders(RespCommon.OrderMapData order, Action<string> change)
    {
        change(order.orderTplId);
        _orderMapTplIds.Sort(static (one, other) => one.ToInt().CompareTo(other.ToInt()));
        NotifyOrderBoardUpdate();
    }

    /// <summary>Hands over the goods and shows the pay: money first, then, with some ceremony, the present.</summary>
    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    public async Task<bool> SubmitOrderMap(string orderTplId, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqSubmitOrderMap(orderTplId, autoBuy)) is not { } reply) return false;
        if (reply.rewards is not { } rewards) return true;
        if (rewards is { items: null, builds: null })
        {
            ClaimRewardsView.Show(rewards.AsPlayerDropOutList(), show_mask: false);
            return true;
        }
        var (pay, present) = Split(rewards);
        ClaimRewardsView.Show(pay.AsPlayerDropOutList(), show_mask: false);
        await Delay(REWARDS_FLY);
        if (await moduleView.ShowLayout(LayoutType.OrderMapRewardView) is OrderMapRewardView ceremony)
            await Delay((int)(ceremony.rewardDelayTime * 1000));
        ClaimRewardsView.Show(present.AsPlayerDropOutList());
        return true;
    }

    /// <summary>Splits rewards into the pay and the present that comes on top.</summary>
    public static (RespCommon.RewardsInfo Pay, RespCommon.RewardsInfo Present) Split(RespCommon.RewardsInfo rewards) =>
        (new() { finances = rewards.finances, exp = rewards.exp, stamina = rewards.stamina },
            new() { items = rewards.items, builds = rewards.builds });
}
