namespace Town.Engine;

/// <summary>Any text that comes in a bundle.</summary>
public sealed class TextAsset(string text) : EngineObject
{
    public string Text { get; } = text;
}
