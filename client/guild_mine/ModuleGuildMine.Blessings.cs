namespace Town;

// Blessings, which are the buffs of the guild mine: those that the player has, and those on offer.
public sealed partial class ModuleGuildMine
{
    /// <summary>All blessings that the player has, in the order in which they came.</summary>
    readonly OrderedDictionary<string, GuildMineBuffData> _dictBuffData = [];

    /// <summary>The blessings that statues offer, by map and building.</summary>
    readonly Dictionary<string, BuildingBuffData> _dictBuildingBuff = [];
    readonly List<string> _takeEffectBuffList = [], _ineffectiveBuffList = [];
    List<TplGuildMineBuff> _working = [];

    /// <summary>The blessings that the current stage offers; null once the player has chosen.</summary>
    GuildMineBuffData[]? _tempBuffList;
    string[]? _tempCellarQuestion;
    int _tempCompassTimes;

    void WatchBlessings()
    {
        Watch<RespBuffListData>(_OnUpdateBuffData);
        Watch<BuildingBuffData>(_OnUpdateBuildingBuffData);
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_INIT_FINISH, (_, _) => CheckPopBuffView(moduleMap.curMapId));
    }

    void ForgetBlessings()
    {
        _dictBuffData.Clear();
        _dictBuildingBuff.Clear();
        _dictProfiteerData.Clear();
        _tempBuffList = null;
        _tempCellarQuestion = null;
        _tempCompassTimes = 0;
        SetTakeEffectBuff();
    }

    // ---- what the player has

    public List<GuildMineBuffData> GetGuildMineBuff() => [.. _dictBuffData.Values];

    public GuildMineBuffData? GetGuildMineBuffData(string buffId) => _dictBuffData.GetValueOrDefault(buffId);

    /// <summary>Ids of the blessings that work now. Not to be changed.</summary>
    public List<string> GetTakeEffectBuffList() => _takeEffectBuffList;

    /// <summary>Blessings that a stronger one outshines, so that they don't work, sorted by kind.</summary>
    public List<string> GetIneffectiveBuffList()
    {
        string[] sorted = [.. _ineffectiveBuffList.OrderBy(static id => moduleTpl.GetGuildMineBuffTpl(id)?.group)];
        _ineffectiveBuffList.Clear();
        _ineffectiveBuffList.AddRange(sorted);
        return _ineffectiveBuffList;
    }

    /// <param name="isProfitter">Whether to return only those that the profiteer would take.</param>
    public List<string> GetForeverBuffList(bool isProfitter) =>
        [.. _dictBuffData.Values.Where(buff => buff.layer == GuildMineBuffRules.FOREVER && (!isProfitter || IsForProfiteer(buff.tplId)))
            .Select(static buff => buff.tplId)];

    static bool IsForProfiteer(string id) =>
        moduleTpl.GetGuildMineBuffTpl(id) is { profiteerType: not ("" or QMConfig.GUILDMINE_BUFFTYPE_INDIFFERENT) };

    /// <summary>Percent, summed over all blessings that work now.</summary>
    public int GetBuffValueByParam(string param) => GuildMineBuffRules.Sum(_working, param);

    /// <summary>Ids of the blessings that work now, by the kind of map on which they do.</summary>
    public Dictionary<string, List<string>> GetMapTypeList() =>
        _working.SelectMany(static row => row.mapTypes, static (row, kind) => (kind, row.id))
            .GroupBy(static one => one.kind, static one => one.id).ToDictionary(static kind => kind.Key, static kind => kind.ToList());

    public void SetTakeEffectBuff()
    {
        _working = GuildMineBuffRules.Working(_dictBuffData.Values, moduleTpl.GetGuildMineBuffTpl);
        _takeEffectBuffList.Clear();
        _takeEffectBuffList.AddRange(_working.Select(static row => row.id));
        _ineffectiveBuffList.Clear();
        _ineffectiveBuffList.AddRange(_dictBuffData.Keys.Except(_takeEffectBuffList));
        ForgetCosts();
    }

    void RaiseBuffsChanged()
    {
        SetTakeEffectBuff();
        DispatchEvent(EVENT_BUFF_UPDATE);
    }

    void _OnUpdateBuffData(JObject? body)
    {
        if (Json.Read<RespBuffListData>(body) is { } news) StoreBuffs(news);
    }

    void StoreBuffs(RespBuffListData news)
    {
        foreach (var buff in news.list ?? []) _dictBuffData[buff.tplId] = buff;
        foreach (string id in news.deleteList ?? []) _dictBuffData.Remove(id);
        RaiseBuffsChanged();
    }

    public async Task<bool> GuildMineGetBuffData()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetBuffData()) is not { } reply) return false;
        StoreBuffs(reply);
        return true;
    }

    // ---- the compass, which counts as a blessing

    /// <summary>For how many more maps the compass shows the way out; 0 without one, -1 for one that never stops.</summary>
    public int GetCompassTimes() => _tempCompassTimes;

    public void UpdateCompassBuff()
    {
        if (GetTplGuildMine() is not { } season) return;
        if (_tempCompassTimes == 0)
        {
            _dictBuffData.Remove(season.newCompassBuffId);
            _dictBuffData.Remove(season.oldCompassBuffId);
        }
        else if (_tempCompassTimes == GuildMineBuffRules.FOREVER)
            _dictBuffData.TryAdd(season.newCompassBuffId, new() { tplId = season.newCompassBuffId, layer = GuildMineBuffRules.FOREVER });
        else _dictBuffData[season.oldCompassBuffId] = new() { tplId = season.oldCompassBuffId, stage = _tempCompassTimes };
        RaiseBuffsChanged();
    }

    public async Task<bool> GuildMineCompass(string itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineCompass(itemId)) is not { } reply) return false;
        _tempCompassTimes = reply.compassTimes;
        UpdateCompassBuff();
        return true;
    }

    // ---- what a stage offers

    public GuildMineBuffData[]? GetMapBuffList() => _tempBuffList;

    /// <summary>Takes over what a new stage has to offer.</summary>
    /// <param name="cellarQuestion">The side ways that a cellar of this stage offers; null for none.</param>
    void StoreOffers(GuildMineBuffData[]? buffList, string[]? cellarQuestion, int compassTimes)
    {
        if (buffList is { Length: > 0 }) _tempBuffList = buffList;
        _tempCellarQuestion = cellarQuestion is { Length: > 0 } ? cellarQuestion : null;
        _tempCompassTimes = compassTimes;
        UpdateCompassBuff();
    }

    /// <summary>Opens the window in which the player chooses a blessing,
    /// once the new map is on the screen, no other window is open and the player has paused for a moment.</summary>
    void CheckPopBuffView(string? mapId)
    {
        if (_tempBuffList is not null && moduleTpl.GetMapTpl(mapId) is { type: QMConfig.MAP_TYPE_GUILDMINE }) Offer().Forget();

        async Task Offer()
        {
            const int LOOK_AGAIN_MS = 300;
            const float UP = 0.3f;
            do
            {
                await Delay(LOOK_AGAIN_MS); // the veil of a new map, or a window about new energy, may still be coming
                await GUIManager.Instance.WhenFree(static () => { }, rest: UP);
            }
            while (GUIManager.Instance.IsBusy);
            if (_tempBuffList is not null && moduleMap.IsMapSettled() && moduleMap.curMapId == mapId)
                GuildMineBuffView.Show(null, null, isProfiteer: false);
        }
    }

    /// <summary>Offers the choice again, if it was closed before one was made.</summary>
    internal void OfferAgain() => CheckPopBuffView(moduleMap.curMapId);

    public async Task<bool> GuildMineSelectBuffForMap(int index)
    {
        if (moduleNet.IsWaiting<ReqGuildMineSelectBuffForMap>()) return false;
        var offer = _tempBuffList;
        bool isDone = await moduleNet.SendAsync(new ReqGuildMineSelectBuffForMap(index));
        if (_tempBuffList == offer) _tempBuffList = null;
        return isDone;
    }

    // ---- what a statue offers

    public BuildingBuffData? GetBuildingBuffData(string mapId, string itemId) =>
        _dictBuildingBuff.GetValueOrDefault(ObjectKey.Of(mapId, itemId));

    void _OnUpdateBuildingBuffData(JObject? body)
    {
        if (Json.Read<BuildingBuffData>(body) is { } offer) _dictBuildingBuff[ObjectKey.Of(offer.mapId, offer.itemId)] = offer;
    }

    public async Task<bool> GuildMineGetBuffForBuild()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetBuffForBuild()) is not { } reply) return false;
        foreach (var offer in reply.list ?? []) _dictBuildingBuff[ObjectKey.Of(offer.mapId, offer.itemId)] = offer;
        DispatchEvent(EVENT_BUFF_UPDATE);
        return true;
    }

    public async Task<bool> GuildMineSelectBuffForBuild(string mapId, string itemId, int index)
    {
        if (moduleNet.IsWaiting<ReqGuildMineSelectBuffForBuild>()) return false;
        bool isDone = await moduleNet.SendAsync(new ReqGuildMineSelectBuffForBuild(mapId, itemId, index));
        _dictBuildingBuff.Remove(ObjectKey.Of(mapId, itemId));
        return isDone;
    }

    // ---- the mirror

    /// <summary>Exchanges the map of one of the next stages for another.</summary>
    public async Task<bool> GuildMineMagicMirror(string mapId, string itemId, string stageId)
    {
        if (await moduleNet.DoOnceAsync(new ReqGuildMineMagicMirror(mapId, itemId, stageId)) is not { } dreamt) return false;
        if (_guildMineMapInfo is not { } layer || dreamt.mapId is not { Length: > 0 }) return true;
        if (Array.Find(layer.mapList ?? [], entry => entry.stageId == stageId) is { } found) found.mapId = dreamt.mapId;
        layer.questionStageIds = [.. layer.questionStageIds ?? [], stageId];
        DispatchEvent(EVENT_MIRROR_UPDATE);
        return true;
    }
}
