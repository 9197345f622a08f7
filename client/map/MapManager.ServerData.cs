namespace Town;

// What the server says of the map's objects, and the live objects that show them.
public partial class MapManager
{
    public void UpdateOnEnter(Player.MapData map_data) { }

    public void UpdateOnEnter(IReadOnlyList<int> delete_ids) { }

    public void UpdateMapFromServerData(IReadOnlyList<Player.MapItem> map_data) { }

    public void UpdateMapFromServerData(IReadOnlyList<int> delete_ids) { }

    /// <summary>Makes the live object of a record. The callback comes when it is settled: with its model, or without one where fog hides it.</summary>
    public void CreateGameObject(BaseGameObjectData data, Action<BaseGameObject?>? call_back) { }

    /// <summary>Puts a record that the client made into the table, and shows it.</summary>
    public void CreateMapGameObject(BaseGameObjectData data, Action<BaseGameObject?>? call_back) => CreateGameObject(data, call_back);

    /// <param name="now">False: it leaves in its own way.</param>
    /// <param name="isBomb">Its record stays until the bomb's result is there.</param>
    public void DestroyGameObject(int id, bool now = false, bool isBomb = false) { }

    public void DeleteMapGameObject(int id, bool now = false, bool isBomb = false) => DestroyGameObject(id, now, isBomb);

    public void RemoveGameObject(int id) => m_dict_scene_obj_datas.Remove(id);

    /// <summary>The server has answered for this object.</summary>
    public void ResWaitListClear(int id) => wait_server_gameobject_list.Remove(id);
}
