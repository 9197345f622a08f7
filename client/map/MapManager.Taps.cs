namespace Town;

// What a tap on the map means.
public partial class MapManager
{
    public void OnClickScene(BaseGameObject? cur_down_obj, Vector2i cur_down_pos, bool show_nearby, bool ignore_story) { }

    /// <summary>A tap that comes from somewhere else: a label above the object, a task, a guide.</summary>
    public void OnClickSceneObj(BaseGameObject? obj, bool show_nearby = true, bool ignore_story = false) => OnClickScene(obj, Vector2i.zero, show_nearby, ignore_story);

    /// <summary>Selects what shall be mined; the second time it is mined.</summary>
    public void SelectResObject(BaseGameObject? obj, bool show_nearby) { }

    public void CheckTaskChain(int taskId) { }

    public void CheckClickSimpleModel(BaseGameObject? obj) { }

    public void OnShowResInfo(BaseGameObjectData data) { }
}
