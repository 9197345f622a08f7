namespace Town;

/// <summary>The piggy bank (the Mayor's sofa cushion):
/// gems collect in it while the player plays, and can be bought for a few days.</summary>
public sealed class ModulePiggyBank : ModuleBase
{
    public const string EVENT_PIGGY_BANK_UPDATE = nameof(EVENT_PIGGY_BANK_UPDATE);

    RespCommon.RespPiggyBank? _piggyBankData;

    /// <summary>Banks bought since the login. What the server may still say about them is out of date.</summary>
    readonly HashSet<string> _chargedPiggyBankIds = [];

    static int UNLOCK_LEVEL => Settings.PiggyBankUnlockLevel;

    static string[] CONFIG_IDS => Settings.PiggyBankIds;

    static string IdOf(RespCommon.RespPiggyBank bank) => CONFIG_IDS.ElementAtOrDefault(bank.idx) ?? "";

    public override void Init() => WatchState<RespCommon.RespPiggyBank>(bank =>
    {
        if (_chargedPiggyBankIds.Contains(IdOf(bank))) return;
        int gain = bank.progress - GetPiggyBankProgress();
        _piggyBankData = bank;
        DispatchEvent(EVENT_PIGGY_BANK_UPDATE, gain);
    });

    public override void ClearUserCache()
    {
        _piggyBankData = null;
        _chargedPiggyBankIds.Clear();
    }

    /// <summary>Loads the bank. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GetPiggyBankData();
        return true;
    }

    public Task<bool> GetPiggyBankData() => Load(new ReqGetPiggyBankData(), reply =>
    {
        _piggyBankData = reply?.data;
        DispatchEvent(EVENT_PIGGY_BANK_UPDATE);
    });

    /// <summary>The bank on offer now, if there is one.</summary>
    public TplPiggyBank? GetShowingPiggyBankTpl() =>
        _piggyBankData is { } bank && moduleUser.GetLevel() >= UNLOCK_LEVEL && Now < bank.expirationTime
            ? moduleTpl.GetPiggyBankTpl(IdOf(bank))
            : null;

    public int GetPiggyBankProgress() => _piggyBankData?.progress ?? 0;

    public int GetPiggyBankExpireTime() => _piggyBankData?.expirationTime ?? 0;

    public override void OnPaid(string[] what)
    {
        if (what is [Purchases.PIGGY_BANK, var tplId, ..]) HidePiggyBankEntrance(tplId);
    }

    /// <summary>Ends the offer of a bank that is paid for.</summary>
    public void HidePiggyBankEntrance(string tplId)
    {
        _chargedPiggyBankIds.Add(tplId);
        if (_piggyBankData is null || IdOf(_piggyBankData) != tplId) return;
        _piggyBankData = null;
        DispatchEvent(EVENT_PIGGY_BANK_UPDATE);
    }
}
