namespace Town;

// Whose fort the player attacks or raids, what happened there, and at whom the player can aim instead.
public partial class ModuleSlot
{
    /// <summary>Kinds of lines in the list of rivals: the one drawn by chance, and those who have attacked the player.</summary>
    [ForScripts] public const int RIVAL_DRAWN = RespSlot.Revenge.DRAWN, RIVAL_OWED = RespSlot.Revenge.OWED;

    RespSlot.Target? _curTargetData;
    RespSlot.AttackResult? _curAttackResult;
    List<RespSlot.Revenge>? _revengeData;

    /// <summary>Whether there is still something to do at the current fort. A visit may have been cut off after the last shot, and the
    /// guide may have left its own fort behind.</summary>
    public bool IsTargetOpen =>
        _curTargetData is { } target && _curAttackResult is null && (target.type == SlotMapView.ATTACK || GetStealLeftCount() > 0)
        && (target.playerId != "" || IsPlayingGuide());

    public RespSlot.Target? GetCurTargetData() => _curTargetData;

    public RespSlot.AttackResult? GetCurAttackResult() => _curAttackResult;

    public bool IsCurTarget(string playerId) => _curTargetData is { } target && target.playerId == playerId;

    public void ClearTargetData() => (_curTargetData, _curAttackResult) = (null, null);

    public RespSlot.Building? GetTargetBuildingData(string tplId) =>
        _curTargetData?.buildingData is { } rooms ? Array.Find(rooms, room => room.tplId == tplId) : null;

    [ForScripts] public bool CanAttackBuilding(string tplId) => GetTargetBuildingData(tplId) is not null;

