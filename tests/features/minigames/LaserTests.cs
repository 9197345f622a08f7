/*
 * Turns the gears on the cave map and compares what the client shows with what the server keeps.
 * The constructor starts the game and loads the map, and Turn clicks a gear and waits for both the
 * spin and the request. For the full solution WakeStone must come first; then Solution tries the
 * gear positions with LaserPath, and the test turns the gears until they match. Other tests send
 * requests directly or change maps to see what is refused or cleaned up.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The light-beam puzzle, played against the server.</summary>
public sealed class LaserTests : GameTest
{
    const string CAVE = "103", STONE = "24308";
    /// <summary>
    /// The fixed seed gives the same series of gears in every run, so a failure can be repeated.
    /// </summary>
    static readonly Random Dice = new(5);

    public LaserTests() : base(sampleWorld: true)
    {
        Start();
        Enter("beams");
        LoadMap(CAVE.ToInt());
        Step(30);
    }

    /// <summary>
    /// Sorting by id gives every call the same order, which ties the entries of Solution to their
    /// gears.
    /// </summary>
    static BuildLaserGearGameObject[] Gears =>
        [.. MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<BuildLaserGearGameObject>()
            .OrderBy(static gear => gear.GetID())];

    /// <summary>
    /// This reads the style from the server's record, while m_data holds the client's.
    /// </summary>
    int Kept(BuildLaserGearGameObject gear) => PlayerMap.Of(Account, CAVE).Get($"{gear.GetID()}").style;

    void Turn(BuildLaserGearGameObject gear)
    {
        gear.CheckClick();
        // Until both are over, the style may still change or be taken back, and a comparison would
        // come too early.
        Until(() => !gear.isSpinning && !moduleLaser.isRequesting, 10);
        Step(3);
    }

    /// <summary>
    /// Builds on the sleeping stone's site, which otherwise keeps the light from getting through.
    /// It pays with two of item 1402 and waits for status 0 before it closes the window.
    /// </summary>
    void WakeStone()
    {
        var site = MapManager.Instance.GetGameObjectData(STONE.ToInt())!;
        Account.Give("1402", 2);
        Step(5);
        site.mBaseGameObject!.CheckClick();
        var window = Opened<BuildBuildingsView>();
        Tap(window.btnBuild);
        Until(() => MapManager.Instance.GetGameObjectData(STONE.ToInt())!.status == 0, 10);
        GUIManager.Instance.HideLayout(LayoutType.BuildBuildingsView);
        Step(60);
    }

    /// <summary>
    /// These pieces don't turn. Their cells are written down here while the gears' cells come from
    /// the map, so the two must be kept in step.
    /// </summary>
    static readonly LaserPiece[] Others =
    [
        new(1, LaserObjType.Out, new(14, 46), LaserDirect.Left, LaserDirect.None, InFog: false),
        new(2, LaserObjType.In, new(36, 41), LaserDirect.Right, LaserDirect.None, InFog: false),
        new(3, LaserObjType.BlockRed, new(26, 38), LaserDirect.Back, LaserDirect.None, InFog: false)
    ];

    /// <summary>Returns how the gears must stand. There is one solution, and it leads through all of them.</summary>
    static int[] Solution(BuildLaserGearGameObject[] gears)
    {
        // Each gear has four styles and takes two bits of the number, and the multiplication comes
        // before the shift. Way 6, binary 0110, means style 2 for gear 0 and style 1 for gear 1.
        int ways = 1 << gears.Length * 2;
        int Style(int way, int gear) => way >> gear * 2 & 3;
        // Single throws when no way or more than one fits, so this also proves that the solution
        // is unique.
        return Enumerable.Range(0, ways).Select(way => Enumerable.Range(0, gears.Length).Select(gear => Style(way, gear)).ToArray())
            .Single(styles => LaserPath.Trace([.. Others, .. gears.Select((gear, i) => new LaserPiece(gear.GetID(), LaserObjType.Column,
                    gear.GetLogicPosition(), (LaserDirect)styles[i], (LaserDirect)((styles[i] + 1) % 4), InFog: false))])
                    is { Count: 8 } steps
                && steps[^1].Result == LaserCastResult.Solved);
    }

    [Fact]
    public void The_light_is_led_to_the_ear_and_brings_its_prize_once()
    {
        WakeStone();
        var gears = Gears;
        int[] styles = Solution(gears);
        int gold = Account.Count(QMConfig.ITEM_MONEY), prize = Account.PrizeIn("4301", QMConfig.ITEM_MONEY);
        Assert.False(moduleLaser.IsSolved);
        // A turn adds one to the style and goes from 3 back to 0, so a gear needs at most three.
        for (int i = 0; i < gears.Length; i++)
            while (gears[i].m_data.style != styles[i]) Turn(gears[i]);
        Until(static () => moduleLaser.IsSolved, 5);
        // The solved trace has eight steps, but the last one starts at the ear and draws no line,
        // which leaves seven.
        Assert.Equal((gold + prize, 7), (Account.Count(QMConfig.ITEM_MONEY), moduleLaser.LineEffects.Count));

        Turn(gears[0]); // what is solved stays so
        Assert.Equal((styles[0], styles[0]), (gears[0].m_data.style, Kept(gears[0])));

        moduleLaser.ClearUserCache(); // as after a new login
        LoadMap(CAVE.ToInt());
        Until(static () => moduleLaser.IsSolved, 5);
        // The client has forgotten everything and finds the puzzle solved again, yet the prize
        // isn't paid twice.
        Assert.Equal(gold + prize, Account.Count(QMConfig.ITEM_MONEY));
    }

    [Fact]
    public void Both_sides_agree_whatever_the_server_refuses()
    {
        var gears = Gears;
        for (int i = 0; i < 120; i++)
        {
            // Turns 3, 13, 23 and so on are refused, twelve in all. The client must then set the
            // gear back to the style the server kept.
            if (i % 10 == 3) Server.Faults.Next("rotatingLaser", Town.Server.Fault.Refuse(ErrorCodes.NOT_THERE));
            var gear = gears[Dice.Next(gears.Length)];
            Turn(gear);
            Assert.Equal(Kept(gear), gear.m_data.style);
        }
        Assert.All(gears, gear => Assert.Equal(Kept(gear), gear.m_data.style));
        Assert.False(moduleLaser.IsSolved); // a stone still sleeps in the way
    }

    /// <summary>A tap makes the whole gear flash, but must not leave a lamp on that was out.</summary>
    [Fact]
    public void A_gear_that_was_turned_once_round_shines_as_before()
    {
        var gear = Gears[0];
        var before = Lamps();
        // Four quarter turns bring the gear back to its first style.
        for (int i = 0; i < 4; i++) Turn(gear);
        Step(90);
        Assert.Equal(before, Lamps());

        // A lamp counts as lit when its alpha is above 0.1, so a faint rest of the flash is
        // ignored.
        string[] Lamps() =>
            [.. gear.current_child_obj!.All<SpriteRenderer>().Where(static lamp => lamp.Color.A > 0.1f).Select(static lamp => lamp.Node.Name)];
    }

    [Fact]
    public void Nobody_is_believed_who_only_says_that_the_beam_reaches_the_ear()
    {
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        Refused(ErrorCodes.TOO_EARLY, new ReqCheckLaser(CAVE));
        var gear = Gears[0];
        // The server names a cell by one number, x plus 64 times y: cell (14, 46) is 2958.
        int posId = gear.GetLogicPosition().x + gear.GetLogicPosition().y * 64;
        var turn = new ReqRotatingLaser(CAVE, posId, $"{gear.GetID()}", (gear.m_data.style + 1) % 4);
        // Each request differs in one value from the good one sent afterwards: a wrong cell, or a
        // jump of two styles at once.
        Refused(ErrorCodes.IMPOSSIBLE, turn with { posId = 1 }, turn with { style = (gear.m_data.style + 2) % 4 });
        Ask(turn);
        Assert.Equal(gold, Account.Count(QMConfig.ITEM_MONEY));
    }

    [Fact]
    public void No_beam_follows_to_other_maps()
    {
        // Four rounds bring the first gear through all its styles. It is looked up anew each time
        // because the map was reloaded.
        for (int i = 0; i < 4; i++)
        {
            Turn(Gears[0]);
            Assert.NotEmpty(moduleLaser.ParticleEffect);
            MapManager.Instance.ClearMap(); // as for a visit, where beams aren't traced
            Assert.Empty(moduleLaser.ParticleEffect);
            LoadMap(1);
            Step(20);
            Assert.Empty(moduleLaser.LineEffects);
            Assert.Empty(moduleLaser.ParticleEffect);
            LoadMap(CAVE.ToInt());
            Step(20);
        }
    }
}
