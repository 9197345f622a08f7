namespace Town;

// Clouds that cover 2 x 2 blocks: which block each one covers, and which are promised to one that is still on its way.
public partial class FogManager
{
    readonly Dictionary<int, Node> registed_fog_renderer_8 = [];
    readonly Dictionary<Node, List<Vector2i>> registed_fog_renderer_8_pos = [];
    readonly HashSet<int> registed_fog_renderer_8_flag = [];

    void ClearBigClouds()
    {
        registed_fog_renderer_8.Clear();
        registed_fog_renderer_8_pos.Clear();
        registed_fog_renderer_8_flag.Clear();
    }
}
