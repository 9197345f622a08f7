namespace Town;

/// <summary>The player's account: level, finances, stamina, settings.</summary>
public sealed partial class ModuleUser : ModuleBase
{
    /// <summary>Empty before the login.</summary>
    public string userId => "";

    /// <summary>Forgets everything that managers outside the modules keep of this player.</summary>
    public void ClearAllManager() { }

    /// <summary>0 before the login.</summary>
    public int GetLevel() => 0;
}
