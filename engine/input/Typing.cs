using System.Numerics;

namespace Town.Engine;

/// <summary>Keys that edit instead of writing a letter.</summary>
public enum EditKey { Backspace, Delete, Left, Right, Home, End, Enter, SelectAll, Copy, Cut, Paste }

/// <summary>Letters and editing keys for the one field that is being written in.
/// The window feeds it, and so does a scripted player.</summary>
public static class Typing
{
    /// <summary>Text that was typed, or put together by an input method.</summary>
    public static event Action<string>? Entered;

    /// <summary>What an input method is putting together, not yet part of the text; empty when it is done.</summary>
    public static event Action<string>? Composing;

    public static event Action<EditKey>? Edited;

    /// <summary>Where the caret is, in pixels from the lower left, for the choices of the input method. Null while nobody writes.</summary>
    public static Vector2? Place { get; private set; }

    internal static event Action? PlaceChanged;

    public static void Begin(Vector2 place) => Move(place);

    public static void End() => Move(null);

    public static void Feed(string text) => Entered?.Invoke(text);

    public static void FeedComposition(string text) => Composing?.Invoke(text);

    public static void Feed(EditKey key) => Edited?.Invoke(key);

    static void Move(Vector2? place)
    {
        if (Place == place) return;
        Place = place;
        PlaceChanged?.Invoke();
    }
}
