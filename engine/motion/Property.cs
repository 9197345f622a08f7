/*
 * Reads and writes one named value of a node as a Vector4, through a pair of closures made for
 * that node. Find looks in the table of built-in names first and then takes the name as
 * "Component.member" and searches by reflection. A motion asks With for its start and end values
 * and then sets Value at each step. Numbers that a value doesn't use read as 0 and are ignored
 * when written.
 */
using System.Numerics;
using System.Reflection;

namespace Town.Engine;

/// <summary>
/// What clips and motions can move on a node, by name: position x y z, angle angles, scale scalex scaley, size, alpha, color,
/// active, shown, and "Component.field" for any number, flag, vector or colour. All are up to four numbers.
/// </summary>
sealed class Property(Func<Vector4> get, Action<Vector4> set)
{
    /// <summary>
    /// Only public instance members are found; their case doesn't matter, unlike that of the
    /// component's name in OfComponent.
    /// </summary>
    const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;

    /// <summary>
    /// Each entry builds a new Property for the node it is given, or gives null when the node lacks
    /// the component it needs. The component is looked up once, here, and the closures keep it.
    /// </summary>
    static readonly Dictionary<string, Func<Node, Property?>> Named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["position"] = static node => new(() => new(node.LocalPosition, 0), value => node.LocalPosition = value.AsVector3()),
        ["x"] = static node => Number(() => node.LocalPosition.X, value => node.LocalPosition = node.LocalPosition with { X = value }),
        ["y"] = static node => Number(() => node.LocalPosition.Y, value => node.LocalPosition = node.LocalPosition with { Y = value }),
        ["z"] = static node => Number(() => node.LocalPosition.Z, value => node.LocalPosition = node.LocalPosition with { Z = value }),
        ["angles"] = static node => new(() => new(node.LocalAngles, 0), value => node.LocalAngles = value.AsVector3()),
        ["angle"] = static node => Number(() => node.LocalAngles.Z, value => node.LocalAngles = node.LocalAngles with { Z = value }),
        ["scale"] = static node => new(() => new(node.LocalScale, 0), value => node.LocalScale = value.AsVector3()) { IsScale = true },
        ["scalex"] = static node => Number(() => node.LocalScale.X, value => node.LocalScale = node.LocalScale with { X = value }),
        ["scaley"] = static node => Number(() => node.LocalScale.Y, value => node.LocalScale = node.LocalScale with { Y = value }),
        ["size"] = static node => new(() => new(node.Rect.Size, 0, 0), value => node.Rect.Size = value.AsVector2()),
        ["alpha"] = Alpha,
        ["color"] = static node => node.Get<IColored>() is { } it ? new(() => it.Color, value => it.Color = ToColor(value)) : null,
        ["active"] = static node => Number(() => node.ActiveSelf ? 1 : 0, value => node.SetActive(value >= 0.5f)),
        ["shown"] = static node => (node.Get<Renderer>() ?? (Component?)node.Get<Graphic>()) is { } it
            ? Number(() => it.Enabled ? 1 : 0, value => it.Enabled = value >= 0.5f)
            : null,
    };

    public Vector4 Value { get => get(); set => set(value); }

    /// <summary>
    /// Set for "scale" alone, so that With can spread a single number over all axes.
    /// </summary>
    bool IsScale { get; init; }

    /// <summary>Null where the node has nothing of that name.</summary>
    public static Property? Find(Node node, string name) => Named.TryGetValue(name, out var make) ? make(node) : OfComponent(node, name);

    /// <summary>Its value with the first numbers replaced; one number for a scale means all of it.</summary>
    public Vector4 With(float[] numbers)
    {
        // A lone 1.1 becomes 1.1 on each axis; the setter drops the fourth number.
        if (numbers is [var all] && IsScale) return new(all);
        // Starts from the value as it is now, so an empty array returns it unchanged, and [5] on a
        // position of (1, 2, 0) gives (5, 2, 0). More than four numbers would throw at the
        // indexer.
        var value = Value;
        for (int i = 0; i < numbers.Length; i++) value[i] = numbers[i];
        return value;
    }

    /// <summary>
    /// Carries a single number in X. Setting y therefore rereads the whole position and replaces
    /// one part, which lets separate motions move x and y at the same time.
    /// </summary>
    static Property Number(Func<float> get, Action<float> set) => new(() => new(get(), 0, 0, 0), value => set(value.X));

    static Property? Alpha(Node node)
    {
        // A group goes before a colour: where a node has both, only the group's alpha is changed.
        if (node.Get<AlphaGroup>() is { } group) return Number(() => group.Alpha, value => group.Alpha = value);
        return node.Get<IColored>() is { } it ? Number(() => it.Color.A, value => it.Color = it.Color with { A = value }) : null;
    }

    static Property? OfComponent(Node node, string name)
    {
        // "Image.FillAmount" splits at the first dot into the component's type name and its
        // member. The type name must match exactly, base classes don't count, and the first
        // matching component is taken.
        int dot = name.IndexOf('.');
        if (dot < 0 || node.Components.FirstOrDefault(one => one.GetType().Name == name[..dot]) is not { } component) return null;
        var type = component.GetType();
        // A field is tried before a property. Values pass through FromNumbers because reflection
        // needs a box of the member's own type.
        if (type.GetField(name[(dot + 1)..], Members) is { } field)
            return new(() => ToNumbers(field.GetValue(component)), value => field.SetValue(component, FromNumbers(field.FieldType, value)));
        // A property without a setter counts as not found, so the caller gets null here instead of
        // a failure on the first write.
        return type.GetProperty(name[(dot + 1)..], Members) is { CanWrite: true } property
            ? new(() => ToNumbers(property.GetValue(component)),
                value => property.SetValue(component, FromNumbers(property.PropertyType, value)))
            : null;
    }

    /// <summary>
    /// Enums come through IConvertible as their number; null and types not listed read as zeros.
    /// </summary>
    static Vector4 ToNumbers(object? value) => value switch
    {
        Color color => color,
        Vector2 two => new(two, 0, 0),
        Vector3 three => new(three, 0),
        Vector4 four => four,
        bool flag => new(flag ? 1 : 0, 0, 0, 0),
        IConvertible number => new(Convert.ToSingle(number, null), 0, 0, 0),
        _ => default,
    };

    static object FromNumbers(Type type, Vector4 value)
    {
        if (type == typeof(float)) return value.X;
        // A flag can't be blended, so it flips halfway: 0.49 is false and 0.5 is true.
        if (type == typeof(bool)) return value.X >= 0.5f;
        if (type == typeof(Color)) return ToColor(value);
        if (type == typeof(Vector2)) return value.AsVector2();
        if (type == typeof(Vector3)) return value.AsVector3();
        if (type == typeof(Vector4)) return value;
        // Enums cut off the fraction, so 2.9 becomes 2, while ChangeType rounds whole numbers to
        // the nearest, with halves going to the even one: 2.5 becomes 2 and 3.5 becomes 4.
        return type.IsEnum ? Enum.ToObject(type, (int)value.X) : Convert.ChangeType(value.X, type, null);
    }

    static Color ToColor(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}
