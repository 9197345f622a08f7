using System.Collections;

namespace Town;

/// <summary>Puts the camera somewhere else at once.</summary>
public sealed class CameraPositionTrigger : StoryTrigger
{
    /// <summary>The cell to look at; (-1, -1) to stay where it is.</summary>
    public Vector2i camera_pos = new(-1, -1);

    /// <summary>How far from the map the camera is afterwards; 0 for as far as before.</summary>
    public int z_position;

    /// <summary>Whether the step waits until the camera has reached that distance.</summary>
    public bool is_dely;
    public bool use_reference_pos;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        var eye = MapCameraController.instance;
        if (camera_pos != new Vector2i(-1, -1))
        {
            var place = MapManager.Logic2WorldPos(manager.Shifted(camera_pos, use_reference_pos));
            eye.SetCameraXYPosition(place.X, place.Y);
        }
        bool waits = is_dely && z_position > 0;
        if (z_position > 0) StartRoutine(eye.CameraMoveZCoroutine(z_position, waits ? OnEndTrigger : null));
        if (!waits) OnEndTrigger();
    }
}

/// <summary>Has the camera follow somebody from now on.</summary>
public sealed class CameraFollowStartTrigger : StoryTrigger
{
    public int resource_id;

    /// <summary>From that person to where the camera looks, in units of the world.</summary>
    public Vector2 offset;
    public float z_position;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        manager.StartCameraFollow(resource_id, offset.X, offset.Y);
        if (z_position > 0) StartRoutine(MapCameraController.instance.CameraMoveZCoroutine(z_position, null));
        OnEndTrigger();
    }
}

/// <summary>Has the camera stop following somebody.</summary>
public sealed class CameraFollowEndTrigger : StoryTrigger
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        manager.EndCameraFollow();
        OnEndTrigger();
    }
}

/// <summary>Points the camera at somebody once. If they aren't on the map, it stays where it is.</summary>
public sealed class CameraFollowTrigger : StoryTrigger
{
    public int resource_id;
    public Vector2 offset;
    public float z_position;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (MapManager.Instance.GetActorObjectData(resource_id)?.mBaseGameObject.OrNull() is { } somebody)
        {
            var eye = MapCameraController.instance;
            var place = somebody.Node.Position.xy() + offset;
            eye.SetCameraXYPosition(place.X, place.Y);
            if (z_position > 0) StartRoutine(eye.CameraMoveZCoroutine(z_position, null));
        }
        StartRoutine(EndTriggerCo());
    }

    IEnumerator EndTriggerCo()
    {
        yield return null;
        OnEndTrigger();
    }
}

/// <summary>Shakes the camera, as if the ground trembled.</summary>
public sealed class CameraShakeTrigger : StoryTrigger
{
    public float amplitude_x, amplitude_y = 2;
    public int frequency = 10;
    public float duration = 2;

    /// <summary>Whether to use the curves below, instead of the camera's own.</summary>
    public bool set_x_curve, set_y_curve;
    public Curve? x_curve, y_curve;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (duration <= 0)
        {
            OnEndTrigger();
            return;
        }
        MapCameraController.instance.PlayShakeAnimation(amplitude_x, amplitude_y, frequency, duration, set_x_curve ? x_curve : null,
            set_y_curve ? y_curve : null);
        DelayEndTrigger(duration);
    }
}
