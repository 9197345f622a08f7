namespace Town;

/// <summary>Messages between towns.</summary>
public sealed partial class ModuleMessageBoard : ModuleBase
{
}
