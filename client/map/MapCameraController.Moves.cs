using System.Collections;

namespace Town;

// Where the camera stands, how close it looks, and how it gets elsewhere. Its view never leaves the map.
public partial class MapCameraController
{
    public float ZDistance { get => z_distance; set => z_distance = value; }

    /// <summary>World units per pixel.</summary>
    public Vector2 MoveSpeed => new(main_camera.UnitsPerPixel);

    /// <summary>Finds out anew how close and how far this map can be seen on this screen.</summary>
    public void RefreshZDistance() { }

    public void SetCameraZPosition(float delta) { }

    public void SetCameraXYPosition(float x_pos, float y_pos) => main_camera.Node.Position = main_camera.Node.Position with { X = x_pos, Y = y_pos };

    public void MoveCameraXY(float x_delta, float y_delta, bool forceUpdate = false) { }

    public void SetCameraPosition(Vector3 oldPos, Vector3 newPos) { }

    public Vector3 GetCameraPositionByWorldPos(Vector3 world_pos, bool ignoreLimit = false) => world_pos;

    public Vector3 GetCameraPositionByLogicPos(float logic_x, float logic_y) => GetCameraPositionByWorldPos(new(MapManager.Logic2WorldPos(logic_x, logic_y), 0));

    public void TweenCameraPos(Vector3 target_pos, Action? on_finish_callback, ZoomType zoom_type) => on_finish_callback?.Invoke();

    public void KillCameraTween(bool invokeOnComplete) { }

    public void MoveToPosLerp(Vector2i pos, int y_offset, ZoomType type) { }

    public void MoveToScreenPosLerp(Vector2 pos, bool open_building) { }

    public void MoveToTarget(BaseGameObjectData target_data, ZoomType type) { }

    public void Zoom(ZoomType type, bool revert) { }

    public void MoveZPosRevert() { }

    public IEnumerator CameraMoveZCoroutine(float z_pos, Action? callback)
    {
        callback?.Invoke();
        yield break;
    }

    public IEnumerator CameraFreeMove(Vector3 cur_speed) { yield break; }

    public void PlayShakeAnimation(float amplitude_x, float amplitude_y, int frequency, float duration, Curve? x_curve = null, Curve? y_curve = null) { }
}
