namespace Town;

/// <summary>The building in which the player improves trades, a school.</summary>
[ForBuildings(BuildType.Industry)]
public sealed class BuildIndustryGameObject : BuildGameObject
{
    public override void OnClick() => IndustryView.Show(m_data);
}