    public async Task<bool> GetSlotMachineTargetData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSlotMachineTargetData()) is not { } reply) return false;
        _curTargetData = reply.data;
        return _curTargetData is not null;
    }

    void _slotMachineTargetUpdate(JObject? body)
    {
        if (Json.Read<RespSlot.TargetUpdate>(body) is not { } news) return;
        _curTargetData = news.data;
        _curAttackResult = null; // it belonged to the last fort
        if (_curTargetData is not null && news.updateData == 1) RefreshRandomTargetData();
    }

    // ---- the cannon

    public Task<RespSlot.AttackResult?> AttackSlotMachinePlayer(string tplId) => Attack(new ReqAttackSlotMachinePlayer(tplId), tplId);

    public Task<RespSlot.AttackResult?> AttackSlotMachineNPC(string tplId) => Attack(new ReqAttackSlotMachineNPC(), tplId);

    async Task<RespSlot.AttackResult?> Attack(Request<RespSlot.AttackResult> request, string tplId)
    {
        if (await moduleNet.SendOnceAsync(request) is not { } result) return null;
        _curAttackResult = result;
        if (result.blocked == 0) DamageCurTargetBuilding(tplId);
        return result;
    }

    public void DamageCurTargetBuilding(string tplId)
    {
        foreach (var room in _curTargetData?.buildingData ?? [])
            if (room.tplId == tplId) room.damage++;
    }

    // ---- the shovel

    /// <returns>What it brought; -1 when it failed.</returns>
    public async Task<int> StealSlotMachinePlayerMoney(int fieldIndex)
    {
        if (await moduleNet.SendOnceAsync(new ReqStealSlotMachinePlayerMoney(fieldIndex)) is not { } reply) return -1;
        _curTargetData?.fields = reply.fields ?? _curTargetData.fields;
        NoteDig(fieldIndex);
        return reply.amount;
    }

    /// <summary>Digs a hole in the guide, which asks the server only once, for all holes.</summary>
    public async Task<int> StealSlotMachineNPC(int fieldIndex)
    {
        NoteDig(fieldIndex);
        if (_curTargetData?.selectedFields is not { Length: SlotFortRules.PRACTICE_DIGS } fieldIndexes) return 0;
        return (await moduleNet.SendOnceAsync(new ReqStealSlotMachineNPC(fieldIndexes)))?.amount ?? -1;
    }

    void NoteDig(int fieldIndex)
    {
        if (_curTargetData is { } target && !target.selectedFields.Contains(fieldIndex))
            target.selectedFields = [.. target.selectedFields, fieldIndex];
    }

    public int GetCashInSpot(int fieldIndex) => _curTargetData?.fields?.ElementAtOrDefault(fieldIndex) ?? 0;

    public bool IsFieldDigged(int fieldIndex) => _curTargetData?.selectedFields.Contains(fieldIndex) == true;

    public int GetTotalSteal() => _curTargetData?.selectedFields.Sum(GetCashInSpot) ?? 0;

    [ForScripts] public int GetTotalCashInStealSpot() => GetTotalSteal();

    public int GetStealLeftCount() => _curTargetData is { } target ? STEAL_COUNT - target.selectedFields.Length : 0;

    /// <summary>Makes the fort on which the guide lets the player practise. Nobody lives in it.</summary>
    RespSlot.Target MakePracticeTarget(string logic)
    {
        return new()
        {
            type = logic == QMConfig.SLOT_SYMBOL_HAMMER ? SlotMapView.ATTACK : SlotMapView.RAID,
            name = moduleOtherUser.GetNPCName() ?? "", icon = moduleOtherUser.GetNPCIcon() ?? "1008",
            money = NPC_FIELDS.Sum(), fields = NPC_FIELDS, selectedFields = [],
            buildingData = [.. NPC_BUILDINGS.Select((text, i) => (Numbers: text.Split(';'), Row: GetBuildingTplByIndex(i)))
                .Where(static room => room is { Row: not null, Numbers.Length: 2 })
                .Select(static room =>
                    new RespSlot.Building { tplId = room.Row!.id, stars = room.Numbers[0].ToInt(), stage = room.Numbers[1].ToInt() })]
        };
    }

    // ---- who may be visited instead

    public async Task<bool> GetSlotMachineRevengeData()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSlotMachineRevengeData()) is not { data: { } list }) return false;
        _revengeData = [.. list];
        return true;
    }

    public async Task<List<RespSlot.Revenge>?> GetCachedRevengeData()
    {
        if (_revengeData is null && !await GetSlotMachineRevengeData()) return null;
        UpdateCurTargetInfoInRevengeData();
        return _revengeData;
    }

    /// <summary>Puts the rival who was drawn by chance at the top of the list.</summary>
    public void RefreshRandomTargetData()
    {
        if (_curTargetData is not { } target || _revengeData is null) return;
        var line = _revengeData.Find(static one => one.type == RespSlot.Revenge.DRAWN);
        if (line is null) _revengeData.Insert(0, line = new() { type = RespSlot.Revenge.DRAWN });
        line.playerId = target.playerId;
        line.icon = target.icon;
        line.name = target.name;
        line.stars = target.stars;
    }

    public void UpdateCurTargetInfoInRevengeData()
    {
        if (_curTargetData is { } target && _revengeData?.Find(one => one.playerId == target.playerId) is { } line)
        {
            line.icon = target.icon;
            line.name = target.name;
        }
    }

    /// <summary>Turns the cannon to somebody else, whose fort comes by push before the answer.</summary>
    public async Task<bool> GetSlotMachineTargetById(string playerId)
    {
        if (IsCurTarget(playerId))
        {
            moduleView.ShowStaticTipsWithId("ui.slot.tips.attack.same");
            return false;
        }
        if (moduleNet.IsWaiting<ReqGetSlotMachineTargetById>(ask => ask.playerId == playerId)) return false;
        if (await moduleNet.SendAsync(new ReqGetSlotMachineTargetById(playerId))) return true;
        if (_revengeData?.Find(one => one.playerId == playerId) is { } line) line.isAvailable = false;
        DispatchEvent(EVENT_REVENGE_UPDATE);
        return false;
    }

    void _slotMachineRevengeDataAdd(JObject? body)
    {
        if (_revengeData is null || Json.Read<RespSlot.Revenge>(body?["data"]) is not { } line) return;
        if (!_revengeData.Exists(one => one.playerId == line.playerId)) _revengeData.Insert(Math.Min(1, _revengeData.Count), line);
        DispatchEvent(EVENT_REVENGE_UPDATE);
    }

    void _slotMachineRevengeDataDelete(JObject? body)
    {
        if (_revengeData is null || Json.Read<RespSlot.RevengeDeletion>(body) is not { } news) return;
        _revengeData.RemoveAll(one => one.playerId == news.playerId && one.type == RespSlot.Revenge.OWED);
        DispatchEvent(EVENT_REVENGE_UPDATE);
    }
}
