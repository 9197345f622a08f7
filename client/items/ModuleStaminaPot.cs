namespace Town;

/// <summary>The pot that saves stamina.</summary>
public sealed partial class ModuleStaminaPot : ModuleBase
{
    /// <summary>Its model as full as it is; empty when it looks as always.</summary>
    public string GetStaminaPotResName() => "";
}
