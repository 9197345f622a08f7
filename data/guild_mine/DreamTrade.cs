namespace Town;

/// <summary>What dreams sell, and what is brewed beside the bed, as both sides must work it out.</summary>
public static class DreamTrade
{
    /// <summary>Percent of a price that discounts leave.</summary>
    /// <param name="blessing">Percent that the blessings add up to.</param>
    public static int Left(Func<string, int> blessing) =>
        (100 - Math.Clamp(blessing(QMConfig.GMINESTARPLATESHOPDISCOUNT), 0, 100))
        * (100 - Math.Clamp(blessing(QMConfig.GMINESHOPDISCOUNT), 0, 100)) / 100;

    public static int Price(TplGuildMineShopLib goods, Func<string, int> blessing)
    {
        int price = Math.Max(0, goods.cost - blessing(QMConfig.GMINESHOPREDUCTION)), left = Left(blessing);
        return left == 100 ? price : (int)MathF.Ceiling(left / 100f * price - 0.0000001f);
    }

    /// <summary>How many of the things that were put in really go in, and how much more comes out for them.</summary>
    /// <param name="worth">Points of one of them.</param>
    public static (int Used, int Extra) Brew(TplGuildMineSpirtual recipe, int worth, int owned)
    {
        if (worth <= 0 || recipe.score < worth) return (0, 0);
        int each = recipe.score / worth, extra = Math.Min(recipe.maxScore / recipe.score, Math.Max(0, owned) / each);
        return (extra * each, extra);
    }
}
