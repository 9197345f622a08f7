using System.Globalization;
using System.Xml.Linq;

namespace Town.Engine;

/// <summary>
/// Reads a state machine from text. Parameters are listed by kind, with <c>=</c> where they do not begin with 0. Ways out of a state
/// name what must hold, all of it: a parameter, one that does not, or a comparison (=, !=, &gt;, &lt;).
/// Ways outside the states lead out of any of them.
/// <code>
/// &lt;Machine name="farmer" bools="b_walk b_talk" floats="f_x_axis=1 f_y_axis=-1" ints="i_idle_num" triggers="jump">
///   &lt;State name="idle" clip="idle">&lt;Way to="yawn" when="i_idle_num>2"/>&lt;/State>
///   &lt;State name="yawn" clip="yawn">&lt;Way to="idle" at="end"/>&lt;/State>
///   &lt;State name="walk" by="f_x_axis f_y_axis">
///     &lt;Pose at="1 -1" clip="walk_front"/>
///     &lt;Pose at="-1 -1" clip="walk_left"/>
///     &lt;Way to="idle" when="!b_walk"/>
///   &lt;/State>
///   &lt;Way to="walk" when="b_walk !b_talk"/>
/// &lt;/Machine>
/// </code>
/// It may also hold <c>Clip</c> elements, for models that bring none of that name. Any other element in a state is a
/// <see cref="StateScript"/> with its fields.
/// </summary>
public static class MachineReader
{
    public static Machine Read(XElement machine, Func<string, Sprite?> find)
    {
        var parameters = new Dictionary<string, (ParameterKind, float)>();
        foreach (var kind in Enum.GetValues<ParameterKind>())
            foreach (string entry in Words(machine, $"{kind}s".ToLowerInvariant()))
                parameters[entry.Split('=')[0]] = (kind, entry.Split('=') is [_, var value] ? Number(value) : 0);
        var made = new Machine
        {
            Name = Text(machine, "name"),
            Parameters = parameters,
            States = [.. machine.Elements("State").Select(ReadState)],
            Ways = [.. machine.Elements("Way").Select(ReadWay)],
            Clips = machine.Element("Clip") is null ? null : ClipReader.Read(machine, find),
        };
        Check(made);
        return made;
    }

    static State ReadState(XElement state) =>
        new(Text(state, "name"), Words(state, "by"),
            state.Attribute("clip") is { } clip ? [new(clip.Value, [])] : [.. state.Elements("Pose").Select(ReadPose)])
            {
                Speed = state.Attribute("speed") is { } speed ? Number(speed.Value) : 1,
                Ways = [.. state.Elements("Way").Select(ReadWay)],
                Scripts = [.. state.Elements().Where(static element => element.Name.LocalName is not ("Way" or "Pose")).Select(ReadScript)],
            };

    static StateScript ReadScript(XElement element)
    {
        var type = AuthoredFields.TypeOf<StateScript>(element.Name.LocalName)
            ?? throw new FormatException($"there is no state script called {element.Name}");
        var script = (StateScript)Activator.CreateInstance(type)!;
        foreach (var attribute in element.Attributes())
        {
            var field = AuthoredFields.Field(type, attribute.Name.LocalName)
                ?? throw new FormatException($"{element.Name} has no field {attribute.Name}");
            field.SetValue(script, AuthoredFields.Parse(field.FieldType, attribute.Value, static (_, _) => null));
        }
        return script;
    }

    static Pose ReadPose(XElement pose) => new(Text(pose, "clip"), [.. Words(pose, "at").Select(Number)]);

    static Way ReadWay(XElement way) => new(Text(way, "to"), [.. Words(way, "when").Select(ReadCondition)], Text(way, "at") == "end");

    static Condition ReadCondition(string text)
    {
        int sign = text.AsSpan(1).IndexOfAny("=<>!") + 1;
        if (sign == 0) return text.StartsWith('!') ? new(text[1..], 0, 0) : new(text, 0, 0, Not: true);
        bool not = text[sign] == '!';
        float value = Number(text[(sign + (not ? 2 : 1))..]);
        return new(text[..sign], text[sign] switch { '<' => -1, '>' => 1, _ => 0 }, value, not);
    }

    /// <summary>Throws if the machine names something that it does not have: it would stand still without a word.</summary>
    static void Check(Machine machine)
    {
        var ways = machine.Ways.Concat(machine.States.SelectMany(static state => state.Ways)).ToArray();
        string? unknown = ways.Select(static way => way.To).FirstOrDefault(to => machine.Find(to) is null)
            ?? ways.SelectMany(static way => way.When).Select(static condition => condition.Parameter)
                .Concat(machine.States.SelectMany(static state => state.By)).FirstOrDefault(name => !machine.Parameters.ContainsKey(name));
        if (unknown is not null) throw new FormatException($"the machine {machine.Name} has no state or parameter \"{unknown}\"");
        if (machine.States.FirstOrDefault(static state => state.Poses.Any(pose => pose.At.Length != state.By.Length)) is { } odd)
            throw new FormatException($"each pose of {machine.Name}.{odd.Name} needs {odd.By.Length} numbers in \"at\", as many as \"by\" has parameters");
    }

    static string[] Words(XElement element, string name) => Text(element, name).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static string Text(XElement element, string name) => (string?)element.Attribute(name) ?? "";

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
