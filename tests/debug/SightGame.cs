namespace Town.Tests;

/// <summary>Compares what a player sees with what he would see if he came in anew.</summary>
public abstract class SightGame : RandomGame
{
    const int LOOKS = 4, BETWEEN = 17;

    /// <summary>Starts the game as this prepared account, until nothing opens by itself any more.</summary>
    protected void ComeIn(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Start();
        SettleDown();
    }

    /// <summary>The game is left and started; the server goes on.</summary>
    protected void ComeInAgain()
    {
        StartObject.Restart();
        Step(10);
        SettleDown();
    }

    protected void SettleDown()
    {
        Until(static () => IsOnMap, 90);
        Play("calm");
    }

    /// <summary>A step of a tour.</summary>
    protected void Play(params string[] words)
    {
        var hand = new Node("hand").Add<Tour>();
        var doing = hand.StartRoutine(hand.Play(words));
        Until(() => doing.IsOver, 70, string.Join(' ', words));
        Assert.False(Tour.HasFailed, string.Join(' ', words));
        hand.Node.Destroy();
    }

    /// <summary>What stays while one looks: no breath, no step and no blink.</summary>
    protected string[] Look()
    {
        string[] seen = Sight.Now();
        for (int i = 0; i < LOOKS; i++)
        {
            Step(BETWEEN);
            string[] changed = Sight.Difference(seen, Sight.Now());
            seen = [.. seen.Where(line => !changed.Contains($"- {line}"))];
        }
        return seen;
    }
}
