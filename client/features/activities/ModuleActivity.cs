namespace Town;

/// <summary>When which event runs.</summary>
public sealed partial class ModuleActivity : ModuleBase
{
}
