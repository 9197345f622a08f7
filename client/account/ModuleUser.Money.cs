/*
 * Keeps the player's balances by finance id and reacts when the server reports new ones.
 * _OnFinanceUpdate compares each reported amount with the stored one, queues the change for the
 * counters, stores it and then posts events. The cause of an update decides which events and
 * reports follow. CostFinance only checks or asks before something is bought; it changes no
 * balance itself.
 */
namespace Town;

// Gold, gems and the energy of the guild mine (hush): how much of them the player has, spends and gets.
public partial class ModuleUser
{
    public sealed class MoneyChange { public int old_money, new_money; }
    public sealed class GemChange { public int old_gem, new_gem; }
    public sealed class SpritualChange { public int old_spritual, new_spritual; }

    /// <summary>Changes that the counters of the main menu have not taken yet.</summary>
    public static readonly Queue<MoneyChange> money_change_queue = new();
    public static readonly Queue<GemChange> gem_change_queue = new();
    public static readonly Queue<SpritualChange> spritual_change_queue = new();

    [ForScripts] public static readonly Queue<MoneyChange> money_change_ani_queue = new();
    [ForScripts] public static readonly Queue<GemChange> gem_change_ani_queue = new();
    [ForScripts] public static readonly Queue<SpritualChange> spritual_change_ani_queue = new();

    /// <summary>
    /// Only for these causes does an update announce the new gold at once.
    /// </summary>
    static readonly string[] MoneyAtOnce =
    [
        Causes.GM, Causes.Pay, Causes.UseItem, Causes.UnlockBuildingAppearance, Causes.PayLevelGift, Causes.PayPreferential
    ];
    /// <summary>
    /// The reverse of the list for gold: every cause except these announces gems at once. The list
    /// for energy below works the same way.
    /// </summary>
    static readonly string[] GemsWithReward =
    [
        Causes.PayLevelGift, Causes.PayPreferential, Causes.AchievementReward, Causes.SpecialCollectionReward, Causes.ReceiveChest,
        Causes.SpinLotteryTurntable, Causes.AcceptPrize
    ];
    static readonly string[] SpiritualWithReward = [Causes.ReceiveChest, Causes.GuildMineBuySpiritual];
    /// <summary>
    /// Spending for these causes is not passed to ItemBuy in _OnFinanceUpdate.
    /// </summary>
    static readonly string[] GemsReportedElsewhere =
    [
        Causes.BuyGoods, Causes.BuildBuilding, Causes.Bomb, Causes.AddQueueNum, Causes.TaskSubFinish, Causes.PayTimeLimitBySuperMoney
    ];

    /// <summary>
    /// Holds the last amount reported for each id; an id that was never reported counts as 0.
    /// </summary>
    readonly Dictionary<string, int> _finances = [];

    /// <summary>
    /// Paying counts as closed until the game's first data has arrived, and afterwards for any
    /// value but 0.
    /// </summary>
    public bool payClosed => _respGameInit is null or { payClosed: not 0 };

    public int GetFinance(string financeType) => _finances.GetValueOrDefault(financeType);

    /// <summary>How much the player has of something that map objects and rewards name by kind and id.</summary>
    public int GetResCount(int resourceType, string resourceId) => resourceType switch
    {
        QMConfig.MAPITEM_TYPE_BUILD => moduleItem.GetStockCount(resourceId),
        QMConfig.MAPITEM_TYPE_ROLE => WorkerDataManager.Instance.GetUsableWorksCount(),
        QMConfig.MAPITEM_TYPE_ITEM => moduleItem.GetItemCount(resourceId),
        QMConfig.MAPITEM_TYPE_FINANCE => GetFinance(resourceId),
        QMConfig.MAPITEM_TYPE_STAMINA => account?.stamina ?? 0,
        QMConfig.MAPITEM_TYPE_EXP => account?.exp ?? 0,
        _ => 0
    };

