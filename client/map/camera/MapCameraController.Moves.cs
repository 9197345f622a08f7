using System.Collections;

namespace Town;

// Where the camera stands, how close it looks, and how it gets elsewhere. Its view never leaves the map.
public partial class MapCameraController
{
    public const string ZOOM_KEY = "CAMERA_Z_POS"; // of this device, not of the player
    const float TWEEN_TIME = 0.3f;
    const float SIDE = 0.6f; // share of the way to the left or right edge
    const int ABOVE_WINDOW = 4; // world units: what a window explains lies in the lower half of the screen

    /// <summary>Half the visible height in world units.</summary>
    float z_distance;
    public int max_z_distance = 25, min_z_distance = 15, default_max_z_distance = 25, default_min_z_distance = 15;

    // For moves, from seconds to the share of the way. For the glide and the shaking, from the share of the time to strength.
    public Curve xy_curve, z_curve, free_curve, shake_curve_x, shake_curve_y;
    public float camera_free_time = 0.5f;

    /// <summary>The zoom to go back to.</summary>
    float z_set_pos;

    public float ZDistance
    {
        get => z_distance;
        set => main_camera.Size = bg_camera.Size = z_distance = Math.Clamp(value, min_z_distance, max_z_distance);
    }

    /// <summary>World units per pixel.</summary>
    public Vector2 MoveSpeed => new(main_camera.UnitsPerPixel);

    /// <summary>Updates how close and how far this map can be seen on this screen.</summary>
    public void RefreshZDistance()
    {
        var bounds = MapManager.Instance.GetMapMaxAndMixPos();
        int widest = (int)MathF.Floor(MathF.Min((bounds.W - bounds.Z) * 0.5f, (bounds.Y - bounds.X) * 0.5f / Aspect));
        min_z_distance = Math.Max(Math.Min(default_min_z_distance, widest), 1);
        max_z_distance = Math.Max(Math.Min(default_max_z_distance, widest), min_z_distance);
        ZDistance = z_distance;
    }

    public void SetCameraZPosition(float delta)
    {
        ZDistance -= delta;
        Preferences.Set(ZOOM_KEY, z_distance);
        MoveCameraXY(0, 0, forceUpdate: true);
    }

    public void SetCameraXYPosition(float x_pos, float y_pos)
    {
        if (MapManager.Instance.Exists()) Stand(Inside(new(x_pos, y_pos)));
    }

    public void MoveCameraXY(float x_delta, float y_delta, [ForScripts] bool forceUpdate = false) =>
        SetCameraXYPosition(Eye.X + x_delta, Eye.Y + y_delta);

    /// <summary>Moves the camera, even to where its view leaves the map.</summary>
    public void SetCameraPosition([ForScripts] Vector3 oldPos, Vector3 newPos) => Stand(newPos.xy());

    /// <summary>Where the camera must stand to have a point in the middle.</summary>
    public Vector3 GetCameraPositionByWorldPos(Vector3 world_pos, bool ignoreLimit = false) =>
        new(ignoreLimit ? world_pos.xy() : Inside(world_pos.xy()), Eye.Z);

    [ForScripts] public Vector3 GetCameraPositionByLogicPos(float logic_x, float logic_y) =>
        GetCameraPositionByWorldPos(new(MapManager.Logic2WorldPos(logic_x, logic_y), 0));

    Vector3 Eye => main_camera.Node.Position;

    static float Aspect => (float)Screen.Width / Screen.Height;

    void Stand(Vector2 place)
    {
        main_camera.Node.Position = Eye with { X = place.X, Y = place.Y };
        GUIManager.Instance.HUDController?.UpdateAllHUD();
    }

    /// <summary>Keeps the view within the map. On a map that is smaller than the view the lower edges win.</summary>
    Vector2 Inside(Vector2 place)
    {
        var bounds = MapManager.Instance.GetMapMaxAndMixPos();
        float width = z_distance * Aspect;
        return new(Clamp(place.X, bounds.X + width, bounds.Y - width), Clamp(place.Y, bounds.Z + z_distance, bounds.W - z_distance));

        static float Clamp(float value, float low, float high) => value < low ? low : value > high ? high : value;
    }

    // ---- to a place that somebody points at

    public void TweenCameraPos(Vector3 target_pos, Action? on_finish_callback, ZoomType zoom_type)
    {
        Zoom(zoom_type, revert: false);
        main_camera.Node.Move(GetCameraPositionByWorldPos(target_pos), TWEEN_TIME)
            .OnUpdate(() => MoveCameraXY(0, 0)) // the view may widen on the way
            .OnComplete(() => on_finish_callback?.Invoke());
    }

    /// <param name="invokeOnComplete">Whether code that waits for the camera is called all the same.</param>
    public void KillCameraTween(bool invokeOnComplete)
    {
        if (!main_camera.Exists()) return;
        foreach (var tween in Tweens.Of(main_camera.Node))
            if (invokeOnComplete) tween.CutShort();
            else tween.Kill();
    }

