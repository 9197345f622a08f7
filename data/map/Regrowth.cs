namespace Town;

/// <summary>What it costs not to wait until a resource has grown back.</summary>
public static class Regrowth
{
    /// <param name="ratio"><see cref="GameSettings.ResGrowSpeedUpRatio"/>.</param>
    public static int GemsFor(TplMapResource row, int remainTime, int ratio) =>
        (int)MathF.Ceiling(row.superMoneySpeedUpCost * ((float)remainTime / HOUR * ratio));
}
