namespace Town;

/// <summary>Where wishes are made.</summary>
public sealed class WishingPoolView : LayoutBase
{
    [Unbuilt] public void SetData(string ruleId, string buildingId, string mapId) { }
}
