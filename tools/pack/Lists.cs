/*
 * Walks the rows of the joined tables and adds what it finds wrong to the problems of the source,
 * without changing a row. Check hands each row to Look, together with a way to report and a way to
 * ask whether an item exists; Look goes down through nested objects and arrays. Two checks of
 * single tables follow. The tables must have been read before.
 */
using System.Text.Json;

namespace Town.Pack;

/// <summary>
/// Checks the lists in which rows say what they give or take, side by side: "costIds", "costTypes", "costNums". The game would read past
/// the end of a short one, and leave out items that don't exist.
/// </summary>
static class Lists
{
    static readonly string[] Beside = ["Types", "Nums", "Num"];

    public static void Check(Source source)
    {
        var items = source.Tables["ItemTemplate"];
        foreach (var row in source.Tables.Names.SelectMany(name => source.Tables[name].Values))
            Look(row.Json, problem => source.Problem(row.Place, problem), items.ContainsKey);
        foreach (var day in source.Tables["ActivitySignUpRewardTemplate"].Values) // its window would show an empty card
            if (!items.ContainsKey(day.Text("itemId")))
                source.Problem(day.Place, $"\"itemId\" names the item {day.Text("itemId")}, which doesn't exist");
        // Math.Max turns a score of 0, or one that is missing, into 1, which divides everything
        // and avoids a division by zero. A score of 25 with an item that gives 10 leaves 5 and is
        // reported.
        foreach (var tea in source.Tables["GuildMineSpirtualTemplate"].Values)
            foreach (var (id, extra) in source.Tables["GuildMineSpirtualOptionalTemplate"])
                if (tea.Number("score") % Math.Max(1, extra.Number("score")) != 0)
                    source.Problem(tea.Place,
                        $"\"score\" {tea.Number("score")} isn't a multiple of {extra.Number("score")}, which item {id} gives: some would be wasted");
    }

    static void Look(JsonElement value, Action<string> say, Predicate<string> isItem)
    {
        if (value.ValueKind == JsonValueKind.Array)
            foreach (var entry in value.EnumerateArray()) Look(entry, say, isItem);
        if (value.ValueKind != JsonValueKind.Object) return;
        foreach (var field in value.EnumerateObject())
        {
            Look(field.Value, say, isItem);
            if (field.Value.ValueKind != JsonValueKind.Array
                    || !(field.Name.EndsWith("Ids", StringComparison.Ordinal) || field.Name.EndsWith("Id", StringComparison.Ordinal)))
                continue;
            string[] ids = [.. field.Value.EnumerateArray().Select(static id => id.ToString())];
            // Cutting at the last "Id" serves both endings: "costIds" and "costId" both give
            // "cost".
            string what = field.Name[..field.Name.LastIndexOf("Id", StringComparison.Ordinal)];
            // A list that is absent or no array drops out here, so its absence is not a problem.
            var lists = Beside.Select(ending => (Name: what + ending,
                    List: value.TryGetProperty(what + ending, out var list) && list.ValueKind == JsonValueKind.Array ? list : default))
                .Where(static beside => beside.List.ValueKind == JsonValueKind.Array).ToArray();
            foreach (var (name, list) in lists)
                if (list.GetArrayLength() != ids.Length)
                    say($"\"{field.Name}\" has {ids.Length} entries, but \"{name}\" has {list.GetArrayLength()}");
            // Without a list of types, Find returns a default tuple, whose List is of the kind
            // Undefined.
            var types = Array.Find(lists, static list => list.Name.EndsWith("Types", StringComparison.Ordinal)).List;
            // With types, an id is looked up only where the type beside it is that of an item;
            // past the end of a short list the type reads as "". Without types, the name decides:
            // "rewardItemIds" beside "rewardItemNums" holds items.
            foreach (var (i, id) in ids.Index())
                if (types.ValueKind == JsonValueKind.Array
                        ? types.EnumerateArray().ElementAtOrDefault(i).ToString() == $"{QMConfig.MAPITEM_TYPE_ITEM}"
                        : lists.Length > 0 && what.EndsWith("Item", StringComparison.Ordinal))
                    if (!isItem(id)) say($"\"{field.Name}\" names the item {id}, which doesn't exist");
        }
    }
}
