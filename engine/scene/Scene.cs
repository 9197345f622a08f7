namespace Town.Engine;

/// <summary>The scene graph: the tree of everything that exists, and the names by which it is found.</summary>
public static class Scene
{
    static readonly List<Node> Tops = [], Leaving = [];
    static readonly HashSet<Node> Kept = [];
    static readonly Dictionary<string, List<Node>> Names = [];
    static Action? _next;

    /// <summary>Nodes without a parent, except those that are kept across loads.</summary>
    public static IEnumerable<Node> Roots => Tops.Where(node => !Kept.Contains(node));

    internal static IReadOnlyList<Node> AllRoots => Tops;

    /// <summary>Changes whenever the order of the tree does.</summary>
    internal static int OrderVersion { get; set; }

    /// <summary>Lets a top node survive every <see cref="Load"/>.</summary>
    public static void KeepAcrossLoads(Node node) => Kept.Add(node);

    /// <summary>At the end of this frame destroys everything that is not kept, then builds the new scene.</summary>
    public static void Load(Action build) => _next = build;

    /// <summary>The first active node of that name; "canvas/bag/btn_close" names its parents too.</summary>
    public static Node? Find(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (!Names.TryGetValue(name, out var nodes)) return null;
        Node? first = null;
        foreach (var node in nodes)
            if (IsAt(node, path) && (first is null || ComesBefore(node, first))) first = node;
        return first;
    }

    /// <summary>All active nodes of that name, in the order of the tree.</summary>
    public static IEnumerable<Node> FindAll(string path) =>
        Names.GetValueOrDefault(path[(path.LastIndexOf('/') + 1)..], []).Where(node => IsAt(node, path))
            .Order(Comparer<Node>.Create(static (a, b) => a == b ? 0 : ComesBefore(a, b) ? -1 : 1));

    internal static void Add(Node node) => Tops.Add(node);

    internal static void Remove(Node node)
    {
        Tops.Remove(node);
        Kept.Remove(node);
    }

    internal static int IndexOf(Node node) => Tops.IndexOf(node);

    internal static void Remember(Node node)
    {
        if (node.Name == "") return; // most nodes: nobody looks for them
        if (!Names.TryGetValue(node.Name, out var nodes)) Names[node.Name] = nodes = [];
        nodes.Add(node);
    }

    internal static void Forget(Node node)
    {
        if (!Names.TryGetValue(node.Name, out var nodes)) return;
        int index = nodes.LastIndexOf(node);
        if (index < 0) return;
        nodes[index] = nodes[^1];
        nodes.RemoveAt(nodes.Count - 1);
        if (nodes.Count == 0) Names.Remove(node.Name);
    }

    internal static void Destroy(EngineObject? it, bool now)
    {
        if (!it.Exists()) return;
        switch (it)
        {
            case Node node:
                node.End();
                if (now) node.Leave();
                else Leaving.Add(node);
                break;
            case Component component:
                component.End();
                component.Node.Forget(component);
                break;
            default:
                it.IsDestroyed = true;
                (it as IDisposable)?.Dispose();
                break;
        }
    }

    internal static void EndFrame()
    {
        RemoveDestroyed();
        if (_next is not { } build) return;
        _next = null;
        foreach (var node in Roots.ToArray()) node.DestroyNow();
        RemoveDestroyed();
        Tweens.Clear(ownedToo: false);
        Loop.Guard("loading the scene", build);
    }

    static void RemoveDestroyed()
    {
        for (int i = 0; i < Leaving.Count; i++) Leaving[i].Leave();
        Leaving.Clear();
    }

    static bool IsAt(Node node, string path)
    {
        for (var at = node; ; at = at.Parent)
        {
            int slash = path.LastIndexOf('/');
            if (at is null || at.Name != path[(slash + 1)..]) return slash == 0 && at is null;
            if (slash < 0) return true;
            path = path[..slash];
            if (path == "") return at.Parent is null;
        }
    }

    /// <summary>Gives every active node its place in the tree's order, parents before children.</summary>
    internal static void NumberNodes()
    {
        int next = 0;
        foreach (var top in Tops) top.Number(ref next);
    }

    /// <summary>Whether a node comes earlier in the tree, parents before children.</summary>
    internal static bool ComesBefore(Node a, Node b)
    {
        int deepA = Depth(a), deepB = Depth(b);
        for (int i = deepA; i > deepB; i--) a = a.Parent!;
        for (int i = deepB; i > deepA; i--) b = b.Parent!;
        if (a == b) return deepA < deepB;
        while (a.Parent != b.Parent)
        {
            a = a.Parent!;
            b = b.Parent!;
        }
        return a.SiblingIndex < b.SiblingIndex;
    }

    static int Depth(Node node)
    {
        int depth = 0;
        for (var at = node.Parent; at is not null; at = at.Parent) depth++;
        return depth;
    }
}
