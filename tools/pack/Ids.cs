/*
 * Checks the game's tables for ids that lead nowhere and reports each one through source.Problem,
 * without stopping at the first. Check goes through the rows; Look searches their JSON for columns
 * of ids, Find chooses the table from the column's name, and Need looks the id up there. Where a
 * list of types stands beside the ids, the types choose the table instead. A few rules for single
 * tables follow at the end.
 */
using System.Text.Json;

namespace Town.Pack;

/// <summary>
/// Finds rows and settings that name something which doesn't exist. The end of a column's or parameter's name tells what it holds:
/// "goMapId" is a map, "unlockItemIds" are items. Lists of what is given or taken have others beside them, as in "costIds", "costTypes"
/// and "costNums"; the game would read past the end of a short one.
/// </summary>
static class Ids
{
    const string TYPES = "Types";

    /// <summary>
    /// The endings that mark a column of ids, and those that replace them in the lists beside it.
    /// </summary>
    static readonly string[] Endings = ["Id", "Ids", "IdList"], Beside = [TYPES, "Nums", "Num"];

    /// <summary>
    /// Compared with the end of the name without its ending, ignoring case, so "unlockItem" is an
    /// item. The first match wins, so "payGoods" has to stand before "goods".
    /// </summary>
    static readonly (string What, string Table)[] Kinds =
    [
        ("item", "ItemTemplate"), ("payGoods", "PayGoodsTemplate"), ("goods", "GoodsTemplate"), ("map", "MapTemplate"),
        ("building", "MapBuildingTemplate"), ("build", "MapBuildingTemplate"), ("chest", "MapChestTemplate"), ("npc", "NPCTemplate"),
        ("story", "StoryTemplate"), ("taskMain", "TaskMainTemplate"), ("goLogic", "GoLogicTemplate"), ("mail", "MailTemplate"),
        ("seed", "GardenSeedTemplate"), ("plant", "GardenPlantTemplate"), ("effect", "EffectTemplate"), ("dict", "NumberDict")
    ];

    /// <summary>Columns with such names that hold something else, mostly rows of a table of their own.</summary>
    static readonly string[] Others =
    [
        "ActivityMapIndustryTemplate.costDictId", "FavorabilityLevelDict.dictId", "GuildMineShopLibTemplate.goodsId",
        "IndustryLevelDict.dictId", "IndustryTemplate.costDictId", "MagnifierTemplate.itemIds", "MarketGoodsTemplate.itemIds",
        "ModuleConfig.gemGoodsIds", "ModuleConfig.goldGoodsIds", "MsgBoardSystemTemplate.itemId", "SlotMachineTemplate.specialBuildingId"
    ];

