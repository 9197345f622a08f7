/*
 * Checks tweens and sequences by stepping frames of 1/60 s and comparing positions and the order
 * of callbacks. Most tests move the X of one node with Move, let Note collect the names of
 * callbacks in _calls, and compare and empty that list with CheckCalls. Where a tween should be
 * over, they often step one frame more than its length, so that rounding of the summed frame times
 * cannot matter. Loop.Frame replaces Step where a single long frame is wanted.
 */
namespace Town.Tests;

/// <summary>Values that change over time, alone and in sequences.</summary>
public sealed class TweenTests : EngineTest
{
    readonly Node _node = new("moved");
    readonly List<string> _calls = [];

    float X => _node.LocalPosition.X;

    /// <summary>
    /// Linear, so that positions can be worked out from the time: 15 frames of a move from 0 to 10
    /// in 0.5 s give 5.
    /// </summary>
    Tween Move(float to, float seconds = 1) => _node.LocalMoveX(to, seconds).SetEase(Ease.Linear);

    Action Note(string text) => () => _calls.Add(text);

    void CheckCalls(params string[] expected)
    {
        Assert.Equal(expected, _calls);
        // Emptied after each check, so the next one sees only what has come since.
        _calls.Clear();
    }

    [Fact]
    public void Start_values_are_read_when_a_tween_begins()
    {
        Move(100).SetDelay(0.5f).OnStart(Note("start"));
        // Moved after the tween was made but before its delay is over, so it must start from 50.
        // After 60 frames it is half a second under way: 50 + 25 = 75.
        _node.LocalPosition = new(50, 0, 0);
        Step(28);
        CheckCalls();
        Step(32);
        CheckCalls("start");
        Assert.Equal(75, X, 1f);
        Step(31);
        Assert.Equal(100, X);
        Assert.False(Tweens.IsTweening(_node));

        _node.LocalPosition = default;
        Tweens.Sequence().Append(Move(10, 0.5f)).Append(Move(20, 0.5f)); // the second leg starts where the first one ended
        Step(45);
        Assert.Equal(15, X, 0.1f);
    }

    [Fact]
    public void A_long_frame_skips_nothing_and_keeps_the_order()
    {
        Tweens.Sequence(_node)
            .Append(Move(1, 0.05f).OnStart(Note("moves")).OnComplete(Note("moved")))
            .InsertCall(0.03f, Note("midway"))
            .AppendCall(Note("called")).AppendPause(0.01f)
            .Append(_node.Scale(2, 0).OnComplete(Note("scaled")))
            .OnComplete(Note("done")).OnEnd(Note("end"));
        // The sequence takes 0.06 s in all, so this one frame runs past its end. The inserted call
        // at 0.03 s must still come before the end of the move at 0.05 s, and the scaling without
        // any duration must not be lost.
        Loop.Frame(0.1f);
        CheckCalls("moves", "midway", "moved", "called", "scaled", "done", "end");
        Assert.Equal(2, _node.LocalScale.X);
    }

    /// <summary>Where a motion from 0 to 10 in 0.5 s stands, and what it has reported, after some frames of 1/60 s.</summary>
    [Theory]
    [InlineData(1, LoopKind.Restart, 15, 5, 0)]
    [InlineData(1, LoopKind.Restart, 31, 10, 1)]
    [InlineData(2, LoopKind.Restart, 45, 5, 0)]
    [InlineData(2, LoopKind.Restart, 61, 10, 1)]
    [InlineData(2, LoopKind.BackAndForth, 45, 5, 0)]
    [InlineData(2, LoopKind.BackAndForth, 61, 0, 1)]
    [InlineData(3, LoopKind.BackAndForth, 91, 10, 1)]
    [InlineData(-1, LoopKind.Restart, 606, 2, 0)]
    [InlineData(-1, LoopKind.BackAndForth, 636, 8, 0)]
    public void Loops(int count, LoopKind kind, int frames, float x, int completed)
    {
        // The same motion runs once alone and once inside a sequence, and both must agree in every
        // case. Endless loops show where a pass stands: 606 frames are 20 passes of 30 and 6
        // frames, so 2; 636 are 21 passes and 6 frames, on the way back, so 8.
        Move(10, 0.5f).SetLoops(count, kind).OnComplete(Note("done"));
        var inSequence = new Node("other");
        Tweens.Sequence(inSequence).Append(inSequence.LocalMoveX(10, 0.5f).SetEase(Ease.Linear)).SetLoops(count, kind)
            .OnComplete(Note("done"));
        Step(frames);
        Assert.Equal(x, X, 0.2f);
        Assert.Equal(X, inSequence.LocalPosition.X, 0.001f);
        // Both motions write "done", which makes two calls for each completion.
        Assert.Equal(2 * completed, _calls.Count);
    }

