namespace Town.Engine;

/// <summary>A critically damped spring: pulls a value towards its goal without swinging over it.</summary>
public static class Spring
{
    /// <param name="time">Roughly how long it takes.</param>
    public static float Damp(float from, float to, ref float velocity, float time, float seconds)
    {
        float stiffness = 2 / MathF.Max(time, 1e-4f), fading = MathF.Exp(-stiffness * seconds), away = from - to;
        float pull = (velocity + stiffness * away) * seconds;
        velocity = (velocity - stiffness * pull) * fading;
        return to + (away + pull) * fading;
    }
}
