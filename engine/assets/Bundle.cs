namespace Town.Engine;

/// <summary>
/// A packed file of assets: object templates, textures, sprites, materials, sounds. Names are lower case. Opening and loading
/// work beside the game; the answers come on its thread.
/// </summary>
public sealed class Bundle : EngineObject
{
    /// <summary>Null, with a line in the log, where the file is missing or damaged.</summary>
    public static Task<Bundle?> Open(string file) => Task.FromResult<Bundle?>(null);

    /// <summary>An asset of that name and kind, or null.</summary>
    public Task<T?> LoadAsync<T>(string name) where T : EngineObject => Task.FromResult<T?>(null);

    /// <summary>With its assets they turn absent for everybody who holds them.</summary>
    public void Close(bool withAssets) { }
}

/// <summary>A tree of nodes to copy: a window, a model, an effect.</summary>
public sealed class Template(Node blueprint) : EngineObject
{
    public Node Blueprint { get; } = blueprint;

    public Node Make(Node? parent = null) => Blueprint.Copy(parent);
}
