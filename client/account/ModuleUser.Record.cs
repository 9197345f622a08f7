namespace Town;

// The account's record, money and stamina, and how they change.
public partial class ModuleUser
{
    public sealed class MoneyChange { public int old_money, new_money; }
    public sealed class GemChange { public int old_gem, new_gem; }
    public sealed class SpritualChange { public int old_spritual, new_spritual; }

    /// <summary>Changes that the counters of the main menu have not taken yet, and those they are showing.</summary>
    public static readonly Queue<MoneyChange> money_change_queue = new(), money_change_ani_queue = new();
    public static readonly Queue<GemChange> gem_change_queue = new(), gem_change_ani_queue = new();
    public static readonly Queue<SpritualChange> spritual_change_queue = new(), spritual_change_ani_queue = new();

    static readonly string[] StaminaGifts = [Causes.GM, Causes.UpdateStamina, Causes.AdFunctionAddStamina],
        MoneyAtOnce = [Causes.GM, Causes.Pay, Causes.UseItem, Causes.UnlockBuildingAppearance, Causes.PayLevelGift, Causes.PayPreferential],
        GemsWithReward = [Causes.PayLevelGift, Causes.PayPreferential, Causes.AchievementReward, Causes.SpecialCollectionReward,
            Causes.ReceiveChest, Causes.SpinLotteryTurntable, Causes.AcceptPrize],
        SpiritualWithReward = [Causes.ReceiveChest, Causes.GuildMineBuySpiritual],
        GemsReportedElsewhere =
            [Causes.BuyGoods, Causes.BuildBuilding, Causes.Bomb, Causes.AddQueueNum, Causes.TaskSubFinish, Causes.PayTimeLimitBySuperMoney];

    readonly Dictionary<string, int> _finances = [];

    /// <summary>Whether the pop-ups after a map has loaded wait for the window that asks for the player's real name.</summary>
    public bool needCheckTrigger { get; set; }

    // ---- look-ups; empty before the game has begun

    public string userId => account?.gId ?? "";

    public int GetLevel() => account?.level ?? 0;

    /// <summary>The map that opens after a login: the player's last one if it is known, otherwise the home map.</summary>
    public string GetMapId()
    {
        string home = ZOZire.moduleTpl.GetHomeMapId(), last = account?.currentMapId ?? "";
        return last != "" && ZOZire.moduleMap.GetMapInfo(last) is not null ? last : home;
    }

    /// <summary>The player's stamina, less the cost of mining that the server hasn't confirmed yet.</summary>
    public int GetStamina() => account is null ? 0 : account.stamina - ZOZire.moduleNet.GetWaitProtos(new { op = "mine" }).Sum(CostOf);

    static int CostOf(object request)
    {
        var mine = Json.Token(request);
        var tpl = ZOZire.moduleTpl.GetMapResourceTpl(ZOZire.moduleMap.GetMapItem((string?)mine["itemId"] ?? "")?.resourceId);
        return tpl is null or { costType: 0 or QMConfig.MAPITEM_TYPE_STAMINA } && int.TryParse($"{mine["cost"]}", out int cost) ? cost : 0;
    }

    public int GetStaminaPotVal() => account?.staminaPotVal ?? 0;

    public int GetStaminaPotMax() => account?.staminaPotMax ?? 0;

    public bool IsStaminaFull() => account is null || account.stamina >= account.maxStamina;

    public int GetFinance(string financeType) => _finances.GetValueOrDefault(financeType);

    /// <summary>How much the player has of something that map objects and rewards name by kind and id.</summary>
    public int GetResCount(int resourceType, string resourceId) => resourceType switch
    {
        QMConfig.MAPITEM_TYPE_BUILD => ZOZire.moduleItem.GetStockCount(resourceId),
        QMConfig.MAPITEM_TYPE_ROLE => WorkerDataManager.Instance.GetUsableWorksCount(),
        QMConfig.MAPITEM_TYPE_ITEM => ZOZire.moduleItem.GetItemCount(resourceId),
        QMConfig.MAPITEM_TYPE_FINANCE => GetFinance(resourceId),
        QMConfig.MAPITEM_TYPE_STAMINA => account?.stamina ?? 0,
        QMConfig.MAPITEM_TYPE_EXP => account?.exp ?? 0,
        _ => 0
    };

    public bool payClosed => _respGameInit is null or { payClosed: not 0 };

    public int GetAdStatus() => account?.adStatus ?? 0;

    public bool IsAdSDKEnabled() => auth?.adOpen ?? false;

    public bool IsAddFriendEnabled() => auth?.addFriendOpen ?? false;

    public bool IsOpenRealName() => auth?.realNameConfirm ?? false;

