namespace Town;

/// <summary>A bird that lays.</summary>
[ForBuildings(BuildType.Poultry)]
public class PoultryBuildGameObject : LivestockBuildGameObject;
