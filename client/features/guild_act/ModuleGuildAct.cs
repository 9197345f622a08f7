namespace Town;

/// <summary>Contests between guilds.</summary>
public sealed partial class ModuleGuildAct : ModuleBase
{
}