    [Fact]
    public void Every_pass_of_a_sequence_begins_like_the_first()
    {
        // A hop and back, then a rest, in an endless loop, as the stars of a window do.
        var hop = Tweens.Sequence(_node).AppendPause(0.1f)
            .Append(Move(10, 0.2f).SetLoops(2, LoopKind.BackAndForth).OnComplete(Note("hopped"))).AppendPause(0.1f)
            .AppendCall(Note("rested")).SetLoops(-1);
        // One pass takes 0.1 + 2 x 0.2 + 0.1 = 0.6 s, or 36 frames; after 18 the hop is at its
        // top.
        Step(18);
        Assert.Equal(10, X, 0.01f);
        // The extra frame carries the time beyond the border of the pass, so that calls at its
        // very end have been made.
        Step(36 + 1);
        CheckCalls("hopped", "rested");
        Assert.Equal(10, X, 1f);
        Step(18);
        CheckCalls("hopped", "rested");

        _node.LocalPosition = new(77, 0, 0);
        hop.Restart();
        // Back to the start value read in the first pass, not to the 77 set in between.
        Assert.Equal(0, X);
        hop.Kill(complete: true); // there is no end to jump to
        Step(5);
        Assert.Equal(0, X);
        CheckCalls();
    }

    [Fact]
    public void A_sequence_swings_back_through_all_its_legs()
    {
        Tweens.Sequence(_node).Append(Move(10, 0.5f)).AppendCall(Note("halfway")).Append(Move(30, 0.5f)).SetLoops(3, LoopKind.BackAndForth);
        Step(15);
        // Looks at 0.25 s, 0.75 s and so on. The second pass runs the legs in reverse order, 20
        // and then 5, and the third goes forwards again.
        foreach (float x in new[] { 5f, 20, 20, 5, 5, 20 })
        {
            Assert.Equal(x, X, 0.1f);
            Step(30);
        }
        Assert.Equal(30, X);
        // The call is made in the two forward passes only, not on the way back.
        CheckCalls("halfway", "halfway");
    }

    [Fact]
    public void Completing_runs_what_is_inside()
    {
        var sequence = Tweens.Sequence(_node).Append(Move(10).OnComplete(Note("moved"))).AppendCall(Note("called")).SetLoops(2);
        Step(5);
        // Callbacks added while the sequence is running count as well.
        sequence.OnComplete(Note("done")).OnEnd(Note("end"));
        sequence.Kill(complete: true);
        // Completing plays both passes to the end with their inner calls, and only then reports
        // done and end.
        CheckCalls("moved", "called", "moved", "called", "done", "end");
        Assert.Equal(10, X);

        Move(20).OnComplete(Note("moved")).OnEnd(Note("end"));
        // Without "complete" the tween stops where it is: OnEnd is called, OnComplete is not.
        Tweens.Kill(_node);
        CheckCalls("end");
        var endless = new Node("arrow").Spin(new(0, 0, 360), 1).SetLoops(-1);
        Move(20).OnComplete(Note("moved"));
        // An endless tween has no end to be taken to, so it is passed over and goes on playing.
        Tweens.CompleteAll();
        CheckCalls("moved");
        Assert.True(endless.IsPlaying);

        Move(90).OnComplete(Note("goes on")); // a tap stops the camera where it is, and what waits for it still goes on
        Step(30);
        // Halfway from 20 to 90 is 55. Unlike Kill without "complete", cutting short still leads
        // to OnComplete, and the position stays.
        Tweens.Of(_node)[0].CutShort();
        Step(30);
        CheckCalls("goes on");
        Assert.Equal(55, X, 1f);
    }

