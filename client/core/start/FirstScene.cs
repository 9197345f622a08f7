namespace Town;

/// <summary>The scene that exists before anything is loaded: the start-up object, and the first picture with its progress bar and dialog.
/// A restart builds it again.</summary>
public static class FirstScene
{
    /// <summary>Bundles with the pictures for this scene, and last the one with its templates.</summary>
    static readonly string[] Bundles = ["skin", "logo", "startup"];

    static readonly Color Dusk = Color.Parse("#5F7AD6");

    public static void Build()
    {
        MapScene.Build();
        Load().Forget();
    }

    static async Task Load()
    {
        var bundles = await Task.WhenAll(Bundles.Select(static name => Bundle.Open(AssetBundleManager.GetActualAssetBundlePath(name))));

        var screen = new Node("StartUpScreen");
        var camera = screen.Add<Camera>();
        camera.Mask = 1 << Layers.UI;
        camera.Background = Dusk;
        await Window<StartUpProgressInfo>(Canvas(screen));

        var startup = new Node("Startup");
        await Window<VideoAdPlayer>(Canvas(startup));
        var canvas = Canvas(startup);
        var dialog = await Window<StartUpConfirmView>(canvas) ?? StartUpConfirmView.Plain(canvas);
        dialog.Hide();
        startup.Add<StartUp>().startup_confirm_dialog = dialog;

        async Task<T?> Window<T>(Node canvas) where T : Component
        {
            var template = bundles[^1] is { } templates ? await templates.LoadAsync<Template>(typeof(T).Name) : null;
            return template?.Make(canvas).Get<T>();
        }
    }

    static Node Canvas(Node parent)
    {
        var canvas = new Node("Canvas", parent) { Layer = Layers.UI };
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        return canvas;
    }
}
