namespace Town;

/// <summary>The building for research tickets, a weather station.</summary>
[ForBuildings(BuildType.ResearchCenter)]
public sealed class BuildResearchCenterGameObject : BuildGameObject
{
    public override void OnClick() => ResearchCenterView.Show();
}
