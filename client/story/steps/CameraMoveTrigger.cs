namespace Town;

/// <summary>Moves the camera to a cell, or to the nearest thing of a kind.</summary>
public sealed class CameraMoveTrigger : CameraGlide
{
    public enum PositionType { LogicPosition, NPCPosition }

    /// <summary>The start: a cell, with (-1, -1) for where the camera is, or the nearest thing of a kind.</summary>
    public PositionType start_pos_type;
    public Vector2i start_pos = new(-1, -1);
    public int start_resource_id;

    public PositionType end_pos_type;
    public Vector2i end_pos;
    public int end_resource_id;

    /// <summary>How far from the map the camera is afterwards; 0 for as far as before.</summary>
    public int z_position;

    public bool use_reference_pos;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        var start = PlaceOf(start_pos_type, start_resource_id, start_pos);
        if (PlaceOf(end_pos_type, end_resource_id, end_pos) is not { } end || end == Vector2i.zero)
        {
            Log.Error($"镜头结束位置为：{end_pos} , 请检查trigger参数"); // the step doesn't say where to go
            OnEndTrigger();
            return;
        }
        var from = start is { } cell ? MapManager.Logic2WorldPos(cell) : MapCamera.main_camera.Node.Position.xy();
        var to = MapManager.Logic2WorldPos(end);
        if (z_position > 0) StartRoutine(MapCamera.CameraMoveZCoroutine(z_position, null));
        Glide(from, to);
    }

    /// <summary>Null if the cell isn't given, or nothing of that kind stands on the map.</summary>
    Vector2i? PlaceOf(PositionType type, int resource_id, Vector2i cell)
    {
        if (type == PositionType.LogicPosition)
            return cell == new Vector2i(-1, -1) ? null : trigger_manager.Shifted(cell, use_reference_pos);
        if (MapManager.Instance.GetObjectDataByResourceID(resource_id) is { } thing) return thing.logic_pos;
        Log.Error($"地图中没有找到对应的物体， 查找的resource_id是 {resource_id}");
        return null;
    }
}
