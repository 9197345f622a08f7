namespace Town;

/// <summary>The research under way.</summary>
public sealed class ResearchDataManager
{
    public static ResearchDataManager Instance { get; } = new();

    public void UpdateResearchInfo(Player.GraduateInfo info) { }

    public Player.GraduateInfo? GetResearchInfo() => null;
}
