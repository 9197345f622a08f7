/*
 * Plans four jobs for each map: its layout as JSON, its cells, its first fog and the land painted
 * below it. Grow builds the map from its text files; Layout turns the grown objects into the
 * game's records, checks them, sets the limits of the camera and writes the JSON through
 * WithoutEmpty. All this runs while planning, so a map with a FormatException is reported and gets
 * no jobs, and the next one goes on.
 */
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Town.Art;

namespace Town.Pack;

/// <summary>Maps: their layout, ground and fog for the game, and the land that is painted below them.</summary>
sealed class MapStep : IStep
{
    public IEnumerable<Job> Plan(Source source)
    {
        // Several files may share an id, as Grow joins them, so each id is planned once.
        foreach (string id in source.In("maps", ".txt").Select(static file => Path.GetFileNameWithoutExtension(file)).Distinct())
        {
            MapGrower grown;
            byte[] layout;
            // C# allows no yield inside a try that has a catch, so the results are kept in
            // variables declared outside.
            try { layout = Layout(source, grown = Grow(source, id), id); }
            catch (FormatException failure)
            {
                source.Problems.Add(failure.Message);
                continue;
            }
            byte[] fog = grown.FirstFog();
            yield return new($"SavedMap/scene_map_{id}", Cache.Mark(layout), () => layout);
            yield return new($"SavedMap/block_data_{id}", Cache.Mark(grown.Cells), () => grown.Cells);
            yield return new($"SavedMap/fog_data_{id}", Cache.Mark(fog), () => fog);
            // A map without a row in the table compares null with the type and so gets Reach.Town.
            yield return LandStep.Job(source, grown.Plan, id) with
            {
                Reach = source.Tables["MapTemplate"].GetValueOrDefault(id)?.Number("type") == QMConfig.MAP_TYPE_HOME
                    ? Reach.Gate
                    : Reach.Town
            };
        }
    }

    /// <summary>The file with the sketch is the map; files of the same name in other features add to it.</summary>
    public static MapGrower Grow(Source source, string id)
    {
        var rows = new MapRows(source);
        // False sorts before true, so the file with a line that starts with "sketch" comes first
        // and the rest keep their order. The word must follow a line break, so it doesn't count at
        // the very start of a file. The slash keeps map 1 from taking 11.txt too.
        string[] files = [.. source.In("maps", $"/{id}.txt").OrderBy(file => !source.Text(file).Contains("\nsketch"))];
        var plan = new MapPlan(rows, files[0], source.Text(files[0]));
        foreach (string file in files.Skip(1)) plan.Add(file, source.Text(file));
        return new(plan, rows);
    }

