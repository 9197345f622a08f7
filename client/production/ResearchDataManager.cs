namespace Town;

/// <summary>The research under way.</summary>
public sealed partial class ResearchDataManager
{
    public static ResearchDataManager Instance { get; } = new();

    public void UpdateResearchInfo(Player.GraduateInfo info) { }
}
