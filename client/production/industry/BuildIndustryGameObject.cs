namespace Town;

/// <summary>The trade school.</summary>
[ForBuildings(BuildType.Industry)]
public sealed class BuildIndustryGameObject : BuildGameObject
{
    public override void OnClick() => IndustryView.Show(m_data);
}
