namespace Town;

/// <summary>Creates singletons: managers that are components, each on a node that has its name and is kept across scene loads.</summary>
static class Host<T> where T : Component, new()
{
    public static T Create()
    {
        var node = new Node(typeof(T).Name);
        Scene.KeepAcrossLoads(node);
        return node.Add<T>();
    }
}
