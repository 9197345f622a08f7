namespace Town.Tests;

/// <summary>For "./bench soak": somebody plays for three hours.</summary>
public sealed class LongPlayTests : RandomGame
{
    const int Minute = 60 * 60, First = 10, Last = 180, Looks = 9;

    [Fact(Explicit = true)]
    public void Memory_of_a_long_evening()
    {
        Bundle.KeepsAll = false;
        Play(seed: 1);
        Step((First - Looks / 2) * Minute);
        double early = Megabytes();
        Step((Last - First - Looks) * Minute);
        double late = Megabytes();
        Errors.Clear();
        Console.WriteLine(FormattableString.Invariant($"memory {early:0.0} {late:0.0}"));
    }

    /// <summary>The least of some minutes: what a map or a window needs while it is there isn't lost.</summary>
    double Megabytes()
    {
        double least = double.MaxValue;
        for (int i = 0; i < Looks; i++)
        {
            least = Math.Min(least, Machine.Memory() / 1e6);
            Step(Minute);
        }
        return least;
    }
}
