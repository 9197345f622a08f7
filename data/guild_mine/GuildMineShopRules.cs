namespace Town;

/// <summary>Prices of the shops in the guild mine, and recipes for energy drinks. Client and server follow the same rules.</summary>
public static class GuildMineShopRules
{
    /// <summary>How much of a price is left after discounts, in per cent.</summary>
    /// <param name="blessing">What the player's blessings of a kind add up to, in per cent.</param>
    public static int Left(Func<string, int> blessing) =>
        (100 - Math.Clamp(blessing(QMConfig.GMINESTARPLATESHOPDISCOUNT), 0, 100))
        * (100 - Math.Clamp(blessing(QMConfig.GMINESHOPDISCOUNT), 0, 100)) / 100;

    public static int Price(TplGuildMineShopLib goods, Func<string, int> blessing)
    {
        int price = Math.Max(0, goods.cost - blessing(QMConfig.GMINESHOPREDUCTION)), left = Left(blessing);
        return left == 100 ? price : (int)MathF.Ceiling(left / 100f * price - 0.0000001f);
    }

    /// <summary>How many of the chosen items are used up, and how much more comes out for them.</summary>
    /// <param name="worth">The points of one such item.</param>
    public static (int Used, int Extra) Brew(TplGuildMineSpirtual recipe, int worth, int owned)
    {
        if (worth <= 0 || recipe.score < worth) return (0, 0);
        int each = recipe.score / worth, extra = Math.Min(recipe.maxScore / recipe.score, Math.Max(0, owned) / each);
        return (extra * each, extra);
    }
}
