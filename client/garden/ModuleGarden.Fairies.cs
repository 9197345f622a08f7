namespace Town;

// The fairies of the garden, moths that fetch pollen from plants.
public partial class ModuleGarden
{
    int[]? _fairyConfig;

    /// <summary>Plants to which a fairy is on its way, or at which it is busy, with the number of the fairy.</summary>
    readonly Dictionary<string, int> _awaited = [];

    public static int[] FairyConfig => moduleGarden._fairyConfig ??= Settings.FairyConfig;

    /// <summary>World units a second, at leisure and on an errand.</summary>
    public static int FairyNormalSpeed => FairyConfig is [var speed, ..] ? speed : 2;

    public static int FairyGoCollectSpeed => FairyConfig is [_, var speed, ..] ? speed : 8;

    /// <summary>How many cells from home a fairy strays.</summary>
    public static int FairyMoveRange => FairyConfig is [_, _, var range, ..] ? range : 8;

    public bool IsFairyNestUnlocked() => _baseData is { } garden && Settings.FairyUnlockPrestigeLevel <= garden.maxLevel;

    public bool HasFairy() => _fairyDataList?.Exists(static fairy => fairy.leftCost >= 1) == true;

    public int GetFairyCount() => _fairyDataList?.Count ?? 0;

    /// <summary>How many fairies are asleep at home.</summary>
    public int GetFairyRestCount() => _fairyDataList?.Count(static fairy => fairy is { endTime: not 0, isWorking: false }) ?? 0;

    public RespGarden.FairyData? GetFairyDataByIndex(int index) => _fairyDataList?.Find(fairy => fairy.idx == index);

    /// <summary>The number of the first fairy that could set out now; 0 if there is none.</summary>
    public int GetAvailableFairyIndex()
    {
        for (int index = 1; index <= GetFairyCount(); index++)
            if (_fairyDataList!.Exists(fairy => fairy is { isWorking: false, leftCost: >= 1 } && fairy.idx == index)) return index;
        return 0;
    }

    /// <summary>Seconds until the first fairy has slept enough; -1 if none is asleep.</summary>
    public int GetFairyRemainTime() =>
        (_fairyDataList ?? []).Where(static fairy => fairy.endTime >= 1).Select(static fairy => Math.Max(0, fairy.endTime - Now))
            .DefaultIfEmpty(-1).Min();

    /// <summary>Sends a fairy to a plant. False when it can't come now.</summary>
    /// <param name="target_pos">Where it works.</param>
    public bool SendFairyToPollen(string gId, int index, Vector2i target_pos)
    {
        if (MapManager.Instance.FindFairyData().Find(fairy => fairy.fairyData?.idx == index) is not { isResetting: false } fairy)
            return false;
        SetFairyWorkStatus(index, status: true);
        _awaited[gId] = index;
        fairy.MoveToTarget(target_pos, () =>
        {
            fairy.StopAllAI();
            fairy.StartCollect(gId);
        });
        return true;
    }

    /// <summary>Whether a fairy is on its way to this plant, or busy there.</summary>
    public bool IsAwaited(string gId) => _awaited.ContainsKey(gId);

    /// <summary>Forgets that a fairy was sent to this plant, whatever came of it.</summary>
    public void EndErrand(string gId) => _awaited.Remove(gId);

    public void SetFairyWorkStatus(int index, bool status)
    {
        if (_fairyDataList is null) return;
        foreach (var fairy in _fairyDataList)
            if (fairy.idx == index) fairy.isWorking = status;
        DispatchEvent(EVENT_GARDEN_FAIRY_UPDATE, 0);
    }

    public void ResetAllFairyWorkingStatus()
    {
        _awaited.Clear();
        if (_fairyDataList is null) return;
        foreach (var fairy in _fairyDataList) fairy.isWorking = false;
        DispatchEvent(EVENT_GARDEN_FAIRY_UPDATE, 0);
    }
}
