namespace Town;

/// <summary>Friends.</summary>
public sealed partial class ModuleFriend : ModuleBase
{
    public void CreateGift() { }
}
