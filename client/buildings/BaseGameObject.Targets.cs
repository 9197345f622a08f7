namespace Town;

// The models of what an object can turn into. They are loaded beforehand and hidden, so that the change is seen at once.
public partial class BaseGameObject
{
    /// <summary>The names of these models by kind and template; they never change.</summary>
    static readonly Dictionary<int, string[]> _dictChangeToList = [];

    /// <summary>The hidden models by name; null while they are being loaded.</summary>
    readonly Dictionary<string, Node?> extra_objs = [];

    void ShowTargets()
    {
        int key = (int)m_data.type + m_data.resource_id * 10;
        if (!_dictChangeToList.TryGetValue(key, out string[]? names))
            _dictChangeToList[key] = names = [.. TargetNames().Where(static name => name != "").Distinct()];
        if (names.Length == 0 || m_data.GetFogGridType() == FogGridType.Full || extra_objs.Keys.ToHashSet().SetEquals(names)) return;
        ReturnTargets();
        foreach (string name in names) extra_objs[name] = null;
        foreach (string name in names) ObjectPoolManager.Instance.GetObject(name, name, model => OnTargetArrived(name, model));
    }

    void OnTargetArrived(string name, Node? model)
    {
        if (model is null) return;
        if (!this.Exists() || !extra_objs.TryGetValue(name, out var present) || present is not null)
        {
            ObjectPoolManager.Instance.ReturnObject(name, name, model);
            return;
        }
        extra_objs[name] = model;
        model.SetActive(false);
        model.SetParent(Node, keepPlace: false);
        model.LocalPosition = Vector3.Zero;
    }

    void ReturnTargets()
    {
        foreach (var (name, model) in extra_objs)
            if (model.Exists()) ObjectPoolManager.Instance.ReturnObject(name, name, model);
        extra_objs.Clear();
    }

    /// <summary>The models of what may take its place.</summary>
    IEnumerable<string> TargetNames()
    {
        WithEnding? row = m_data.type switch
        {
            OBJECT_TYPE.CHEST => moduleTpl.GetMapChestTpl(m_data.resource_id),
            OBJECT_TYPE.BUILD => moduleTpl.GetMapBuildingTpl(m_data.resource_id),
            OBJECT_TYPE.RESOURCE => moduleTpl.GetMapResourceTpl(m_data.resource_id),
            _ => null
        };
        return
            from target in row?.SuccessorIds() ?? []
            select target.Type switch
            {
                OBJECT_TYPE.CHEST => moduleTpl.GetMapChestAppearanceTpl(moduleTpl.GetMapChestTpl(target.Id)?.appearanceId)?.resName ?? "",
                OBJECT_TYPE.BUILD => moduleTpl.GetMapBuildingTpl(target.Id)?.resName ?? "",
                OBJECT_TYPE.RESOURCE => moduleTpl.GetMapResourceTpl(target.Id)?.resName ?? "",
                _ => ""
            };
    }
}
