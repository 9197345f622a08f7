namespace Town;

/// <summary>The turkey draw.</summary>
public sealed partial class ModuleTurkeyDraw : ModuleBase
{
}
