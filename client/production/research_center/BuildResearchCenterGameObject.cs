namespace Town;

/// <summary>Doctor Vane's weather station.</summary>
[ForBuildings(BuildType.ResearchCenter)]
public sealed class BuildResearchCenterGameObject : BuildGameObject
{
    public override void OnClick() => ResearchCenterView.Show();
}
