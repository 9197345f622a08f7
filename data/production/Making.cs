namespace Town;

/// <summary>How much a building makes at once, how long that takes and what it costs to hurry.
/// Client and server work it out alike.</summary>
public static class Making
{
    /// <summary>The most places that the queue of a building can have.</summary>
    public const int MOST_PLACES = 6;

    /// <summary>How many eggs fit into the nest house.</summary>
    public const int MOST_EGGS = 6;

    /// <summary>How players end a wait: with items, with gems, or with help that costs nothing.</summary>
    public const int BY_ITEMS = QMConfig.COST_TYPE_ITEM, BY_GEMS = QMConfig.COST_TYPE_GEM, FOR_FREE = QMConfig.COST_TYPE_FREE;

    /// <param name="owned">Places that are free, and those that the player has bought.</param>
    /// <param name="trade">What its trade adds.</param>
    /// <param name="hasExtra">Whether the building has one more place for a while.</param>
    public static int Places(int owned, int trade, bool hasExtra) => Math.Min(owned + trade + (hasExtra ? 1 : 0), MOST_PLACES);

    /// <summary>Seconds for one piece.</summary>
    /// <param name="ratio">The building's own factor.</param>
    /// <param name="trade">Per cent that its trade saves.</param>
    /// <param name="forecast">Per cent that a research ticket saves.</param>
    public static int Seconds(float ratio, int costTime, int trade, int forecast) =>
        (int)MathF.Ceiling(ratio * costTime * (1 - trade / 100f) * (1 - forecast / 100f));

    /// <summary>Gems that finish a piece now; 0 for what can't be hurried.</summary>
    /// <param name="kind">The kind of the recipe: each has a price of its own.</param>
    /// <param name="good">What the recipe makes.</param>
    /// <param name="left">Seconds until it is done.</param>
    /// <param name="perHour"><see cref="GameSettings.ComposeSpeedUpRatio"/>.</param>
    public static int GemsFor(TplCompose.Type kind, TplMapBuilding building, TplCompose recipe, string good, int left, int perHour)
    {
        float full = building.composeTimeRatio * recipe.costTime;
        return kind switch
        {
            TplCompose.Type.Livestock => GemsForAnimals(left, full, building.composeSuperMoneySpeedUpRatio),
            TplCompose.Type.Crops => GemsForCrops(left, full, Pieces(building.composeItemIds, building.composeItemNums, good),
                building.composeOutputRatio, recipe.speedUpSuperMoneyNum),
            TplCompose.Type.Compose => GemsForGoods(left, perHour, building.composeSuperMoneySpeedUpRatio),
            _ => 0
        };
    }

    /// <summary>Gems that finish something in a workshop now.</summary>
    public static int GemsForGoods(int left, int perHour, float ratio) => (int)MathF.Ceiling(ratio * ((float)left / HOUR * perHour));

    /// <summary>Gems that make animals finish now.</summary>
    /// <param name="full">Seconds that a piece takes in this building.</param>
    public static int GemsForAnimals(int left, float full, float ratio) => full <= 0 ? 0 : (int)MathF.Ceiling(left / full * ratio);

    /// <summary>Gems that ripen a crop now.</summary>
    /// <param name="pieces">How many of it one field gives.</param>
    public static int GemsForCrops(int left, float full, int pieces, float ratio, int each) =>
        full <= 0 || ratio <= 0 ? 0 : (int)MathF.Ceiling(pieces / ratio * left / full * each);

    /// <summary>Items that ripen a crop now.</summary>
    public static int ItemsForCrops(int pieces, float ratio, int each) => ratio <= 0 ? 0 : (int)MathF.Ceiling(pieces / ratio * each);

    /// <summary>Seconds that a crop grows, or that an animal takes for a piece.</summary>
    public static int FarmSeconds(float ratio, int costTime) => (int)(ratio * costTime);

    /// <param name="bonus">Per cent that a research ticket adds.</param>
    public static int WithBonus(int pieces, int bonus) => pieces * (100 + bonus) / 100;

    /// <summary>How many pieces of a good one round gives.</summary>
    public static int Pieces(string[] goods, int[] counts, string good) =>
        Array.IndexOf(goods, good) is >= 0 and var index && index < counts.Length ? Math.Max(counts[index], 1) : 1;
}
