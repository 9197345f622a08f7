namespace Town;

/// <summary>Where the water comes from.</summary>
[ForBuildings(BuildType.IceFloesEnter)]
public class BuildIceFloesEnterGameObject : BuildBaseIceFloesGameObject
{
    public void StartCheckPass() { }
}
