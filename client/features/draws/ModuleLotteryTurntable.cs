namespace Town;

/// <summary>The lottery wheel.</summary>
public sealed partial class ModuleLotteryTurntable : ModuleBase
{
}
