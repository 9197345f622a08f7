namespace Town;

/// <summary>How many workers the town has, and how many of them are busy in workshops.</summary>
public sealed class WorkerDataManager
{
    public static WorkerDataManager Instance { get; } = new();

    int total_worker, total_using_worker;

    /// <summary>Workshops that have their workers.</summary>
    readonly List<int> m_using_building = [];

    /// <summary>Workers who were hired for a while.</summary>
    List<Player.UserWorker> worker_list_ = [];

    /// <summary>Counts the workers again. On other maps the numbers of the town stay as they are.</summary>
    public void UpdateUsingList()
    {
        if ($"{MapManager.CurMapId}" != moduleTpl.GetHomeMapId() || MapManager.Instance.OrNull() is not { } map) return;
        m_using_building.Clear();
        m_using_building.AddRange(moduleProduct.getComposeList().ComposeItems.Select(static item => item.ItemId).Distinct());
        (total_worker, total_using_worker) = Workshops.CountWorkers(
            from data in map.GetGameObjectDict().Values
            where data is { type: OBJECT_TYPE.BUILD, IsFinished: true }
            let row = moduleTpl.GetMapBuildingTpl(data.resource_id)
            where row is not null
            select (row, m_using_building.Contains(data.id)));
        RefreshAdvert();
    }

    public void UpdataTemporaryWorkerNum(List<Player.UserWorker> workerList)
    {
        worker_list_ = workerList;
        RefreshAdvert();
        EventManager.Instance.PostEvent(EventConfig.WORKER_INFO_UPDATE);
    }

    static void RefreshAdvert()
    {
        if (moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_WORKER)) moduleAd.RefreshAdHud(QMConfig.AD_LOGIC_WORKER);
    }

    public int GetTotalWorkersCount()
    {
        int now = Now;
        return total_worker + worker_list_.Where(hired => hired.Timestamp > now).Sum(static hired => hired.WorkerNum);
    }

    public int GetUsableWorksCount() => Math.Max(GetTotalWorkersCount() - total_using_worker, 0);

    /// <summary>How many workers a workshop could have; -1 if it already has its own.</summary>
    public int GetUsableWorksCountByBuildingId(int id) => m_using_building.Contains(id) ? -1 : GetUsableWorksCount();

    public void Clear()
    {
        total_worker = 0;
        total_using_worker = 0;
        worker_list_ = [];
        m_using_building.Clear();
    }
}