    /// <summary>Does something that costs money, gems or the like. Players who have too little are shown where to get more.</summary>
    public void CostFinance(string financeType, float financeNum, Action? callback)
    {
        // Gems go to the confirmation whatever the balance is, with the price rounded up, so 2.1
        // is shown as 3. For the rest the balance is checked here, and having exactly the price is
        // enough.
        if (financeType == QMConfig.PRICE_TYPE_SUPERMONEY) CostGemConfirmView.Show((int)MathF.Ceiling(financeNum), callback);
        else if (financeNum > GetFinance(financeType)) PaymentView.Show(PaymentView.GOLD);
        else callback?.Invoke();
    }

    void _OnFinanceUpdate(JObject? body)
    {
        // Updates that arrive before the game's first data, or that can't be read, are dropped
        // without any event.
        if (_respGameInit is null || Json.Read<RespFinanceUpdate>(body) is not { } update) return;
        string cause = update.eventType;
        foreach (var finance in update.finances)
        {
            // The old amount has to be read before it is overwritten below. The update's amount is
            // the new total, not a difference.
            int old = GetFinance(finance.financeId), now = finance.amount;
            switch (finance.financeId)
            {
                case QMConfig.PRICE_TYPE_SUPERMONEY:
                    Log.Info($"<color=green>绿钻变化：</color>变化前： {old}, 变化后：{now}, 绿钻值变化：{now - old}");
                    gem_change_queue.Enqueue(new() { old_gem = old, new_gem = now });
                    if (now < old) SoundManager.Instance.PlayEffect("gem_cost");
                    // Bought gems are not reported as a reward. Reports use the server's change,
                    // while the queue and the sound compare the totals.
                    if (finance.change > 0 && cause != Causes.Pay) moduleAnalyze.GemFromReward(finance.change, cause);
                    if (finance.change < 0 && !GemsReportedElsewhere.Contains(cause)) moduleAnalyze.ItemBuy(cause, 1, -finance.change);
                    break;
                case QMConfig.PRICE_TYPE_MONEY:
                    Log.Info($"<color=green>金币变化：</color>变化前： {old}, 变化后：{now}, 金币值变化：{now - old}");
                    money_change_queue.Enqueue(new() { old_money = old, new_money = now });
                    break;
                case QMConfig.PRICE_TYPE_SPIRITUAL:
                    Log.Info($"<color=green>精力变化：</color>变化前： {old}, 变化后：{now}, 精力值变化：{now - old}");
                    spritual_change_queue.Enqueue(new() { old_spritual = old, new_spritual = now });
                    break;
            }
            // Stored before any event goes out, so that listeners who ask GetFinance see the new
            // amount. Ids without a case above are stored as well.
            _finances[finance.financeId] = now;
            // Posted inside the loop, so amounts that come later in the same update are still the
            // old ones at this moment.
            if (finance.financeId == QMConfig.PRICE_TYPE_SPIRITUAL && !SpiritualWithReward.Contains(cause))
                EventManager.Instance.PostEvent(EventConfig.PLAYER_SPIRITUAL_CHANGE);
        }
        // Rewards fly to their counter before it changes.
        if (MoneyAtOnce.Contains(cause)) EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        // Depends only on the cause, not on whether the update contained gems, so listeners must
        // cope with an unchanged amount.
        if (!GemsWithReward.Contains(cause)) EventManager.Instance.PostEvent(EventConfig.PLAYER_GEM_CHANGE);
        CsNetworkHandler.RpPlayerHandler(AsPlayer(0));
    }

    void _PayClosedUpdate(JObject? body)
    {
        if (_respGameInit is null || Json.Read<RespGameInit>(body) is not { } update) return;
        // Takes over this one field and leaves the rest of the first data as it was.
        _respGameInit.payClosed = update.payClosed;
        DispatchEvent(EVENT_PAY_CLOSED_UPDATE);
    }
}
