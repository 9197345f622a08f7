/*
 * A single shared instance takes in research news without keeping it and answers with null.
 */
namespace Town;

/// <summary>The research under way.</summary>
public sealed class ResearchDataManager
{
    public static ResearchDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateResearchInfo(Player.GraduateInfo info) { }

    [Unbuilt] public Player.GraduateInfo? GetResearchInfo() => null;
}
