namespace Town;

/// <summary>How far something has come that all players build together, by what was given for it.
/// Client and server work it out alike.</summary>
public static class UnionBuilding
{
    /// <summary>The last stage that is reached; null before the first, and for what has no stages.</summary>
    /// <param name="stages">In their order.</param>
    public static TplUnionBuildStage? StageAt(TplUnionBuildStage[]? stages, int total) =>
        stages?.LastOrDefault(stage => stage.score <= total);

    /// <summary>The stage's number, and behind it that of the last step within it: 23.</summary>
    public static int ProgressAt(TplUnionBuildStage[]? stages, int total) =>
        StageAt(stages, total) is { } stage ? stage.stage * 10 + 1 + Array.FindLastIndex(stage.intervalScores, step => step <= total) : 0;

    /// <summary>Seconds by which a stage brings the next map nearer, counted from the first.</summary>
    public static int TimeSaved(this TplUnionBuildStage? stage) => stage?.GetParam("subTime").ToInt() ?? 0;
}
