using System.Text.RegularExpressions;

namespace Town;

/// <summary>
/// Says a line letter by letter. The whole line is laid out at the beginning, so no word jumps to the next row while it appears.
/// </summary>
public sealed partial class TypewriterEffectEx : Component
{
    public int charsPerSecond = 50;

    /// <summary>Seconds to breathe after every word.</summary>
    public float delayOnSpace;

    /// <summary>Called whenever a line ends.</summary>
    public Action? onFinished;

    Text mLabel => field ??= Get<Text>() ?? throw new InvalidOperationException($"{Node.Path} needs a Text component");
    string _letters = "";
    double _next;

    /// <summary>Whether letters are still to come.</summary>
    public bool isActive { get; private set; }

    /// <summary>Says another line; one that is being said ends first.</summary>
    /// <param name="listener">Called at the end of this and of every later line.</param>
    public void WordByWord(string content, Action? listener = null)
    {
        Finish();
        mLabel.Value = content;
        mLabel.ShownLetters = 0;
        _letters = Marks().Replace(content, "");
        _next = Clock.RealSeconds;
        isActive = true;
        onFinished -= listener;
        onFinished += listener;
    }

    /// <summary>Shows the whole line at once.</summary>
    public void Finish()
    {
        if (!isActive) return;
        mLabel.ShownLetters = int.MaxValue;
        isActive = false; // a listener may begin the next line
        onFinished?.Invoke();
    }

    protected override void Update()
    {
        if (!isActive) return;
        int shown = mLabel.ShownLetters;
        for (; shown < _letters.Length && _next <= Clock.RealSeconds; shown++)
            _next += 1.0 / Math.Max(1, charsPerSecond) + (_letters[shown] == ' ' ? delayOnSpace : 0);
        mLabel.ShownLetters = shown;
        if (shown == _letters.Length) Finish();
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Marks();
}
