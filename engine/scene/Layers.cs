namespace Town.Engine;

/// <summary>Named layers 0 to 31: a camera draws only those of its mask.</summary>
public static class Layers
{
    static readonly List<string> Names = ["Default", "UI", "MapUnit"];

    public const int Default = 0, UI = 1, MapUnit = 2;
    public const int Everything = -1, Nothing = 0;

    public static int Of(string name)
    {
        int index = Names.IndexOf(name);
        if (index >= 0) return index;
        if (Names.Count == 32) throw new InvalidOperationException($"there is no room for the layer {name}: 32 are the most");
        Names.Add(name);
        return Names.Count - 1;
    }

    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names) mask |= 1 << Of(name);
        return mask;
    }

    /// <summary>Puts a node and everything below it on one layer.</summary>
    public static void SetDeep(Node node, int layer)
    {
        foreach (var one in node.Tree()) one.Layer = layer;
    }
}
