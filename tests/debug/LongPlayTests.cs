namespace Town.Tests;

/// <summary>For "./bench soak": somebody plays for three hours.</summary>
public sealed class LongPlayTests : RandomGame
{
    const int Minute = 60 * 60, First = 30, Last = 180, Looks = 5;

    /// <summary>The texts aren't checked, as all that were ever read would stay in memory.</summary>
    public LongPlayTests() => IsProofread = false;

    [Theory(Explicit = true)]
    [MemberData(nameof(Seeds), 1)]
    public void Memory_of_a_long_evening(int seed)
    {
        Bundle.KeepsAll = false;
        Play(seed);
        Step((First - Looks / 2) * Minute);
        double early = Megabytes();
        Step((Last - First - Looks) * Minute);
        double late = Megabytes();
        Console.WriteLine(FormattableString.Invariant($"\nmemory {early:0.0} {late:0.0}"));
    }

    /// <summary>
    /// Returns the lowest memory use of several minutes, measured at home: what other maps or windows need for a while doesn't count. The
    /// server shares the process, so it restarts first: what it remembers of players isn't the game's.
    /// </summary>
    double Megabytes()
    {
        StopServer();
        StartServerAgain();
        double least = double.MaxValue;
        for (int i = 0; i < Looks; i++)
        {
            Player.WantsBag = true;
            Until(static () => IsAtBag, 600);
            if (!moduleMap.IsHomeMap()) moduleMap.SwitchMap(moduleTpl.GetHomeMapId(), force: true);
            Until(static () => IsOnMap && moduleMap.IsHomeMap());
            Content.ForgetComplaints();
            least = Math.Min(least, Machine.Memory() / 1e6);
            Player.WantsBag = false;
            Step(Minute);
        }
        return least;
    }
}
