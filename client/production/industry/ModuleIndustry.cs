namespace Town;

/// <summary>Trades, which are upgrades for kinds of workshops, ships and hunts:
/// what the player has learned, level by level, and what that improves.</summary>
public sealed partial class ModuleIndustry : ModuleBase
{
    public const string EVENT_INDUSTRY_LEVELUP = nameof(EVENT_INDUSTRY_LEVELUP);

    readonly Dictionary<string, RespCommon.IndustryData> _industryData = [];
    RespCommon.IndustryBuffs? _industryBuffs;

    public override void Init()
    {
        WatchState<RespCommon.IndustryBuffs>(buffs => _industryBuffs = buffs);
        WatchState<MapIndustryBuff>(buff => _mapIndustryBuff = buff);
        WatchState<RespOprationData>(news =>
        {
            if (ModuleActivity.AnnouncesMap(news)) Load(new ReqGetActivityMapIndustryList(), StoreMaps).Forget();
        });
    }

    public override void ClearUserCache()
    {
        _industryData.Clear();
        _dictMapIndustry.Clear();
        _industryBuffs = null;
        _mapIndustryBuff = null;
    }

    public override Task<bool> OnGameInit() => Load(
        For(new ReqGetIndustryList(), town =>
        {
            foreach (var trade in town?.list ?? []) _industryData[trade.tplId] = trade;
            _industryBuffs = town?.buffs;
        }),
        For(new ReqGetActivityMapIndustryList(), StoreMaps));

    // ---- what trades improve, and by how much; 0 for nothing

    /// <param name="buffType">"time" (per cent), "queue" (places), on event maps also "compose" (level).</param>
    public int GetIndustryBuffByBuilding(string buffType, string buildingId) => GetIndustryBuffByKey(buffType, buildingId);

    /// <param name="buffType">"money" or "exp", in per cent.</param>
    public int GetIndustryBuffByRes(string buffType, string resourceId, int resourceType) =>
        GetIndustryBuffByKey(buffType, IndustryRules.KeyOf(resourceId, resourceType));

    /// <param name="buffType">"freighterExp", in per cent.</param>
    public int GetIndustryBuffByFreighter(string buffType, string tplId) => GetIndustryBuffByKey(buffType, tplId);

    /// <param name="buffType">"huntingTime" or "huntingRatio", in per cent.</param>
    public int GetIndustryBuffByHuntingArea(string buffType, string tplId) => GetIndustryBuffByKey(buffType, tplId);

    /// <summary>Outside the town, only trades that name the current map count.</summary>
    public int GetIndustryBuffByKey(string buffType, string key)
    {
        if (!moduleMap.IsHomeMap())
        {
            key = ObjectKey.Of(moduleMap.curMapId, key);
            if (_mapIndustryBuff?.buffs is not { } buffs) return 0;
            if (buffs.GetValueOrDefault(buffType)?.TryGetValue(key, out int there) == true) return there;
        }
        return _industryBuffs?.buffs?.GetValueOrDefault(buffType)?.GetValueOrDefault(key) ?? 0;
    }

    // ---- the trades of the town

    /// <summary>A trade that the player hasn't learned yet is at level 0.</summary>
    public RespCommon.IndustryData GetIndustryDataById(string tplId) => _industryData.GetOrAdd(tplId, static id => new() { tplId = id });

    [ForScripts] public RespCommon.IndustryData? GetIndustryDataByBuilding(string buildingId) =>
        moduleTpl.GetIndustryTplByBuilding(buildingId) is { } row ? GetIndustryDataById(row.id) : null;

    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    public async Task<bool> UpgradeIndustry(string tplId, string buffType, bool autoBuy)
    {
        if (!await moduleNet.SendOnceAsync(new ReqUpgradeIndustry(tplId, buffType, autoBuy))) return false;
        AddIndustryLevel(tplId, buffType);
        return true;
    }

    public void AddIndustryLevel(string tplId, string buffType)
    {
        IndustryRules.Raise(GetIndustryDataById(tplId), buffType);
        DispatchEvent(EVENT_INDUSTRY_LEVELUP);
    }

    public int GetIndustryBuffLevel(string tplId, string buffType) => IndustryRules.LevelOf(GetIndustryDataById(tplId), buffType);

    /// <summary>What a trade gives now, or at the next level.</summary>
    public string GetIndustryBuffValString(string id, int buffIndex, bool isNext) =>
        moduleTpl.GetIndustryTpl(id) is { } row ? ValueOf(row.buffList, row.buffVal, buffIndex, GetIndustryDataById(id), isNext) : "";

    public bool IsBuffMax(string id, int buffIndex) =>
        moduleTpl.GetIndustryTpl(id) is { } row && GetIndustryBuffLevel(id, row.buffList[buffIndex]) >= row.buffMaxLevel[buffIndex];

    /// <summary>The level that the whole trade needs before this buff can be raised again.</summary>
    public int GetReqLevelByBuffType(string tplId, int index) =>
        moduleTpl.GetIndustryTpl(tplId) is { } row && index >= 0 && index < row.buffRequireDictId.Length
            ? moduleTpl.GetNumberValueInRange(row.buffRequireDictId[index], GetIndustryBuffLevel(tplId, row.buffList[index]) + 1) ?? 0
            : 0;

    [ForScripts] public int GetBuffIndex(string tplId, string buffType)
    {
        GetIndustryDataById(tplId);
        return Array.IndexOf(moduleTpl.GetIndustryTpl(tplId)?.buffList ?? [], buffType);
    }

    public List<TplIndustry> GetIndustryList() =>
        [.. moduleTpl.industrys.Where(row => IsIndustryUnlock(row.id)).OrderBy(static row => row.sort)];

    /// <summary>Whether there is a trade school.</summary>
    public bool IsIndustryOpen() => moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), IndustryRules.SCHOOL);

    /// <summary>Whether the player's level allows a trade school.</summary>
    internal static bool IsLevelReached =>
        moduleUser.GetLevel() >= (moduleTpl.GetMapBuildingTpl(IndustryRules.SCHOOL)?.unlockLevel.FirstOrDefault() ?? 0);

    public bool IsIndustryUnlock(string tplId) => moduleTpl.GetIndustryTpl(tplId) is { } row
        && IndustryRules.IsOpen(row, moduleUser.GetLevel(),
            static building => MapManager.Instance.GetBuildingFinishCountByResourceId(building.ToInt()) > 0,
            moduleFreighter.IsFreighterUnlock, moduleTimeHunting.IsAreaUnlock);

    static string ValueOf(string[] buffs, int[] each, int index, object trade, bool isNext)
    {
        if (moduleTpl.GetIndustryBuffTpl(buffs[index]) is not { } buff) return "";
        int value = each[index] * (IndustryRules.LevelOf(trade, buffs[index]) + (isNext ? 1 : 0));
        return buff.isPercent == 1 ? UtilsFunc.Percent(value) : $"{value}";
    }
}
