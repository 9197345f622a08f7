namespace Town;

/// <summary>Something that is on only while a method runs, such as a veil over a window.</summary>
public sealed class Meanwhile : IDisposable
{
    readonly Action<bool> _turn;

    Meanwhile(Action<bool> turn) => _turn = turn;

    /// <summary>Switches something on, and off again when the caller disposes of the result. With <c>using</c> that happens however the
    /// method ends, even if its window closes while it waits: <c>using var veil = Meanwhile.On(mask.SetActive);</c></summary>
    public static Meanwhile On(Action<bool> turn)
    {
        turn(true);
        return new(turn);
    }

    public void Dispose() => _turn(false);
}
