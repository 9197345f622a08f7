using Town.Server;

namespace Town.Tests;

/// <summary>Fault injection: whatever breaks while somebody plays, the game goes on, and nothing is lost or comes twice.</summary>
[Trait("Category", "Slow")]
public sealed partial class TroubleTests : RandomGame
{
    const int Troubles = 2;

    /// <summary>The files that the troubles themselves have damaged.</summary>
    readonly HashSet<string> _damaged = [];

    public TroubleTests() => ModuleUpdate.checksFiles = true;

    public static TheoryData<int> Few => [1, 3, 14, 48, 76];
    public static TheoryData<int> Many => Seeds(500);

    [Theory]
    [MemberData(nameof(Few))]
    public void The_game_goes_on(int seed) => Suffer(seed);

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Many))]
    public void The_game_always_goes_on(int seed) => Suffer(seed);

    void Suffer(int seed)
    {
        string[] files = FilesOutside();
        if (seed % 2 == 0) PlayTour(seed / 2);
        else Play(seed / 2);
        try
        {
            var dice = new Random(seed);
            for (int i = 0; i < Troubles; i++)
            {
                Step(dice.Next(60 * 60));
                Suffer(Something(dice), 60 * dice.Next(1, 20));
            }
        }
        finally { Errors.Clear(); } // troubles are random, and so is what the log says about them
        Assert.Equal(files.Where(IsUndamaged), FilesOutside().Where(IsUndamaged));

        bool IsUndamaged(string file) => !_damaged.Contains(file.Split('|')[0]);
    }

    [Fact]
    public void Without_the_layout_of_his_map_the_player_finds_the_title()
    {
        Play(seed: 0);
        Content.File($"SavedMap/scene_map_{moduleMap.curMapId}", "{ half of");
        StartObject.Restart();
        WaitFor(static () => IsAtTitle, static () => "title");
        ExpectError("loading map 1: JsonReaderException");
    }

    void Suffer(Trouble trouble, int frames)
    {
        Log.Info($"TROUBLE {trouble.Name}");
        trouble.Begin();
        Step(frames);
        Player.WantsBag = true;
        WaitFor(static () => IsOnMap || IsAtTitle || IsAsked || IsAtBag, () => $"a usable screen after {trouble.Name}");
        trouble.End?.Invoke();
        WaitFor(() => IsAtBag || InstallsAgain(), () => $"a game that works after {trouble.Name}");
        CompareGoods(trouble.Name);
        Player.WantsBag = false;
    }

    /// <summary>Restores the damaged files and restarts, once the game has told the player that they are broken. Always returns false, so
    /// that the caller goes on waiting.</summary>
    bool InstallsAgain()
    {
        if (StartQuestion is null || _damaged.Count == 0) return false;
        foreach (string file in _damaged.Where(static file => file.StartsWith(Folders.Content, StringComparison.Ordinal)))
        {
            File.Delete(file);
            File.Copy(Path.Combine(TestContent.Packed, Path.GetRelativePath(Folders.Content, file)), file);
        }
        StartObject.Restart();
        return false;
    }

    static bool IsAsked => IsOpen(LayoutType.ConfirmView) || StartQuestion is not null;

    /// <summary>The files outside the player's own folder, each with the time when it was last written.</summary>
    static string[] FilesOutside() =>
    [
        .. from file in Directory.EnumerateFiles(Path.GetDirectoryName(Folders.Home)!, "*", SearchOption.AllDirectories)
        where !file.StartsWith(Folders.Home + '/', StringComparison.Ordinal)
        orderby file
        select $"{file}|{(File.ResolveLinkTarget(file, returnFinalTarget: true) ?? new FileInfo(file)).LastWriteTimeUtc.Ticks}"
    ];
}
