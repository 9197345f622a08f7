namespace Town;

/// <summary>The node of a manager that is a component: named like it and kept across scene loads.</summary>
static class Host<T> where T : Component, new()
{
    public static T Create()
    {
        var node = new Node(typeof(T).Name);
        Scene.KeepAcrossLoads(node);
        return node.Add<T>();
    }
}
