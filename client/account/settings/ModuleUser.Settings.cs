using System.Globalization;

namespace Town;

// What the server keeps for this player's client: settings, notices, buffs and statistics.
public partial class ModuleUser
{
    readonly Dictionary<string, string> _clientConfig = [];
    readonly Dictionary<string, int> _pushSwitches = [];

    /// <summary>By group, then by id: of each group only the strongest counts.</summary>
    readonly Dictionary<int, Dictionary<string, RespCommon.Buff>> _buffGroups = [];
    RespCommon.AccountStatisticsData? _statistics;

    // ---- settings

    public string GetConfig(string key, string def = "") => _clientConfig.GetValueOrDefault(key, def);

    public int GetConfig(string key, int def) =>
        int.TryParse(_clientConfig.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : def;

    /// <summary>Changes a setting. It takes effect here at once, whatever the server says.</summary>
    public void SetConfig(string key, object val)
    {
        string text = Convert.ToString(val, CultureInfo.InvariantCulture) ?? "";
        _clientConfig[key] = text;
        moduleNet.Send(new ReqClientCfg(key, text));
    }

    // ---- notices that the player wants

    public bool IsPushSwitchOn(string switchId) =>
        moduleTpl.GetPushSwitchTpl(switchId) is { } tpl
        && _pushSwitches.GetValueOrDefault(switchId, tpl.defaultStatus) == QMConfig.SWITCH_ON;

    public async Task<bool> SetPushSwitch(string switchId, bool status)
    {
        if (!await moduleNet.SendAsync(new ReqSetPushConfig(switchId, status))) return false;
        _pushSwitches[switchId] = status ? QMConfig.SWITCH_ON : QMConfig.SWITCH_OFF;
        return true;
    }

    public bool IsPushFeatureOpen(string switchId) => _pushSwitches.ContainsKey(switchId);

    public bool IsNewPushFeature(string switchId) => UtilsFunc.GetInt($"pushConfig_{switchId}") != 1;

    public bool HasNewPushFeature() => _pushSwitches.Keys.Any(IsNewPushFeature);

    public void SetPushFeatureChecked()
    {
        foreach (string id in _pushSwitches.Keys) UtilsFunc.SetInt($"pushConfig_{id}", 1);
    }

    void _OnPushConfigUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.PushSwitch>(body) is not { } news) return;
        _pushSwitches[news.type] = news.status;
        DispatchEvent(EVENT_PUSH_CONFIG_UPDATE, news.type);
    }

    // ---- buffs

    public RespCommon.Buff? GetBuffData(string tplId) =>
        _buffGroups.Values.Select(group => group.GetValueOrDefault(tplId)).FirstOrDefault(static buff => buff is not null);

    /// <summary>Whether a buff works now and on this map.</summary>
    public bool IsBuffActive(string tplId) =>
        moduleTpl.GetMapTpl(moduleMap.curMapId) is { } map && GetBuffData(tplId) is { } buff && Buffs.IsActive(buff, map, Now);

    /// <summary>The buffs that work now: the strongest of each group.</summary>
    public List<RespCommon.Buff> GetActiveBuffs() =>
        Buffs.Active(_buffGroups.Values.SelectMany(static group => group.Values), moduleTpl.GetMapTpl(moduleMap.curMapId), Now);

    public List<RespCommon.Buff> GetActiveBuffsByLogic(string logic, string param = "") =>
        GetActiveBuffs().FindAll(buff => buff.tpl!.logic == logic && (param == "" || buff.tpl.GetParam(param) is not null));

    /// <summary>Updates the costs shown on the map if this buff changes what mining costs.</summary>
    public void ReportBuffChanges(string tplId)
    {
        if (moduleTpl.GetAccountBuffTpl(tplId) is { logic: QMConfig.BUFF_LOGIC_ADDACCOUNTATTR } tpl
                && tpl.mineStaminaDiscount is not null && !StoryDataManager.Instance.IsCurrentStoryPlaying()
                && !moduleMap.IsNearDreams())
            MapManager.Instance.OrNull()?.SelectResObject(null, show_nearby: true);
    }

    void _AccountBuffUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.Buff>(body?["data"]) is not { } buff) return;
        Keep(buff);
        ReportBuffChanges(buff.tplId);
        DispatchEvent(EVENT_BUFF_UPDATE, buff.tplId);
    }

    void Keep(RespCommon.Buff buff)
    {
        buff.tpl = moduleTpl.GetAccountBuffTpl(buff.tplId);
        if (buff.tpl is not null) _buffGroups.GetOrAdd(buff.tpl.group)[buff.tplId] = buff;
    }

    // ---- statistics for the card

    public async Task<bool> GetStatisticsData()
    {
        if (await moduleNet.SendAsync(new ReqGetStatisticsData()) is not { } reply) return false;
        _statistics = reply.data;
        DispatchEvent(EVENT_ACCOUNT_STATISTICS_UPDATE);
        return true;
    }

    /// <param name="data">The statistics of another player; null for the player's own.</param>
    public long GetStatisticsDataByName(string key, RespCommon.AccountStatisticsData? data = null) =>
        long.TryParse($"{(data ?? _statistics)?.GetFieldEx(key)}", out long value) ? value : 0;

    /// <summary>Whether the player has ever cleared anything, on any map.</summary>
    public bool HasCleared => _statistics is { hunting: > 0 };

    /// <summary>Counts something that was cleared. The server sends statistics only when a card is opened,
    /// but this one is needed before.</summary>
    public void CountCleared()
    {
        if (_statistics is { } own) own.hunting++;
    }

    public int GetLikedCount() => _statistics?.getLikeTimes ?? 0;

    void _OnOtherSetLiked(JObject? body)
    {
        if (_statistics is null || Json.Read<RespLikedData>(body) is not { } push) return;
        _statistics.getLikeTimes = push.liked;
        DispatchEvent(EVENT_ACCOUNT_GET_LIKED);
    }
}
