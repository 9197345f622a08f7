using System.Reflection;
using Town.Server;

namespace Town.Tests;

/// <summary>A fuzzer, which makes up requests from what the server has told: their values fit together,
/// but many are wrong in one point.</summary>
/// <param name="ask">Sends a request and returns the reply.</param>
sealed class Liar(Random dice, Func<JObject, JObject> ask)
{
    /// <summary>Requests that are left out, as they would end the connection or begin another account.</summary>
    static readonly string[] Doors = ["login", "gameInit"];

    static readonly JToken[] Strange = ["", "0", "-1", "01", "x", "1|2", "2147483647", 0, -1, 1, 2, 7, 1000000, int.MaxValue, int.MinValue,
        1L << 40, 0.5, true, new JArray(), new JArray(JValue.CreateNull()), new JObject(), JValue.CreateNull()];

    /// <summary>What the server itself has told: a cheat knows it, too.</summary>
    readonly List<JObject> _records = [];
    readonly Dictionary<string, List<JToken>> _words = [];

    public static (string Op, ParameterInfo[] Members)[] Requests =>
    [
        .. from type in typeof(RequestAttribute).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           from request in method.GetCustomAttributes<RequestAttribute>()
           where !Doors.Contains(request.Op)
           orderby request.Op
           select (request.Op, method.GetParameters()
               .Where(static one => one.ParameterType != typeof(Account) && one.ParameterType != typeof(GameConnection)).ToArray())
    ];

    /// <summary>Learns what the server tells the current account. Called for a stranger, too, it also learns the ids of other people's
    /// things.</summary>
    public void LookAround(string here)
    {
        foreach (var (op, _) in Requests.Where(static request => request.Members.Length == 0
                && request.Op.StartsWith("get", StringComparison.Ordinal)))
            Learn(ask(new() { ["op"] = op }));
        foreach (string map in (string[])["101", "1", here])
        {
            var town = ask(new() { ["op"] = "enterMap", ["mapId"] = map });
            foreach (var thing in town.SelectTokens("mapData.mapItems[*]").OfType<JObject>()) thing["mapId"] = map;
            Learn(town);
        }
    }

    public void Learn(JObject reply)
    {
        foreach (var record in reply.DescendantsAndSelf().OfType<JObject>())
        {
            _records.Add(record);
            foreach (var property in record.Properties())
                if (property.Value is JValue { Type: JTokenType.String or JTokenType.Integer } value)
                {
                    _words.GetOrAdd(property.Name).Add(value);
                }
        }
    }

    /// <summary>Makes a request of values that belong together, as an honest client would, with one lie or none.</summary>
    public JObject Claim(string op, ParameterInfo[] members)
    {
        var body = new JObject { ["op"] = op };
        var known = Enumerable.Range(0, 60).Select(_ => _records[dice.Next(_records.Count)])
            .MaxBy(record => members.Count(member => Find(record, member.Name!) is not null))!;
        foreach (var member in members)
            body[member.Name!] = !member.ParameterType.IsArray && Find(known, member.Name!) is { } word
                ? word
                : Invent(member.Name!, member.ParameterType);
        if (members.Length == 0 || dice.Next(2) == 0) return body;
        var wrong = members[dice.Next(members.Length)];
        if (dice.Next(4) == 0) body.Remove(wrong.Name!);
        else body[wrong.Name!] = dice.Next(2) == 0 ? Strange[dice.Next(Strange.Length)] : Invent(wrong.Name!, wrong.ParameterType);
        return body;
    }

    /// <summary>Finds the value of a member in a record. An "itemGid" is the "gId" of something.</summary>
    static JToken? Find(JObject record, string name) =>
        record.Properties().FirstOrDefault(own => own.Value is JValue { Type: not JTokenType.Null } && $"{own.Value}" != ""
            && (own.Name == name || (own.Name == "gId" && name.EndsWith("Gid", StringComparison.Ordinal))))?.Value;

    JToken Invent(string name, Type type) =>
        type.IsArray ? new JArray(Enumerable.Range(0, Math.Max(0, dice.Next(8) - 4)).Select(_ => Invent(name, type.GetElementType()!)))
        : type == typeof(bool) ? dice.Next(2) == 0
        : type == typeof(int) ? dice.Next(4) == 0 ? dice.Next(-2, 200) : 1
        : type != typeof(string) ? new JObject()
        : _words.TryGetValue(name, out var words) ? words[dice.Next(words.Count)] : "1";
}
