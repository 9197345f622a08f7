using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Looks of one element that code switches between by name. Templates write them as words that its look gets in addition, or as
/// values: <c>styles="selected: open | done: icon=check-on at=12,0 | plain:"</c>. An element with
/// <c>when="selected done"</c> only shows in those.
/// </summary>
public sealed class Styles : Component
{
    [Serializable]
    public sealed class Style
    {
        public string Key = "";

        /// <summary>Null: it stays as it is.</summary>
        public Sprite? Ground, Icon;

        /// <summary>Where it stands, if it moves at all.</summary>
        public Vector2? Place;

        /// <summary>For text.</summary>
        public Color Color, Outline;

        /// <summary>For pictures. Null: it stays as it is.</summary>
        public Color? Tint;
    }

    public List<Style> Known = [];

    /// <summary>Whether its first picture is the ground that the second one lies on.</summary>
    public bool HasGround;

    /// <summary>The styles in which it shows at all; empty: always.</summary>
    public string[] When = [];

    /// <summary>Switches to a style. If there is none of that name, it looks as before.</summary>
    public void Apply(string key)
    {
        if (When.Length > 0) Node.SetActive(When.Contains(key));
        if (Known.FindLast(style => style.Key == key) is not { } style) return;
        if (style.Place is { } place) Node.Rect.AnchoredPosition = place;
        bool isGround = HasGround;
        foreach (var component in Node.Components)
            switch (component)
            {
                case Image image:
                    image.Sprite = (isGround ? style.Ground : style.Icon) ?? image.Sprite;
                    image.Color = style.Tint ?? image.Color;
                    isGround = false;
                    break;
                case Text text: text.Color = style.Color; break;
                case Outline outline: outline.Color = style.Outline; break;
            }
        // Text on it takes over its outline, unless it has one of its own.
        foreach (var word in Node.All<Outline>(inactiveToo: true))
            if (Known.Exists(known => known.Outline == word.Color)) word.Color = style.Outline;
    }
}
