namespace Town;

// The model: it comes from the pool when it is asked for, sometimes within the call, sometimes frames later, sometimes never.
public partial class BaseGameObject
{
    /// <summary>The name of the model that is shown or being loaded; empty when there is neither.</summary>
    string current_prefab_name = "";
    readonly List<string> loading_objs = [];

    /// <summary>The model; null while it is on its way, and under full fog.</summary>
    public Node? current_child_obj { get; private set; }

    Node? _currentLight;

    /// <summary>Whether the model that it is to show is still being loaded.</summary>
    public bool IsModelLoading => loading_objs.Contains(current_prefab_name);

    Action? _whenSettled;

    /// <summary>Calls back once, when no model is being loaded any more: it is there, there is none, or the object has gone.</summary>
    public void WhenSettled(Action call)
    {
        if (IsModelLoading) _whenSettled += call;
        else call();
    }

    void CheckSettled()
    {
        if (IsModelLoading || _whenSettled is not { } calls) return;
        _whenSettled = null;
        calls();
    }

    /// <summary>
    /// Shows the model of that name and calls back when it is there, or at once if it is the current one or under full fog, where none
    /// is loaded unless the player holds it there. There is no call for a model that doesn't exist, or that another one replaces before
    /// it is there.
    /// </summary>
    public void SetModelName(string name, Action<BaseGameObject>? call_back = null, bool force_load = false, bool needForceRefresh = false)
    {
        if (!force_load && m_data.type != OBJECT_TYPE.ACTOR && m_data.GetFogGridType() == FogGridType.Full && !IsInHand)
        {
            call_back?.Invoke(this);
            return;
        }
        if (name == current_prefab_name)
        {
            if (loading_objs.Count == 0 && needForceRefresh) SetRenderStyle(render_style, forceUpdate: true);
            call_back?.Invoke(this);
        }
        else
        {
            if (current_child_obj.Exists()) OnModelRecycle();
            ReturnModel();
            current_prefab_name = name;
            if (loading_objs.Contains(name)) return;
            loading_objs.Add(name);
            ObjectPoolManager.Instance.GetObject(name, name, model => OnModelArrived(name, model, call_back));
        }
        ShowTargets();
        InitAfter(m_data);
    }

    void OnModelArrived(string name, Node? model, Action<BaseGameObject>? call_back)
    {
        bool isWanted = this.Exists() && name == current_prefab_name;
        if (model is null) Log.Error($"资源不存在 ： {name}");
        if (model is null || !isWanted)
        {
            loading_objs.Remove(name);
            if (model is not null) ObjectPoolManager.Instance.ReturnObject(name, name, model);
            else if (isWanted) current_prefab_name = "";
            CheckSettled();
            return;
        }

        current_child_obj = model;
        Layers.SetDeep(model, Layers.MapUnit);
        AddOutlines(model);
        model.SetParent(Node, keepPlace: false);
        model.LocalPosition = Vector3.Zero;
        SetRenderStyle(IsInHand ? OBJ_RENDER_STYLE.HIGHLIGHTED : OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
        SetRenderSortingOrder(render_order);
        SetHideModel(hide_model);
        ChangeLight(m_data.light_name);

        call_back?.Invoke(this);
        RefreshRenderOffset();
        OnModelChanged();
        loading_objs.Remove(name);
        CheckSettled();
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    /// <summary>Gives each picture of a model the outline by which taps find it. Only shadows get none.</summary>
    protected static void AddOutlines(Node model)
    {
        foreach (var sprite in model.All<SpriteRenderer>(inactiveToo: true))
            if (sprite.Node.Name is not ("shadow" or "roundshadow") && sprite.Get<Shape>() is null) sprite.Node.Add<Shape>();
    }

    void ReturnModel()
    {
        ClearLight();
        if (current_child_obj.Exists())
        {
            // The next object to borrow this model must find it visible, in its own colours and without text.
            foreach (var piece in Pieces<Renderer>())
            {
                piece.Enabled = true;
                piece.SortingLayer = 0;
            }
            foreach (var sprite in Pieces<SpriteRenderer>()) sprite.Color = Color.White;
            foreach (var letters in Pieces<TextMesh>()) letters.Text = "";
            ObjectPoolManager.Instance.ReturnObject(current_prefab_name, current_prefab_name, current_child_obj);
        }
        current_child_obj = null;
        current_prefab_name = "";
    }

    // ---- the lights of a model

    public void ChangeLight(string lightName)
    {
        if (_currentLight.Exists() && _currentLight.Name == lightName)
        {
            _currentLight.SetActive(true);
            return;
        }
        ClearLight();
        if (lightName == "" || !current_child_obj.Exists()) return;
        _currentLight = current_child_obj.Children.FirstOrDefault(child => child.Name == lightName);
        _currentLight?.SetActive(true);
    }

    public void ClearLight()
    {
        _currentLight.OrNull()?.SetActive(false);
        _currentLight = null;
    }
}
