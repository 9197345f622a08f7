namespace Town;

/// <summary>Pictures of windows and of the map, to save and to share. The caller disposes of them.</summary>
public sealed partial class ModuleView
{
    static MapCameraController MapCamera => MapCameraController.instance;

    /// <summary>A part of the windows.</summary>
    public Texture? CaptureUI(Node area)
    {
        if (!GUIManager.Instance.m_ui_camera.Exists()) return null;
        var (at, size) = GetScreenRect(area);
        using var capture = new Capture().Draw(GUIManager.Instance.m_ui_camera);
        return capture.Read((int)at.X, (int)at.Y, (int)(at.X + size.X) - (int)at.X, (int)(at.Y + size.Y) - (int)at.Y);
    }

    /// <summary>The whole map, as large as the screen allows.</summary>
    public Texture CaptureMap(Image? imgLogo)
    {
        var eye = MapCamera.main_camera.Node.Position;
        float zoom = MapCamera.ZDistance;
        int widest = MapCamera.max_z_distance;
        var bounds = MapManager.Instance.GetMapMaxAndMixPos();
        var world = new Vector2(bounds.Y - bounds.X, bounds.W - bounds.Z);
        var screen = new Vector2(Screen.Width, Screen.Height);
        float unitsPerPixel = MathF.Max(world.X / screen.X, world.Y / screen.Y), height = unitsPerPixel * screen.Y / 2;
        try
        {
            MapCamera.max_z_distance = (int)MathF.Ceiling(height);
            MapCamera.ZDistance = height;
            MapCamera.SetCameraPosition(eye, new((bounds.X + bounds.Y) / 2, (bounds.Z + bounds.W) / 2, eye.Z));
            var size = Vector2.Round(world / unitsPerPixel);
            var at = (screen - size) / 2;
            using var capture = new Capture().Draw(MapCamera.bg_camera, MapCamera.main_camera);
            Sign(capture, imgLogo, at);
            return capture.Read((int)at.X, (int)at.Y, (int)size.X, (int)size.Y);
        }
        finally
        {
            MapCamera.max_z_distance = widest;
            MapCamera.ZDistance = zoom;
            MapCamera.SetCameraPosition(eye, eye);
        }
    }

    /// <summary>The map as the player sees it, with or without the windows.</summary>
    public Texture CaptureCurrentPositionInMap(Image? imgLogo, bool includeUI)
    {
        using var capture = new Capture().Draw(MapCamera.bg_camera, MapCamera.main_camera);
        if (includeUI && GUIManager.Instance.m_ui_camera is { } windows) capture.Draw(windows);
        Sign(capture, imgLogo, Vector2.Zero);
        return capture.Read();
    }

    /// <summary>A part of the screen with everything on it.</summary>
    [ForScripts] public static Texture CaptureArea((Vector2 At, Vector2 Size) rect) =>
        Capture.Frame((int)rect.At.X, (int)rect.At.Y, (int)rect.Size.X, (int)rect.Size.Y);

    /// <summary>Where a part of a window lies on the screen, in pixels from the lower left.</summary>
    public static (Vector2 At, Vector2 Size) GetScreenRect(Node area)
    {
        if (Canvas.Of(area)?.Camera is not { } camera) return default;
        var corners = area.Rect.WorldCorners;
        var at = camera.ToScreen(corners[0]).xy();
        return (at, camera.ToScreen(corners[2]).xy() - at);
    }

    [ForScripts] public static bool IsScreenRectOut((Vector2 At, Vector2 Size) rect) =>
        rect.At.X < 0 || rect.At.Y < 0 || rect.At.X + rect.Size.X > Screen.Width || rect.At.Y + rect.Size.Y > Screen.Height;

    /// <summary>Draws the game's logo as far from the upper left corner as it stands in its window.</summary>
    static void Sign(Capture capture, Image? logo, Vector2 corner)
    {
        if (logo is not { Sprite: { } picture }) return;
        var rect = logo.Node.Rect;
        float scale = 1 / CanvasScalerEx.scalingRatio;
        var size = rect.Size * logo.Node.LocalScale.xy() * scale;
        var inwards = corner + new Vector2(MathF.Abs(rect.OffsetMin.X), MathF.Abs(rect.OffsetMax.Y)) * scale;
        capture.Draw(picture, new(inwards.X, Screen.Height - inwards.Y - size.Y), size);
    }
}
