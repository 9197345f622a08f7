namespace Town;

// Clouds that cover 2 x 2 blocks: which block each one covers, and which are promised to one that is still on its way.
public partial class FogManager
{
    readonly Dictionary<int, Node> registed_fog_renderer_8 = [];
    readonly Dictionary<Node, List<Vector2i>> registed_fog_renderer_8_pos = [];
    readonly HashSet<int> registed_fog_renderer_8_flag = [];

    int _openedIn;

    /// <summary>One sound, however many clouds thin out in this frame.</summary>
    public void PlayOpening()
    {
        if (_openedIn == Clock.Frame) return;
        _openedIn = Clock.Frame;
        SoundManager.Instance.PlayEffect("fog_open");
    }

    public bool IsClosed(Vector2i block) => block.x < width_ && block.y < height_ && GetFogGridType(block.x, block.y) == (int)FogGridType.Full;

    public bool GetRegistedFog8Flag(int x, int y) => registed_fog_renderer_8_flag.Contains(XY2Index(x, y));

    public void SetRegistedFog8Flag(int x, int y, bool flag)
    {
        if (!flag) registed_fog_renderer_8_flag.Remove(XY2Index(x, y));
        else if (!registed_fog_renderer_8_flag.Add(XY2Index(x, y))) Log.Error($"already registed a fog renderer in index {XY2Index(x, y)}");
    }

    public Node? GetRegistedFog8GameObject(int x, int y) => registed_fog_renderer_8.GetValueOrDefault(XY2Index(x, y));

    public void SetRegistedFog8GameObject(int x, int y, Node fog_renderer)
    {
        registed_fog_renderer_8[XY2Index(x, y)] = fog_renderer;
        if (!registed_fog_renderer_8_pos.TryGetValue(fog_renderer, out var covered)) registed_fog_renderer_8_pos[fog_renderer] = covered = [];
        covered.Add(new(x, y));
    }

    /// <summary>Takes away the large cloud over a block, at once and from all that it covers.</summary>
    public void RemoveLargeCloud(int x, int y)
    {
        if (GetRegistedFog8GameObject(x, y) is not { } cloud || !registed_fog_renderer_8_pos.Remove(cloud, out var covered)) return;
        foreach (var block in covered)
        {
            registed_fog_renderer_8.Remove(XY2Index(block.x, block.y));
            SetRegistedFog8Flag(block.x, block.y, false);
        }
        if (cloud.Exists()) ObjectPoolManager.Instance.ReturnObject(cloud.Name, cloud.Name, cloud);
    }

    void ClearBigClouds()
    {
        foreach (var cloud in registed_fog_renderer_8_pos.Keys)
            if (cloud.Exists()) ObjectPoolManager.Instance.ReturnObject(cloud.Name, cloud.Name, cloud);
        registed_fog_renderer_8.Clear();
        registed_fog_renderer_8_pos.Clear();
        registed_fog_renderer_8_flag.Clear();
    }
}
