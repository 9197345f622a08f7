namespace Town;

/// <summary>How the garden grows. Client and server follow the same rules.</summary>
public static class Gardening
{
    /// <summary>The status of a plant that has finished growing. Before that it counts the stages from 1 to <see cref="STAGES"/>.</summary>
    public const int GROWN = 0, STAGES = 3;

    /// <summary>Whether the weekly reward (a hamper) still waits.</summary>
    public const int HAMPER_WAITS = 1, HAMPER_TAKEN = 2;

    /// <summary>The family of strays, the plants that come by themselves.</summary>
    public const string STRAYS = "z";

    /// <summary>What a seed has in place of its parents' ids if it wasn't bred.</summary>
    public const string WILD = "0";

    /// <summary>The kinds of news about the garden that its gate in the town shows, in the order in which the server sends them.</summary>
    public static readonly string[] NEWS = ["bramble", "rewardChest", "reagent"];

    /// <summary>Whether a time given by the server has come. Whole seconds count, so that a countdown ends with its last one.</summary>
    public static bool IsOver(int time, int now) => time - now < 1;

    /// <summary>The level that a player reaches with this much experience, at least 1.</summary>
    /// <param name="levels">The rows by level.</param>
    public static int Level(IReadOnlyDictionary<string, TplGardenPrestigeLevel> levels, int exp) =>
        levels.Where(row => row.Value.levelUpExp <= exp).Select(static row => row.Key.ToInt()).Append(1).Max();

    /// <summary>The experience that one bramble takes away.</summary>
    /// <param name="ratio">In per cent.</param>
    public static int Taken(int exp, int ratio) => (int)(ratio / 100f * exp);

    public static int AfterStage(int stage) => stage >= STAGES ? GROWN : stage + 1;

    /// <summary>Seconds from giving the tea to the end of a stage.</summary>
    public static int StageTime(TplGardenPlantType? family, int stage) =>
        family is null ? 0 : stage switch { 1 => family.stageTime1, 2 => family.stageTime2, 3 => family.stageTime3, _ => 0 };

    /// <summary>How much tea a stage takes.</summary>
    public static int StageCost(TplGardenPlant? plant, int stage) =>
        plant is null ? 0 : stage switch { 1 => plant.stageCost1, 2 => plant.stageCost2, 3 => plant.stageCost3, _ => 0 };

    /// <summary>Gems that end a stage now.</summary>
    public static int HurryStagePrice(TplGardenPlantType? family, int stage, int left) =>
        HurryPrice(left, StageTime(family, stage), family?.cultivationSpeedUpCost.ElementAtOrDefault(stage - 1) ?? 0);

    /// <summary>Gems for the rest of a wait: the same share of the price.</summary>
    /// <param name="price">For the whole wait.</param>
    public static int HurryPrice(int left, int total, int price) =>
        left < 0 || total <= 0 ? 0 : (int)MathF.Ceiling((float)left * price / total);

    /// <summary>What a seller gets from a sale.</summary>
    /// <param name="ratio">The seller's share in per cent; the market keeps the rest.</param>
    public static int Proceeds(int num, int price, int ratio) => (num * price * ratio + 99) / 100;
}