    [Fact]
    public void Targets_are_exact()
    {
        var sprite = _node.Add<SpriteRenderer>();
        Move(10);
        // The target of this tween is the sprite and not its node, so killing the tweens of the
        // node leaves the fade running.
        sprite.Fade(0, 1);
        Assert.True(Tweens.IsTweening(sprite));
        Tweens.Kill(_node);
        Step(30);
        Assert.Equal((0, true), (X, sprite.Color.A < 0.5f));
        Assert.Single(Tweens.Of(sprite));
        Assert.Empty(Tweens.Of(_node));

        _node.SetActive(false); // hidden windows finish closing
        Step(31);
        Assert.Equal(0, sprite.Color.A);
    }

    [Fact]
    public void A_destroyed_target_ends_its_tween_silently()
    {
        var task = Move(10).OnComplete(Note("done")).OnEnd(Note("end")).Task;
        var other = new Node("other");
        // The inner tween has _node as its target, the sequence has "other". When _node goes, only
        // that leg falls silent and the next call is still made; once "other" destroys itself, the
        // rest of the sequence is dropped.
        Tweens.Sequence(other).Append(_node.Scale(2, 0.1f).OnComplete(Note("scaled"))).AppendCall(Note("goes on")).AppendCall(other.Destroy)
            .AppendCall(Note("too late")).OnComplete(Note("too late"));
        Step();
        _node.Destroy();
        Step(90);
        CheckCalls("goes on");
        // Whoever awaits the task is released, although neither OnComplete nor OnEnd was called.
        Assert.True(task.IsCompleted);
    }

    [Fact]
    public void Callbacks_may_stop_and_start_whatever_they_like()
    {
        // Declared before it is assigned, because the callback refers to the tween that is still
        // being made.
        Tween? first = null;
        first = Move(10, 0.1f).OnUpdate(() => first!.Kill(complete: true)).OnComplete(() => Move(20, 0).OnComplete(Note("next")))
            .OnEnd(Note("end"));
        Step();
        // Killing it in its first update completes it at once. The tween started from OnComplete
        // has no duration, yet it only runs in the next frame, so "next" is not there yet.
        CheckCalls("end");
        Assert.Equal(10, X);
        Step();
        CheckCalls("next");

        Sequence? sequence = null;
        sequence = Tweens.Sequence(_node).AppendCall(() => sequence!.Kill(complete: true)).AppendCall(Note("with it")).Append(Move(30))
            .AppendCall(Note("later"));
        Step();
        // The first call completes the sequence that is just making it; the remaining steps run
        // once each and in order.
        CheckCalls("with it", "later");
        Assert.Equal(30, X);

        int runs = 0;
        Tween? again = null;
        // Restarting from its own OnComplete keeps the tween alive. Three runs of 3 frames fit
        // into the 20 frames, and after the last it is gone.
        again = Move(0, 0.05f).OnComplete(() => { if (++runs < 3) again!.Restart(); });
        Step(20);
        Assert.Equal((3, false), (runs, again.IsAlive));
    }

    [Fact]
    public void What_fails_is_logged_once_and_still_reports_its_end()
    {
        Tweens.Progress(_node, 0.1f, _ => throw new InvalidOperationException("gone"))
            .OnComplete(() => throw new InvalidOperationException("oops")).OnComplete(Note("done"));
        // The tween would run for 6 frames, but its failure is expected in the log once. The
        // second OnComplete is called although the first one throws.
        Step(10);
        CheckCalls("done");
        ExpectError("gone");
        ExpectError("oops");
    }

