namespace Town;

/// <summary>How far a building that all players build together has come, by what was given for it.
/// Client and server work it out alike.</summary>
public static class UnionBuilding
{
    /// <summary>The last stage that has been reached; null before the first, or if there are no stages.</summary>
    /// <param name="stages">In their order.</param>
    public static TplUnionBuildStage? StageAt(TplUnionBuildStage[]? stages, int total) =>
        stages?.LastOrDefault(stage => stage.score <= total);

    /// <summary>The stage's number followed by that of the last step reached in it, such as 23.</summary>
    public static int ProgressAt(TplUnionBuildStage[]? stages, int total) =>
        StageAt(stages, total) is { } stage ? stage.stage * 10 + 1 + Array.FindLastIndex(stage.intervalScores, step => step <= total) : 0;

    /// <summary>Seconds by which this stage and all before it bring the next map nearer.</summary>
    public static int TimeSaved(this TplUnionBuildStage? stage) => stage?.subTime ?? 0;
}
