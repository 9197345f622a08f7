namespace Town;

/// <summary>A piece of a reward that stays where it was won.</summary>
public sealed class hud_score_display : hud_base
{
    public void SetData(Vector3 world_pos) => UpdatePosition(world_pos);
}
