namespace Town;

// Pillars that are solved together.
public partial class ModuleMap
{
    bool _isRotatingPillar;

    /// <summary>Kinds of puzzles that have been explained during this visit.</summary>
    public readonly HashSet<string> explainedPuzzles = [];

    void ForgetPillars()
    {
        _isRotatingPillar = false;
        explainedPuzzles.Clear();
    }

    public bool IsPillarRotating() => _isRotatingPillar;

    public void StartRotatePillar() => _isRotatingPillar = true;

    public void EndRotatePillar() => _isRotatingPillar = false;

    /// <param name="checkFinish">Whether this turn has solved the group.</param>
    public async Task<bool> RotatingStonePillar(string mapId, string itemId, int newStyle, bool checkFinish,
        MapManager.TriggerParams triggerParams, string fogData)
    {
        var found = Found(triggerParams);
        return await moduleNet.SendAsync(new ReqRotatingStonePillar(mapId, itemId, newStyle, checkFinish, found.traderIdList,
            found.interactiveTargetIdList, found.findItemData, fogData, found.storyId));
    }
}
