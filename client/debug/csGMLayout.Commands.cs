/*
 * Turns a typed line into a fog change made here, a raw JSON request, or a list of orders for the
 * server. Run chooses among these, and its result tells the panel whether to clear its line and
 * hide. SendRaw sends a request as it was typed, while Order goes through _GMSend, which adds the
 * operation, the time and the signature.
 */
using Newtonsoft.Json;

namespace Town;

// The commands that the line understands.
public sealed partial class csGMLayout
{
    /// <summary>
    /// The space is part of the prefix, so a line that starts with "send{" goes to Order.
    /// </summary>
    const string RAW = "send ";
    const float UNTIL_COUNTED = 0.3f;

    /// <summary>Carries out a line of commands, which are separated by commas.</summary>
    /// <returns>Whether the panel can close.</returns>
    public static bool Run(string line)
    {
        if (line == "") return false;
        // Checked before the other forms. Returning false keeps the panel open with its text, so
        // that the next point can be typed.
        if (line.Contains("setfog", StringComparison.Ordinal))
        {
            SetFog(line.Split(' '));
            return false;
        }
        if (line.StartsWith(RAW, StringComparison.Ordinal)) SendRaw(line[RAW.Length..]);
        else Order(line.Split(','));
        return true;
    }

    /// <summary>Changes the fog only here: the server isn't told.</summary>
    static void SetFog(string[] words)
    {
        // At least four words are needed, and further ones are ignored: "setfog 3 4 1" sets fog at
        // column 3, row 4, and any fourth word but "1" passes false. Coordinates that aren't whole
        // numbers end the command silently.
        if (words is not [_, var x, var y, var fog, ..] || !int.TryParse(x, out int column) || !int.TryParse(y, out int row)) return;
        FogManager.Instance.SetFog(column, row, fog == "1", needFade: false);
        if (FogManager.Instance.GetFogData() is { } data) Log.Info($"<color=magenta>生成迷雾数据: </color>{Convert.ToBase64String(data)}");
    }

    static void SendRaw(string body)
    {
        try
        {
            var request = Json.Parse(body);
            // Thrown as a JsonException so that the catch below logs it like unreadable text, and
            // nothing is sent.
            if (request["op"] is null) throw new JsonException("it has no \"op\"");
            moduleNet.Send(request);
        }
        catch (JsonException mistake) { Log.Error("the request can't be sent", mistake); }
    }

    /// <summary>
    /// Tasks, experience and the two fog orders are sent as their part is read; items, finances and
    /// buildings are gathered first and sent after the loop. A part that fits no form is skipped.
    /// </summary>
    static void Order(string[] parts)
    {
        // Keyed by id, so a repeated id keeps its last number: +5 and then +7 leaves 7, not 12.
        OrderedDictionary<string, int> items = [], finances = [], buildings = [];
        foreach (string part in parts)
            if (part == "clearMapFog") _GMSend("robotRemoveCurrMapFog", new { });
            else if (part == "openAllMap") _GMSend("robotOpenAllMap", new { });
            else if (part.Split(':') is [var taskMainId, var what])
            {
                if (moduleTpl.GetTaskMainTpl(taskMainId) is null) continue;
                if (what.ToLowerInvariant() is "o") _GMSend("robotOpenTask", new { taskId = taskMainId });
                else if (what.ToLowerInvariant() is "f") _GMSend("robotFinishTask", new { taskId = taskMainId });
            }
            else if (part.Split('+') is [var id, var number] && int.TryParse(number, out int count))
            {
                // These are separate tests, not alternatives: an id found in several tables is
                // entered for each.
                if (moduleTpl.GetItemTpl(id) is not null) items[id] = count;
                if (moduleTpl.GetFinanceTpl(id) is not null) finances[id] = count;
                if (moduleTpl.GetMapBuildingTpl(id) is not null) buildings[id] = count;
                if (id == "exp") _GMSend("robotAddExp", new { exp = count });
            }

        // Items and finances share one request. Buildings are sent only when there are neither,
        // and then just the first one typed.
        if (items.Count + finances.Count > 0)
            _GMSend("robotAddFinanceItem", new
            {
                items = items.Select(static item => new { itemId = item.Key, count = item.Value }).ToArray(),
                financeArr = finances.Select(static finance => new { financeId = finance.Key, amount = finance.Value }).ToArray()
            }, static _ => TellCounters());
        else if (buildings.Count > 0)
            _GMSend("robotGmAccountOperation", new
            {
                data = new
                {
                    type = "addPrize", prizeType = 2, itemId = buildings.GetAt(0).Key, itemNum = buildings.GetAt(0).Value, itemType = 2
                }
            });
    }

    static void TellCounters()
    {
        // Runs once the reply is there, and posts both events after a further 0.3 seconds.
        foreach (string counter in (string[])[EventConfig.PLAYER_MONEY_CHANGE, EventConfig.PLAYER_POWER_CHANGE])
            TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(counter), UNTIL_COUNTED);
    }

    /// <summary>Sends a signed command. The server accepts no others, and only those who know the key can sign one.</summary>
    static void _GMSend(string op, object obj, ModuleNet.ObjCallback? callback = null)
    {
        // Read once, because the signature is made over the same time that the request carries;
        // two readings could differ.
        int ts = Now;
        var request = Json.Request(obj);
        request["op"] = op;
        request["ts"] = ts;
        request["sign"] = TesterSign.Of(op, ts, QMDebugData.CurrentData?.gmKey ?? "");
        moduleNet.Send(request, callback);
    }
}