    [Fact]
    public void A_tween_plays_backwards_pauses_and_restarts()
    {
        var tween = Move(10, 0.5f).OnEnd(Note("end"));
        tween.Pause();
        Step(60);
        Assert.Equal((0, 0), (X, tween.Elapsed));
        tween.Play();
        Step(31);
        Assert.Equal((10, 0.5f), (X, tween.Elapsed));
        // A finished tween can still be turned around: 15 frames back from 10 give 5, and 6 frames
        // forwards again add 2.
        tween.Play(backwards: true);
        Step(15);
        Assert.Equal(5, X, 0.2f);
        tween.Play();
        Step(6);
        Assert.Equal(7, X, 0.2f);
        tween.Restart();
        Assert.Equal(0, X);
        Step(31);
        // One end for the first arrival and one after the restart; the run that was turned around
        // midway reports none.
        CheckCalls("end", "end");
    }

    [Fact]
    public void However_quickly_something_is_punched_it_comes_to_rest_where_it_was()
    {
        for (int i = 0; i < 5; i++)
        {
            // Each punch takes 24 frames and the next comes after 7, so they overlap. If a punch
            // took the scale of the moment for its resting place, the node would not come back to
            // exactly one.
            _node.PunchScale(new(0.2f), 0.4f, vibrato: 2);
            Step(7);
        }
        Step(60);
        Assert.Equal(Vector3.One, _node.LocalScale);
    }

    [Fact]
    public void Whole_numbers_turns_and_shakes_can_be_tweened()
    {
        int count = 3;
        var seen = new HashSet<int>();
        // The cast cuts off fractions, so 8 is only seen if the last value is exact.
        Tweens.Value(_node, 0.5f, () => count, value => seen.Add(count = (int)value), 8);
        Step(31);
        Assert.Equal([3, 4, 5, 6, 7, 8], seen.Order());

        _node.LocalAngles = new(0, 0, 350);
        // From 350 to 10 the short way is 20 degrees. After 24 of 30 frames 16 of them are done:
        // 366, which is read as 6.
        _node.LocalRotate(new(0, 0, 10), 0.5f).SetEase(Ease.Linear);
        Step(24);
        Assert.Equal(6, _node.LocalAngles.Z, 1f);
        Step(7);
        // Goes the whole way instead: from 10 to 370 is a full turn, and half of it is at 190.
        _node.LocalRotateFar(new(0, 0, 370), 0.5f).SetEase(Ease.Linear);
        Step(15);
        Assert.Equal(190, _node.LocalAngles.Z, 1f);
        Step(16);

        float most = 0;
        _node.PunchScale(new(0.2f), 0.1f, vibrato: 1, elasticity: 0).OnUpdate(() => most = MathF.Max(most, _node.LocalScale.X));
        _node.ShakeRotation(0.3f, new(0, 0, 15)).SetEase(Ease.InQuad);
        Step(30);
        // The punch reaches its full 0.2 above one, and afterwards both scale and angle rest where
        // they were before.
        Assert.Equal(1.2f, most, 0.01f);
        Assert.Equal((1, 10), (_node.LocalScale.X, MathF.Round(_node.LocalAngles.Z)));
    }

    [Fact]
    public void Calls_on_the_real_clock_do_not_wait_for_slow_frames()
    {
        var clock = new SteppedClock();
        Clock.Source = clock;
        Tweens.Call(_node, 2, Note("game"));
        Tweens.Call(_node, 2, Note("real")).InRealTime();
        Tweens.Call(null, 0, Note("at once"));
        Step();
        CheckCalls("at once");
        clock.Now += TimeSpan.FromSeconds(2);
        // The clock has moved by 2 s, but so long a frame does not count in full for game time:
        // "game" still waits, and only the call in real time is made.
        Loop.Frame(2);
        CheckCalls("real");
        Step(120);
        CheckCalls("game");
    }
}
