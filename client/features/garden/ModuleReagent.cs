namespace Town;

/// <summary>What helps plants grow.</summary>
public sealed partial class ModuleReagent : ModuleBase
{
    /// <summary>What brews in the kettle.</summary>
    [Unbuilt] public void SetData(ReagentCultivationData[] orders) { }

    /// <summary>A cup is ready.</summary>
    [Unbuilt] public bool GetCanCollet() => false;
}
