namespace Town;

/// <summary>The way to windows, boxes and tips for everybody else.</summary>
public sealed partial class ModuleView : ModuleBase
{
}
