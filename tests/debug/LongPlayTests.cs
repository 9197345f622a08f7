namespace Town.Tests;

/// <summary>For "./bench soak": somebody plays for three hours.</summary>
public sealed class LongPlayTests : RandomGame
{
    const int Minute = 60 * 60, First = 10, Last = 180;

    [Fact(Explicit = true)]
    public void Memory_of_a_long_evening()
    {
        Play(seed: 1);
        Step(First * Minute);
        double early = Megabytes();
        Step((Last - First) * Minute);
        Errors.Clear();
        Console.WriteLine(FormattableString.Invariant($"memory {early:0.0} {Megabytes():0.0}"));
    }

    static double Megabytes() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;
}
