namespace Town;

/// <summary>The building in which things are found out.</summary>
[ForBuildings(BuildType.Research)]
public class BuildResearchGameObject : BuildGameObject
{
    public bool IsSelectObj { get; set; }
}
