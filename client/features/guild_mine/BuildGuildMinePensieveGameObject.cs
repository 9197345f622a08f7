namespace Town;

/// <summary>Keeps what was dreamt.</summary>
[ForBuildings(BuildType.GMinePensieve)]
public class BuildGuildMinePensieveGameObject : BuildGameObject;
