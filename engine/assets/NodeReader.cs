/*
 * Turns XML into a tree of blueprint nodes in two passes. The first builds every node and adds its
 * components, only noting which element each component came from. The second sets the fields from
 * the attributes, when the whole tree exists, so a field may name a node that comes later in the
 * text. Names of nodes and components are looked up in this tree, other things in the bundle.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Town.Engine;

/// <summary>
/// Reads things of the world: models, effects, stories. <c>Node</c> elements are the tree (name, place, scale, angles, layer, off),
/// every other element is a component with its fields as attributes.
/// </summary>
public static class NodeReader
{
    /// <summary>Reads a tree of nodes as a blueprint. Mistakes in it are logged with file and line.</summary>
    public static Node Read(string xml, Bundle? assets, string file)
    {
        // Keeps the line numbers that the warnings below print. Malformed XML throws here, outside
        // the try.
        var root = XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!;
        var fields = new List<(XElement Element, Component Component)>();
        var top = Make(root, fields);
        // The try is around a single attribute, so a bad one is logged and skipped while the
        // component keeps its other fields.
        foreach (var (element, component) in fields)
            foreach (var attribute in element.Attributes())
                try
                {
                    var field = AuthoredFields.Field(component.GetType(), attribute.Name.LocalName)
                        ?? throw new FormatException($"{element.Name} has no such field");
                    field.SetValue(component,
                        AuthoredFields.Parse(field.FieldType, attribute.Value, (type, name) => Find(top, assets, type, name)));
                }
                catch (Exception failure) when (failure is FormatException or OverflowException or InvalidCastException)
                {
                    Log.Warning($"{file}, line {((IXmlLineInfo)attribute).LineNumber}: {attribute}: {failure.Message}");
                }
        return top;

        Node Make(XElement element, List<(XElement, Component)> fields)
        {
            var node = Node.Blueprint((string?)element.Attribute("name") ?? "");
            node.LocalPosition = Vector(element, "place", default);
            node.LocalScale = Vector(element, "scale", Vector3.One);
            node.LocalAngles = Vector(element, "angles", default);
            if ((string?)element.Attribute("layer") is { } layer) node.Layer = Layers.Of(layer);
            // The root's own name is never checked: it becomes a node whatever it is called.
            foreach (var child in element.Elements())
                if (child.Name == "Node") Make(child, fields).SetParent(node, keepPlace: false);
                else if (AuthoredFields.TypeOf(child.Name.LocalName) is { } type) fields.Add((child, node.Add(type)));
                else Log.Warning($"{file}, line {((IXmlLineInfo)child).LineNumber}: there is no component {child.Name}");
            // Only the attribute's presence counts: off="false" switches the node off, too.
            if (element.Attribute("off") is not null) node.SetActive(false);
            return node;
        }
    }

    static EngineObject? Find(Node top, Bundle? assets, Type type, string name)
    {
        // If several nodes share a name, the first in the order of Tree() wins.
        if (type == typeof(Node)) return top.Tree().FirstOrDefault(node => node.Name == name);
        // Only that first node is asked for the component, even if a later namesake has one.
        if (typeof(Component).IsAssignableFrom(type)) return top.Tree().FirstOrDefault(node => node.Name == name)?.Get(type);
        return assets?.Find(type, name);
    }

    static Vector3 Vector(XElement element, string name, Vector3 otherwise) =>
        (string?)element.Attribute(name) is { } text
            ? (Vector3)AuthoredFields.Parse(typeof(Vector3), text, static (_, _) => null)!
            : otherwise;
}
