namespace Town;

/// <summary>Fits the canvas to the screen.</summary>
public sealed class CanvasScalerEx : Component
{
    public static Vector2 screenSize => new(Screen.Width, Screen.Height);
}
