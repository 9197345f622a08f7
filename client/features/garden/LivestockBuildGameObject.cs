namespace Town;

/// <summary>An animal that walks about in its pen.</summary>
[ForBuildings(BuildType.Livestock)]
public class LivestockBuildGameObject : BuildGameObject
{
    [Unbuilt] public void ForceMoveAI() { }

    /// <summary>Stories tell it what to do.</summary>
    [Unbuilt] public void SetStopAI(bool stops) { }

    [Unbuilt] public void UpdateHudOrder(int order) { }
}
