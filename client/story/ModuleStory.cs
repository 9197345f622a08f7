namespace Town;

/// <summary>Told stories and their triggers.</summary>
public sealed partial class ModuleStory : ModuleBase
{
}
