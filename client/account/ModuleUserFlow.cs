namespace Town;

/// <summary>The way to the makers' other games.</summary>
public sealed partial class ModuleUserFlow : ModuleBase
{
    public bool CheckUserFlowGuideStory() => false;
}
