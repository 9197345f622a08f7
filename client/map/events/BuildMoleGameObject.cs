namespace Town;

/// <summary>A hole out of which something looks.</summary>
[ForBuildings(BuildType.Mole)]
public class BuildMoleGameObject : BuildGameObject;
