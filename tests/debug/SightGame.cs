namespace Town.Tests;

/// <summary>Base of tests that compare what a player sees with what a new login would show.</summary>
public abstract class SightGame : RandomGame
{
    const int LOOKS = 4, BETWEEN = 17;

    /// <summary>Starts the game with a prepared account, and waits until nothing opens by itself any more.</summary>
    protected void ComeIn(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Start();
        SettleDown();
    }

    /// <summary>Restarts the game, while the server goes on.</summary>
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

    /// <summary>Plays a step of a tour.</summary>
    protected void Play(params string[] words)
    {
        var hand = new Node("hand").Add<Tour>();
        var doing = hand.StartRoutine(hand.Play(words));
        Until(() => doing.IsOver, 70, string.Join(' ', words));
        Assert.False(Tour.HasFailed, string.Join(' ', words));
        hand.Node.Destroy();
    }

    /// <summary>Returns what stays the same for a moment, without anything that breathes, walks or blinks.</summary>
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
