using System.Collections;

namespace Town;

/// <summary>The shaders that effects share.</summary>
public sealed class ShaderManager
{
    public static ShaderManager Instance { get; } = new();

    public IEnumerator InitCo() { yield break; }

    public void Destroy() { }
}

/// <summary>The materials that map objects and windows share.</summary>
public sealed class MaterialManager
{
    public static MaterialManager Instance { get; } = new();

    public IEnumerator InitCo() { yield break; }

    public void Destroy() { }
}
