namespace Town;

/// <summary>Letters.</summary>
public sealed partial class ModuleMail : ModuleBase
{
}
