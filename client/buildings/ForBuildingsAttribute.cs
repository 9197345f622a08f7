using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Says which kinds of buildings a class shows on the map. Whatever no class names is a plain building.</summary>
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

    /// <summary>Nothing that stands anywhere: whoever wants to know something of a kind asks it.</summary>
    public static BuildGameObject KindOf(int type) =>
        Kinds.GetOrAdd(type, static type => (BuildGameObject)RuntimeHelpers.GetUninitializedObject(ClassOf((BuildType)type)));
}
