namespace Town;

/// <summary>Where things land that burst out of something: all around it, wider than high.</summary>
public static class Scatter
{
    const float STEP = MathF.PI / 12;

    /// <param name="aside">Whether to avoid straight up and down, where things would lie behind one another.</param>
    public static Vector3 Around(bool aside)
    {
        float angle = Luck.Dice().NextSingle() * MathF.Tau;
        var (up, right) = MathF.SinCos(aside ? Aside(angle) : angle);
        return new(right * Luck.Dice().Next(200, 300), up * Luck.Dice().Next(100, 150), 0);
    }

    public static float Aside(float angle)
    {
        float fromVertical = angle % MathF.PI - MathF.PI / 2;
        if (fromVertical is >= 0 and < STEP) return angle + STEP;
        return fromVertical is < 0 and >= -STEP ? angle - 2 * STEP : angle;
    }
}
