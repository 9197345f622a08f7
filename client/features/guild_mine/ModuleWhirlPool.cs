namespace Town;

/// <summary>The whirlpool.</summary>
public sealed partial class ModuleWhirlPool : ModuleBase
{
    /// <summary>What was thrown into it in this run is gone.</summary>
    [Unbuilt] public void FinishMap() { }
}
