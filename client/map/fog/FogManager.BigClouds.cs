namespace Town;

// Clouds that cover 2 x 2 blocks: which blocks each one covers, and which are reserved for one that is still being loaded.
public partial class FogManager
{
    readonly Dictionary<int, Node> registed_fog_renderer_8 = [];
    readonly Dictionary<Node, List<Vector2i>> registed_fog_renderer_8_pos = [];
    readonly HashSet<int> registed_fog_renderer_8_flag = [];

    int _openedIn;

    /// <summary>Whether clouds are thinning out, or waiting for the player to see it.</summary>
    public bool IsOpening => all_fog_data.Values.Any(static block => block.IsOpening);

    /// <summary>Plays one sound, however many clouds thin out in this frame.
    /// Keeps good news from covering what comes to light before the player has looked at it.</summary>
    public void PlayOpening()
    {
        if (_openedIn == Clock.Frame) return;
        _openedIn = Clock.Frame;
        if (_isWorthALook) GUIManager.Instance.KeepViewFree(LOOKED_AT);
        _isWorthALook = false;
        SoundManager.Instance.PlayEffect("fog_open");
    }

    public bool IsClosed(Vector2i block) =>
        block.x < width_ && block.y < height_ && GetFogGridType(block.x, block.y) == (int)FogGridType.Full;

    public bool GetRegistedFog8Flag(int x, int y) => registed_fog_renderer_8_flag.Contains(XY2Index(x, y));

    public void SetRegistedFog8Flag(int x, int y, bool flag)
    {
        if (!flag) registed_fog_renderer_8_flag.Remove(XY2Index(x, y));
        else if (!registed_fog_renderer_8_flag.Add(XY2Index(x, y))) Log.Error($"already registed a fog renderer in index {XY2Index(x, y)}");
    }

    public Node? GetRegistedFog8GameObject(int x, int y) => registed_fog_renderer_8.GetValueOrDefault(XY2Index(x, y));

    /// <param name="fog_renderer">Null: no large cloud covers the block any more.</param>
    public void SetRegistedFog8GameObject(int x, int y, Node? fog_renderer)
    {
        int index = XY2Index(x, y);
        bool wasCovered = registed_fog_renderer_8.Remove(index);
        if (fog_renderer is null) return;
        if (wasCovered) Log.Error($"already registed a fog renderer in index {index}");
        registed_fog_renderer_8[index] = fog_renderer;
        registed_fog_renderer_8_pos.GetOrAdd(fog_renderer).Add(new(x, y));
    }

    /// <summary>The blocks that a large cloud covers.</summary>
    public List<Vector2i>? GetRegistedFog8GameObjectPos(Node fog_renderer) => registed_fog_renderer_8_pos.GetValueOrDefault(fog_renderer);

    public void UnRegisterFog8GameObjectPos(Node fog_renderer) => registed_fog_renderer_8_pos.Remove(fog_renderer);

    /// <summary>Takes away the large cloud over a block, from all that it covers.</summary>
    public void RemoveLargeCloud(int x, int y)
    {
        if (GetRegistedFog8GameObject(x, y) is not { } cloud)
        {
            if (GetRegistedFog8Flag(x, y)) Log.Warning("fog8 registed but fog8 object not created, need check again!");
            return;
        }
        foreach (var block in GetRegistedFog8GameObjectPos(cloud) ?? [])
        {
            SetRegistedFog8GameObject(block.x, block.y, null);
            SetRegistedFog8Flag(block.x, block.y, flag: false);
        }
        UnRegisterFog8GameObjectPos(cloud);
        if (cloud.Exists())
            AlphaControl.Get(cloud)
                .FadeOut(FogGridComponent.THINS_IN, () => ObjectPoolManager.Instance.ReturnObject(cloud.Name, cloud.Name, cloud));
    }

    void ClearBigClouds()
    {
        foreach (var cloud in registed_fog_renderer_8_pos.Keys)
            if (cloud.Exists())
                AlphaControl.Get(cloud)
                    .FadeOut(FogGridComponent.THINS_IN, () => ObjectPoolManager.Instance.ReturnObject(cloud.Name, cloud.Name, cloud));
        registed_fog_renderer_8.Clear();
        registed_fog_renderer_8_pos.Clear();
        registed_fog_renderer_8_flag.Clear();
    }
}
