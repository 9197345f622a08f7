/*
 * Builds a starter template by walking the same fields that Wiring later binds, so the names
 * written are the names it looks up. The public method supplies three buffers, the private one
 * fills them by recursion, and Known gives the markup for simple types. The buffers are joined
 * only at the end, since fields come in class order but their elements belong in different places.
 */
using System.Text;

namespace Town.Engine;

/// <summary>Writes a first plain template from a window class: a node for every field that needs one, so that the window opens before
/// anybody has laid it out.</summary>
public static class WindowWriter
{
    public static string Write(Type window)
    {
        // The mask goes before the window's panel, and close buttons stay outside the grid, so
        // neither takes up a cell.
        var (mask, closing, others) = (new StringBuilder(), new StringBuilder(), new StringBuilder());
        Write(others, closing, mask, window, "      ");
        return $"""
            <!-- {window.Name}: what its class needs, in plain looks. Lay it out as content/README.md and art/UI.md show. -->
            <Window class="{window.Name}" behind="veil">
            {mask}  <Panel look="window" size="1800 960" place="center 0 -30">
                <Text text="{window.Name}" look="ribbon"/>
            {closing}    <Grid columns="6" gap="14 14" size="fill">
            {others}    </Grid>
              </Panel>
            </Window>

            """;
    }

    static void Write(StringBuilder text, StringBuilder closing, StringBuilder mask, Type owner, string indent)
    {
        // Fields of the class itself come before those of its bases.
        foreach (var field in Wiring.FieldsOf(owner))
        {
            // Lists get one entry, numbered from 0 as Wiring counts: an array field tabs of nodes
            // becomes "tabs0".
            if (!Wiring.IsWired(field.FieldType, out var each) || !Wiring.IsNeeded(field)) continue;
            var type = each ?? field.FieldType;
            string name = each is null ? field.Name : field.Name + "0";
            if (type == typeof(Node) && name.Contains("close", StringComparison.OrdinalIgnoreCase))
                closing.Append($"    <Button name=\"{name}\" look=\"close\"/>\n");
            else if (type == typeof(Node) && name == "mask") mask.Append("  <Panel name=\"mask\" size=\"fill\"/>\n");
            else if (Known(type, name) is { } element) text.Append(indent).Append(element).Append('\n');
            else
            {
                // A component or a record of its own, with fields that need nodes too.
                string kind = typeof(ScrollArea).IsAssignableFrom(type) ? "List" : "Column",
                    own = typeof(Component).IsAssignableFrom(type) && !type.IsAbstract ? $" class=\"{type.Name}\"" : "";
                // Passing one buffer three times keeps nested masks and close buttons inside this
                // element, below which Wiring searches for them.
                text.Append(indent).Append($"<{kind} name=\"{name}\"{own} size=\"260 {(kind == "List" ? "160" : "hug")}\">\n");
                Write(text, text, text, type, indent + "  ");
                text.Append(indent).Append($"</{kind}>\n");
            }
        }
    }

    /// <summary>
    /// Text must precede the Graphic case, being a Graphic itself. Names match exactly, so a
    /// subclass of Slider yields null and is written as a nested element.
    /// </summary>
    static string? Known(Type type, string name) => type.Name switch
    {
        nameof(Text) => $"""<Text name="{name}" text="{name}" size="260 40"/>""",
        _ when typeof(Graphic).IsAssignableFrom(type) => $"""<Image name="{name}" size="80"/>""",
        nameof(Slider) => $"""<Slider name="{name}" look="gold" size="260 40"/>""",
        nameof(Toggle) => $"""<Toggle name="{name}" size="60"/>""",
        nameof(TextInput) => $"""<Input name="{name}" size="260 60"/>""",
        nameof(LoopList) => $"""<List name="{name}" cell="item" size="260 160"/>""",
        nameof(Node) or nameof(Button) => $"""<Button name="{name}" look="green" size="260 64"><Text text="{name}" font="22"/></Button>""",
        _ => null,
    };
}
