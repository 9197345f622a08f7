namespace Town;

/// <summary>The way to windows, boxes and tips for everybody else.</summary>
public sealed partial class ModuleView : ModuleBase
{
    /// <summary>The open window of a type.</summary>
    public LayoutBase? GetLayout(LayoutType type) => null;
}
