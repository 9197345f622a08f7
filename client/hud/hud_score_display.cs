namespace Town;

/// <summary>Keeps the points that were won at their place on the map.</summary>
public sealed class hud_score_display : hud_base
{
    public void SetData(Vector3 world_pos) => UpdatePosition(world_pos);
}
