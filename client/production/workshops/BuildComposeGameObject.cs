namespace Town;

/// <summary>A workshop.</summary>
[ForBuildings(BuildType.Compose, BuildType.Composesingle)]
public class BuildComposeGameObject : BuildGameObject;
