using System.Diagnostics.CodeAnalysis;

namespace Town.Engine;

/// <summary>Something that can be destroyed while others still hold it. Ask <c>x.Exists()</c>, never compare with null.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    internal bool IsDestroyed { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class Existence
{
    /// <summary>False for null and, at once, for anything that was destroyed. After an await, ask again,
    /// or wait with <see cref="Component.Here(Task)"/>.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? it) => it is { IsDestroyed: false };

    /// <summary>The object itself, or null once it was destroyed: for <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? it) where T : EngineObject => it.Exists() ? it : null;

    /// <summary>Destroys it for all holders at once; a node leaves the tree at the end of the frame and is a child until then.</summary>
    public static void Destroy(this EngineObject? it) => Scene.Destroy(it, now: false);

    /// <summary>Destroys it, and removes it from the tree inside this call.</summary>
    public static void DestroyNow(this EngineObject? it) => Scene.Destroy(it, now: true);
}

/// <summary>Marks a private field that templates can fill and copies take over. Public fields don't need it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;
