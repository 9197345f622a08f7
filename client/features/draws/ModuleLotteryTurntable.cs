namespace Town;

/// <summary>The lottery wheel.</summary>
public sealed partial class ModuleLotteryTurntable : ModuleBase
{
    /// <summary>The model of the present draw; empty when there is none.</summary>
    public string GetResName() => "";
}
