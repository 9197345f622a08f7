namespace Town;

/// <summary>The player's guild.</summary>
public sealed partial class ModuleGuild : ModuleBase
{
}
