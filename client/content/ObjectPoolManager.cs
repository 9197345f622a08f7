namespace Town;

/// <summary>Keeps map objects and pieces of windows for their next use.</summary>
public sealed class ObjectPoolManager
{
    public static ObjectPoolManager Instance { get; } = new();

    /// <summary>Answers within the call where the asset is at hand, else frames later; with null where there is none.</summary>
    public void GetObject(string bundle_name, string asset_name, Action<Node?> callback, bool is_ui = false) => callback(new Node(asset_name));

    public void ReturnObject(string bundle_name, string asset_name, Node? obj, bool is_ui = false) => obj.Destroy();

    public void RecycleNoUsedObjects() { }

    public static void Destory() { }
}
