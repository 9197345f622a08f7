namespace Town;

/// <summary>How many workers there are, and how many are busy.</summary>
public sealed class WorkerDataManager
{
    public static WorkerDataManager Instance { get; } = new();

    public void UpdateUsingList() { }

    public void UpdataTemporaryWorkerNum(List<Player.UserWorker> workerList) { }

    public int GetUsableWorksCount() => 0;

    public int GetTotalWorkersCount() => 0;
}
