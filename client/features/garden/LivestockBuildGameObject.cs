namespace Town;

/// <summary>An animal that walks about in its pen.</summary>
[ForBuildings(BuildType.Livestock)]
public class LivestockBuildGameObject : BuildGameObject
{
    public void ForceMoveAI() { }

    public void UpdateHudOrder(int order) { }
}
