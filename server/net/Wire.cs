using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Town.Server;

/// <summary>The serializer, which writes records as the client expects them: a field that is null is written as an empty value, or
/// left out if it may be null ("?").</summary>
public static class Wire
{
    static readonly JsonSerializer Writer = JsonSerializer.Create(
        new() { ContractResolver = new NothingMissing(), NullValueHandling = NullValueHandling.Ignore });

    public static JObject Body(object? record) => record is null ? [] : JObject.FromObject(record, Writer);

    /// <summary>The members of a record that differ from a new one's.</summary>
    public static JObject Changes(object record)
    {
        var body = Body(record);
        foreach (var (name, value) in Body(Activator.CreateInstance(record.GetType())))
            if (JToken.DeepEquals(body[name], value)) body.Remove(name);
        return body;
    }

    /// <summary>The empty value of a type, as clients can read it.</summary>
    public static object? Empty(Type type)
    {
        if (type == typeof(string)) return "";
        if (type.IsArray) return Array.CreateInstance(type.GetElementType()!, 0);
        return type.IsAbstract || type.IsInterface ? null : Activator.CreateInstance(type);
    }

    sealed class NothingMissing : Json.FieldsOnly
    {
        readonly NullabilityInfoContext _nullability = new();

        protected override List<MemberInfo> GetSerializableMembers(Type type) =>
            base.GetSerializableMembers(type).FindAll(static member => member.DeclaringType != typeof(RespBase));

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            if (member is FieldInfo { FieldType.IsValueType: false } field
                    && _nullability.Create(field).ReadState != NullabilityState.Nullable)
                property.ValueProvider = new Filled(field);
            return property;
        }

        sealed class Filled(FieldInfo field) : IValueProvider
        {
            public object? GetValue(object target) => field.GetValue(target) ?? Empty(field.FieldType);

            public void SetValue(object target, object? value) => field.SetValue(target, value);
        }
    }
}
