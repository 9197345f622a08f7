using Newtonsoft.Json;

namespace Town;

public sealed partial class ModuleNet
{
    /// <summary>Whether outgoing frames are compressed. Servers must understand both kinds.</summary>
    const bool COMPRESS_DATA = false;

    /// <summary>The error code of a message that has none.</summary>
    const int NO_CODE = -1;

    /// <summary>This machine's wall clock as the latency test sends it.</summary>
    public static long LocalTicks => Clock.UtcNow.LocalDateTime.Ticks;

    /// <summary>A request as it is sent: its name, the session, and its other members as JSON text.</summary>
    JArray _Encode(object obj)
    {
        var body = obj is JObject given ? (JObject)given.DeepClone() : Json.Request(obj);
        string? op = (string?)body["op"];
        body.Remove("op");
        return [op, sessionId, "", "", "", 0, body.ToString(Formatting.None)];
    }

    static ReadOnlyMemory<byte> _Encodes(FrameCodec codec, JArray[] messages)
    {
        string[] lines = [.. messages.Select(static ary => ary.ToString(Formatting.None))];
        foreach (string line in lines) Log.Info($"<color=green>send</color> {Secrets.Hide(line)}\n");
        return codec.Encode(lines, COMPRESS_DATA);
    }

    /// <summary>Turns the text of a message's body into an object, and adds the message's name and error code to it.
    /// A bare list becomes its member "data".</summary>
    static JArray _Decode(JArray ary)
    {
        if (ary.Count < 7 || ary[6].Type != JTokenType.String) return ary;
        string text = (string)ary[6]!;
        var body = text.StartsWith('[') ? new JObject { ["data"] = Json.ParseList(text) } : Json.Parse(text);
        if (text.Contains('<')) PlainWords.In(body);
        body["op"] = ary[0];
        body["err"] = ary[5].Type == JTokenType.Integer ? ary[5] : NO_CODE;
        ary[6] = body;
        return ary;
    }

    /// <summary>Reads the messages of a frame. A line that can't be read is dropped, the others are kept.
    /// Pings are answered here and never dispatched.</summary>
    List<JArray> _Decodes(string[] lines)
    {
        var messages = new List<JArray>();
        foreach (string line in lines)
        {
            Log.Info($"<color=blue>recv</color> {Secrets.Hide(line)}\n");
            try
            {
                var ary = _Decode(Json.ParseList(line));
                string? op = (string?)ary[0];
                if (op == "ping")
                {
                    _Enqueue(["ping", ary[1]]);
                    continue;
                }
                if (op == "pingTest" && BodyOf(ary) is { } body && body["tick"] is { } tick)
                    body["delay"] = (LocalTicks - (long)tick) / TimeSpan.TicksPerMillisecond;
                messages.Add(ary);
            }
            catch (Exception failure) when (failure is JsonException or ArgumentException or InvalidCastException or FormatException)
            {
                Log.Warning($"unreadable message: {failure.Message}\n");
            }
        }
        return messages;
    }
}
