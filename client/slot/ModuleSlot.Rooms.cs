namespace Town;

// The player's fort: what its rooms look like and cost, and which of them can be worked on.
public partial class ModuleSlot
{
    public const int ROOMS = SlotFortRules.ORDINARY + 1;

    List<RespSlot.Building>? _buildingData;

    static TplSlotMachineBuilding? RowOf(string tplId) => moduleTpl.GetSlotMachineBuildingTpl(tplId);

    /// <summary>The row of a room of the fort. The special room is the last one.</summary>
    public TplSlotMachineBuilding? GetBuildingTplByIndex(int index) =>
        _activeTpl is { } tpl && index is >= 0 and < ROOMS ? RowOf(SlotFortRules.RoomsOf(tpl)[index]) : null;

    public bool IsSpecialBuilding(string id) => _activeTpl?.specialBuildingId == id;

    /// <summary>The record of a room. Where there was none, nothing is built yet.</summary>
    public RespSlot.Building GetBuildingData(string tplId)
    {
        _buildingData ??= [];
        if (_buildingData.Find(room => room.tplId == tplId) is not { } room) _buildingData.Add(room = new() { tplId = tplId });
        return room;
    }

    public int GetBuildStageByStar(string tplId, int stars) => SlotFortRules.StageOf(RowOf(tplId)!.starStages, stars);

    public int GetBuildingFinishNum() => SlotFortRules.CountFinished(_buildingData ?? [], RowOf);

    public int GetVillageStage() => SlotFortRules.StageOf(_buildingData ?? [], _activeTpl?.specialBuildingId ?? "");

    public bool IsStageLock(int stage) => SlotFortRules.IsLocked(stage, GetBuildingFinishNum(), GetVillageStage());

    /// <summary>How many stars all ordinary rooms need together until a stage opens.</summary>
    public int GetStageLockStarRequirement(int stage) =>
        Enumerable.Range(0, SlotFortRules.ORDINARY).Sum(index => GetBuildingTplByIndex(index)?.starStages.Take(stage).Sum() ?? 0);

    public int GetBuildingStarsNum() => _baseData?.maxStars ?? 0;

    // ---- prices

    public int GetCost(string tplId, bool isRepair) =>
        _buildingData is null || _baseData is null || _activeTpl is null || RowOf(tplId) is not { } row
            ? 0
            : SlotFortRules.Price(_activeTpl, row, GetBuildingData(tplId), isRepair);

    public int GetRepairCost(int cost) => _activeTpl is { } tpl ? SlotFortRules.RepairPrice(tpl.buildingRepairRatio, cost) : 0;

    public bool CanUpgrade(int cost) => _baseData?.actualMoney >= cost;

    [ForScripts] public bool CanRepair(int cost) => _baseData?.actualMoney >= GetRepairCost(cost);

    public bool CanModifyBuilding(int index)
    {
        if (_baseData is null || _buildingData is null || GetBuildingTplByIndex(index) is not { } row) return false;
        var room = GetBuildingData(row.id);
        bool isSpecial = IsSpecialBuilding(row.id);
        if (isSpecial ? GetBuildingFinishNum() < SlotFortRules.ORDINARY : IsStageLock(room.stage) || room.actualStars >= room.stageStars)
            return false;
        return CanUpgrade(GetCost(row.id, isRepair: room.damage > 0));
    }

    public bool CanModifyAnyBuilding() => Enumerable.Range(0, ROOMS).Any(CanModifyBuilding);

    // ---- work

    public Task<bool> UpgradeSlotMachineBuilding(string tplId) =>
        Work(new ReqUpgradeSlotMachineBuilding(tplId), GetCost(tplId, isRepair: false));

    public Task<bool> RepairSlotMachineBuilding(string tplId) =>
        Work(new ReqRepairSlotMachineBuilding(tplId), GetCost(tplId, isRepair: true));

    /// <summary>Sends a request for work on a room. The money is gone at once, and comes back if the server refuses.</summary>
    async Task<bool> Work(Request request, int cost)
    {
        if (moduleNet.IsWaiting(request)) return false;
        var own = _baseData;
        Spend(cost);
        if (await moduleNet.SendAsync(request)) return true;
        if (_baseData == own) Spend(-cost); // a newer record knows better
        return false;
    }

    void Spend(int cost)
    {
        if (_baseData is null) return;
        _baseData.actualMoney -= cost;
        if (moduleView.GetLayout(LayoutType.SlotMapView) is not SlotMapView view) return;
        view.main.RefreshCash(_baseData.actualMoney, isAnim: true);
        DispatchEvent(EVENT_BASE_UPDATE);
    }

    void _slotMachineBuildingUpdate(JObject? body)
    {
        if (_buildingData is null || Json.Read<RespSlot.Building>(body?["data"]) is not { } pushed) return;
        if (_buildingData.Find(room => room.tplId == pushed.tplId) is { } known)
        {
            known.stars = pushed.stars;
            known.damage = pushed.damage;
            known.stage = pushed.stage;
        }
        else _buildingData.Add(pushed);
        DispatchEvent(EVENT_BUILDING_UPDATE, pushed.tplId);
    }

    // ---- looks

    /// <summary>The name of a room's model or picture. The last stage has no number, and a damaged room has a look of its own.</summary>
    public static string LookOf(string name, int stage, int stages, bool isDamaged) =>
        $"{name}{(stage >= stages - 1 ? "" : $"_{stage + 1}")}{(isDamaged ? "_d" : "")}";

    /// <summary>The names of all models of a room, so that they can be loaded in advance.</summary>
    public string[] GetBuildingResNames(string buildingId) => RowOf(buildingId) is not { } row ? []
        : [.. from stage in Enumerable.Range(0, row.starStages.Length + 1)
              let name = stage == 0 ? row.resName : $"{row.resName}_{stage}"
              from look in (string[])[name, name + "_d"]
              select look];
}
