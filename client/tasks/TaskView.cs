/*
 * ShowReward returns a finished task, so callers that await it continue at once.
 */
namespace Town;

public static class TaskView
{
    [Unbuilt] public static void Show(int lockTaskID, int mapId) => UnbuiltAttribute.Window();

    [Unbuilt] public static Task ShowReward(int taskId, List<RewardItemData> rewards) => Task.CompletedTask;
}
