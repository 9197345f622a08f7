/*
 * Keeps the account's record in step with the server and answers questions about it. An update
 * from the server may carry only some fields: _OnAccountUpdate copies those that are present into
 * account, raises the matching events and then hands a snapshot made by AsPlayer to
 * CsNetworkHandler. The look-ups read the same account and fall back to neutral values while it is
 * null. GetStamina also subtracts mining requests that are still pending, so it can be lower than
 * account.stamina.
 */
namespace Town;

// The account's record, and how it changes: who plays, on which map, with how much stamina and experience.
public partial class ModuleUser
{
    /// <summary>
    /// Compared with the id of an update's log event: stamina that changes for one of these causes
    /// also leads to CheckEnengyChange.
    /// </summary>
    static readonly string[] StaminaGifts = [Causes.GM, Causes.UpdateStamina, Causes.AdFunctionAddStamina];

    // ---- look-ups; empty before the game has begun

    public string userId => account?.gId ?? "";

    /// <summary>The map that opens after a login: the player's last one if it is known, otherwise the home map.</summary>
    public string GetMapId()
    {
        // Without an account, last is empty and the home map is used. The same happens if the last
        // map has no map info.
        string home = moduleTpl.GetHomeMapId(), last = account?.currentMapId ?? "";
        return last != "" && moduleMap.GetMapInfo(last) is not null ? last : home;
    }

    /// <summary>The player's stamina, less the cost of mining that the server hasn't confirmed yet.</summary>
    public int GetStamina() => account is null ? 0 : account.stamina - moduleNet.Pending<ReqMine>().Sum(CostOf);

    /// <summary>
    /// Counts as stamina if the resource is unknown, or if its cost type is 0 or stamina; a
    /// resource paid for in another way costs 0 here. checkCost goes before cost: with cost 5 and
    /// checkCost 3, a stamina of 20 shows as 17 while the request is pending.
    /// </summary>
    static int CostOf(ReqMine mine)
    {
        var tpl = moduleTpl.GetMapResourceTpl(moduleMap.GetMapItem(mine.itemId)?.resourceId);
        return tpl is null or { costType: 0 or QMConfig.MAPITEM_TYPE_STAMINA } ? mine.checkCost ?? mine.cost : 0; // a sharp axe saves some
    }

    public int GetStaminaPotVal() => account?.staminaPotVal ?? 0;

    public int GetStaminaPotMax() => account?.staminaPotMax ?? 0;

    /// <summary>
    /// Compares the confirmed stamina, without the pending mining costs. Before the game has begun
    /// it counts as full.
    /// </summary>
    public bool IsStaminaFull() => account is null || account.stamina >= account.maxStamina;

    [ForScripts] public bool IsAddFriendEnabled() => auth?.addFriendOpen ?? false;

    [ForScripts] public string GetOldRiftCloseTime() => auth?.oldRiftCloseTime ?? "";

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

    // ---- changes

    void _OnAccountUpdate(JObject? body)
    {
        // In news, null means that the field wasn't sent, so the old value stays; 0 is a real
        // value and is stored. An update without an account to apply it to is dropped.
        if (account is not { } own || Json.Read<RespAccountUpdate>(body) is not { } news) return;
        int changePower = 0;
        if (news.stamina is { } stamina)
        {
            // Has to be worked out before the old value is overwritten: from 20 to 17 gives -3. It
            // stays 0 if the update has no stamina.
            changePower = stamina - own.stamina;
            Log.Info($"<color=green>体力变化：</color>变化前： {own.stamina}, 变化后：{stamina}, 体力值变化：{changePower}");
            own.stamina = stamina;
            // Runs for each update that reports 0, even if the stamina was 0 already.
            if (stamina == 0)
            {
                moduleAd.TryTriggerAd(QMConfig.AD_LOGIC_STAMINA, "");
                EventManager.Instance.PostEvent(EventConfig.PLAYER_NO_POWER);
            }
        }
        own.maxStamina = news.maxStamina ?? own.maxStamina;
        own.staminaRecInterval = news.staminaRecInterval ?? own.staminaRecInterval;
        own.lastStaminaRecTime = news.lastStaminaRecTime ?? own.lastStaminaRecTime;
        if (news.staminaPotVal is { } filled)
        {
            own.staminaPotVal = filled;
            DispatchEvent(EVENT_STAMINAPOT_VAL_UPDATE);
        }
        if (news.staminaPotMax is { } room)
        {
            own.staminaPotMax = room;
            DispatchEvent(EVENT_STAMINAPOT_MAX_UPDATE);
        }
        if (news.level is { } level)
        {
            // The old level is read first because Rise needs both ends. An equal or lower level is
            // stored without calling Rise.
            int before = own.level;
            own.level = level;
            if (before < level) Rise(before, level);
        }
        if (news.exp is { } exp)
        {
            Log.Info($"<color=green>经验变化：</color>变化前： {own.exp}, 变化后：{exp}, 增加经验值：{exp - own.exp}");
            // Once true, the flag isn't cleared here by a later update with less or equal
            // experience.
            HasGainedExperience |= exp > own.exp;
            own.exp = exp;
        }
        own.currentMapId = news.currentMapId ?? own.currentMapId;
        own.lang = news.lang ?? own.lang;
        own.name = news.name ?? own.name;
        own.bombUnlock = news.bombUnlock ?? own.bombUnlock;
        own.fullStaminaCount = news.fullStaminaCount ?? own.fullStaminaCount;
        own.huntingUnlock = news.huntingUnlock ?? own.huntingUnlock;
        own.diaryUnlock = news.diaryUnlock ?? own.diaryUnlock;
        own.adStatus = news.adStatus ?? own.adStatus;
        own.commonSharedChestCount = news.commonSharedChestCount ?? own.commonSharedChestCount;
        own.activitySharedChestCount = news.activitySharedChestCount ?? own.activitySharedChestCount;
        own.onlineGiftId = news.onlineGiftId ?? own.onlineGiftId;
        own.onlineGiftTime = news.onlineGiftTime ?? own.onlineGiftTime;
        // Comes after all the copying so that the snapshot holds the new values. It is sent even
        // if nothing but, say, the name has changed.
        CsNetworkHandler.RpPlayerHandler(AsPlayer(changePower));
        if (news.stamina is not null && StaminaGifts.Contains(news.logEvent?.id)) CsNetworkHandler.CheckEnengyChange(false);
    }

    /// <summary>Tells the managers what changed during a visit. They aren't told anything while it lasts.</summary>
    internal void TellAgain()
    {
        // Does nothing until the reply that starts the game is there. The 0 says that stamina
        // hasn't changed by this call.
        if (_respGameInit is not null) CsNetworkHandler.RpPlayerHandler(AsPlayer(0));
    }

    void _OnNewDay(JObject? body)
    {
        if (account is { } own)
        {
            // The counters are reset before the event goes out, so its listeners already read 0.
            // Without an account the event is still sent.
            own.commonSharedChestCount = own.activitySharedChestCount = own.onlineGiftId = own.onlineGiftTime = 0;
            InitOnlineTimeReward(Now);
        }
        DispatchEvent(EVENT_NEW_DAY);
    }
}
