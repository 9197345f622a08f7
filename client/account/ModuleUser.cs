namespace Town;

/// <summary>The player's account: level, finances, stamina, settings.</summary>
public sealed partial class ModuleUser : ModuleBase
{
    /// <summary>Empty before the login.</summary>
    public string userId => "";

    /// <summary>Null before the login.</summary>
    public RespGameInit.Account? account => null;

    /// <summary>How much the player has of money, gems or another finance.</summary>
    public int GetFinance(string financeType) => 0;

    /// <summary>Changes of money that the main menu has still to count up.</summary>
    public static readonly Queue<object> money_change_queue = new(), gem_change_queue = new(), spritual_change_queue = new();

    /// <summary>Whether this player may see adverts.</summary>
    public bool IsAdOpen() => false;

    /// <summary>Forgets everything that managers outside the modules keep of this player.</summary>
    public void ClearAllManager() { }

    /// <summary>0 before the login.</summary>
    public int GetLevel() => 0;

    /// <summary>The player must say who he is before anything else greets him.</summary>
    public bool IsOpenRealName => false;
    public bool realNameInit, needCheckTrigger;

    public bool CheckRealName() => false;

    /// <summary>What the server keeps for this client; empty when unset.</summary>
    public string GetConfig(string key) => "";

    public void SetConfig(string key, string value) { }
}
