namespace Town;

/// <summary>Stands in the middle of a piece, as high as the beam, and knows where beams and sparks meet the four sides.</summary>
public sealed class HudLaserParticalPosNode : Component
{
    /// <summary>Cells from the middle to a side.</summary>
    const float AWAY = 0.85f;

    /// <summary>Where the beam meets this side; the middle of the piece if there is no side.</summary>
    public Vector2 GetWorldPos(LaserDirect direct)
    {
        Vector2 way = direct switch
        {
            LaserDirect.Back => new(0, -AWAY),
            LaserDirect.Left => new(AWAY, 0),
            LaserDirect.Forward => new(0, AWAY),
            LaserDirect.Right => new(-AWAY, 0),
            _ => Vector2.Zero
        };
        return Node.Position.xy() + MapManager.Logic2WorldPos(way) - MapManager.Logic2WorldPos(Vector2.Zero);
    }
}
