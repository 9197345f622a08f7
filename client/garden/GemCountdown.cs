namespace Town;

/// <summary>A countdown and the price that ends it. Texts are written only when a second has passed.</summary>
/// <param name="price">How many gems the rest of the wait costs.</param>
/// <param name="over">What it shows when no time is left.</param>
public sealed class GemCountdown(Text time, Text? gems, Func<int, int> price, string over = "")
{
    int _left = -1;

    /// <summary>The seconds that were left when it was last shown.</summary>
    public int Left => Math.Max(_left, 0);

    public int Price => price(Left);

    /// <summary>To be called before it counts something else.</summary>
    public void Reset() => _left = -1;

    /// <summary>Shows the time that is left. Returns false when it is over.</summary>
    public bool Show(int endTime) => ShowLeft(Math.Max(0, endTime - Now));

    public bool ShowLeft(int left)
    {
        if (left != _left)
        {
            _left = left;
            time.Value = left < 1 ? over : UtilsFunc.formatH2M2S2Timer(left);
            gems?.Value = $"{price(left)}";
        }
        return left > 0;
    }
}