    public string GetOldRiftCloseTime() => auth?.oldRiftCloseTime ?? "";

    /// <summary>Whether this player may see adverts.</summary>
    public bool IsAdOpen() =>
        GetAdStatus() != 0 && GetLevel() >= ModuleTemplate.GetConfigValue("account.adMinLevel", 0) && IsAdSDKEnabled();

    /// <summary>The account as older parts of the game read it; null before the game has begun.</summary>
    public Player.Player? AsPlayer(int changePower) => account is not { } own ? null : new()
    {
        Exp = own.exp,
        Level = own.level,
        GoldNum = GetFinance(QMConfig.PRICE_TYPE_MONEY),
        GemNum = GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY),
        PowerNum = own.stamina,
        PowerRefreshTime = own.lastStaminaRecTime,
        CurrentMap = own.currentMapId.ToInt(),
        UserName = own.name,
        ChangePower = changePower
    };

    /// <summary>Does something that costs money, gems or the like. Players who have too little are shown where to get more.</summary>
    /// <param name="what">What it brings. This is shown to players who want to be asked first.</param>
    public void CostFinance(string financeType, float financeNum, Action? callback, string what = "")
    {
        if (financeType == QMConfig.PRICE_TYPE_SUPERMONEY) CostGemConfirmView.Show((int)MathF.Ceiling(financeNum), callback, what);
        else if (financeNum > GetFinance(financeType))
            ModulePayment.HandleGoldNotEnough((int)MathF.Ceiling(financeNum));
        else callback?.Invoke();
    }

    // ---- changes

    void _OnAccountUpdate(JObject? body)
    {
        if (body is null || account is not { } own) return;
        int changePower = 0;
        if (Number("stamina") is { } stamina)
        {
            changePower = stamina - own.stamina;
            Log.Info($"<color=green>体力变化：</color>变化前： {own.stamina}, 变化后：{stamina}, 体力值变化：{changePower}");
            own.stamina = stamina;
            if (stamina == 0)
            {
                ZOZire.moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_STAMINA, "");
                EventManager.Instance.PostEvent(EventConfig.PLAYER_NO_POWER);
            }
        }
        own.maxStamina = Number("maxStamina") ?? own.maxStamina;
        own.staminaRecInterval = Number("staminaRecInterval") ?? own.staminaRecInterval;
        own.lastStaminaRecTime = Number("lastStaminaRecTime") ?? own.lastStaminaRecTime;
        if (Number("staminaPotVal") is { } filled)
        {
            own.staminaPotVal = filled;
            DispatchEvent(EVENT_STAMINAPOT_VAL_UPDATE);
        }
        if (Number("staminaPotMax") is { } room)
        {
            own.staminaPotMax = room;
            DispatchEvent(EVENT_STAMINAPOT_MAX_UPDATE);
        }
        if (Number("level") is { } level)
        {
            int before = own.level;
            own.level = level;
            if (before < level) Rise(before, level);
        }
        if (Number("exp") is { } exp)
        {
            Log.Info($"<color=green>经验变化：</color>变化前： {own.exp}, 变化后：{exp}, 增加经验值：{exp - own.exp}");
            HasGainedExperience |= exp > own.exp;
            own.exp = exp;
        }
        own.currentMapId = (string?)body["currentMapId"] ?? own.currentMapId;
        own.lang = (string?)body["lang"] ?? own.lang;
        own.name = (string?)body["name"] ?? own.name;
        own.bombUnlock = Number("bombUnlock") ?? own.bombUnlock;
        own.fullStaminaCount = Number("fullStaminaCount") ?? own.fullStaminaCount;
        own.huntingUnlock = Number("huntingUnlock") ?? own.huntingUnlock;
        own.diaryUnlock = Number("diaryUnlock") ?? own.diaryUnlock;
        own.adStatus = Number("adStatus") ?? own.adStatus;
        own.commonSharedChestCount = Number("commonSharedChestCount") ?? own.commonSharedChestCount;
        own.activitySharedChestCount = Number("activitySharedChestCount") ?? own.activitySharedChestCount;
        own.onlineGiftId = Number("onlineGiftId") ?? own.onlineGiftId;
        own.onlineGiftTime = Number("onlineGiftTime") ?? own.onlineGiftTime;
        CsNetworkHandler.RpPlayerHandler(AsPlayer(changePower));
        if (body["stamina"] is not null && StaminaGifts.Contains((string?)(body["logEvent"] as JObject)?["id"]))
            CsNetworkHandler.CheckEnengyChange(false);

        int? Number(string key) => (int?)body[key];
    }

    /// <summary>Tells the managers what changed during a visit. They aren't told anything while it lasts.</summary>
    internal void TellAgain()
    {
        if (_respGameInit is not null) CsNetworkHandler.RpPlayerHandler(AsPlayer(0));
    }

    /// <summary>Whether the player has gained experience since the game began. Requests for a favour wait for that.</summary>
    public bool HasGainedExperience { get; private set; }

    void Rise(int before, int level)
    {
        HasGainedExperience = true;
        PlatformManager.Instance.PlatformSDK.SDKReportRoleLevelup();
        ZOZire.moduleSDK.FirebaseLogLevelup(level);
        ZOZire.moduleAnalyze.AccountSetLevel(level);
        AdjustCustomEvent("level", level);
        TellOfLevel().Forget();
        ZOZire.modulePayment.SetPayLevelNew();
        DispatchEvent(EVENT_USER_LEVEL_UP);
        MarketDataManager.Instance.RefreshNewTips();
        if (IsAdSDKEnabled()) ZOZire.moduleSDK.InitAdSDK();
        if (before < GIFT_ONLINE_LEVEL && level >= GIFT_ONLINE_LEVEL) InitOnlineTimeReward(TimeManager.Instance.GetServerTime());
    }

    /// <summary>Whether the player has reached a new level, but hasn't been told yet.</summary>
    public bool OwesLevelUp { get; private set; }

    /// <summary>Opens the window for a new level, once and after whatever story or window comes first.
    /// Only the list of tasks closes for it.</summary>
    internal async Task TellOfLevel()
    {
        if (OwesLevelUp) return;
        OwesLevelUp = true;
        try { await GUIManager.Instance.AtOnceOrLater(static () => GUIManager.Instance.ShowLayout(LayoutType.LevelUpView)); }
        finally { OwesLevelUp = false; }
    }

    void _OnFinanceUpdate(JObject? body)
    {
        if (_respGameInit is null || Json.Read<RespFinanceUpdate>(body) is not { } update) return;
        string cause = update.eventType;
        foreach (var finance in update.finances)
        {
            int old = GetFinance(finance.financeId), now = finance.amount;
            switch (finance.financeId)
            {
                case QMConfig.PRICE_TYPE_SUPERMONEY:
                    Log.Info($"<color=green>绿钻变化：</color>变化前： {old}, 变化后：{now}, 绿钻值变化：{now - old}");
                    gem_change_queue.Enqueue(new() { old_gem = old, new_gem = now });
                    if (now < old) SoundManager.Instance.PlayEffect("gem_cost");
                    if (finance.change > 0 && cause != Causes.Pay) ZOZire.moduleAnalyze.GemFromReward(finance.change, cause);
                    if (finance.change < 0 && !GemsReportedElsewhere.Contains(cause))
                        ZOZire.moduleAnalyze.ItemBuy(cause, 1, -finance.change);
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
            _finances[finance.financeId] = now;
            if (finance.financeId == QMConfig.PRICE_TYPE_SPIRITUAL && !SpiritualWithReward.Contains(cause))
                EventManager.Instance.PostEvent(EventConfig.PLAYER_SPIRITUAL_CHANGE);
        }
        // Rewards fly to their counter before it changes.
        if (MoneyAtOnce.Contains(cause)) EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
        if (!GemsWithReward.Contains(cause)) EventManager.Instance.PostEvent(EventConfig.PLAYER_GEM_CHANGE);
        CsNetworkHandler.RpPlayerHandler(AsPlayer(0));
    }

    void _PayClosedUpdate(JObject? body)
    {
        if (_respGameInit is null || Json.Read<RespGameInit>(body) is not { } update) return;
        _respGameInit.payClosed = update.payClosed;
        DispatchEvent(EVENT_PAY_CLOSED_UPDATE);
    }

    void _OnNewDay(JObject? body)
    {
        if (account is { } own)
        {
            own.commonSharedChestCount = own.activitySharedChestCount = own.onlineGiftId = own.onlineGiftTime = 0;
            InitOnlineTimeReward(TimeManager.Instance.GetServerTime());
        }
        DispatchEvent(EVENT_NEW_DAY);
    }

    // ---- what advertisers want to know

    public void AdjustCustomEvent(string logic, int value)
    {
        if (ZOZire.moduleTpl.GetAdjustCustomEventTpl(logic, value) is not { token: var token }) return;
        Log.Info($"call AdjustCustomEvent with token {token}");
        PlatformManager.Instance.PlatformSDK.AdjustCustomEvent(token);
    }

    void _OnAdjustCustomEvent(JObject? body)
    {
        if (account is null || (string?)body?["token"] is not { Length: > 0 } token) return;
        Log.Info($"_OnAdjustCustomEvent token: {token}");
        PlatformManager.Instance.PlatformSDK.AdjustCustomEvent(token);
    }
}
