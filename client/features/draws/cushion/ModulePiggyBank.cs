namespace Town;

/// <summary>A savings offer: it fills while the player plays, who may buy it before it expires.</summary>
public sealed class ModulePiggyBank : ModuleBase
{
    public const string EVENT_PIGGY_BANK_UPDATE = nameof(EVENT_PIGGY_BANK_UPDATE);

    RespCommon.RespPiggyBank? _piggyBankData;

    static int UNLOCK_LEVEL => ModuleTemplate.GetConfigValue("account.PiggyBankUnlockLevel", int.MaxValue);

    static string[] CONFIG_IDS => ModuleTemplate.GetConfigValue<string[]>("account.PiggyBankIds", []);

    public override void Init() => WatchProtocol("piggyBankUpdate", body =>
    {
        if (Json.Read<RespCommon.RespPiggyBank>(body?["data"]) is not { } bank) return;
        int old = GetPiggyBankProgress();
        _piggyBankData = bank;
        DispatchEvent(EVENT_PIGGY_BANK_UPDATE, bank.progress - old);
    });

    public override void ClearUserCache() => _piggyBankData = null;

    /// <summary>The bank on offer now, if there is one.</summary>
    public TplPiggyBank? GetShowingPiggyBankTpl() =>
        _piggyBankData is { } bank && ZOZire.moduleUser.GetLevel() >= UNLOCK_LEVEL && TimeManager.Instance.GetServerTime() < bank.expirationTime ? ZOZire.moduleTpl.GetPiggyBankTpl(CONFIG_IDS.ElementAtOrDefault(bank.idx)) : null;

    /// <summary>That one is paid for.</summary>
    [Unbuilt] public void HidePiggyBankEntrance(string tplId) { }

    public int GetPiggyBankProgress() => _piggyBankData?.progress ?? 0;
}
