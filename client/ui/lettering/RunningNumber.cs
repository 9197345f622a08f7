namespace Town;

/// <summary>A number on a label that runs to its new value instead of jumping there.</summary>
public sealed class RunningNumber : Component
{
    const float TIME = 0.6f;

    /// <summary>Formats the number.</summary>
    public Func<long, string> Write = static number => UtilsFunc.Number(number);

    long _shown;
    Tween? _run;

    /// <summary>The number to which it runs.</summary>
    public long Value { get; private set; }

    public static RunningNumber Of(Text label, Func<long, string>? write = null)
    {
        var number = label.Node.GetOrAdd<RunningNumber>();
        if (write is not null) number.Write = write;
        return number;
    }

    /// <summary>Shows a number at once.</summary>
    public void Set(long value)
    {
        _run?.Kill();
        Value = value;
        Show(value);
    }

    public Tween RunTo(long value, float seconds = TIME)
    {
        _run?.Kill();
        Value = value;
        return _run = Tweens.Value(this, seconds, () => _shown, Show, value);
    }

    void Show(long value)
    {
        _shown = value;
        Get<Text>()!.Value = Write(value);
    }
}
