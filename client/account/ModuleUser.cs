namespace Town;

/// <summary>The player's account: level, finances, stamina, settings.</summary>
public sealed partial class ModuleUser : ModuleBase
{
}
