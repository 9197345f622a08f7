/*
 * Tests the sideways movement of the race tracks and the replay of a round, with no game or window
 * behind them. RaceTrack needs its range set and a place shown before it is grabbed; Drag and Step
 * then move its Offset frame by frame. RaceReplay is stepped until it returns false, and Scores
 * holds the standing in between.
 */
using static Town.RespCommon;

namespace Town.Tests;

public class RaceTests
{
    const float FRAME = 1 / 60f;

    readonly RaceTrack _track = new(zero: 500, centre: 900, width: 1400);

    [Theory]
    [InlineData(1000, 900)] // in the middle
    [InlineData(3000, 900)]
    [InlineData(0, 500)] // the last boat has no track behind it to show
    public void The_boat_that_one_looks_at_lies_in_the_middle_if_there_is_room(int score, float at)
    {
        _track.SetRange([0, 1000, 3000]);
        _track.ShowAt(score);
        Assert.Equal(at, _track.PositionOf(score) + _track.Offset, 0.01f);
    }

    [Fact]
    public void A_finger_pulls_the_tracks_a_little_beyond_their_end_and_they_come_back()
    {
        _track.SetRange([0, 1000]);
        _track.ShowAt(0);
        _track.Grab();
        // Twenty pulls of 30 make 600, but the offset must stay within 500, so the track gives way
        // less and less or stops. After release it has 120 frames, two seconds, to return to
        // exactly 0.
        for (int i = 0; i < 20; i++) _track.Drag(new(30, 0), FRAME);
        Assert.InRange(_track.Offset, 50, 500);
        _track.Release();
        for (int i = 0; i < 120; i++) _track.Step(FRAME);
        Assert.Equal(0, _track.Offset);
    }

    [Fact]
    public void Tracks_let_go_in_motion_glide_on_and_come_to_rest_on_a_whole_unit()
    {
        _track.SetRange([0, 10_000]);
        _track.ShowAt(5000);
        _track.Grab();
        _track.Drag(new(20, 3), FRAME);
        float left = _track.Offset;
        _track.Release();
        for (int i = 0; i < 600; i++) _track.Step(FRAME);
        Assert.True(_track.Offset > left + 50);
        Assert.Equal(MathF.Round(_track.Offset), _track.Offset);
    }

    [Fact]
    public void A_move_up_or_down_is_the_lists()
    {
        _track.SetRange([0, 10_000]);
        _track.ShowAt(5000);
        float before = _track.Offset;
        _track.Grab();
        // One unit more upwards than sideways is enough to leave the move to the list, so the
        // offset must not change at all.
        _track.Drag(new(20, 21), FRAME);
        _track.Release();
        _track.Step(FRAME);
        Assert.Equal(before, _track.Offset);
    }

    [Fact]
    public void Nobody_grabs_a_track_that_is_on_its_way()
    {
        _track.SetRange([0, 10_000]);
        _track.ShowAt(0);
        _track.JumpTo(5000);
        _track.Grab();
        _track.Drag(new(400, 0), FRAME);
        for (int i = 0; i < 600; i++) _track.Step(FRAME);
        Assert.Equal(900, _track.PositionOf(5000) + _track.Offset, 0.5f);
    }

    [Fact]
    public void A_round_is_raced_again_day_by_day_and_ends_as_it_ended()
    {
        // The first boat has two daily scores for three days and still has to end at its final
        // score of 40. The standings after days one and two, (10, 0) and (25, 90), must turn up on
        // the way.
        var replay = RaceReplay.OfRound([Boat(40, 10, 25), Boat(90, 0, 90, 90)], days: 3);
        HashSet<(int, int)> seen = [];
        float seconds = 0;
        while (replay.Step(FRAME))
        {
            seen.Add((replay.Scores[0], replay.Scores[1]));
            seconds += FRAME;
        }
        Assert.Equal([40, 90], replay.Scores);
        Assert.Contains((10, 0), seen);
        Assert.Contains((25, 90), seen);
        Assert.InRange(seconds, 3, 7);
    }

    [Fact]
    public void A_race_without_boats_or_days_ends_at_once()
    {
        var replay = RaceReplay.OfRound([], days: 0);
        // The limit of 120 steps keeps a replay that doesn't end from hanging the test; the check
        // below then fails instead.
        for (int i = 0; i < 120 && replay.Step(FRAME); i++) { }
        Assert.False(replay.Step(FRAME));
        Assert.Empty(replay.Scores);
    }

    static RespGuildActGroupRankData Boat(int score, params int[] days) => new() { score = score, scoreList = days };
}
