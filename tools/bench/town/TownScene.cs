/*
 * Builds one offscreen town that the measures share and moves it on frame by frame. The
 * constructor opens the bundles, places ground, things and walkers by fixed arithmetic and reads
 * two windows from their files, so the scene comes out the same each time. Map draws the town and
 * Front the windows. Frame moves the map camera along the path of At, which depends on the step
 * alone, and times recording and drawing. Draw calls are counted by putting own functions in front
 * of three of OpenGL's.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

/// <summary>A full town as players see it: ground, 3,000 things, people who walk, everything the main screen can show,
/// and one window.</summary>
sealed unsafe class TownScene
{
    public const int Things = 3000;
    const int People = 60, Side = 55;
    const float Apart = 1.76f; // two cells

    /// <summary>Woods, meadows and fields, and a house now and then: the mixture of a grown town.</summary>
    static readonly string[] Wood = ["oak", "birch", "pine", "bush", "apple-tree", "tuft", "cherry-tree", "stump", "rock"],
        Meadow = ["flowers", "tuft", "daisies", "bluebells", "mushrooms", "pebbles", "rose-bush", "berry-bush", "fence", "lamp", "bench"],
        Field = ["wheat", "corn", "carrots", "pumpkins", "wheat-young", "cabbage"],
        Houses = ["bakery", "home-1", "home-2", "home-3", "mill", "smithy", "school", "barn", "town-hall"];

    /// <summary>
    /// Opened when a window first asks for a picture. Picture searches them in this order, and the
    /// first match wins.
    /// </summary>
    static readonly Lazy<Bundle[]> Pictures = new(static () =>
        [Load("skin"), Load("uiicon"), Load("itemicon"), Load("npcicon")]);

    /// <summary>
    /// Static, as the functions that OpenGL's callers reach are static and have no scene at hand.
    /// The pointers below hold the real addresses to pass the calls on to.
    /// </summary>
    static int _drawCalls;
    static delegate* unmanaged<uint, int, uint, nint, void> _drawElements;
    static delegate* unmanaged<uint, uint, uint, int, uint, nint, void> _drawRange;
    static delegate* unmanaged<uint, int, int, void> _drawArrays;

    readonly SKSurface _screen;
    readonly WindowReader _reader;
    readonly Node _window;
    int _step;

    TownScene()
    {
        _ = typeof(FirstScene).Assembly; // templates name its components
        MainThread.Enter();
        // Has to be set before the window and its surface are made, so that the functions they
        // look up go through Count.
        GlSurface.Function = Count;
        _ = new Window("Town", (1920, 1080), offscreen: true);
        _screen = Drawing.MakeSurface(1920, 1080);

        // The two masks are opposites: Map sees the layers except UI, and Front sees UI alone, so
        // nothing is drawn twice.
        Map = new Node("camera") { Position = new(100, 0, -10) }.Add<Camera>();
        (Map.Size, Map.Mask) = (15, ~(1 << Layers.UI));
        Front = new Node("front") { Position = new(0, 0, -10) }.Add<Camera>();
        (Front.DrawOrder, Front.Mask) = (1, 1 << Layers.UI);

        (_, _) = (Load("machines"), Load("effects")); // models look for them
        var ground = Get<Template>("bg_scene1").Make();
        // Behind the things, whose orders start from about 7,000.
        foreach (var chunk in ground.All<SpriteRenderer>()) chunk.Order = -1;
        var models = new Dictionary<string, Template>();
        var town = new Node("town") { Position = new(100, 0, 0) };
        for (int i = 0; i < Things; i++)
        {
            // Both run from -27 to 27 around the middle of the town. 3,000 things fill 54 rows of
            // 55 and 30 places of the last.
            int column = i % Side - Side / 2, row = i / Side - Side / 2;
            // Gives patches of about nine columns by seven rows. The sum is taken before the mask,
            // and the mask turns negative sums into 0 to 3 as well: column -27 in row 0 gives -3,
            // which becomes 1, a field.
            var kind = (column / 9 + row / 7 * 3 & 3) switch { 0 => Wood, 1 => Field, _ => Meadow };
            if (column % 5 == 0 && row % 5 == 0) kind = Houses;
            // Looks mixed but is the same in each run. For i = 0, in row -27, the sum is 23576;
            // among the nine kinds of wood that leaves 5, "tuft".
            string name = kind[(i * 7919 + row * row * 31 + 977) % kind.Length];
            if (!models.TryGetValue(name, out var model)) models[name] = model = Get<Template>(name);
            Stand(model, new(column, row));
        }
        var person = Get<Template>("baker");
        // Six rows of ten, on half cells, so that they start between the things.
        for (int i = 0; i < People; i++) Stand(person, new(i % 10 * 2 - 10.5f, i / 10 * 2 - 6.5f)).Add<Walker>();

        _reader = new WindowReader(new(File.ReadAllText("content/ui/windows/looks.xml")),
            new([.. Directory.GetFiles("content", "cells.xml", SearchOption.AllDirectories)
                .Select(static file => (file, File.ReadAllText(file)))]),
            Picture);
        Open("hud", 10);
        _window = Open("bag", 20);

        Node Stand(Template model, Vector2 cell)
        {
            var node = model.Make(town);
            // Lays the square grid out as diamonds: one column further goes right and up by about
            // 1.55 and 0.83, one row further goes right and down by as much.
            node.LocalPosition = new((cell.X + cell.Y) * Apart * 0.8823528f, (cell.X - cell.Y) * Apart * 0.4705883f, 0);
            // What stands lower on the screen is drawn later, over what is behind it: column 2 in
            // row 5 adds 7530. It is added, not set, so that the parts of one model keep their
            // order among themselves. Inactive parts get it too, in case they are switched on
            // later.
            foreach (var renderer in node.All<SpriteRenderer>(inactiveToo: true)) renderer.Order += 7500 + (int)((cell.Y - cell.X) * 10);
            return node;
        }
    }

    public static TownScene Instance => field ??= new();

    public Camera Map { get; }
    public Camera Front { get; }

    /// <summary>Builds a window from its file.</summary>
    public Node Open(string name, int order)
    {
        var canvas = new Node(name) { Layer = Layers.UI };
        canvas.Add<Canvas>().Order = order;
        canvas.Add<CanvasScaler>();
        // The path is relative, so the program has to be started from the root of the repository.
        _reader.Read(File.ReadAllText($"tools/bench/town/{name}.xml"), name, name).Copy(canvas);
        return canvas;
    }

    /// <summary>
    /// Switches the bag window that the constructor opened; its nodes stay alive while it is off.
    /// </summary>
    public bool HasWindow { set => _window.SetActive(value); }

    /// <summary>One frame further along a round trip over the town; the graphics card has drawn it when the call returns.</summary>
    public (double Recorded, double Drawn) Frame(bool pans = true)
    {
        // Without panning the step stays too, so the next frame that pans goes on from the same
        // place.
        if (pans) Map.Node.LocalPosition = At(++_step);
        long start = Stopwatch.GetTimestamp();
        Loop.Frame(1 / 60f, () => Drawing.Frame(_screen.Canvas));
        double recorded = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // Submits the commands and waits for them. Drawn therefore includes the time of Recorded.
        Drawing.Gpu!.Flush(true, true);
        return (recorded, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    /// <summary>Does everything that a frame needs, except for the work of the graphics card.</summary>
    public void FrameWithoutPicture(SKCanvas canvas)
    {
        Map.Node.LocalPosition = At(++_step);
        Loop.Frame(1 / 60f, () => Drawing.Frame(canvas));
    }

    /// <summary>
    /// The next frame that pans starts from step 1 again, so two measures can cover the same path.
    /// </summary>
    public void Restart() => _step = 0;

    public int CountDrawCalls(Action draw)
    {
        // Sends off what was recorded earlier, so that it isn't counted. Calls count until draw
        // returns, so draw has to flush what it records.
        Drawing.Gpu!.Flush(true, true);
        _drawCalls = 0;
        draw();
        return _drawCalls;
    }

    /// <summary>
    /// Leaves the window switched off and the camera 30 steps further on.
    /// </summary>
    public void Save(string file)
    {
        HasWindow = false;
        for (int i = 0; i < 30; i++) Frame();
        File.WriteAllBytes(file, Capture.Frame().Encode(SKEncodedImageFormat.Png));
    }

    /// <summary>
    /// Swings 45 to each side and 18 up and down around the town's middle at 100. One swing takes
    /// about 565 steps across and 440 up and down, so the path crosses itself and covers different
    /// parts of the town.
    /// </summary>
    static Vector3 At(int step) => new(100 + 45 * MathF.Sin(step / 90f), 18 * MathF.Sin(step / 70f), -10);

    static T Get<T>(string bundle) where T : EngineObject
    {
        // The asset has the same name as its bundle. The frames of length 0 let the loading go on
        // without moving the game's clock.
        var loading = Load(bundle).LoadAsync<T>(bundle);
        while (!loading.IsCompleted) Loop.Frame(0);
        return loading.Result ?? throw new FileNotFoundException($"the bundle {bundle} has no {typeof(T).Name} of that name");
    }

    static Bundle Load(string name)
    {
        var opening = Bundle.Open(Path.Combine(".packed/assetbundles/android/assets", name));
        while (!opening.IsCompleted) Loop.Frame(0);
        return opening.Result ?? throw new FileNotFoundException($"the bundle {name} is missing: run ./play once");
    }

    static Sprite? Picture(string name) =>
        Pictures.Value.Select(bundle => bundle.Find<Sprite>(name)).FirstOrDefault(static sprite => sprite is not null);

    /// <summary>
    /// Gets the name and real address of an OpenGL function and returns the address to use. For the
    /// three drawing functions it keeps the real one and gives its own counter instead; the rest
    /// stay as they are.
    /// </summary>
    static nint Count(string name, nint address)
    {
        switch (name)
        {
            case "glDrawElements":
                _drawElements = (delegate* unmanaged<uint, int, uint, nint, void>)address;
                return (nint)(delegate* unmanaged<uint, int, uint, nint, void>)&DrawElements;
            case "glDrawRangeElements":
                _drawRange = (delegate* unmanaged<uint, uint, uint, int, uint, nint, void>)address;
                return (nint)(delegate* unmanaged<uint, uint, uint, int, uint, nint, void>)&DrawRange;
            case "glDrawArrays":
                _drawArrays = (delegate* unmanaged<uint, int, int, void>)address;
                return (nint)(delegate* unmanaged<uint, int, int, void>)&DrawArrays;
            default:
                return address;
        }
    }

    /// <summary>
    /// Called by address from native code, so its parameters have to match the pointer types in
    /// Count exactly. The two below work the same way.
    /// </summary>
    [UnmanagedCallersOnly]
    static void DrawElements(uint mode, int count, uint type, nint indices)
    {
        _drawCalls++;
        _drawElements(mode, count, type, indices);
    }

    [UnmanagedCallersOnly]
    static void DrawRange(uint mode, uint first, uint last, int count, uint type, nint indices)
    {
        _drawCalls++;
        _drawRange(mode, first, last, count, type, indices);
    }

    [UnmanagedCallersOnly]
    static void DrawArrays(uint mode, int first, int count)
    {
        _drawCalls++;
        _drawArrays(mode, first, count);
    }

    /// <summary>Walks to and fro between two cells.</summary>
    sealed class Walker : Component
    {
        float _way;

        protected override void Update()
        {
            _way += Clock.Delta;
            // Two seconds one way and two seconds back: 1.5 gives 1, 3 gives -1. The slope of 0.53
            // below is that of a row of cells in Stand, 0.47 to 0.88.
            float side = _way % 4 < 2 ? 1 : -1;
            Node.LocalPosition += new Vector3(side * Clock.Delta, side * Clock.Delta * 0.53f, 0);
        }
    }
}
