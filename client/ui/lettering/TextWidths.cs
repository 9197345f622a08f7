namespace Town;

/// <summary>Makes a text as wide as its words, up to a limit; longer ones shrink and are cut off there.</summary>
[ForScripts]
public sealed class TextMaxWidthFitter : Component
{
    public float width = 300;

    Text Text => field ??= Get<Text>() ?? throw new InvalidOperationException($"{Node.Path} needs a Text component");

    protected override void LateUpdate() => Node.Rect.Size = new(MathF.Min(Text.PreferredWidth, width), Node.Rect.Height);
}

/// <summary>A line that fills the rest of a row beside a text.</summary>
[ForScripts]
public sealed class UnderlineWidthHelper : Component
{
    public enum Position { Left, Right }

    /// <summary>On which side of the text it lies.</summary>
    public Position pos = Position.Right;

    /// <summary>The whole row, and the text in it.</summary>
    public Node? root, text;

    protected override void LateUpdate()
    {
        if (!root.Exists() || !text.Exists()) return;
        float own = Node.Rect.AnchoredPosition.X, gap = pos == Position.Right ? -own : own;
        Node.Rect.Size = new(MathF.Max(0, root.Rect.Width - text.Rect.Width + gap), Node.Rect.Height);
    }
}
