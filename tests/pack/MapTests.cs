/*
 * Reads the packed maps from disk and checks them by calculation, without starting a game. One
 * test lights the lamps of the first map in order on a single fog array, so each lamp starts from
 * what the earlier ones have cleared. The other works out the edges of the view on each map and
 * measures how near the closest object lies.
 */
namespace Town.Tests;

/// <summary>Maps that the packer makes from their plans can be played to their end.</summary>
public sealed class MapTests
{
    static readonly string Packed = TestContent.Packed;

    /// <summary>Every lamp must clear its own district and the edge of the next, and nothing beyond.</summary>
    [Fact]
    public void Each_lamp_clears_its_district()
    {
        var layout = Json.Read<MapLayout<MapObject>>(File.ReadAllText(Path.Combine(Packed, "SavedMap", "scene_map_1")))!;
        byte[] fog = File.ReadAllBytes(Path.Combine(Packed, "SavedMap", "fog_data_1")),
            ground = File.ReadAllBytes(Path.Combine(Packed, "SavedMap", "block_data_1"));
        int columns = layout.width / Fog.BLOCK, rows = layout.height / Fog.BLOCK;
        // Positions count cells, while fog counts blocks, so they are divided by the block size;
        // several resources in one block become one entry.
        var overgrown = layout.obj_json_data.Where(static one => one.type == OBJECT_TYPE.RESOURCE)
            .Select(static one => new Vector2i(one.logic_pos.x / Fog.BLOCK, one.logic_pos.y / Fog.BLOCK)).ToHashSet();
        Vector2i BlockOf(int building)
        {
            // Single throws if a lamp is missing from the map or stands there twice.
            var cell = layout.obj_json_data.Single(one => one.resource_id == building).logic_pos;
            return new(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK);
        }
        for (int lamp = 2010102; lamp <= 2010110; lamp++) overgrown.Add(BlockOf(lamp)); // unfinished ones keep the fog shut too
        for (int lamp = 2010101; lamp <= 2010110; lamp++)
        {
            var at = BlockOf(lamp);
            overgrown.Remove(at);
            // Zero means clear. Checked before this lamp opens anything, so the earlier lamps must
            // have uncovered it, or a player could not go on.
            Assert.True(fog[at.x + at.y * columns] == 0, $"lamp {lamp} is not in sight when its turn comes");
            int before = fog.Count(static block => block != 0);
            // Changes the array in place. The callback rejects blocks with resources, unfinished
            // lamps or a border, which keeps the clearing inside the district.
            Fog.Open(fog, columns, rows, at, block => !overgrown.Contains(block) && !HasBorder(block), out _);
            // The number of blocks newly cleared by this lamp alone, with both limits allowed.
            Assert.InRange(before - fog.Count(static block => block != 0), 8, 140);
        }

        bool HasBorder(Vector2i block) =>
            Enumerable.Range(0, 16).Any(i => ground[block.x * Fog.BLOCK + i % 4 + (block.y * Fog.BLOCK + i / 4) * layout.width] is var code
                && Ground.Blocks(code, exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true));
    }

    /// <summary>The view shows few of the clouds beyond the land, but nothing that can be used lies right at its edge.</summary>
    [Fact]
    public void The_view_ends_soon_after_the_land()
    {
        int cut = 0;
        foreach (string file in Directory.GetFiles(Path.Combine(Packed, "SavedMap"), "scene_map_*"))
        {
            var map = Json.Read<MapLayout<MapObject>>(File.ReadAllText(file))!;
            int left = map.camera_bounds_offset_world_x_min, right = map.camera_bounds_offset_world_x_max,
                bottom = map.camera_bounds_offset_world_y_min, top = map.camera_bounds_offset_world_y_max;
            // Holds the left, right, bottom and top edges in X, Y, Z and W, so Y is a horizontal
            // position here.
            var view = new Vector4(left, MapManager.Logic2WorldPos(map.width, map.height).X - right,
                MapManager.Logic2WorldPos(0, map.height).Y + bottom, MapManager.Logic2WorldPos(map.width, 0).Y - top);
            var places = map.obj_json_data.Select(static one => MapManager.Logic2WorldPos(one.logic_pos)).ToArray();
            // A side that isn't cut counts as 99 and can't fail. With the left edge at 10, an
            // object at 25 is 15 away and passes, while one at 17 is only 7 away and fails.
            float nearest = places.Min(place => MathF.Min(MathF.Min(left > 0 ? place.X - view.X : 99, right > 0 ? view.Y - place.X : 99),
                MathF.Min(bottom > 0 ? place.Y - view.Z : 99, top > 0 ? view.W - place.Y : 99)));
            Assert.True(nearest > 8, $"{Path.GetFileName(file)}: something lies {nearest} from the rim");
            cut += left + right + bottom + top;
        }
        // If no map cut its view, all distances would be 99 and the check above would prove
        // nothing.
        Assert.True(cut > 0);
    }
}
