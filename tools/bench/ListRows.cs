using System.Globalization;
using SkiaSharp;
using Town.Engine;

namespace Town.Bench;

/// <summary>A frame of a list of 5,000 rows that scrolls, compared with the same list with 50.</summary>
public sealed class ListRows : Measure
{
    const int Many = 5000, Few = 50, Steps = 600;

    public override string Name => "list rows";
    protected override string Unit => "ms";
    protected override double Most => 1.2;

    protected override (double Ours, double Baseline) Take() => LocalServer.Figures("rows");

    /// <summary>Takes both figures, in a process of its own where nothing else moves.</summary>
    public static void Run()
    {
        MainThread.Enter();
        new Node("camera").Add<Camera>();
        var screen = new Node("screen") { Layer = Layers.UI };
        screen.Add<Canvas>();
        screen.Add<CanvasScaler>();
        var reader = new WindowReader(new("""<Looks><Color name="ink" value="#102030"/></Looks>"""),
            new(("cells.xml", """<Cells><Panel cell="row" size="fill 60"><Text text="{text}"/></Panel></Cells>""")),
            static _ => new Sprite(new Texture(SKImage.Create(new(4, 4)))));
        var window = reader.Read(
            """<Window><Panel size="800 900"><List id="rows" size="fill" cell="row" cell-class="Bench.Row" fields="text:text"/></Panel></Window>""",
            "rows", "rows.xml");
        using var canvas = new SKNoDrawCanvas(1920, 1080);
        var (many, few) = (new List<double>(), new List<double>());
        for (int round = 0; round < 6; round++)
            foreach (var (count, times) in new[] { (Many, many), (Few, few) })
            {
                var node = window.Copy(screen);
                var list = node.FindDeep("rows")!.Get<LoopList>()!;
                list.Show<Row>(count, static (cell, row) => cell.text!.Value = $"row {row}");
                float way = 60f * count - 900;
                if (round == 1) times.Clear(); // the first one was to warm up
                for (int i = 0; i < Steps; i++)
                {
                    list.Position = new(0, i * 3 % way / way); // three units a frame, in both
                    times.Add(Time(() => Loop.Frame(1 / 60f, () => Drawing.Frame(canvas))));
                }
                node.DestroyNow();
            }
        Console.Write(string.Create(CultureInfo.InvariantCulture, $"{Median(many)} {Median(few)}"));
    }
}

/// <summary>One line of a long list.</summary>
public sealed class Row : Component
{
    public Text? text;
}
