namespace Town;

/// <summary>Gifts for those who return.</summary>
public sealed partial class ModuleComeBack : ModuleBase
{
    public bool CheckComeBack() => false;
}
