/*
 * Plays the flip tiles, rafts, stone pillars and card pairs of the chapter maps and compares the
 * client's pieces with the map kept for the account. Each test enters with Come, which loads an
 * account's map, and gathers its pieces with All. Tap waits for one move to finish before the
 * next, as the puzzles animate between moves. Random taps first check that both sides agree, then
 * a worked-out solution must bring the reward exactly once.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The puzzles of the chapter maps, played to their end against the server.</summary>
public sealed class ChapterMapTests : GameTest
{
    /// <summary>
    /// The fixed seed makes the draws repeatable, but the generator is shared by the class, so
    /// adding or reordering draws changes the taps of later tests.
    /// </summary>
    static readonly Random Dice = new(7);

    public ChapterMapTests() : base(sampleWorld: true) => Start();

    void Come(string account, string map)
    {
        Enter(account);
        LoadMap(map.ToInt());
        Step(5);
    }

    /// <summary>
    /// Entries without an object on the map are dropped, as OfType skips null. The list is a
    /// snapshot and does not shrink when pieces vanish.
    /// </summary>
    static List<T> All<T>() where T : BaseGameObject =>
        [.. MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<T>()];

    /// <summary>Taps and waits until the puzzle takes the next tap.</summary>
    void Tap(BaseGameObject piece, Func<bool> isBusy)
    {
        Assert.True(piece.m_data.status < 1, "a tap would ask for a building site");
        piece.CheckClick();
        Until(() => !isBusy());
    }

    PlayerMap Kept(string map) => PlayerMap.Of(Account, map);

    void AssertSameStyles<T>(string map) where T : BaseGameObject
    {
        foreach (var piece in All<T>()) Assert.Equal(Kept(map).Get($"{piece.GetID()}").style, piece.m_data.style);
    }

    [Fact]
    public void Tiles_turn_with_their_neighbours_and_all_awake_they_are_solved()
    {
        Come("hollow", "103");
        static bool Busy() => moduleMap.IsOperatingBuilding(BuildType.Flipchess);
        // A tile may be drawn more than once, and one that has gone in the meantime is skipped.
        foreach (var tile in Dice.GetItems(All<BuildFlipchessGameObject>().ToArray(), 40)) if (tile.Exists()) Tap(tile, Busy);
        AssertSameStyles<BuildFlipchessGameObject>("103");

        var tiles = All<BuildFlipchessGameObject>().ToDictionary(static tile => tile.GetLogicPosition());
        // Read after the random taps, so that only the solving can account for the difference.
        int gold = Account.Count("2");
        foreach (var tap in Solution(tiles)) Tap(tiles[tap], Busy);
        Step(10);
        Assert.Empty(All<BuildFlipchessGameObject>());
        Assert.Equal(gold + Account.PrizeIn("5001", "2"), Account.Count("2"));
    }

    /// <summary>Which tiles to tap: one of the 512 ways is right.</summary>
    static Vector2i[] Solution(Dictionary<Vector2i, BuildFlipchessGameObject> tiles)
    {
        Vector2i[] places = [.. tiles.Keys];
        // Each bit of way stands for one tile, so nine tiles give 1 << 9 = 512 ways. Order does
        // not matter, and a second tap would undo the first, so one bit per tile is enough.
        for (int way = 0; way < 1 << places.Length; way++)
        {
            var taps = places.Where((_, i) => (way >> i & 1) == 1).ToArray();
            // A tap flips the tile itself and its up to four neighbours. A tile ends awake when
            // its style plus the taps that reach it is even: style 1 with one such tap gives 2 and
            // fits, with two it gives 3 and does not.
            if (places.All(place => (tiles[place].m_data.style + taps.Count(tap =>
                    tap == place || Enumerable.Range(0, 4).Any(side => Sides.Beside(tap, new(2, 2), side) == place))) % 2 == 0))
                return taps;
        }
        throw new InvalidOperationException("no way wakes them all");
    }

    /// <param name="status">What the fountain's status is when the water comes.</param>
    [Theory]
    [InlineData(Waterway.WAITS)]
    [InlineData(0)] // it only begins to wait once the water is there
    public void Rafts_lead_the_water_to_the_fountain_once(int status)
    {
        Come("voices#102", "102");
        static bool Busy() => moduleMap.IsIceFloesRotating();
        var rafts = All<BuildIceFloesGameObject>();
        var exit = All<BuildIceFloesExitGameObject>().Single();
        SetStatus(status);
        foreach (var raft in Dice.GetItems(rafts.ToArray(), 60)) Tap(raft, Busy);
        AssertSameStyles<BuildIceFloesGameObject>("102");

        int gold = Account.Count("2");
        // Along the way: in by the first side, out by the second.
        foreach (var (x, y, from, to) in new[] { (64, 20, 0, 1), (66, 20, 3, 2), (66, 22, 0, 2), (66, 24, 0, 1),
            (68, 24, 3, 2), (68, 26, 0, 2) })
        {
            // Sides 0 and 2 face lower and higher y, 3 and 1 lower and higher x. So (64, 20) lets
            // the water out by 1 and (66, 20) takes it in by 3.
            var raft = rafts.Single(raft => raft.GetLogicPosition() == new Vector2i(x, y));
            // Compared as sets, since either opening may be the entrance. Four quarter turns bring
            // a raft round, so more taps could not help.
            for (int i = 0; i < 4 && !raft.GetOpenDirections().ToHashSet().SetEquals([from, to]); i++) Tap(raft, Busy);
            // The rafts are set from the source onwards, so each one must carry water as soon as
            // it is turned.
            Assert.True(raft.IsIceFloesPass());
        }
        Step(5);
        Assert.True(exit.IsIceFloesPass());
        // Water alone pays nothing: the reward comes only once the fountain waits as well.
        if (status != Waterway.WAITS)
        {
            Assert.Equal(gold, Account.Count("2"));
            SetStatus(Waterway.WAITS);
            Step(5);
        }
        Assert.Equal((0, gold + Account.PrizeIn("5002", "2")), (exit.m_data.status, Account.Count("2")));
        Until(static () => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == "1017027", 20);
        // Another tap after the reward must not pay a second time.
        Tap(rafts[^1], Busy);
        Assert.Equal(gold + Account.PrizeIn("5002", "2"), Account.Count("2"));

        void SetStatus(int now)
        {
            // The change is made on the kept map, not on the client's data, and the frames
            // afterwards let the client take it over.
            var fountain = Kept("102").Get($"{exit.GetID()}");
            fountain.status = now;
            Kept("102").Change(fountain);
            Step(5);
        }
    }

    [Fact]
    public void Stones_that_point_the_same_way_stand_still_for_good()
    {
        Come("lashwood", "101");
        static bool Busy() => moduleMap.IsPillarRotating();
        var stones = All<BuildStonePillarGameObject>();
        // Tap refuses a status of 1 or more and 0 ends the loop, so stones still in play have a
        // negative status. Each is turned until its style is 0.
        foreach (var stone in stones)
            for (int i = 0; i < 4 && stone.m_data is { style: not 0, status: not 0 }; i++) Tap(stone, Busy);
        // Until the reward flies in.
        Until(static () =>
            GUIManager.Instance.ugui_cache_root!.Children.Any(static node => node is { Name: "UIItemCostAnimEx", Active: true }));
        Step(10);
        Assert.All(stones,
            stone => Assert.Equal((0, 0, 0), (stone.m_data.style, stone.m_data.status, Kept("101").Get($"{stone.GetID()}").status)));
        Tap(stones[0], Busy);
        Assert.Equal(0, stones[0].m_data.style);
    }

    [Fact]
    public void Two_cards_alike_leave_the_map()
    {
        // The groups are formed once, before any card is turned, so they still hold the cards
        // after these have left the map.
        Come("lashwood", "101");
        var cards = All<BuildCardBackGameObject>()
            .GroupBy(static card => moduleMap.GetTurnOverCardByItemId($"{card.GetID()}")!.resName).ToArray();
        Assert.Equal(6, cards.Length);
        void Turn(BaseGameObject card, int frames = 110)
        {
            card.OnClick();
            Step(frames); // a look, an answer, a pause
        }
        var first = cards[0].First();
        Turn(first, 40);
        // A card turned back would change its scale, so a steady 1 shows that it waits for its
        // partner.
        Never(() => first.Node.LocalScale.X != 1, 1.2f); // it lies still until the second one is there
        Turn(cards[1].First());
        // The first two cards come from different groups, so all twelve must remain.
        Assert.Equal(12, All<BuildCardBackGameObject>().Count);
        foreach (var pair in cards)
            foreach (var card in pair.ToArray()) Turn(card);
        Assert.Empty(All<BuildCardBackGameObject>());
        Assert.All(cards, pair => Assert.All(pair, card =>
            Assert.Equal((null, null), (MapManager.Instance.GetGameObjectData(card.GetID()), Kept("101").Find($"{card.GetID()}")))));
    }
}
