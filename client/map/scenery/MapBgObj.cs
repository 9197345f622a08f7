namespace Town;

/// <summary>The picture of the ground, with the clouds that are painted on it.</summary>
public sealed class MapBgObj : Component
{
    const string CLOUD = "m_f_pfb", HOLE = "huochebianyuanshanmai";

    public int width, height, scene_id;

    Node? bg_object;
    string res_name = "";
    bool bg_loaded;
    Action? loaded_cb;

    public void Init()
    {
        Log.Info($"~~~~~~~~ LoadMap: Load Scene Background bg_scene{scene_id}");
        bg_loaded = false;
        res_name = $"bg_scene{scene_id}";
        Load().Forget();
    }

    async Task Load()
    {
        if (!moduleUpdate.isFullPackage && !moduleUpdate.AssetExist(res_name))
            while (await moduleMap.EventTask(ModuleMap.EVENT_PRELOADED_FILE) is not [string file, ..] || file != res_name) { }
        Log.Info($"~~~~~~~~ LoadMap: Start Scene Background bg_scene{scene_id}");
        ObjectPoolManager.Instance.GetObject(res_name, res_name, Arrive);
    }

    void Arrive(Node? picture)
    {
        if (!this.Exists())
        {
            if (picture is not null) ObjectPoolManager.Instance.ReturnObject(res_name, res_name, picture);
            return;
        }
        if (picture is null) Log.Error($"<color=red>场景的背景资源找不到，请创建对应的TileMap: {res_name} </color>"); // the map goes on with bare ground
        else
        {
            Log.Info($"~~~~~~~~ LoadMap: Done Scene Background bg_scene{scene_id}");
            foreach (var node in picture.Tree())
                if (node.Name.StartsWith(CLOUD, StringComparison.Ordinal) && node.Get<SpriteRenderer>() is not null
                        && node.Get<Shape>() is null)
                    node.Add<Shape>();
            bg_object = picture;
            picture.SetParent(Node, keepPlace: false);
        }
        bg_loaded = true;
        loaded_cb?.Invoke();
        loaded_cb = null;
    }

    /// <summary>Calls back after a moment if the picture is there,
    /// otherwise as soon as it comes. Only the last callback is called.</summary>
    public void WhenBgLoaded(Action callback, float delayTime)
    {
        if (bg_loaded) TimerManager.Instance.DelayCallFunc(_ => callback(), delayTime);
        else loaded_cb = callback;
    }

    public void Clear()
    {
        if (bg_object.Exists()) ObjectPoolManager.Instance.ReturnObject(res_name, res_name, bg_object);
        bg_object = null;
        bg_loaded = false;
        loaded_cb = null;
    }

    /// <summary>Sets the drawing order of the piece of the picture that lies in front of a ship.</summary>
    public void SetHoleSortingOrder(int order)
    {
        if (bg_object.OrNull()?.Find(HOLE)?.Get<SpriteRenderer>() is { } piece) piece.Order = order;
    }
}
