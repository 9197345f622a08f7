/*
 * Drives the hero over a small map and checks his pace, his arrival, the cells he is booked on and
 * his work. The constructor lays out a house at 20, 20, two trees and a ring of forest, then takes
 * the companion away so that the hero is alone. Distances are in cells and his speed is 7 of them
 * a second. Step runs ordinary frames; Frame runs one of a chosen length. A test in which he
 * strikes a tree must announce the errors that the strokes log.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>How the player's character walks and works.</summary>
public sealed class WalkingTests : GameTest
{
    const float SPEED = 7;

    readonly ActorGameObject _hero;

    static MapManager Map => MapManager.Instance;

    public WalkingTests()
    {
        WriteTables(Content);
        Write(Content, 1, Layout(40, 40, Thing(1, 222, 20, 20), Thing(2, 322, 12, 6), Thing(3, 322, 14, 14)), ground: WithWall());
        Start();
        Enter();
        LoadMap(1, force: false, seconds: 10);
        _hero = Map.CurPlayerGameobject!;
        Map.DestroyGameObject(Map.GetActorObjectData(FRIEND)!.id, now: true);
        Step(2);
    }

    /// <summary>A forest around cell 30, 5: nobody gets in there on foot.</summary>
    static byte[] WithWall()
    {
        byte[] ground = new byte[40 * 40];
        // Marks the border of a square of five by five cells, at x + y * 40: cell 28, 3 is 28 +
        // 120 = 148. The nine cells inside stay free, so 30, 5 could be stood on but not walked
        // to.
        for (int x = 28; x <= 32; x++)
            for (int y = 3; y <= 7; y++)
                if (x is 28 or 32 || y is 3 or 7) ground[x + y * 40] = 1;
        return ground;
    }

    /// <summary>
    /// The clock and the loop have to advance by the same time, or the pace measured would not be
    /// the pace walked.
    /// </summary>
    void Frame(float seconds)
    {
        Time.Now += TimeSpan.FromSeconds(seconds);
        Loop.Frame(seconds);
        Settle();
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void The_player_walks_evenly_however_many_frames_a_second_has(int rate)
    {
        _hero.SetLogicPosition(new(5, 6));
        var steps = new List<float>();
        float way = 0f;
        var before = new Vector2(5, 6);
        _hero.Move(new(5, 16), SPEED);
        while (_hero.isMoving)
        {
            // Measured before the frame runs, so the first entry comes before any time has passed.
            float step = Vector2.Distance(CellOf(_hero), before);
            way += step;
            before = CellOf(_hero);
            steps.Add(step);
            Frame(1f / rate);
        }
        Assert.Equal(new Vector2i(5, 16), _hero.GetLogicPosition());
        // With n entries n - 1 frames have been measured, hence Count - 1. Ten cells at speed 7
        // take about 1.4 seconds at any rate.
        Assert.InRange(way / ((steps.Count - 1) / (float)rate), SPEED * 0.98f, SPEED * 1.02f);
        // The first entry belongs to no frame, and the last is left out along with it.
        Assert.All(steps.Skip(1).SkipLast(1), step => Assert.InRange(step, SPEED / rate * 0.95f, SPEED / rate * 1.05f));
    }

    [Theory]
    [InlineData(5, 21, true)] // the longest way that he walks
    [InlineData(5, 22, false)]
    [InlineData(30, 5, false)] // behind the forest
    public void Where_it_is_too_far_or_there_is_no_way_the_player_is_there_in_a_flash(int x, int y, bool walks)
    {
        _hero.SetLogicPosition(x == 30 ? new(24, 5) : new(5, 6));
        // The hero of these tables has nothing to draw, so he gets a sprite whose alpha shows the
        // fade; OnModelChanged lets him find it.
        var sprite = _hero.Node.Add<SpriteRenderer>();
        _hero.OnModelChanged();
        _hero.Move(new(x, y), SPEED);
        Step(9); // half way through the fade
        Assert.Equal(walks ? 1 : 0.5f, sprite.Color.A, 0.1f);
        Step(12);
        Assert.Equal(walks, _hero.isMoving);
        Until(() => !_hero.isMoving && sprite.Color.A == 1, 5);
        Assert.Equal(new Vector2i(x, y), _hero.GetLogicPosition());
    }

    [Fact]
    public void Who_stands_on_somebody_elses_cell_goes_on_from_where_he_stands()
    {
        _hero.SetLogicPosition(new(18, 21));
        _hero.Move(new(20, 21), SPEED); // the house's own ground
        Until(() => !_hero.isMoving, 5);
        Assert.Equal(new Vector2(20, 21), CellOf(_hero), (a, b) => Vector2.Distance(a, b) < 0.1f);
        var before = CellOf(_hero);
        _hero.Move(new(26, 21), SPEED);
        Step();
        // The next way must begin where he stands: in one frame he may go 7 / 60 * 2.1 = 0.245
        // cells at most, not back to an earlier cell.
        Assert.InRange(Vector2.Distance(before, CellOf(_hero)), 0, SPEED / 60 * 2.1f);
    }

    [Fact]
    public void The_newest_order_wins_and_the_cell_is_remembered()
    {
        _hero.Move(new(5, 14), SPEED);
        // After 20 frames he is some 2.3 cells on his way, so the second order meets him walking.
        Step(20);
        _hero.Move(new(12, 10), SPEED);
        Until(() => !_hero.isMoving, 5);
        Assert.Equal(new Vector2i(12, 10), _hero.GetLogicPosition());
        Assert.Same(_hero.m_data, Map.GetRegistObj(12, 10));
        Assert.Null(Map.GetRegistObj(5, 6));
        Map.LoadMap(1, force: true);
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Until(() => loaded.IsCompleted, 10);
        // Loading has made a new game object, so the hero is asked for again.
        Assert.Equal(new Vector2i(12, 10), Map.CurPlayerGameobject!.GetLogicPosition());
    }

    /// <summary>Each stroke has a sound and an effect, but these tables have neither.</summary>
    void ExpectNoise(int strokes)
    {
        ExpectError("sound_id 是 mine1", strokes);
        ExpectError("找不到特效 20021", strokes);
    }

    [Theory]
    [InlineData(25, 1)]
    [InlineData(26, 2)]
    [InlineData(50, 2)]
    [InlineData(51, 3)]
    public void What_costs_more_takes_more_strokes(int cost, int strokes)
    {
        // One stroke covers 25 of the cost, and a started 25 takes a whole one: 25 needs one, 26
        // and 50 need two, 51 needs three.
        var tree = Map.GetGameObjectData(2)!;
        var walks = new List<bool>();
        tree.LeftCost = cost;
        // Registered before Mine, which reports the start of the walk before it returns; false
        // follows when he has arrived.
        EventManager.Instance.RegisterEvent(EventConfig.PLAYER_MINE_WALKING_SETTING, args => walks.Add((bool)args[0]!));
        _hero.Mine(tree);
        Assert.Equal([true], walks);
        Until(() => walks.Count == 2, 5);
        Assert.Equal([true, false], walks);
        // Beside the tree but not on its cell; 18 is three cells off on both axes.
        Assert.InRange((_hero.GetLogicPosition() - tree.logic_pos).sqrMagnitude, 1, 18);

        int frames = 0;
        for (; _hero.IsMining; frames++) Step();
        // A stroke lasts 0.9 seconds, so three take 2.7 seconds or 162 frames, give or take six.
        Assert.Equal(strokes * 0.9f, frames / 60f, 0.1f);
        ExpectNoise(strokes);
    }

    [Fact]
    public void The_player_can_be_called_back_on_the_way_to_his_work()
    {
        _hero.Mine(Map.GetGameObjectData(2)!);
        Step(10);
        _hero.CancelMineHandler();
        Assert.False(_hero.IsMining || _hero.isMoving);
        var cell = CellOf(_hero);
        Step(30);
        Assert.Equal(cell, CellOf(_hero));
    }

    [Fact]
    public void What_is_gone_when_the_player_comes_holds_up_nothing()
    {
        var first = Map.GetGameObjectData(2)!;
        var second = Map.GetGameObjectData(3)!;
        first.LeftCost = second.LeftCost = 1;
        Map.NoticeActorMine(first);
        Map.NoticeActorMine(second);
        Step(5);
        Map.DestroyGameObject(first.id, now: true);
        // IsMining already holds on the way there, so he must also stand still, and near the
        // second tree.
        Until(() => _hero.IsMining && !_hero.isMoving && (_hero.GetLogicPosition() - second.logic_pos).sqrMagnitude <= 18, 10);
        Until(() => !_hero.IsMining, 5);
        // With a cost of 1 the second tree takes one stroke; none may fall on the first.
        ExpectNoise(strokes: 1);
    }

    [Fact]
    public void Who_leaves_in_the_middle_of_a_walk_leaves_his_cells_too()
    {
        // Kept here because the cells hold the data, while the game object is about to go.
        var data = _hero.m_data;
        _hero.Move(new(5, 16), SPEED);
        Step(5);
        Map.DestroyGameObject(data.id);
        Until(() => !_hero.Exists(), 2);
        // A walk may book cells along the way, so the whole map is searched, not just the start
        // and the target.
        Assert.DoesNotContain(data, Enumerable.Range(0, 40 * 40).Select(cell => Map.GetRegistObj(cell)));
    }
}
