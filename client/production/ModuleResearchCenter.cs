namespace Town;

/// <summary>Research tickets and what they do.</summary>
public sealed partial class ModuleResearchCenter : ModuleBase
{
}
