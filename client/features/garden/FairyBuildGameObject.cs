namespace Town;

/// <summary>A fairy over the garden.</summary>
[ForBuildings(BuildType.Fairy)]
public class FairyBuildGameObject : BuildGameObject;
