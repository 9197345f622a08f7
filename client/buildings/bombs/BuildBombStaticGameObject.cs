namespace Town;

/// <summary>A bomb that lies on the map from the start and waits for somebody to light it.</summary>
[ForBuildings(BuildType.BigBomb, BuildType.FreeBigBomb)]
public class BuildBombStaticGameObject : BuildGameObject
{
    public bool IsSelectObj { get; set; }
}
