namespace Town;

/// <summary>How many workers there are, and how many are busy.</summary>
public sealed class WorkerDataManager
{
    public static WorkerDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateUsingList() { }

    [Unbuilt] public void UpdataTemporaryWorkerNum(List<Player.UserWorker> workerList) { }

    [Unbuilt] public int GetUsableWorksCount() => 0;

    [Unbuilt] public int GetUsableWorksCountByBuildingId(int id) => 0;

    [Unbuilt] public int GetTotalWorkersCount() => 0;
}
