namespace Town;

/// <summary>What every map needs around it: the two cameras, the darkness with its lights, and the manager.</summary>
public static class MapScene
{
    public static void Build()
    {
        var eye = new Node("Main Camera") { Position = new(0, 0, -10) };
        var camera = eye.Add<Camera>();
        (camera.DrawOrder, Camera.Main) = (-1, camera); // windows are drawn over it
        var background = new Node("MapBgCamera", eye).Add<Camera>();
        background.Mask = Layers.Mask("MapBackground");
        background.Background = Color.Parse("7FC4D9");
        background.DrawOrder = -2;
        camera.Mask = ~background.Mask & ~Layers.Mask("UI");

        var controller = eye.Add<MapCameraController>();
        controller.main_camera = camera;
        controller.bg_camera = background;
        // The last two keys make sure that some frame falls on the end of the way.
        controller.xy_curve = controller.z_curve = new(new CurveKey(0, 0), new CurveKey(0.4f, 1), new CurveKey(0.42f, 1));
        controller.free_curve = new(new CurveKey(0, 1, 0, -3), new CurveKey(1, 0)); // fast, then soft: a new touch meets a standing map
        controller.shake_curve_x = controller.shake_curve_y = new(new CurveKey(0, 1), new CurveKey(1, 0));

        new Node("LightMask").Add<LightMask>();
        new Node("MapManager").Add<MapManager>();
    }
}