    public void MoveToPosLerp(Vector2i pos, int y_offset, ZoomType type)
    {
        StopAllRoutines();
        StartRoutine(CameraMoveCoroutine(MapManager.Logic2WorldPos(pos) + new Vector2(0, y_offset)));
        Zoom(type, revert: true);
    }

    /// <param name="pos">A point of the world.</param>
    public void MoveToScreenPosLerp(Vector2 pos, bool open_building)
    {
        StopAllRoutines();
        StartRoutine(CameraMoveCoroutine(pos));
        if (open_building) Zoom(ZoomType.In, revert: true);
    }

    public void MoveToTarget(BaseGameObjectData target_data, ZoomType type)
    {
        if (target_data is { isPartition: true, mBaseGameObject: { } part })
            MoveToScreenPosLerp(GetCameraPositionByWorldPos(part.GetCenterWorldPos()).xy() + new Vector2(0, ABOVE_WINDOW),
                open_building: true);
        else if (MapBuildingConfig.GetRow(target_data.resource_id) is { } row)
            MoveToPosLerp(target_data.logic_pos + new Vector2i(row.size_x / 2, row.size_y / 2), ABOVE_WINDOW, type);
    }

    /// <summary>Moves the view a little if a thing is so near the edge that
    /// what opens over it would be cut off or hidden by the menu.</summary>
    /// <param name="above">The room that this needs above the middle of the thing,
    /// together with the menu's counters, in points of the canvas.</param>
    public void MakeRoomFor(BaseGameObject thing, float above = 0)
    {
        var place = thing.GetCenterWorldPos().xy() - Eye.xy();
        float side = z_distance * Aspect * SIDE, highest = z_distance * (1 - 2 * above / GUIManager.CanvasHeight);
        var way = new Vector2(place.X - Math.Clamp(place.X, -side, side), MathF.Max(place.Y - highest, 0));
        if (way == Vector2.Zero) return;
        QuickTaps.IgnoreTapsBelow(Input.Position); // a button may glide there, before the second tap of a double tap
        MoveToScreenPosLerp(Eye.xy() + way, open_building: false);
    }

    /// <param name="revert">Whether to remember the current zoom for <see cref="MoveZPosRevert"/>.</param>
    public void Zoom(ZoomType type, bool revert)
    {
        if (revert) z_set_pos = z_distance;
        if (type != ZoomType.Stay) StartRoutine(CameraMoveZCoroutine(type == ZoomType.In ? min_z_distance : max_z_distance, null));
    }

    public void MoveZPosRevert()
    {
        StopAllRoutines();
        StartRoutine(CameraMoveZCoroutine(z_set_pos, null));
    }

    public IEnumerator CameraMoveZCoroutine(float z_pos, Action? callback)
    {
        float from = z_distance;
        for (float time = 0; time <= z_curve.EndTime; time += Clock.Delta)
        {
            ZDistance = float.Lerp(from, z_pos, z_curve.At(time));
            MoveCameraXY(0, 0);
            yield return null;
        }
        callback?.Invoke();
    }

    /// <summary>Moves the view. It stays within the map at every step, as a zoom on the way gives it more room:
    /// from far away a small map leaves none.</summary>
    IEnumerator CameraMoveCoroutine(Vector2 to)
    {
        var from = Eye.xy();
        for (float time = 0; time <= xy_curve.EndTime; time += Clock.Delta)
        {
            Stand(Inside(Vector2.Lerp(from, to, xy_curve.At(time))));
            yield return null;
        }
    }

    // ---- on its own

    /// <summary>Lets the view go on for a moment after a flick.</summary>
    /// <param name="cur_speed">Pixels a second.</param>
    public IEnumerator CameraFreeMove(Vector3 cur_speed)
    {
        var speed = cur_speed.xy() * MoveSpeed;
        for (float time = 0; time <= camera_free_time; time += Clock.Delta)
        {
            var way = speed * free_curve.At(time / camera_free_time) * Clock.Delta;
            MoveCameraXY(-way.X, -way.Y);
            yield return null;
        }
    }

    public void PlayShakeAnimation(float amplitude_x, float amplitude_y, int frequency, float duration, Curve? x_curve = null,
        Curve? y_curve = null)
    {
        StopAllRoutines();
        StartRoutine(Shake(new(amplitude_x, amplitude_y), (int)MathF.Ceiling(100f / frequency), duration, x_curve ?? shake_curve_x,
            y_curve ?? shake_curve_y));
    }

    /// <param name="period">Hundredths of a second until the curves begin again.</param>
    IEnumerator Shake(Vector2 amplitude, int period, float duration, Curve x_curve, Curve y_curve)
    {
        var from = Eye;
        for (float time = 0; time <= duration; time += Clock.Delta)
        {
            float phase = (int)MathF.Ceiling(time * 100) % period / 100f;
            main_camera.Node.Position = new(Inside(from.xy() + new Vector2(x_curve.At(phase), y_curve.At(phase)) * amplitude), from.Z);
            yield return null;
        }
        main_camera.Node.Position = from;
    }
}
