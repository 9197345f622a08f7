namespace Town.Engine;

/// <summary>A prefab: a tree of nodes to copy, such as a window, a model or an effect.</summary>
public sealed class Template(Node blueprint) : EngineObject
{
    public Node Blueprint { get; } = blueprint;

    public Node Make(Node? parent = null) => Blueprint.Copy(parent);
}
