namespace Town;

/// <summary>Research tickets and what they do.</summary>
public sealed class ModuleResearchCenter : ModuleBase
{
    public float GetResearchCenterBuffVal(string logic) => 0;
}
