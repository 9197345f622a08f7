namespace Town;

/// <summary>The danger level of a run: how restless the Hill has become, in whose dreams it takes place.
/// Each level raises all costs.</summary>
/// <param name="Value">Below 0 while a shield (a blanket) still absorbs what would raise it.</param>
/// <param name="Progress">The progress within the level; as much as <paramref name="Goal"/> if there is no higher one.</param>
public readonly record struct Restlessness(int Value, int Level, int Progress, int Goal)
{
    public static Restlessness Of(TplGuildMine season, int value)
    {
        int level = GuildMineRules.AwakeLevel(season, value), reached = level == 0 ? 0 : season.awakeValues[level - 1],
            progress = Math.Max(0, value - reached);
        return new(value, level, progress, level < season.awakeValues.Length ? season.awakeValues[level] - reached : progress);
    }

    public float Share => Progress >= Goal ? 1 : Progress / (float)Goal;

    public string Text =>
        Value < 0
            ? UtilsFunc.I18n("ui.guildmine.awake.shield", -Value)
            : UtilsFunc.I18n("ui.guildmine.awake", Progress >= Goal ? $"{Progress}" : $"{Progress}/{Goal}");

    /// <summary>How much it raises every price, in words.</summary>
    public string Influence =>
        Level == 0 || moduleGuildMine.GetTplGuildMine()?.awakeCosts is not { Length: > 0 } costs
            ? UtilsFunc.I18n("ui.guildmine.awake.none")
            : UtilsFunc.I18n("ui.guildmine.awakeinfluence", costs[Math.Min(Level, costs.Length) - 1]);
}
