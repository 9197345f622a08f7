namespace Town;

/// <summary>What one animal, hive or hut has made so far, and what it is making now. All else follows from the tables.</summary>
public sealed class AnimalData
{
    const int UNLIMITED = 9999;

    /// <summary>Its id on the map, and its kind.</summary>
    public int id, resource_id;

    /// <summary>Pieces made since it came.</summary>
    public int total_output_num;

    /// <summary>How many pieces wait to be collected.</summary>
    public int retain_num;

    /// <summary>When the current piece was begun; below 1 while it makes nothing.</summary>
    public int output_start_time;

    public string gId = "";

    /// <summary>What the server said last. When it says the same again, the values here are newer.</summary>
    (int, int, int, int, string) _told;

    TplMapBuilding? Row => moduleTpl.GetMapBuildingTpl(resource_id);

    MapBuildingConfig? Config => MapBuildingConfig.GetRow(resource_id);

    public bool IsLiveStock() => Config?.type == (int)BuildType.Livestock;

    public bool IsPoultry() => Config?.type == (int)BuildType.Poultry;

    public bool IsAutoOutput() => Config?.type == (int)BuildType.Stamina;

    // ---- what it makes

    int FirstOutput => Config?.compose_item_id.FirstOrDefault() ?? 0;

    /// <summary>Whether this kind makes something different each time.</summary>
    public static bool IsFickle(object? kind) => moduleTpl.GetMapBuildingParamTpl(kind) is { IsFickle: true };

    string? Present => moduleProduct.GetProductByItem(id, -1).FirstOrDefault()?.resourceId;

    public int GetOutputID() => IsFickle(resource_id) ? Present?.ToInt() ?? 0 : FirstOutput;

    /// <summary>Whether the research centre can't help this one.</summary>
    public bool IsSkipResearchCenterBuff() => IsFickle(resource_id) && IsLiveStock();

    /// <summary>Seconds that a piece takes.</summary>
    public int GetCostTime() => SecondsFor(FirstOutput);

    int SecondsFor(object output) =>
        Row is { } row && moduleTpl.GetComposeTplByOutput(output) is { } recipe
            ? Making.FarmSeconds(row.composeTimeRatio, recipe.costTime)
            : 0;

    /// <summary>Seconds until the next piece.</summary>
    public int GetRemainTime() =>
        Math.Max(0, output_start_time + (IsFickle(resource_id) && Present is { } present ? SecondsFor(present) : GetCostTime()) - Now);

    /// <summary>The feed that it eats; 0 for none.</summary>
    public int GetFeedItemID() => moduleTpl.GetComposeTplByOutput(FirstOutput)?.costIds.FirstOrDefault()?.ToInt() ?? 0;

    // ---- how long it will go on

    public int GetTotalDurability() => Config?.total_cost ?? 0;

    public int GetRemainDurability() => GetTotalDurability() is > 0 and var total ? total - total_output_num : UNLIMITED;

    public int GetMaxRetainNum() => moduleMap.GetMapItem($"{id}")?.queueNum ?? 0;

    /// <summary>Whether it has worked long enough, and there is only its farewell gift to collect.</summary>
    public bool IsGoldChest() => GetRemainDurability() == 0 && (IsPoultry() || (IsLiveStock() && retain_num == 0));

    /// <summary>The feed on the map that is eaten next; null for none. Feed that the player is still placing doesn't count.</summary>
    public BaseGameObjectData? FindFeedData()
    {
        int feed = GetFeedItemID();
        BaseGameObjectData? first = null;
        if (feed == 0) return null;
        foreach (var data in MapManager.Instance.GetGameObjectDict().Values)
            if (data.resource_id == feed && data.type == OBJECT_TYPE.BUILD && data.LeftCost > 0
                    && data.id < MapManager.ClientSetUniqueIDStart && !(first?.id < data.id))
                first = data;
        return first;
    }

    /// <summary>Eats a portion and begins the next piece.</summary>
    /// <returns>False when there is nothing to eat.</returns>
    public bool EatAndBegin(int start)
    {
        if (FindFeedData() is not { } feed) return false;
        output_start_time = start;
        if (--feed.LeftCost < 1) MapManager.Instance.DestroyGameObject(feed.id, now: true);
        return true;
    }

    // ---- news from the server

    public void Take(Player.LivestockData told)
    {
        var news = (told.ProductNum, told.TotalProductNum, told.LastProductStartTime, told.ResourceId, told.GId);
        if (news == _told) return;
        _told = news;
        id = told.ItemId;
        resource_id = told.ResourceId;
        gId = told.GId;
        retain_num = told.ProductNum;
        total_output_num = told.TotalProductNum;
        output_start_time = told.LastProductStartTime;
    }

    // ---- pieces that have been made in the meantime

    public void UpdateRetainNum()
    {
        if (!IsPoultry()) CatchUp();
        else if (output_start_time >= 1 && output_start_time + GetCostTime() is var end && end < Now
            && !AnimalDataManager.Instance.IsPoultryYardFull())
        {
            total_output_num++;
            AnimalDataManager.Instance.AddPoultryYard(resource_id);
            if (GetRemainDurability() < 1 || !EatAndBegin(end)) output_start_time = 0;
        }
    }

    void CatchUp()
    {
        int cycle = Math.Max(GetCostTime(), 1), most = GetMaxRetainNum();
        while (output_start_time >= 1 && retain_num < most && output_start_time + cycle < Now)
        {
            total_output_num++;
            retain_num++;
            int end = output_start_time + cycle;
            bool goesOn = retain_num < most && GetRemainDurability() >= 1;
            if (!goesOn) output_start_time = 0;
            else if (IsAutoOutput()) output_start_time = end;
            else if (!EatAndBegin(end)) output_start_time = 0;
        }
        ShowOutputs();
    }

    public void ShowOutputs()
    {
        if (MapManager.Instance.GetGameObjectData(id)?.mBaseGameObject is BuildGameObject live)
            live.UpdateCurrentOutputHuds([.. Enumerable.Repeat(GetOutputID(), retain_num)]);
    }
}
