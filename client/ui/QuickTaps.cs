namespace Town;

/// <summary>
/// Debounces taps: keeps the second tap of a double tap from hitting something that the player hasn't seen yet. For a third of a second a
/// tap at the same place goes to what the first one hit, or nowhere: not to what has opened under the finger or moved up, nor to what lay
/// below something that has gone. Some hands are slower: what may cost something, or closes a window, waits for a little more than half a
/// second. A player who goes on tapping is leafing through something, and each tap counts.
/// </summary>
public static class QuickTaps
{
    /// <summary>Seconds in which the player can't have seen yet what the first tap has opened.</summary>
    public const float DOUBLE_TAP = 0.35f;

    /// <summary>The same for slower hands, and after something has gone from under the finger.</summary>
    const float SEEN = 0.6f, SURPRISE = 0.8f;

    /// <summary>The nodes that answered the last tap and the one before it.</summary>
    static (Node? Last, Node? Before) _answered;
    static Vector2 _answeredAt;

    /// <summary>The last tap on a button that has paid no gems. The next ones may be meant for more of the same.</summary>
    static (Vector2 At, double When) _unpaid;

    /// <summary>Taps at one place without a pause between them: when the first and the last one came.</summary>
    static (Vector2 At, double First, double Last) _series;

    /// <summary>The last touch anywhere, including those on the town and those that did nothing.</summary>
    static (Vector2 At, double When) _touched;

    /// <summary>When the first of several taps at one place came.</summary>
    static double _firstWhen;

    /// <summary>Where something has disappeared from under the finger, and until when taps there don't count.</summary>
    static (Vector2 At, double Until) _ignored;

    /// <summary>The same for a label over the town. Only the town ignores taps there: other labels are often tapped in a row.</summary>
    static (Vector2 At, double Until) _ignoredByTown;

    public static Node? BeforeLast => _answered.Before;

    public static void Remember(Vector2 place)
    {
        _touched = (place, Clock.Time);
        Continue(place);
    }

    /// <summary>Notes a tap that nothing may have noticed. Whoever goes on there doesn't see what has come meanwhile.</summary>
    public static void Continue(Vector2 place) => _series = (place, GoesOn(place) ? _series.First : Clock.Time, Clock.Time);

    /// <summary>Whether a tap here follows others without a pause.</summary>
    static bool GoesOn(Vector2 place)
    {
        const float PAUSE = 0.9f;
        return Clock.Time < _series.Last + PAUSE && IsNear(place, _series.At);
    }

    public static void Answered(Node node) => _answered = (node, _answered.Last);

    public static void Answered(Node node, Vector2 place)
    {
        if (Clock.Time >= _touched.When + DOUBLE_TAP || !IsNear(place, _touched.At)) _firstWhen = Clock.Time;
        Answered(node);
        _answeredAt = _touched.At = place;
        _unpaid = (place, Clock.Time);
        if (!IsNear(place, _ignored.At)) _ignored = default; // players who tap elsewhere and come back have seen what is there
    }

    /// <summary>Whether this is the second tap of a double tap, and not meant for this node: it would close or answer a
    /// window that the player hasn't seen yet, or hit what has moved to the place of the first tap's target.</summary>
    public static bool IsSecond(Node node, Vector2 place)
    {
        if (node.GetAbove<LayoutBase>() is not { HasWrappedPrizes: false } window) return false;
        bool isSamePlace = IsNear(place, _touched.At), isWayOut = window.IsWayOut(node),
            isUnseen = Clock.Time < window.AnswersFrom + DOUBLE_TAP && (isSamePlace || (isWayOut && window is not Note));
        if (isUnseen) _firstWhen = Clock.Time;
        bool isSlowSecond = (isWayOut ? window is { IsStaticDepth: false } and not Note : window.MayCost)
            && _touched.When <= window.AnswersFrom && Clock.Time < window.AnswersFrom + SEEN;
        return isUnseen || (isSamePlace && (isSlowSecond || (Clock.Time < _firstWhen + DOUBLE_TAP && node != _answered.Last)));
    }

