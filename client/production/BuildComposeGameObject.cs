namespace Town;

/// <summary>A workshop.</summary>
[ForBuildings(BuildType.Compose, BuildType.ComposeSingle)]
public class BuildComposeGameObject : BuildGameObject;
