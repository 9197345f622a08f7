namespace Town;

/// <summary>The pot that saves stamina for later: its level, and how much of the next one is paid.</summary>
public sealed class ModuleStaminaPot : ModuleBase
{
    public const string
        EVENT_STAMINAPOT_UPDATE = "EVENT_STAMINAPOT_UPDATE", EVENT_STAMINAPOT_LEVELUP = "EVENT_STAMINAPOT_LEVELUP",
        EVENT_STAMINAPOT_VAL_UPDATE = "EVENT_STAMINAPOT_VAL_UPDATE", EVENT_STAMINAPOT_MAX_UPDATE = "EVENT_STAMINAPOT_MAX_UPDATE";

    RespCommon.StaminaPotData? _staminaPotData;

    public override void Init() => WatchState<RespCommon.StaminaPotData>(pot =>
    {
        _staminaPotData = pot;
        DispatchEvent(EVENT_STAMINAPOT_UPDATE);
    });

    public override void ClearUserCache() => _staminaPotData = null;

    public override Task<bool> OnGameInit() => Load(new ReqGetStaminaPotData(), pot => _staminaPotData = pot);

    /// <summary>0 before the login.</summary>
    public int GetStaminaPotLevel() => _staminaPotData?.level ?? 0;

    /// <summary>The stage of the next level that is to be paid now, from 0 on.</summary>
    public int GetStaminaPotStage() => _staminaPotData?.stage ?? 0;

    TplStaminaPot? Row => _staminaPotData is { } pot ? moduleTpl.GetStaminaPotTpl(pot.level) : null;

    /// <summary>Returns the model for the pot's level, or for its level in the visited town; empty for the building's own model.</summary>
    public string GetStaminaPotResName() =>
        (moduleOtherUser.Viewing ? moduleTpl.GetStaminaPotTpl(moduleOtherUser.staminaPotLevel) : Row)?.resName ?? "";

    public string[]? GetStaminaPotIcon() => Row?.icon;

    public string[]? GetStaminaPotBigIcon() => Row?.bigIcon;

    public bool IsMaxLevel() => _staminaPotData is { } pot && moduleTpl.GetStaminaPotTpl(pot.level + 1) is null;

    /// <param name="autoBuy">Whether to buy what is missing for gems.</param>
    public async Task<bool> StaminaPotLevelup(bool autoBuy)
    {
        if (moduleNet.IsWaiting<ReqStaminaPotLevelup>() || await moduleNet.SendAsync(new ReqStaminaPotLevelup(autoBuy)) is not { } pot)
            return false;
        _staminaPotData = pot;
        DispatchEvent(EVENT_STAMINAPOT_LEVELUP);
        return true;
    }

    /// <summary>Empties the pot. The server sends the stamina itself separately.</summary>
    public Task<bool> GetStamina() => moduleNet.SendOnceAsync(new ReqStaminaPotGetReward());
}
