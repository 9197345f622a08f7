namespace Town;

/// <summary>Which costumes the player owns, and which one each role wears. All characters of a role wear the same.</summary>
public sealed partial class ModuleDressUp : ModuleBase
{
    public const string
        EVENT_COSTUME_UPDATE = nameof(EVENT_COSTUME_UPDATE), // costume id, empty for a default one
        EVENT_CHANGE_MODEL = nameof(EVENT_CHANGE_MODEL),
        EVENT_COSTUME_NEW_UPDATE = nameof(EVENT_COSTUME_NEW_UPDATE); // costume id

    /// <summary>Null before the server's list has come.</summary>
    Dictionary<string, CostumeData>? _dictCostumeData;
    readonly Dictionary<string, string> _dictRoleCostumeData = [];
    readonly Dictionary<string, int> _dictRoleCostumeShowAll = [];

    public override void Init() => Watch<RespUnlockCostume>(_OnUnlockCostume);

    public override void ClearUserCache()
    {
        _dictCostumeData = null;
        _dictRoleCostumeData.Clear();
        _dictRoleCostumeShowAll.Clear();
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetCostumeList(), costumes =>
    {
        _dictCostumeData = [];
        foreach (var costume in costumes?.data ?? [])
        {
            _dictCostumeData[costume.costumeId] = costume;
            if (costume.isShow != 0 && moduleTpl.GetAccountCostumeTpl(costume.costumeId) is { } row)
                _dictRoleCostumeData[row.roleId] = row.id;
        }
        var dressed = _dictRoleCostumeData.Keys.ToHashSet();
        foreach (var row in moduleTpl.accountCostume.Where(static row => Settings.DressupDefaultIds.Contains(row.id)))
        {
            bool isWorn = !dressed.Contains(row.roleId);
            _dictCostumeData[row.id] = new() { costumeId = row.id, isShow = isWorn ? 1 : 0 };
            if (isWorn) _dictRoleCostumeData[row.roleId] = row.id;
        }
        foreach (var flag in costumes?.showAll ?? []) _dictRoleCostumeShowAll[flag.roleId] = flag.showAll;
    });

    // ---- what somebody looks like

    public CostumeData? GetCostumeData(string costumeId) => _dictCostumeData?.GetValueOrDefault(costumeId);

    public int GetRoleCostumeShowAll(string roleId) => _dictRoleCostumeShowAll.GetValueOrDefault(roleId);

    /// <summary>Returns the costume that somebody wears on this map; null for their own clothes.
    /// On event maps it is only worn if the player wants that.</summary>
    TplAccountCostume? CostumeOf(TplNPC? npc)
    {
        if (npc is not { hasCostume: 1 } || !_dictRoleCostumeData.TryGetValue(npc.roleId, out string? worn)) return null;
        bool isEvent = moduleTpl.GetMapTpl(moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_EVENT };
        return isEvent && GetRoleCostumeShowAll(npc.roleId) != 1 ? null : moduleTpl.GetAccountCostumeTpl(worn);
    }

    /// <summary>Returns the model of somebody in their current clothes.</summary>
    public string GetResNameByNPCId(string npcId) => moduleTpl.GetNPCTpl(npcId) is { } npc ? CostumeOf(npc)?.resName ?? npc.resName : "";

    public string GetMineEffectIdByNPCId(string npcId) =>
        moduleTpl.GetNPCTpl(npcId) is { } npc ? CostumeOf(npc)?.mineEffectId ?? npc.mineEffectId : "";

    /// <param name="icon">Bundle and picture of the portrait.</param>
    public void GetInfoByNpcId(string npcId, out string[] icon) =>
        icon = moduleTpl.GetNPCTpl(npcId) is { } npc ? CostumeOf(npc)?.icon ?? npc.icon : [];

    /// <summary>Returns the costumes of a role that the player owns or can get now, sorted by their ids as texts.</summary>
    public List<TplAccountCostume> GetCostumeListByRoleId(string roleId) =>
        [.. (moduleTpl.GetCostumeListByRoleId(roleId) ?? [])
            .Where(row => GetCostumeData(row.id) is not null || row.activityId.ToInt() == 0
                || moduleActivity.GetOperationScheduleDataByActId(row.activityId) is not null)
            .OrderBy(static row => row.id, StringComparer.Ordinal)];

    // ---- changes

    public async Task<bool> ChangeCostume(string costumeId, string roleId)
    {
        string sent = Settings.DressupDefaultIds.Contains(costumeId) ? "" : costumeId;
        if (!await moduleNet.SendOnceAsync(new ReqChangeCostume(sent, roleId)) || _dictCostumeData is null) return false;
        if (_dictRoleCostumeData.TryGetValue(roleId, out string? before) && GetCostumeData(before) is { } old) old.isShow = 0;
        if (GetCostumeData(costumeId) is { } worn) worn.isShow = 1;
        _dictRoleCostumeData[roleId] = costumeId;
        DispatchEvent(EVENT_COSTUME_UPDATE, sent);
        return true;
    }

    /// <summary>Sets whether a role wears its costume on event maps, too.</summary>
    public async Task<bool> CostumeShowAll(string roleId, bool showAll, [ForScripts] string costumeId)
    {
        if (!await moduleNet.SendAsync(new ReqCostumeShowAll(roleId, showAll))) return false;
        _dictRoleCostumeShowAll[roleId] = showAll ? 1 : 0;
        DispatchEvent(EVENT_CHANGE_MODEL);
        return true;
    }

    void _OnUnlockCostume(JObject? data)
    {
        if (Json.Read<CostumeData>(data) is not { } costume) return;
        (_dictCostumeData ??= [])[costume.costumeId] = costume;
        SetCostumeNewSign(costume.costumeId, isNew: 1);
        GUIManager.Instance.WhenWelcome(() => CostumeUnlockView.Show(costume.costumeId)).Forget();
        DispatchEvent(EVENT_COSTUME_UPDATE, costume.costumeId);
    }

    // ---- new costumes, at which the player hasn't looked yet on this device

    static string SignKey(string costumeId) => "changeCostume_" + costumeId;

    public int GetCostumeNewSign(string costumeId) => Preferences.GetInt(SignKey(costumeId));

    public int GetCostumeNewSign() => moduleTpl.accountCostume.Any(row => GetCostumeNewSign(row.id) == 1) ? 1 : 0;

    public void SetCostumeNewSign(string costumeId, int isNew)
    {
        Preferences.Set(SignKey(costumeId), isNew);
        DispatchEvent(EVENT_COSTUME_NEW_UPDATE, costumeId);
    }
}