    public static void Check(Source source)
    {
        var tables = source.Tables.Names.ToLookup(static name => name.Split('_')[0]); // "ItemTemplate_test_2" has rows for an A/B test
        // A row of ModuleConfig is one setting: its key is treated as the column's name, and its
        // value is split at "|", so "3|5" is checked as two ids.
        foreach (var table in tables)
            foreach (var row in table.SelectMany(name => source.Tables[name].Values))
                if (table.Key == "ModuleConfig") Find(row, table.Key, row.Text("key"), row.Text("value").Split('|'));
                else Look(row, table.Key, row.Json);
        foreach (var day in source.Tables["ActivitySignUpRewardTemplate"].Values) // its window would show an empty card
            if (day.Text("itemId") == "") source.Problem(day.Place, "there is no \"itemId\"");
        foreach (string table in (string[])["MapBuildingTemplate", "MapBuildingDynamicTemplate", "MapBuildingPartitionTemplate"])
            foreach (var building in source.Tables[table].Values) // a stage without a price could never be built
                foreach (string stage in (string[])["stageCost1", "stageCost2", "stageCost3"])
                    foreach (string price in ListOf(building.Json, stage) ?? []) Need(building, stage, price, "MapBuildingCostTemplate");
        // Each score has to be divisible by what each optional item gives: 100 passes with 25, but
        // with 30 it leaves 10 and is reported. The Max avoids dividing by 0.
        foreach (var tea in source.Tables["GuildMineSpirtualTemplate"].Values)
            foreach (var (id, extra) in source.Tables["GuildMineSpirtualOptionalTemplate"])
                if (tea.Number("score") % Math.Max(1, extra.Number("score")) != 0)
                    source.Problem(tea.Place, $"\"score\" {tea.Number("score")} isn't a multiple of {extra.Number("score")}, "
                        + $"which item {id} gives: some would be wasted");

        // Goes down into arrays and objects at whatever depth, so nested lists are checked against
        // the columns beside them in the same object. Plain values end the descent.
        void Look(Tables.Row row, string table, JsonElement value)
        {
            if (value.ValueKind == JsonValueKind.Array)
                foreach (var entry in value.EnumerateArray()) Look(row, table, entry);
            if (value.ValueKind != JsonValueKind.Object) return;
            foreach (var column in value.EnumerateObject())
            {
                Look(row, table, column.Value);
                // Here the column's name is itself a value: "paraname1" may hold "goMapId", and
                // "para1" then holds the maps. The last character alone links the two.
                if (column.Name.StartsWith("paraname", StringComparison.Ordinal)
                        && value.TryGetProperty("para" + column.Name[^1], out var parameter))
                    Find(row, table, column.Value.ToString(), parameter.ToString().Split('|'));
                if (WhatIn(column.Name) is not { } what) continue;
                // Not a list, so the whole value is taken as one id.
                if (ListOf(value, column.Name) is not { } ids)
                {
                    Find(row, table, column.Name, [column.Value.ToString()]);
                    continue;
                }
                // Three "costIds" beside two "costNums" are reported. A list that is missing, or a
                // plain value in its place, is passed over.
                foreach (string beside in Beside.Select(ending => what + ending))
                    if (ListOf(value, beside) is { } list && list.Length != ids.Length)
                        source.Problem(row.Place, $"\"{column.Name}\" has {ids.Length} entries, but \"{beside}\" has {list.Length}");
                // Each id is looked up in the table of its own type, and the column's name and
                // Others play no part. Zip stops at the shorter list; the difference in length has
                // been reported above.
                if (ListOf(value, what + TYPES) is not { } types) Find(row, table, column.Name, ids);
                else foreach (var (id, type) in ids.Zip(types)) Need(row, column.Name, id, TableOf(type.ToInt()));
            }
        }

        void Find(Tables.Row row, string table, string column, string[] ids)
        {
            if (WhatIn(column) is not { } what || Others.Contains($"{table}.{column}")) return;
            // Without a match this is null, and Need then accepts the id.
            string? kind = Array.Find(Kinds, kind => what.EndsWith(kind.What, StringComparison.OrdinalIgnoreCase)).Table;
            // Empty and "0" stand for no id and are skipped.
            foreach (string id in ids)
                if (id is not ("" or "0") && (kind != "ItemTemplate" || !IsOtherItem(id))) Need(row, column, id, kind);
        }

        // Gold, gems and the like, and small wonders.
        bool IsOtherItem(string id) => source.Tables["ModuleConfig"].ContainsKey($"finance.item{id}")
            || source.Tables["SpecialCollectionItemTemplate"].ContainsKey(id);

        // The id may be in the table itself or in one of its variants: one found only in
        // "ItemTemplate_test_2" is fine. Nothing is reported if the table is unknown or has no
        // rows.
        void Need(Tables.Row row, string column, string id, string? table)
        {
            if (table is not null && source.Tables[table].Count > 0 && !tables[table].Any(name => source.Tables[name].ContainsKey(id)))
                source.Problem(row.Place, $"\"{column}\" names \"{id}\", which isn't in {table}");
        }
    }

    /// <summary>"unlockItem" in "unlockItemIds"; null if a column has no ids.</summary>
    static string? WhatIn(string column) =>
        Array.Find(Endings, ending => column.EndsWith(ending, StringComparison.Ordinal)) is { } ending ? column[..^ending.Length] : null;

    /// <summary>
    /// Null if the column is missing or isn't a list; an empty list stays an empty list. Numbers
    /// become text, as the rows are found by text: 5 gives "5".
    /// </summary>
    static string[]? ListOf(JsonElement row, string column) =>
        row.TryGetProperty(column, out var value) && value.ValueKind == JsonValueKind.Array
            ? [.. value.EnumerateArray().Select(static entry => entry.ToString())]
            : null;

    /// <summary>
    /// Null for the other types, whose ids are then not checked.
    /// </summary>
    static string? TableOf(int type) => type switch
    {
        QMConfig.MAPITEM_TYPE_ITEM => "ItemTemplate",
        QMConfig.MAPITEM_TYPE_RESOURCE => "MapResourceTemplate",
        QMConfig.MAPITEM_TYPE_BUILD => "MapBuildingTemplate",
        QMConfig.MAPITEM_TYPE_CHEST => "MapChestTemplate",
        QMConfig.MAPITEM_TYPE_SEED => "GardenSeedTemplate",
        QMConfig.MAPITEM_TYPE_PLANT => "GardenPlantTemplate",
        _ => null
    };
}
