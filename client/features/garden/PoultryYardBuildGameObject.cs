namespace Town;

/// <summary>Where the eggs of all birds are gathered.</summary>
[ForBuildings(BuildType.Poultryhouse)]
public class PoultryYardBuildGameObject : BuildGameObject
{
    /// <summary>There is one at most.</summary>
    public static PoultryYardBuildGameObject? Instance { get; private set; }

    [Unbuilt] public void UpdateEggsInfo() { }
}
