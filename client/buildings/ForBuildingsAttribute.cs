using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Says which kinds of buildings a class stands for. Kinds that no class names are plain buildings.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ForBuildingsAttribute(params BuildType[] types) : Attribute
{
    static readonly Dictionary<BuildType, Type> Classes = (
        from kind in typeof(BuildGameObject).Assembly.GetTypes()
        from type in kind.GetCustomAttribute<ForBuildingsAttribute>(inherit: false)?.Types ?? []
        select (type, kind)).ToDictionary();

    public BuildType[] Types => types;

    public static Type ClassOf(BuildType type) => Classes.GetValueOrDefault(type, typeof(BuildGameObject));

    static readonly Dictionary<int, BuildGameObject> Kinds = [];

    /// <summary>Returns an instance that isn't on any map and only answers questions about its kind.</summary>
    public static BuildGameObject KindOf(int type) =>
        Kinds.GetOrAdd(type, static type => (BuildGameObject)RuntimeHelpers.GetUninitializedObject(ClassOf((BuildType)type)));
}
