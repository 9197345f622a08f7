namespace Town;

/// <summary>The ship that takes orders. It lies in a hole of the ground's picture.</summary>
[ForBuildings(BuildType.OrderShip)]
public class BuildMerchantShipGameObject : BuildGameObject;
