namespace Town.Tests;

public class TweenTests : EngineTest
{
    readonly Node _node = new("moved");
    readonly List<string> _calls = [];

    [Fact]
    public void StartValuesAreReadWhenATweenBegins()
    {
        _node.LocalMoveX(100, 1).SetEase(Ease.Linear).SetDelay(0.5f);
        _node.LocalPosition = new(50, 0, 0);
        Step(60);
        Assert.Equal(75, _node.LocalPosition.X, 1f);
        Step(31);
        Assert.Equal(100, _node.LocalPosition.X);
        Assert.False(Tweens.IsTweening(_node));
    }

    [Fact]
    public void ALongFrameSkipsNoCallback()
    {
        Tweens.Sequence(_node).AppendCall(() => _calls.Add("first")).AppendPause(0.01f).AppendCall(() => _calls.Add("second"))
            .Append(_node.Scale(2, 0).OnComplete(() => _calls.Add("scaled"))).OnComplete(() => _calls.Add("done")).OnEnd(() => _calls.Add("end"));
        Step();
        Step();
        Assert.Equal(["first", "second", "scaled", "done", "end"], _calls);
        Assert.Equal(2, _node.LocalScale.X);
    }

    [Fact]
    public void KillingWithCompletionRunsInnerCallbacks()
    {
        var sequence = Tweens.Sequence(_node).Append(_node.LocalMoveX(10, 1).OnComplete(() => _calls.Add("moved"))).AppendCall(() => _calls.Add("called"));
        Step(5);
        sequence.Kill(complete: true);
        Assert.Equal(["moved", "called"], _calls);
        Assert.Equal(10, _node.LocalPosition.X);
    }

    [Fact]
    public void ADestroyedTargetEndsItSilently()
    {
        var task = _node.LocalMoveX(10, 1).OnComplete(() => _calls.Add("done")).OnEnd(() => _calls.Add("end")).Task;
        Step();
        _node.Destroy();
        Step(90);
        Assert.Empty(_calls);
        Assert.True(task.IsCompleted);
    }

    [Fact]
    public void LoopsGoBackAndForth()
    {
        _node.LocalMoveX(10, 0.5f).SetEase(Ease.Linear).SetLoops(2, LoopKind.BackAndForth);
        Step(45);
        Assert.Equal(5, _node.LocalPosition.X, 0.3f);
        Step(16);
        Assert.Equal(0, _node.LocalPosition.X, 0.001f);
    }
}