    static byte[] Layout(Source source, MapGrower grown, string id)
    {
        // Companions have something to say about these when the fog gives them back.
        var talkedAbout = source.Tables["MinionInteractiveTemplate"].Values.Select(static row => row.Text("resId")).ToHashSet();
        var plan = grown.Plan;
        var rows = new MapRows(source);
        // The records keep the order of grown.Objects: the steps below pair both lists by position
        // with Zip, so filtering or sorting here would mix them up.
        var objects = grown.Objects.Select(placed => new MapObject
        {
            id = placed.Id,
            logic_pos = placed.Cell,
            type = placed.Type,
            resource_id = placed.Template,
            status = placed.Status,
            style = placed.Style,
            can_edit = placed.Edit,
            light_name = placed.Light,
            group_id = placed.Group,
            question_id = placed.Question,
            target_item_ids = placed.Needs,
            lock_desc = placed.Says,
            story_id = placed.Story,
            task_id = placed.Task,
            map_guide_index = placed.Guide,
            rests = placed.Rests,
            left_count = placed.Type == OBJECT_TYPE.RESOURCE && !rows.IsPicked(placed)
                && plan.Tidy.Exists(place => place.Covers(placed.Cell.x, placed.Cell.y)) ? 1 : 0,
            mine_sub_task_id = placed.Goal,
            rift_trigger_id = placed.Event,
            queue_num = placed.Type == OBJECT_TYPE.BUILD ? rows.FreePlacesOf(placed) : 0,
            // What only a lamp can free doesn't shine through the edge of the fog: it would look as if it could be reached.
            hide_transparent = plan.Objects.Exists(rows.OpensFog),
            is_for_interactive = talkedAbout.Contains($"{placed.Template}"),
        }).ToArray();
        // Pillars and beds refer to objects by id, so two objects must not share one. Only the
        // first clash is named.
        if (objects.GroupBy(static one => one.id).FirstOrDefault(static same => same.Count() > 1) is { } twins)
            throw new FormatException(
                $"map {id}: {string.Join(" and ", twins.Select(static one => $"{one.resource_id} at {one.logic_pos.x},{one.logic_pos.y}"))} both have the id {twins.Key}");
        // A left_count of 1 marks a resource on tidy ground. Of three bushes that come back, two
        // may stand there, but if all three do, the map is refused.
        if (objects.Zip(grown.Objects).Where(one => rows.ComesBack(one.Second)).GroupBy(static one => one.First.resource_id)
                .FirstOrDefault(static same => same.All(static one => one.First.left_count == 1)) is { } lost)
            throw new FormatException($"map {id}: resource {lost.Key} never grows back, because all of it is on \"tidy\" ground");
        var pillars = objects.Zip(grown.Objects).Where(one => one.Second.Group > 0 && rows.IsPillar(one.Second))
            .GroupBy(static one => one.Second.Group,
                static one => new PillarInfo { id = one.First.id, correctStyle = one.Second.Solved, groupId = one.Second.Group })
            .Select(static group => new PillarGroupInfo { groupId = group.Key, pillars = [.. group] });
        // The id of the bed, as text, also serves as the id of its plant, which ties the field
        // data to the plant data below.
        var planted = objects.Zip(grown.Objects).Where(static one => one.Second.Plant != "")
            .Select(one => (Bed: $"{one.First.id}", one.Second.Plant)).ToArray();
        // An id that isn't a number throws a FormatException from int.Parse, which Plan reports
        // like other mistakes in a map.
        var layout = new MapLayout<MapObject>
        {
            width = plan.Width,
            height = plan.Height,
            scene_id = int.Parse(id, CultureInfo.InvariantCulture),
            obj_json_data = objects,
            bg_brightness = plan.Brightness,
            maxId = objects.Max(static one => one.id),
            stone_pillar_data = [.. pillars],
            field_json_data = [.. planted.Select(bed =>
                new RespGarden.CultivationFieldData { mapId = id, itemId = bed.Bed, plantGid = bed.Bed })],
            plant_json_data = [.. planted.Select(static bed => new RespGarden.PlantData { gId = bed.Bed, plantId = bed.Plant })]
        };
        // This writes into the layout, so it must come before the layout is turned into JSON.
        KeepInSight(layout, plan);
        // Default values aren't written: thousands of objects would repeat them.
        return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(layout,
            new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore, ContractResolver = new WithoutEmpty() }));
    }

    /// <summary>Lets the camera move no further than it needs to show the outermost districts well: beyond them lie only clouds.</summary>
    static void KeepInSight(MapLayout<MapObject> map, MapPlan plan)
    {
        const float RIM = 12; // world units, for what opens over a thing
        const float WIDE = Fog.BLOCK * Studio.CellX, HIGH = Fog.BLOCK * Studio.CellY;
        // Blocks lie diagonally on the screen: x + y grows to the right, x - y upwards. With 10
        // columns and 8 rows, Right runs from 0 to 16 and Up from -7 to 9. At least one block must
        // be a district, since Min and Max throw on an empty list.
        var blocks = (from x in Enumerable.Range(0, plan.Columns)
                      from y in Enumerable.Range(0, plan.Rows)
                      where plan.IsDistrict(x, y)
                      select (Right: x + y, Up: x - y)).ToArray();
        // Each side counts the steps between the map's edge and the outermost district. If the
        // leftmost district has Right = 3, three steps of WIDE lie beyond it, and the camera's
        // limit moves in by that less the rim.
        map.camera_bounds_offset_world_x_min = Spare(blocks.Min(static block => block.Right) * WIDE);
        map.camera_bounds_offset_world_x_max = Spare((plan.Columns + plan.Rows - 2 - blocks.Max(static block => block.Right)) * WIDE);
        map.camera_bounds_offset_world_y_min = Spare((plan.Rows - 1 + blocks.Min(static block => block.Up)) * HIGH);
        map.camera_bounds_offset_world_y_max = Spare((plan.Columns - 1 - blocks.Max(static block => block.Up)) * HIGH);

        // Cuts off fractions and never goes below zero, so a district near the edge leaves the
        // limit where it is.
        static int Spare(float beyond) => Math.Max(0, (int)(beyond - RIM));
    }

    /// <summary>
    /// Default values already drop out through the serializer's settings, but empty texts and lists
    /// aren't defaults, so this resolver leaves them out as well.
    /// </summary>
    sealed class WithoutEmpty : Newtonsoft.Json.Serialization.DefaultContractResolver
    {
        /// <summary>
        /// Public fields, inherited ones included, are the only members written; a value held in a
        /// property wouldn't reach the file.
        /// </summary>
        protected override List<System.Reflection.MemberInfo> GetSerializableMembers(Type objectType) =>
            [.. objectType.GetFields(System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.Instance)];

        protected override Newtonsoft.Json.Serialization.JsonProperty CreateProperty(System.Reflection.MemberInfo member,
            MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            // Null passes this test, but the setting for default values drops it afterwards.
            property.ShouldSerialize = owner =>
                property.ValueProvider!.GetValue(owner) is not ("" or System.Collections.ICollection { Count: 0 });
            return property;
        }
    }
}
