namespace Town;

/// <summary>A tree that is felled stroke by stroke.</summary>
[ForBuildings(BuildType.Lumber)]
public class BuildLumberGameObject : BuildGameObject;
