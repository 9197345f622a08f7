/*
 * Recognises one colour or size mark at a given place in a text, then applies it to two stacks
 * whose tops style the letters that follow.
 */
using System.Globalization;

namespace Town.Engine;

/// <summary>A mark inside a text: <c>&lt;color=#RRGGBB&gt;</c>, <c>&lt;color=#RRGGBBAA&gt;</c>, <c>&lt;size=n&gt;</c> or the end of one.
/// Anything else in angle brackets is plain text.</summary>
readonly record struct TextMark(int Length, Color? Color, float? Size, bool EndsColor)
{
    public static TextMark? Read(string text, int at)
    {
        // The nearest closing bracket may belong to a later mark; this try then yields null, and
        // the caller goes on letter by letter until it reaches that mark.
        int end = text.IndexOf('>', at);
        if (end < 0) return null;
        var inside = text.AsSpan(at + 1, end - at - 1);
        // Counts both brackets: size=20 gives 9, so the caller skips the whole mark.
        int length = end - at + 1;
        if (inside is "/color" or "/size") return new(length, null, null, inside is "/color");
        if (inside.StartsWith("color=#") && Engine.Color.TryParse(inside[7..].ToString(), out var color))
            return new(length, color, null, EndsColor: false);
        if (inside.StartsWith("size=") && float.TryParse(inside[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size))
            return new(length, null, size, EndsColor: false);
        return null;
    }

    /// <summary>
    /// Separate stacks let colour and size marks overlap; an end without a start changes nothing.
    /// </summary>
    public void Apply(Stack<float> sizes, Stack<Color> colors)
    {
        if (Color is { } color) colors.Push(color);
        else if (Size is { } size) sizes.Push(size);
        else if (EndsColor) colors.TryPop(out _);
        else sizes.TryPop(out _);
    }
}
