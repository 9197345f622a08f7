namespace Town;

/// <summary>The stall of a travelling trader. The trader does the talking.</summary>
[ForBuildings(BuildType.Businessman)]
public sealed class MysteryShopGameObject : BuildGameObject;
