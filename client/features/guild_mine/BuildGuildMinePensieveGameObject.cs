namespace Town;

/// <summary>Keeps what was dreamt.</summary>
[ForBuildings(BuildType.GuildMinePensieve)]
public class BuildGuildMinePensieveGameObject : BuildGameObject;
