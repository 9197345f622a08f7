namespace Town;

// Converts between pixels, points of the canvas (from the middle of the screen) and the two worlds: the map's and the windows'.
public partial class GUIManager
{
    /// <summary>The height in points for which windows are designed; the value before the canvas exists.</summary>
    const float DESIGNED = 1080;

    /// <summary>Points from the lower edge of the screen to the upper one. A narrow screen has more of them.</summary>
    public static float CanvasHeight => Instance.canvasScaler?.height ?? DESIGNED;

    static Vector2 CanvasSize => new(CanvasHeight * Screen.Width / Screen.Height, CanvasHeight);

    static Vector2 Pixels => new(Screen.Width, Screen.Height);

    public Vector3 ScreenPosToUIPos(Vector3 screen_pos) => new(screen_pos.xy() * CanvasSize / Pixels - CanvasSize / 2, 0);

    public Vector3 UIPosToScreenPos(Vector3 ui_position) => new((ui_position.xy() + CanvasSize / 2) * Pixels / CanvasSize, 0);

    public Vector3 World2UIPostion(Vector3 world_pos) => Camera.Main.Exists() ? ScreenPosToUIPos(Camera.Main.ToScreen(world_pos)) : default;

    public Vector3 UI2WorldPosition(Vector3 ui_pos) => Camera.Main.Exists() ? Camera.Main.ToWorld(UIPosToScreenPos(ui_pos)) : default;

    /// <summary>Converts the position of something in a window to the point of the map below it.</summary>
    public Vector3 UIWorldPos2MapWorldPos(Vector3 ui_pos) =>
        Camera.Main.Exists() && ugui_cache_root is { } root ? UI2WorldPosition(root.ToLocal(ui_pos)) : default;

    public Vector3 MapWorldPos2UIWorldPos(Vector3 world_pos) =>
        Camera.Main.Exists() && ugui_cache_root is { } root ? root.ToWorld(World2UIPostion(world_pos)) : default;

    /// <summary>Shakes all windows, unless they are shaking already.</summary>
    public void ShakeUICamera(float duration, float strength, int vibrato, float randomness)
    {
        if (m_ui_camera is not { Node: var eye } || Tweens.IsTweening(eye)) return;
        eye.LocalPosition = default;
        eye.ShakePosition(duration, new(strength, strength, 0), vibrato, randomness).OnComplete(() => eye.LocalPosition = default);
    }
}
