using static Town.RespPayTimeLimit;

namespace Town;

// Offers that end soon: a choice of two, a chain, single packs. Packs share one button, all others have one of their own.
public partial class ModulePayment
{
    const string OPENED = "PayTimeLimitOpenTime";

    readonly List<RespPayTimeLimit.Info> _payTimeLimitList = [];

    /// <summary>The packs that share a button, as "offer|pack": all of them, and those that are also sold in the guild mine.</summary>
    readonly List<string> _combineInfo = [], _guildMineCombineInfo = [];

    /// <summary>For each pack, whether the player still has to see it since the window opened.</summary>
    readonly Dictionary<string, bool> _dictCheckOpen = [];

    /// <summary>Seconds until the offers may open by themselves; 0 while they don't wait for that.</summary>
    float countDown;

    /// <inheritdoc cref="GameSettings.PayTimeLimitReopenInterval"/>
    public static int REOPEN_INTERVAL => Settings.PayTimeLimitReopenInterval;

    /// <inheritdoc cref="GameSettings.PayTimeLimitCheckCD"/>
    public static int CHECK_CD => Settings.PayTimeLimitCheckCD;

    public async Task<bool> GetPayTimeLimit()
    {
        if (await moduleNet.SendAsync(new ReqGetPayTimeLimitData()) is not { data: { Length: > 0 } offers }) return false;
        _payTimeLimitList.Clear();
        _combineInfo.Clear();
        _guildMineCombineInfo.Clear();
        foreach (var offer in offers)
        {
            _payTimeLimitList.Add(_GetTplList(offer));
            AddCombine(offer);
        }
        return true;
    }

    /// <summary>Looks up the packs of an offer. Those that this version doesn't know are left out, as they can't be sold.</summary>
    static RespPayTimeLimit.Info _GetTplList(RespPayTimeLimit.Info info)
    {
        info.tpls = [.. info.tplIds.Select(static id => moduleTpl.GetPayTimeLimitTpl(id)).OfType<TplPayTimeLimit>()];
        info.tplIds = [.. info.tpls.Select(static pack => pack.id)];
        return info;
    }

