namespace Town;

/// <summary>In the middle of a piece, as high as the light runs: where beams and sparks meet its four sides.</summary>
public sealed class HudLaserParticalPosNode : Component
{
    /// <summary>Cells from the middle to a side.</summary>
    const float AWAY = 0.85f;

    /// <summary>The middle itself for no side.</summary>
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