    /// <summary>Ignores taps for a moment where the last one closed its target: a second one isn't meant for what lay below.</summary>
    /// <param name="makesRoom">Whether it makes room for what the tap has opened, which may be closed again sooner.</param>
    public static void IgnoreTapsBelow(Node gone, bool makesRoom = false)
    {
        if (_answered.Last is { } last && (last == gone || last.IsBelow(gone)))
            _ignored = (_answeredAt, Clock.Time + (makesRoom ? SEEN : SURPRISE));
    }

    /// <summary>Ignores taps at a place for a moment, after something has gone there whose taps aren't handled here. A window that closes
    /// along with it then changes nothing.</summary>
    public static void IgnoreTapsBelow(Vector2 place) => (_ignored, _answered) = ((place, Clock.Time + SURPRISE), default);

    /// <summary>Lets the town ignore taps for a moment where the last one has removed a label: a second one isn't meant for what stands
    /// behind it.</summary>
    public static void IgnoreTapsBehind(Node label)
    {
        if (_answered.Last == label) _ignoredByTown = (_answeredAt, Clock.Time + SURPRISE);
    }

    /// <summary>Draws a list anew. If another entry comes under the pointer, taps there don't count for a moment: they are meant for the one
    /// that was there.</summary>
    /// <param name="idOf">Tells which entry a row shows.</param>
    public static void KeepAim<TRow>(Func<TRow, string?> idOf, Action redraw) where TRow : Component
    {
        string? before = UnderPointer();
        redraw();
        if (before is not null && UnderPointer() != before)
        {
            _ignored = (Input.Position, Clock.Time + SEEN);
            _answered = default;
        }

        string? UnderPointer() => PointerEvents.Hit(Input.Position)?.GetAbove<TRow>() is { } row ? idOf(row) : null;
    }

    /// <summary>Called when gems, star dust or finds are paid without a question, so that a slow double click doesn't pay twice, or hit
    /// what they have brought. Players who go on tapping after that want to pay each time, as long as the price stands there
    /// unchanged.</summary>
    public static void IgnoreTapsAfterPaying()
    {
        const float PACE = 0.7f; // somebody who goes on tapping leaves less time than this between two taps
        bool goesOn = _ignored != default && Clock.Time < _touched.When + PACE;
        _ignored = (_touched.At, Clock.Time + (goesOn ? 0 : SEEN));
        _unpaid = default;
    }

    /// <summary>The prices in gems that a tap on this node pays without a question.</summary>
    public static IEnumerable<Text> PricesOn(Node node) => SettingManager.Instance.CurGemCostTips ? [] : node.All<Image>()
        .Where(image => image.Sprite?.Name == "item-gem" && PointerEvents.Handler<IClick>(image.Node) == node)
        .SelectMany(static gem => gem.Node.Parent!.All<Text>()).Where(static text => int.TryParse(text.Value, out _));

    /// <summary>Whether a tap here would pay a price that the player can't have read yet, as it has only just come or changed. That takes
    /// longer after a tap that has paid nothing: the next one may be meant for the same. Players who have gone on tapping since before the
    /// price came haven't looked up at all.</summary>
    public static bool IsNewPrice(Vector2 place)
    {
        const float READ = 0.7f, NOTICED = 1.5f;
        return PointerEvents.Handler<IClick>(PointerEvents.Hit(place)) is { } button && PricesOn(button).Any(price =>
            (GoesOn(place) && _series.First <= price.NumberFrom) || Clock.Time < price.NumberFrom
                + (IsNear(place, _unpaid.At) && price.NumberFrom < _unpaid.When + NOTICED ? NOTICED : READ));
    }

    /// <summary>Called when a price was too new for a tap.</summary>
    public static void MissedPrice(Vector2 place) => _unpaid = (place, Clock.Time);

    public static bool IsIgnored(Vector2 place) => Clock.Time < _ignored.Until && IsNear(place, _ignored.At);

    public static bool IsIgnoredByTown(Vector2 place) =>
        IsIgnored(place) || (Clock.Time < _ignoredByTown.Until && IsNear(place, _ignoredByTown.At));

    static bool IsNear(Vector2 place, Vector2 other)
    {
        const float NEAR = 40; // pixels of a screen 1080 high
        return Vector2.Distance(place, other) < NEAR * Screen.Scale;
    }
}