    void _PayTimeLimitUpdate(RespPayTimeLimit.Info offer)
    {
        _GetTplList(offer);
        int index = _payTimeLimitList.FindLastIndex(known => known.scheduleId == offer.scheduleId);
        if (index < 0)
        {
            if (offer.status != RUNNING) return;
            _payTimeLimitList.Add(offer);
            AddCombine(offer);
        }
        else if (offer.type == CHAIN && offer.endTime.ToInt() <= Now)
        {
            RemovePayTimeLimitData(_payTimeLimitList[index]);
            GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView);
        }
        else if (offer.type != CHAIN && offer.status != RUNNING)
        {
            RemoveCombine(_payTimeLimitList[index]);
            _payTimeLimitList.RemoveAt(index);
        }
        else _payTimeLimitList[index] = offer;
        DispatchEvent(EVENT_PAYMENT_UPDATE);
    }

    /// <summary>Removes a bought pack, and its offer if that was the last one. A chain stays: the server will send its next step.</summary>
    void _RemovePayTimeLimit(string scheduleId, string tplId)
    {
        if (_payTimeLimitList.FindLast(offer => offer.scheduleId == scheduleId) is not { type: not CHAIN } bought) return;
        bought.buyIds = [.. bought.buyIds ?? [], tplId];
        RemoveCombine(bought);
        if (bought.type is "multi" or "select" && !bought.tplIds.All(bought.buyIds.Contains)) AddCombine(bought);
        else _payTimeLimitList.Remove(bought);
        DispatchEvent(EVENT_PAYMENT_UPDATE);
    }

    /// <summary>Removes a chain that has come to its end.</summary>
    public void RemovePayTimeLimitData(RespPayTimeLimit.Info info)
    {
        _payTimeLimitList.Remove(info);
        callback = null;
        RemoveCombine(info);
    }

    // ---- which offer is where

    /// <summary>The offers with a button of their own, the oldest first; null if there is no offer at all.</summary>
    public List<RespPayTimeLimit.Info>? GetPayTimeLimitInfo(bool isGuildMine)
    {
        if (_payTimeLimitList.Count == 0) return null;
        var sorted = _payTimeLimitList.OrderBy(static offer => offer.startTime, StringComparer.Ordinal).ToList();
        _payTimeLimitList.Clear();
        _payTimeLimitList.AddRange(sorted);
        return sorted.FindAll(offer => offer.type is not ("gift" or "multi") && (!isGuildMine || offer.isGuildMine == 1));
    }

    public RespPayTimeLimit.Info? GetPayTimeLimitInfo(string scheduleId) => _payTimeLimitList.Find(offer => offer.scheduleId == scheduleId);

    /// <summary>The offer behind the first or the second button; null if there is none. Packs always have the first.</summary>
    public RespPayTimeLimit.Info? GetPayTimeInfoByIndex(int index, bool isGuildMine)
    {
        var packs = GetCombineFirstInfo(isGuildMine);
        var singles = GetPayTimeLimitInfo(isGuildMine);
        return index == 0 && packs is not null ? packs : singles?.ElementAtOrDefault(packs is null ? index : 0);
    }

    public void AddCombine(RespPayTimeLimit.Info info)
    {
        if (info.type is not ("gift" or "multi")) return;
        foreach (string pack in info.tplIds)
        {
            if (info.type == "multi" && info.buyIds?.Contains(pack) == true) continue;
            string entry = $"{info.scheduleId}|{pack}";
            if (info.isGuildMine == 1) _guildMineCombineInfo.Add(entry);
            _combineInfo.Add(entry);
            _dictCheckOpen[entry] = true;
        }
    }

    public void RemoveCombine(RespPayTimeLimit.Info info)
    {
        foreach (var list in (List<string>[])[_combineInfo, _guildMineCombineInfo])
            list.RemoveAll(entry => entry.StartsWith(info.scheduleId + "|", StringComparison.Ordinal));
    }

    public RespPayTimeLimit.Info? GetCombineFirstInfo(bool isGuildMine) =>
        GetCombineInfoList(isGuildMine) is [var first, ..] ? GetPayTimeLimitInfo(first.Split('|')[0]) : null;

    public List<string> GetCombineInfoList(bool isGuildMine) => isGuildMine ? _guildMineCombineInfo : _combineInfo;

    /// <summary>The packs that share a button, put together from the current offers at each call.</summary>
    public List<string> GetAvailablePayMultiTpls(bool isGuildMine)
    {
        if (_payTimeLimitList.Count > 0)
        {
            _combineInfo.Clear();
            _guildMineCombineInfo.Clear();
            _payTimeLimitList.ForEach(AddCombine);
        }
        return GetCombineInfoList(isGuildMine);
    }

    public enum PayTimeLimitType { select, continuity, none }

    /// <summary>Which panel shows an offer.</summary>
    public PayTimeLimitType GetLimitType(string scheduleId, bool isGuildMine) =>
        GetPayTimeLimitInfo(isGuildMine)?.Find(offer => offer.scheduleId == scheduleId)?.type switch
        {
            "select" => PayTimeLimitType.select,
            CHAIN => PayTimeLimitType.continuity,
            _ => PayTimeLimitType.none
        };

    // ---- what the player has seen of them

    static string SeenKey(string scheduleId, string tplId) => $"payLimitNew_{scheduleId}|{tplId}";

    /// <summary>Whether the player hasn't looked at this pack of an offer yet.</summary>
    public bool IsPayLimitNew(string scheduleId, string tplId) => UtilsFunc.GetInt(SeenKey(scheduleId, tplId)) == 0;

    public void SetPayLimitNewStatus(string scheduleId, string tplId, bool isNew) =>
        UtilsFunc.SetInt(SeenKey(scheduleId, tplId), isNew ? 0 : 1);

    /// <summary>Whether the player hasn't looked yet at one of the packs that share the first button.</summary>
    public bool HasCombinedPayLimitNew() => GetAvailablePayMultiTpls(moduleMap.IsNearDreams())
        .Exists(entry => entry.Split('|') is [var offer, var pack] && GetPayTimeLimitInfo(offer) is not null && IsPayLimitNew(offer, pack));

    public bool GetCheck(string key) => _dictCheckOpen.GetValueOrDefault(key);

    public void SetCheck(string key, bool value)
    {
        if (_dictCheckOpen.ContainsKey(key)) _dictCheckOpen[key] = value;
    }

    public void ResetCheck()
    {
        foreach (string key in _dictCheckOpen.Keys) _dictCheckOpen[key] = true;
    }

    /// <summary>Notes that the player has looked at these packs, and tells the server.</summary>
    public async Task<bool> OpenPayTimeLimitInterface(string scheduleId, string[] tplIds)
    {
        string[] fresh = [.. tplIds.Where(pack => IsPayLimitNew(scheduleId, pack))];
        foreach (string pack in fresh) SetPayLimitNewStatus(scheduleId, pack, isNew: false);
        if (fresh.Length > 0) DispatchEvent(EVENT_PAYLIMIT_NEW);
        return await moduleNet.SendAsync(new ReqOpenPayTimeLimitInterface(scheduleId, tplIds));
    }

    // ---- buying

    /// <summary>Buys a pack. Some cost gems, the others money.</summary>
    public void PayTimeLimitBuy(string scheduleId, TplPayTimeLimit tpl)
    {
        if (tpl.payGoodsId == "")
            CostGemConfirmView.Show(tpl.superMoney, () =>
            {
                // The offer may have ended before the player answers.
                if (GetPayTimeLimitInfo(scheduleId) is { status: RUNNING }) BuyForGems(scheduleId, tpl).Forget();
            });
        else if (moduleTpl.GetPayGoodsTpl(tpl.payGoodsId) is { } goods)
            Store.SDKRecharge(goods.id, $"{Purchases.OFFER}|{scheduleId}|{tpl.id}");
    }

    static async Task BuyForGems(string scheduleId, TplPayTimeLimit tpl)
    {
        if (await moduleNet.SendOnceAsync(new ReqBuyPayTimeLimitSuperMoneyGift(scheduleId, tpl.id)) is not { } reply) return;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        moduleAnalyze.ItemBuy(tpl.name, 1, tpl.superMoney);
    }

    /// <summary>Takes the free step of a chain.</summary>
    public async Task<bool> GetPayContinuityFreeReward(string scheduleId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetPayContinuityFreeReward(scheduleId)) is not { } reply) return false;
        GetPayTimeLimitInfo(scheduleId)?.continuityIdx = reply.continuityIdx;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_PAYMENT_UPDATE);
        return true;
    }

    // ---- now and then the offers open by themselves

    static bool HasRested => Now - UtilsFunc.GetInt(OPENED) >= REOPEN_INTERVAL;

    public void SetPayTimeLimitOpenTime()
    {
        UtilsFunc.SetInt(OPENED, Now);
        countDown = 0;
    }

    /// <summary>To be called after the player has done something, as a while later is a good moment for offers.</summary>
    public void RefreshCheckCountDown()
    {
        if (_payTimeLimitList.Count > 0 && HasRested) countDown = CHECK_CD;
    }

    public void CheckPayTimeLimitReopen()
    {
        if (moduleView.IsAway) return;
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || _payTimeLimitList.Count == 0 || !HasRested) return;
        if (GUIManager.Instance.IsWelcome)
            GUIManager.Instance.WhenWelcome(static () => PayTimeLimitView.Show(0, null, isAutoReopen: true)).Forget();
        else RefreshCheckCountDown();
    }
}
