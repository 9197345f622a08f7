namespace Town;

/// <summary>Shows what the player has left from a map that has closed, and what it turns into. Every way out claims the rewards.</summary>
public sealed class MapExclusiveItemView : LayoutBase
{
    public Node mask, closeBtn, okBtn;
    public Text lbTitle, lbDesc;
    public GridView gv_rewards;

    string _mapId = "";
    Dictionary<string, List<string>> dictRewardFrom = [];
    Dictionary<string, int> dictRewardNums = [];

    /// <param name="mapId">Empty for what is left from the maze or a rift.</param>
    public static void Show(string mapId) => Open<MapExclusiveItemView>(view => view.SetData(mapId));

    protected override void OnCreated()
    {
        foreach (var way in new[] { mask, closeBtn, okBtn }) way.OnTap(Claim);
    }

    public void SetData(string mapId)
    {
        _mapId = mapId;
        if (Explain() is not { } text) return;
        lbDesc.Value = text;
        string[] rewardKeys = [.. dictRewardFrom.Keys];
        gv_rewards.Show<MapExclusiveUIItem>(rewardKeys.Length,
            (cell, index) => cell.SetData(dictRewardFrom[rewardKeys[index]], rewardKeys[index], dictRewardNums[rewardKeys[index]]));
    }

    /// <summary>Looks up what is left and returns the text that explains it; null if there is nothing.</summary>
    string? Explain()
    {
        if (_mapId != "")
        {
            if (moduleMap.GetMapExclusiveItemDataByMapId(_mapId, out dictRewardFrom, out dictRewardNums))
                return UtilsFunc.I18n("ui.mapclose.tip", UtilsFunc.I18n(moduleTpl.GetMapTpl(_mapId)?.nameId ?? ""));
            Log.Error("Get map exclusive item data error!");
            return null;
        }
        if (moduleMaze.GetExclusiveShowData(out dictRewardFrom, out dictRewardNums))
            return UtilsFunc.I18n("ui.mapclose.tip", UtilsFunc.I18n("taskmaze.name.460001"));
        return moduleRift.GetExclusiveShowData(out dictRewardFrom, out dictRewardNums) ? UtilsFunc.I18n("ui.rift.exclusive") : null;
    }

    async Task Claim()
    {
        if (!await SendClaim()) return;
        string mapId = _mapId;
        Hide();
        // The rewards are seen first.
        if (mapId != "") GUIManager.Instance.AtOnceOrLater(() => moduleMap.CheckMapEvaluatePop(mapId)).Forget();
    }

    async Task<bool> SendClaim()
    {
        if (_mapId != "") return await moduleMap.GetMapExclusiveItemReward(_mapId);
        if (moduleMaze.GetExclusiveItems() is { Count: > 0 }) return await moduleMaze.GetMazeExclusiveItemReward();
        if (!moduleRift.HasExclusiveRewards()) return false;
        moduleRift.GetExclusiveRewards();
        return true;
    }
}

/// <summary>One reward and the things that turn into it.</summary>
public sealed class MapExclusiveUIItem : Component
{
    public Picture[] fromItems = [];
    public Picture toItem;
    public Text lbCount;

    public void SetData(List<string> from, string to, int count)
    {
        for (int i = 0; i < fromItems.Length; i++)
        {
            fromItems[i].Node.Parent!.SetActive(i < from.Count);
            if (i < from.Count) fromItems[i].SetTexture(moduleTpl.GetItemTpl(from[i])?.icon);
        }
        if (to.Split('|') is [var kind, var id]) toItem.SetTexture(new RewardItemData(id, kind.ToInt(), count).icon);
        lbCount.Value = $"{count}";
    }
}
