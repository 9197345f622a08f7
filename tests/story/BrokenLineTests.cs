using Town.Server;

namespace Town.Tests;

/// <summary>A newcomer plays the first tasks over a bad connection: it breaks once at every kind of request, after the server has carried
/// it out and before the client knows.</summary>
public sealed class BrokenLineTests : RandomGame
{
    /// <summary>The time limit for each task, in seconds. On a good connection it takes one minute.</summary>
    const float PATIENCE = 400;

    [Fact]
    public void A_newcomer_gets_on_all_the_same()
    {
        AppContext.SetData(QMConfig.ACCOUNT, "new");
        Luck.Source = Rehearsal.Dice();
        FrameTime = 1 / 30f;
        Start();
        Until(static () => IsOnMap, 90);
        var hand = new Node("hand").Add<Tour>();
        Scene.KeepAcrossLoads(hand.Node);
        HashSet<string> broken = [];
        Server.Faults.Each = op => IsOnMap && broken.Add(op) ? Fault.Close : null;
        foreach (string task in (string[])["1001", "1002", "1003", "1004", "1005", "1006"])
        {
            var doing = hand.StartRoutine(hand.Play(["task", task]));
            Until(() => doing.IsOver, PATIENCE, task);
            Assert.False(Tour.HasFailed, task);
            Assert.Equal(Books.Kept(Account).Order(), Books.Told.Order());
        }
        Assert.True(broken.Count > 5, $"only {string.Join(' ', broken)}"); // which ones depends on what else is on the screen
    }
}
