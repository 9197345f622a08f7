namespace Town;

/// <summary>An animal that walks about in its pen.</summary>
[ForBuildings(BuildType.Livestock)]
public class LivestockBuildGameObject : BuildGameObject
{
    [Unbuilt] public void ForceMoveAI() { }

    [Unbuilt] public void UpdateHudOrder(int order) { }
}
