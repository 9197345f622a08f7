namespace Town;

/// <summary>The balloon that comes by and drops something loud.</summary>
[ForBuildings(BuildType.AirshipBomb)]
public class BuildAirShipBomb : BuildGameObject
{
    /// <summary>It came during a story and shows itself after it.</summary>
    public bool isWaiting;

    public void Appear(Vector2i logic_pos) { }
}
