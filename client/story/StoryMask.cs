namespace Town;

/// <summary>Darkens everything but what a story points at.</summary>
public sealed class StoryMask : Component
{
    public static void Close() { }

    /// <summary>Leaves a bright circle; its middle and radius are shares of the screen.</summary>
    public static void FadeIn(float radius, Vector2 middle, float duration, bool belowUI) { }

    public static void FadeOut(float duration) { }

    /// <summary>A moment of darkness. In the middle of it something changes that nobody shall see.</summary>
    public static void Black(float speed, Action? midAction, bool canOverride = false, float forceMidTime = 0) => midAction?.Invoke();
}
