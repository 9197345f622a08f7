using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>Finds what the game would silently ignore: misspelt fields and values that don't fit.</summary>
public static class RowCheck
{
    static readonly Dictionary<string, Type> Records = typeof(RowCheck).Assembly.GetTypes()
        .Where(static type => type.IsDefined(typeof(TableAttribute), inherit: false))
        .ToDictionary(static type => type.GetCustomAttribute<TableAttribute>()!.Name);

    /// <summary>Kinds of buildings whose work can be finished at once for gems.</summary>
    static readonly string[] Hurried =
    [
        QMConfig.LOGIC_TYPE_COMPOSE, QMConfig.LOGIC_TYPE_COMPOSESINGLE, QMConfig.LOGIC_TYPE_CANDYHOUSE, QMConfig.LOGIC_TYPE_STAMINA,
        QMConfig.LOGIC_TYPE_POULTRY, QMConfig.LOGIC_TYPE_LIVESTOCK
    ];

    /// <summary>What an event can be, and what a buff of the guild mine can add to.</summary>
    static readonly HashSet<object?> Events = Constants("LOGIC_ACTIVITY_"), Blessings = Constants("GMINE");

    static HashSet<object?> Constants(string beginning) =>
    [
        .. from field in typeof(QMConfig).GetFields()
           where field.Name.StartsWith(beginning, StringComparison.Ordinal)
           select field.GetValue(null)
    ];

    /// <summary>What is wrong with a row of a table; null when nothing is.</summary>
    /// <param name="table">"ItemTemplate", or "ItemTemplate_test_2" for what an A/B test changes.</param>
    public static string? Problem(string table, string row)
    {
        if (!Records.TryGetValue(table.Split('_')[0], out var record)) return $"the game has no table called {table}";
        try
        {
            var json = Json.Parse(row);
            object? read = Json.Read(json, record);
            if (read is TplMapBuilding { price: not [],
                    priceType: not (QMConfig.PRICE_TYPE_MONEY or QMConfig.PRICE_TYPE_SUPERMONEY) } priced)
                return $"\"priceType\" must be {QMConfig.PRICE_TYPE_MONEY} or {QMConfig.PRICE_TYPE_SUPERMONEY}, not \"{priced.priceType}\"";
            if (read is TplMapBuilding { composeItemIds: not [], composeSuperMoneySpeedUpRatio: <= 0, logic: var maker } && Hurried.Contains(maker))
                return "composeSuperMoneySpeedUpRatio must be above 0: otherwise, finishing its work at once is free";
            if (read is TplTaskScore { rewardPoints: var points } && points.Zip(points.Skip(1)).Any(static two => two.First >= two.Second))
                return "each entry of rewardPoints must be larger than the one before it";
            if (read is TplSlotMachine reels && (reels.threes.Length != QMConfig.SLOT_SYMBOLS.Length
                    || reels.singles.Length != QMConfig.SLOT_SYMBOLS.Length || reels.singles.Count(static weight => weight > 0) < 2))
                return $"threes and singles need {QMConfig.SLOT_SYMBOLS.Length} numbers each, and singles two above 0";
            if (read is TplMapBuildingLimit sale) Seasons.Times(0, 0, sale.startTime, sale.endTime); // says which date isn't one
            if (read is TplLimitBuildingCompose season) Seasons.Times(0, 0, season.startTime, season.endTime);
            if (read is TplAct { act.logic: var kind } && !Events.Contains(kind)) return $"there is no event logic \"{kind}\"";
            string logic = read switch { TplMapBuilding building => building.logic, TplMapBuildingPartition part => part.logic, _ => "" };
            if (logic is not ("" or "plain") && BuildingTypes.Of(logic) == 0) return $"there is no building logic \"{logic}\"";
            return Unknown(json, record);
        }
        catch (Exception failure) when (failure is JsonException or FormatException) { return failure.Message; }
    }

    /// <summary>Finds a misspelt field or parameter in a row, or in a record inside it.</summary>
    static string? Unknown(JToken value, Type type)
    {
        if (value is JArray list)
            return list.Select(entry => Unknown(entry, type.GetElementType() ?? type)).FirstOrDefault(static problem => problem is not null);
        if (value is not JObject row) return null;
        var fields = type.GetFields()
            .ToDictionary(static field => field.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? field.Name);
        foreach (var (name, inside) in row)
        {
            if (name == "id") continue;
            if (!fields.TryGetValue(name, out var field)) return $"{type.Name} has no field {name}";
            if (Unknown(inside!, field.FieldType) is { } problem) return problem;
            if (name.StartsWith("paraname", StringComparison.Ordinal)
                    && Misread(row, type, $"{inside}", $"{row["para" + name[^1]]}") is { } mistake)
                return mistake;
            if (name.StartsWith("endParaname", StringComparison.Ordinal) && $"{inside}" is not ("" or WithEnding.TO or WithEnding.ITEM))
                return $"an ending has no parameter {inside}";
        }
        return null;
    }

    /// <summary>What is wrong with a parameter: nobody knows its name, or it counts as something else.</summary>
    static string? Misread(JObject row, Type type, string name, string value)
    {
        if (name == "" || (type == typeof(TplGuildMineBuff) && Blessings.Contains(name))) return null;
        var property = type.GetProperty(name == nameof(TplItem.goodsId) ? nameof(TplItem.goodsIds) : name); // that is a column, too
        if (property is null) return $"{type.Name} has no parameter {name}";
        object? read = property.GetValue(Json.Read(row, type));
        if (read is string[] list) read = string.Join('|', list);
        return read is int or string && $"{read}" != value
            ? $"the parameter {name} is \"{value}\", but counts as \"{read}\"" : null;
    }
}
