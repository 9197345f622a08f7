namespace Town;

/// <summary>A chest that friends open together.</summary>
[ForBuildings(BuildType.SharedChest)]
public class BuildSharedChestGameObject : BuildGameObject;
