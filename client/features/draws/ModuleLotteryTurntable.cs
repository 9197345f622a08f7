namespace Town;

/// <summary>The wheel at home: what the player does charges it, bit by bit.</summary>
public sealed class ModuleLotteryTurntable : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_PROGRESS_UPDATE = nameof(EVENT_PROGRESS_UPDATE);

    RespLotteryTurntable.Base? _baseData;

    TplLotteryTurntable? Row => _baseData is null ? null : ZOZire.moduleTpl.GetLotteryTurntableTpl(_baseData.level);

    public override void Init() => WatchProtocol("lotteryTurntableDataUpdate", body =>
    {
        _baseData = Json.Read<RespLotteryTurntable.Base>(body?["data"]) ?? _baseData;
        DispatchEvent(EVENT_BASE_UPDATE);
    });

    public override void ClearUserCache() => _baseData = null;

    public RespLotteryTurntable.Base? GetBaseData() => _baseData;

    /// <summary>The model of the wheel; empty when there is none.</summary>
    public string GetResName() => Row?.resName ?? "";

    public bool CanSpinSelfTurntable() => _baseData is { charges: > 0 };

    public bool CanUpgrade() => Row is { costIds.Length: > 0 } row && row.costIds.Zip(row.costNums).All(static cost => ZOZire.moduleItem.GetItemCount(cost.First) >= cost.Second);

    /// <summary>All charges and the part of the next, in hundredths.</summary>
    public int GetAnimProgress() => Row is { } row ? row.chargeThreshold * _baseData!.charges + 100 * _baseData.progress : 0;

    /// <summary>The wheel of a friend who is being visited.</summary>
    [Unbuilt] public Task<bool> GetFriendLotteryTurntableData(string accountId) => Task.FromResult(false);
}
