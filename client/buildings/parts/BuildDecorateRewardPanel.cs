namespace Town;

/// <summary>The rewards for owning many parts of a building: a strip with a step for each part.
/// Whatever is due is claimed as soon as the window opens.</summary>
public sealed class BuildDecorateRewardPanel : Component
{
    public Slider sliderProg;

    /// <summary>The first one is copied when there are more steps.</summary>
    public BuildDecorateRewardItem[] rewardItems;

    readonly List<BuildDecorateRewardItem> _rewardItems = [];
    string _buildId = "";
    bool _isClaiming;

    /// <summary>The place of the building where parts stand that come as rewards.</summary>
    public string RewardPlace => rewardItems[0].placeId;

    public void SetData(string buildId)
    {
        _buildId = buildId;
        var row = moduleTpl.GetMapBuildingParamTpl(buildId);
        string[] ids = row?.unlockRewardIds ?? [], counts = row?.unlockPartNums ?? [];
        bool isShown = !moduleMap.IsHomeMap() && ids.Length > 0 && ids.Length == counts.Length;
        Node.SetActive(isShown);
        if (!isShown) return;

        int steps = counts.Max(static count => count.ToInt());
        (sliderProg.Min, sliderProg.Max) = (0, steps);
        if (_rewardItems.Count == 0) _rewardItems.AddRange(rewardItems);
        while (_rewardItems.Count < steps)
            _rewardItems.Add(rewardItems[0].Node.Copy(rewardItems[0].Node.Parent).Get<BuildDecorateRewardItem>()!);
        for (int i = 0; i < _rewardItems.Count; i++)
        {
            _rewardItems[i].Node.SetActive(i < steps);
            int index = Array.LastIndexOf(counts, $"{i + 1}");
            if (i < steps) _rewardItems[i].SetData(buildId, index, i + 1, index < 0 ? "" : ids[index]);
        }
    }

    public void Refresh()
    {
        if (_buildId == "" || !Node.Active) return;
        sliderProg.Value = moduleMapBuilding.GetUnlockedFreeTypeCount(_buildId);
        foreach (var step in _rewardItems) step.RefreshStatus();
    }

    /// <summary>Claims the rewards that are due one after the other, as long as the panel is shown.</summary>
    public async Task CheckReward()
    {
        if (_isClaiming || !Node.Active) return;
        using var claiming = Meanwhile.On(on => _isClaiming = on);
        foreach (var step in _rewardItems.ToArray())
        {
            if (!this.Exists() || !Node.Active) return;
            if (step.Node.Active && step.CanGetReward()) await step.GetReward();
        }
    }
}
