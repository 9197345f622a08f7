namespace Town.Tests;

/// <summary>Lists made from a template, as windows fill them.</summary>
public sealed class ListTests : ClientTest
{
    const string Looks = """<Looks><Color name="ink" value="#102030"/></Looks>""";
    const string CellBook = """<Cells><Panel cell="person" size="fill 100"><Text text="{who}"/></Panel></Cells>""";

    readonly Node _screen = new("screen") { Layer = Layers.UI };

    public ListTests()
    {
        new Node("camera").Add<Camera>();
        _screen.Add<Canvas>();
        _screen.Add<CanvasScaler>();
    }

    /// <summary>A window with one element in it, 400 units wide and 350 high.</summary>
    Node Read(string list)
    {
        var reader = new WindowReader(new(Looks), CellBook, "cells.xml", static _ => new Sprite(new Texture(SkiaSharp.SKImage.Create(new(4, 4)))));
        var window = reader.Read($"""<Window><Panel size="400 350">{list}</Panel></Window>""", "probe", "probe.xml").Copy(_screen);
        Assert.Empty(reader.Problems);
        Step();
        return window;
    }

    static string[] Rows(Node list) => [.. list.Find("Content")!.Children.Where(static cell => cell.ActiveSelf).Select(static cell => cell.Get<PersonCell>()!.who.Value)];

    [Fact]
    public void A_list_keeps_its_place_while_it_is_seen_and_begins_anew_when_its_window_opens_again()
    {
        var window = Read("""<List id="people" size="fill" cell="person" cell-class="PersonCell" fields="who:who"/>""");
        var list = window.FindDeep("people")!.Get<LoopList>()!;
        Show(100);
        Assert.Equal(["0", "1", "2", "3", "4"], Rows(list.Node));
        list.Position = new(0, 1);
        Step();
        Assert.Equal("99", Rows(list.Node)[^1]);
        Show(98);
        Assert.Equal("97", Rows(list.Node)[^1]);
        window.SetActive(false);
        window.SetActive(true);
        Show(98);
        Assert.Equal("0", Rows(list.Node)[0]);
        Show(0);
        Assert.Empty(Rows(list.Node));

        void Show(int count) => list.Show<PersonCell>(count, static (cell, row) => cell.who.Value = $"{row}");
    }
}
