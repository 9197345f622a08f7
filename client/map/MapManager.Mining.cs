namespace Town;

// From the order to clear something to the server's answer.
public partial class MapManager
{
    /// <summary>Whether the player can pay all that is left of an object's cost.</summary>
    /// <param name="value">What is owned, or how much of the cost that pays.</param>
    public bool GetEnoughObjLeftCost(BaseGameObjectData data, out int value, out int checkCost)
    {
        (value, checkCost) = (0, 0);
        return false;
    }

    public void NoticeActorMine(BaseGameObjectData target_data) { }

    public void NoticeActorCancelMine() { }

    public bool IsTargetMining(BaseGameObjectData targetdata) =>
        _cur_mine_ing_gameobject.Contains(targetdata) || _mine_wait_queue.Contains(targetdata) || wait_server_gameobject_list.Contains(targetdata.id);

    public Task RequestMine(int map_id, int id) => Task.CompletedTask;
}
