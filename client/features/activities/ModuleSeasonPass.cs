namespace Town;

/// <summary>The season pass.</summary>
public sealed partial class ModuleSeasonPass : ModuleBase
{
    public bool CheckSeasonPassShowStatusReward() => false;

    public bool CheckSeasonPassCountDown() => false;
}
