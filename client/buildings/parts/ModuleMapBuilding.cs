using static Town.TplMapBuildingPart;

namespace Town;

/// <summary>Parts and decorations of buildings: which the player owns, and which stands at which place.</summary>
public sealed partial class ModuleMapBuilding : ModuleBase
{
    public const string
        EVENT_BUILD_PART_CHANGE = nameof(EVENT_BUILD_PART_CHANGE),
        EVENT_BUILD_PLACE_CHANGE = nameof(EVENT_BUILD_PLACE_CHANGE),
        EVENT_BUILD_PART_UNLOCK_REWARD_CHANGE = nameof(EVENT_BUILD_PART_UNLOCK_REWARD_CHANGE),
        EVENT_BUILD_PART_UNLOCK_CHANGE = nameof(EVENT_BUILD_PART_UNLOCK_CHANGE);

    const int OWNED = 0, NOT_OWNED = -1;

    /// <summary>By part: 0 when the player owns it, above that the stage it is in.</summary>
    readonly Dictionary<string, int> _dictBuildPart = [];

    /// <summary>By building, then by place: the part that stands there.</summary>
    readonly Dictionary<string, Dictionary<string, string>> _dictBuildPlace = [];

    /// <summary>By building: a bit for each reward that was claimed.</summary>
    readonly Dictionary<string, int> _dictBuildPartUnlockReward = [];

    /// <summary>New parts that the player hasn't looked at yet.</summary>
    readonly HashSet<string> _newUnlockedParts = [];

    static string NewPartsKey => "NewUnlockedBuildParts_" + moduleUser.userId;

    public override void Init()
    {
        WatchState<RespCommon.RespBuildPart>(_OnBuildingPartUpdate);
        WatchState<RespCommon.RespBuildPlace>(_OnBuildingPlaceUpdate);
    }

    public override void ClearUserCache()
    {
        _dictBuildPart.Clear();
        _dictBuildPlace.Clear();
        _dictBuildPartUnlockReward.Clear();
        _newUnlockedParts.Clear();
    }

    public override Task<bool> OnGameInit()
    {
        _newUnlockedParts.Clear();
        _newUnlockedParts.UnionWith(Preferences.GetText(NewPartsKey, "").Split('|', StringSplitOptions.RemoveEmptyEntries));
        return Load(
            For(new ReqGetBuildingPartData(), reply =>
            {
                foreach (var part in reply?.list ?? []) _dictBuildPart[part.partId] = part.status;
                DispatchEvent(EVENT_BUILD_PART_CHANGE);
            }),
            For(new ReqGetBuildingPlaceData(), reply =>
            {
                foreach (var place in reply?.list ?? []) PlacesOf(place.buildingId)[place.placeId] = place.partId;
                DispatchEvent(EVENT_BUILD_PLACE_CHANGE);
            }),
            For(new ReqGetBuildingPartUnlockRewardData(), reply =>
            {
                foreach (var reward in reply?.list ?? []) _dictBuildPartUnlockReward[reward.buildingId] = reward.rewardProcess;
                DispatchEvent(EVENT_BUILD_PART_UNLOCK_REWARD_CHANGE);
            }));
    }

    // ---- parts

    public bool IsPartUnlocked(string partId) => partId == "" || GetPartStatus(partId) == OWNED;

    /// <summary>0: the player owns it; above 0: the stage it is in; -1: it isn't the player's.</summary>
    public int GetPartStatus(string partId) =>
        moduleTpl.GetMapBuildingPartTpl(partId) is { unlockLogic: FROM_THE_START }
            ? OWNED
            : _dictBuildPart.GetValueOrDefault(partId, NOT_OWNED);

    /// <summary>The name of a part's model; empty when there is none to show.</summary>
    public string GetResNameByPart(string partId)
    {
        if (partId == "" || moduleTpl.GetMapBuildingPartTpl(partId) is not { } row) return "";
        return GetPartStatus(partId) switch
        {
            < OWNED => "",
            OWNED => row.resName,
            var stage => $"{row.resName}_{stage}"
        };
    }

    /// <summary>How many parts of the building count towards its rewards.</summary>
    public int GetUnlockedFreeTypeCount(string buildId) =>
        _dictBuildPart.Count(part => part.Value == OWNED
            && moduleTpl.GetMapBuildingPartTpl(part.Key) is { type: FREE, unlockLogic: not FROM_THE_START } row
            && row.buildingId == buildId)
        + Parts(buildId).Count(static row => row is { type: FREE, unlockLogic: FROM_THE_START });

    // ---- places

    /// <summary>What the player put there, else the first part that everybody has; empty when there is none.</summary>
    public string GetPartByPlace(string buildId, string placeId) =>
        _dictBuildPlace.GetValueOrDefault(buildId)?.GetValueOrDefault(placeId)
        ?? GetAllPartTplsByPlace(buildId, placeId).Find(static row => row.unlockLogic == FROM_THE_START)?.id ?? "";

    public List<TplMapBuildingPart> GetAllPartTplsByPlace(string buildId, string placeId) =>
        [.. Parts(buildId).Where(row => row.placeId == placeId).OrderBy(static row => row.order)];

    static TplMapBuildingPart[] Parts(string buildId) => moduleTpl.GetMapBuildingPartTplsByBuildingId(buildId) ?? [];

    // ---- rewards for having many of them

    public bool IsUnlockRewardGet(string buildId, int index) =>
        index >= 0 && (_dictBuildPartUnlockReward.GetValueOrDefault(buildId) & (1 << index)) > 0;

    // ---- what is new

    public bool HasNewUnlockedPart() => _newUnlockedParts.Count > 0;

    public bool IsNewUnlockedPart(string partId) => _newUnlockedParts.Contains(partId);

    public void ClearNewUnlockFlag(string partId)
    {
        if (!_newUnlockedParts.Remove(partId)) return;
        StoreNewParts();
        DispatchEvent(EVENT_BUILD_PART_UNLOCK_CHANGE);
    }

    void _AddNewUnlockedPart(string partId)
    {
        if (_newUnlockedParts.Add(partId)) StoreNewParts();
    }

    void StoreNewParts() => Preferences.Set(NewPartsKey, string.Join('|', _newUnlockedParts));

    // ---- what the server says by itself

    void _OnBuildingPartUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.RespBuildPart>(body) is not { partId: not "" } part) return;
        _dictBuildPart[part.partId] = part.status;
        if (part.status == OWNED)
        {
            if (moduleTpl.GetMapBuildingPartTpl(part.partId) is { type: FREE })
            {
                _AddNewUnlockedPart(part.partId);
                GUIManager.Instance.WhenFree(() => BuildPartUnlockView.Show(part.partId)).Forget(); // a new level comes first
            }
            DispatchEvent(EVENT_BUILD_PART_UNLOCK_CHANGE);
        }
        DispatchEvent(EVENT_BUILD_PART_CHANGE);
    }

    void _OnBuildingPlaceUpdate(JObject? body)
    {
        if (Json.Read<RespCommon.RespBuildPlace>(body) is not { } place) return;
        PlacesOf(place.buildingId)[place.placeId] = place.partId;
        DispatchEvent(EVENT_BUILD_PLACE_CHANGE);
    }

    Dictionary<string, string> PlacesOf(string buildingId) => _dictBuildPlace.GetOrAdd(buildingId);
}
