using System.Globalization;

namespace Town.Pack;

/// <summary>What the tables say of the things that stand on a map.</summary>
sealed class MapRows(Source source)
{
    /// <summary>Every resource has this many looks; the second is the first one mirrored.</summary>
    public const int ResourceStyles = 2;

    readonly Dictionary<string, int> _resources = source.Tables["MapResourceTemplate"].GroupBy(static row => row.Value.Text("resName"))
        .ToDictionary(static same => same.Key, static same => int.Parse(same.First().Key, CultureInfo.InvariantCulture));

    /// <summary>The template of the resource that looks like this model.</summary>
    public int ResourceOf(string model) =>
        _resources.TryGetValue(model, out int id)
            ? id
            : throw new FormatException($"MapResourceTemplate has no resource with the picture \"{model}\"");

    public Tables.Row Row(MapPlan.Placed placed)
    {
        string table = placed.Type switch
        {
            OBJECT_TYPE.BUILD => "MapBuildingTemplate",
            OBJECT_TYPE.CHEST => "MapChestTemplate",
            OBJECT_TYPE.ACTOR => "NPCTemplate",
            _ => "MapResourceTemplate"
        };
        return source.Tables[table].TryGetValue($"{placed.Template}", out var row)
            ? row
            : throw new FormatException($"{table} has no row {placed.Template}");
    }

    public (int X, int Y) SizeOf(MapPlan.Placed placed)
    {
        var (x, y) = placed.Type switch
        {
            OBJECT_TYPE.ACTOR => (1, 1),
            OBJECT_TYPE.CHEST => Size(Appearance(placed)),
            _ => Size(Row(placed)),
        };
        return placed.Style == 1 ? (y, x) : (x, y);
    }

    /// <summary>Whether it looks the same however it is turned: only its lamps show that.</summary>
    public static bool LooksAlike(Tables.Row row) => row.Text("logic") == QMConfig.LOGIC_TYPE_LASER_GEAR;

    public bool OpensFog(MapPlan.Placed placed) =>
        placed.Type == OBJECT_TYPE.BUILD && Row(placed).Number("unlockFog") > 0 && !IsPillar(placed);

    public bool IsPillar(MapPlan.Placed placed) =>
        placed.Type == OBJECT_TYPE.BUILD && Row(placed).Text("logic") == QMConfig.LOGIC_TYPE_STONE_PILLAR;

    /// <summary>Whether only its fruit is taken, not the thing itself.</summary>
    public bool IsPicked(MapPlan.Placed placed) => Row(placed).Number("mineType") == 4;

    /// <summary>Whether it comes back some time after it was cleared, where the ground lets it.</summary>
    public bool ComesBack(MapPlan.Placed placed) => placed.Type == OBJECT_TYPE.RESOURCE && Row(placed).Number("cdTime") > 0;

    /// <summary>How many things it can make at a time before anybody pays for more.</summary>
    public int FreePlacesOf(MapPlan.Placed placed) =>
        Row(placed).Json.TryGetProperty("queueUnlockNeed", out var needs)
            ? needs.EnumerateArray().Count(static need => need.GetInt32() == 0)
            : 0;

    Tables.Row Appearance(MapPlan.Placed placed) => source.Tables["MapChestAppearanceTemplate"][Row(placed).Text("appearanceId")];

    static (int, int) Size(Tables.Row row) => (row.Number("sizeX"), row.Number("sizeY"));
}
