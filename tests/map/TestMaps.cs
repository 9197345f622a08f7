/*
 * Builds small maps and the tables and models they need, without the real content. WriteTables and
 * WriteClouds put templates and bundles into a TestContent. Layout and Thing describe a map in
 * memory, FogFrom makes its fog, and Write stores all of it under the map's number. OpenGround
 * does this for an empty map 1 and loads it into MapManager at once.
 */
using Town.Pack;

namespace Town.Tests;

/// <summary>Maps of plain objects on free ground. A template's number tells its size:
/// building 224 and resource 324 cover 2 x 4 cells.</summary>
static class TestMaps
{
    public const int HERO = 7, FRIEND = 8;

    /// <summary>Where somebody is, in cells and fractions of them.</summary>
    public static Vector2 CellOf(Component live) => live.Node.Position.X * MapManager.x_w_dir + live.Node.Position.Y * MapManager.y_w_dir;

    public static void WriteTables(TestContent content)
    {
        // Both sides run from 1 to 4, so the ids are 211 to 244 for buildings and 311 to 344 for
        // resources. Thing relies on this when it takes a number below 300 for a building.
        var sizes = from x in Enumerable.Range(1, 4) from y in Enumerable.Range(1, 4) select (x, y);
        content.Table("MapBuildingTemplate",
            Json.Write(sizes.ToDictionary(static size => $"{200 + 10 * size.x + size.y}", static size => new
            {
                id = $"{200 + 10 * size.x + size.y}", resName = $"house{size.x}{size.y}", sizeX = size.x, sizeY = size.y, styleCount = 2,
                logic = "market"
            })));
        content.Table("MapResourceTemplate",
            Json.Write(sizes.ToDictionary(static size => $"{300 + 10 * size.x + size.y}", static size => new
            {
                id = $"{300 + 10 * size.x + size.y}", resName = $"tree{size.x}{size.y}", sizeX = size.x, sizeY = size.y, cost = 3,
                mineType = 1, unlockFog = 1
            })));
        // The resName in a table must have a bundle of the same name, so these names are put
        // together just as in the tables above, for instance house24 for building 224.
        foreach (var (x, y) in sizes)
            foreach (string name in new[] { $"house{x}{y}", $"tree{x}{y}" }) Model(content, name);
        foreach (string name in new[] { "hero", "friend", "bg_scene1", "bg_scene2", "effect" }) Model(content, name);
        content.Table("EffectTemplate",
            Json.Write(new[] { "20031", "20032", "20033" }.ToDictionary(static id => id, static id => new { id, resName = "effect" })));
        content.Table("NPCTemplate", $"{{'{HERO}': {{id: '{HERO}', resName: 'hero'}}, '{FRIEND}': {{id: '{FRIEND}', resName: 'friend'}}}}");
        // Only map 1 has a friend who follows the hero; map 2 has the hero alone.
        content.Table("MapTemplate",
            $"{{'1': {{id: '1', type: 1, posX: 5, posY: 6, playerIdList: ['{HERO}'], lightNameList: [''], followNpcIdList: ['{FRIEND}']}}, '2': {{id: '2', type: 2, playerIdList: ['{HERO}']}}}}");
    }

    public static void WriteClouds(TestContent content)
    {
        for (int look = 1; look <= 9; look++)
            foreach (string size in new[] { "", "_8" }) Model(content, $"m_f_pfb{look}{size}", "<SpriteRenderer/>");
    }

    /// <summary>
    /// Name and parts go into the XML unescaped, so parts must be well-formed elements. The
    /// bundle's file bears the same name as the node inside.
    /// </summary>
    static void Model(TestContent content, string name, string parts = "")
    {
        var bundle = new BundleWriter();
        bundle.Add(new("template", name, name + ".xml"), $"<Node name='{name}'>{parts}</Node>");
        content.File(Job.Bundles + name, bundle.Finish());
    }

    public static MapLayout<MapObject> Layout(int width, int height, params MapObject[] objects) =>
        new() { width = width, height = height, scene_id = 1, obj_json_data = objects };

    /// <summary>
    /// The type follows from the number alone: 224 becomes a building, 324 a resource.
    /// </summary>
    public static MapObject Thing(int id, int resource, int x, int y, int status = 0) => new()
    {
        id = id, resource_id = resource, type = resource < 300 ? OBJECT_TYPE.BUILD : OBJECT_TYPE.RESOURCE, logic_pos = new(x, y),
        status = status
    };

    /// <summary>Fog over the blocks whose x or y is at least this.</summary>
    public static byte[] FogFrom(int from, int width, int height) =>
        [.. Enumerable.Range(0, width * height).Select(i => (byte)(i % width >= from || i / width >= from ? 2 : 0))];

    /// <summary>Writes and loads a map of bare ground.</summary>
    public static void OpenGround(TestContent content, int width, int height, byte[]? fog = null)
    {
        // The files are written before InitMap is called. The save data comes from a second layout
        // of the same size, turned into JSON and back, so it shares no object with the one
        // written.
        Write(content, 1, Layout(width, height), fog);
        MapManager.Instance.InitMap(Json.Read<MapSaveData>(Json.Write(Layout(width, height)))!);
    }

    /// <param name="fog">One byte for each block; null for no fog.</param>
    public static void Write(TestContent content, int id, MapLayout<MapObject> layout, byte[]? fog = null, byte[]? ground = null)
    {
        // Changes the caller's layout: its scene_id must agree with the number in the file names.
        layout.scene_id = id;
        content.File($"SavedMap/scene_map_{id}", Json.Write(layout));
        // Fog has one byte for each block, ground one for each cell. Each side is divided by
        // Fog.BLOCK and rounded down separately, so sides that are not multiples of it leave a
        // strip without a fog byte. A fog array passed in must have this size too.
        content.File($"SavedMap/fog_data_{id}", fog ?? new byte[layout.width / Fog.BLOCK * (layout.height / Fog.BLOCK)]);
        content.File($"SavedMap/block_data_{id}", ground ?? new byte[layout.width * layout.height]);
    }
}
