namespace Town.Engine;

/// <summary>A tree of nodes to copy: a window, a model, an effect.</summary>
public sealed class Template(Node blueprint) : EngineObject
{
    public Node Blueprint { get; } = blueprint;

    public Node Make(Node? parent = null) => Blueprint.Copy(parent);
}
