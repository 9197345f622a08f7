namespace Town;

/// <summary>
/// Whoever taps twice means what his first tap has hit. For a third of a second a tap at the same place goes there or nowhere: not to what
/// has opened under the finger, nor to what has moved up, nor to what lay below something that went. Some hands are slower: what may cost
/// something, or closes a window, waits for half a second. Whoever goes on tapping leafs, and each of his taps counts.
/// </summary>
public static class QuickTaps
{
    /// <summary>Seconds in which nobody has seen yet what his first tap has opened.</summary>
    public const float DOUBLE_TAP = 0.35f;

    const float SURPRISE = 0.8f, SEEN = 0.5f;

    /// <summary>What has answered last, and before that.</summary>
    static (Node? Last, Node? Before) _answered;
    static Vector2 _answeredAt;

    /// <summary>The last touch of all, also one on the town, or one that did nothing.</summary>
    static (Vector2 At, double When) _touched;

    /// <summary>The first of several taps at one place.</summary>
    static double _firstWhen;

    /// <summary>Where something has gone from under the finger.</summary>
    static (Vector2 At, double Until) _spared;

    public static Node? BeforeLast => _answered.Before;

    public static void Remember(Vector2 place) => _touched = (place, Clock.Time);

    public static void Answered(Node node) => _answered = (node, _answered.Last);

    public static void Answered(Node node, Vector2 place)
    {
        if (Clock.Time >= _touched.When + DOUBLE_TAP || !IsNear(place, _touched.At)) _firstWhen = Clock.Time;
        Answered(node);
        _answeredAt = _touched.At = place;
    }

    /// <summary>It would close what the first tap has opened, or answer it, unseen, and so would a third one right after it;
    /// or it hits what has come to the place of the thing that was meant.</summary>
    public static bool IsSecond(Node node, Vector2 place)
    {
        if (node.GetAbove<LayoutBase>() is not { IsPresent: false } window) return false;
        bool isSamePlace = IsNear(place, _touched.At), isWayOut = window.IsWayOut(node),
            isUnseen = Clock.Time < window.AnswersFrom + DOUBLE_TAP && (isSamePlace || isWayOut && window is not Note);
        if (isUnseen) _firstWhen = Clock.Time;
        bool isSlowSecond = (isWayOut ? window is { IsStaticDepth: false } and not Note : window.MayCost)
            && _touched.When <= window.AnswersFrom && Clock.Time < window.AnswersFrom + SEEN;
        return isUnseen || isSamePlace && (isSlowSecond || Clock.Time < _firstWhen + DOUBLE_TAP && node != _answered.Last);
    }

    /// <summary>A tap has sent away what it hit. Whoever taps there once more meant that, not what lay below.</summary>
    /// <param name="makesRoom">For what the tap has opened: that may be sent away again sooner.</param>
    public static void SpareBelow(Node gone, bool makesRoom = false)
    {
        if (_answered.Last is { } last && (last == gone || last.IsBelow(gone)))
            _spared = (_answeredAt, Clock.Time + (makesRoom ? SEEN : SURPRISE));
    }

    /// <summary>The same for what doesn't listen to taps here. A window that goes with it was hit before.</summary>
    public static void SpareBelow(Vector2 place) => (_spared, _answered) = ((place, Clock.Time + SURPRISE), default);

    public static bool IsSpared(Vector2 place) => Clock.Time < _spared.Until && IsNear(place, _spared.At);

    static bool IsNear(Vector2 place, Vector2 other)
    {
        const float NEAR = 40; // pixels of a screen 1080 high
        return Vector2.Distance(place, other) < NEAR * Screen.Height / 1080;
    }
}
