using System.Collections.Concurrent;
using System.Reflection;

namespace Town.Engine;

/// <summary>Calls by method name, for scripts of windows and stories. Where nobody has such a method nothing happens.</summary>
public static class Messages
{
    static readonly ConcurrentDictionary<(Type, string), MethodInfo?> Methods = new();

    /// <summary>To every component of this node that has the method.</summary>
    public static void Send(Node node, string method, object? argument = null)
    {
        foreach (var component in node.Components.ToArray()) Send(component, method, argument);
    }

    public static void SendDeep(Node node, string method, object? argument = null)
    {
        foreach (var one in node.Tree().ToArray()) Send(one, method, argument);
    }

    /// <summary>To one component; false when it has no such method.</summary>
    public static bool Send(Component component, string method, object? argument = null)
    {
        if (!component.Exists() || Find(component, method) is not { } found) return false;
        try { found.Invoke(component, found.GetParameters().Length == 0 ? null : [argument]); }
        catch (TargetInvocationException failure)
        {
            Log.Error($"{component.GetType().Name}.{method} of {component.Node.Path}", failure.InnerException ?? failure);
        }
        return true;
    }

    static MethodInfo? Find(Component component, string name) =>
        Methods.GetOrAdd((component.GetType(), name), static key =>
            key.Item1.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy)
                .FirstOrDefault(method => method.Name == key.Item2 && method.GetParameters().Length <= 1));
}
