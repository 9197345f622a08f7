namespace Town;

/// <summary>Darkens everything but what a story points at.</summary>
public sealed class StoryMask : Component
{
    public static void Close() { }
}
