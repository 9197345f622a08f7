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
        var resources = source.Tables["MapResourceTemplate"].GroupBy(static row => row.Value.Text("resName")).ToDictionary(static same => same.Key, static same => int.Parse(same.First().Key, CultureInfo.InvariantCulture));
        foreach (string file in source.In("maps", ".txt"))
        {
            MapPlan plan;
            MapGrower grown;
            try
            {
                plan = new(file, source.Text(file), ResourceOf);
                grown = new(plan, SizeOf, lamp => lamp.Type == OBJECT_TYPE.BUILD && Row(lamp).Number("unlockFog") > 0, ResourceOf);
            }
            catch (Exception failure) when (failure is FormatException or KeyNotFoundException)
            {
                source.Problem(file, failure.Message);
                continue;
            }
            string id = Path.GetFileNameWithoutExtension(file);
            byte[] layout = Layout(plan, grown, id), fog = grown.FirstFog();
            yield return new($"SavedMap/scene_map_{id}", Cache.Mark(layout), () => layout);
            yield return new($"SavedMap/block_data_{id}", Cache.Mark(grown.Cells), () => grown.Cells);
            yield return new($"SavedMap/fog_data_{id}", Cache.Mark(fog), () => fog);
            yield return LandStep.Job(source, plan, id);
        }

        int ResourceOf(string name) => resources.TryGetValue(name, out int id) ? id : throw new FormatException($"no resource looks like \"{name}\"");

        Tables.Row Row(MapPlan.Placed placed)
        {
            string table = placed.Type switch { OBJECT_TYPE.BUILD => "MapBuildingTemplate", OBJECT_TYPE.CHEST => "MapChestTemplate", OBJECT_TYPE.ACTOR => "NPCTemplate", _ => "MapResourceTemplate" };
            return source.Tables[table].TryGetValue($"{placed.Template}", out var row) ? row : throw new FormatException($"{table} has no row {placed.Template}");
        }

        (int, int) SizeOf(MapPlan.Placed placed) => placed.Type switch
        {
            OBJECT_TYPE.BUILD => (Row(placed).Number("sizeX"), Row(placed).Number("sizeY")),
            OBJECT_TYPE.ACTOR => (1, 1),
            _ => (2, 2),
        };
    }

    static byte[] Layout(MapPlan plan, MapGrower grown, string id)
    {
        var counts = new Dictionary<char, int>();
        var objects = grown.Objects.Select(placed => new MapObject
        {
            id = (Convert.ToInt32($"{placed.District}", 16) + 1) * 1000 + (counts[placed.District] = counts.GetValueOrDefault(placed.District) + 1),
            logic_pos = placed.Cell,
            type = placed.Type,
            resource_id = placed.Template,
            status = placed.Status,
        }).ToArray();
        var layout = new MapLayout<MapObject> { width = plan.Width, height = plan.Height, scene_id = int.Parse(id, CultureInfo.InvariantCulture), obj_json_data = objects, bg_brightness = plan.Brightness, maxId = objects.Max(static one => one.id) };
        // What is as always isn't written: thousands of objects would repeat it.
        return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(layout, new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore, ContractResolver = new WithoutEmpty() }));
    }

    sealed class WithoutEmpty : Newtonsoft.Json.Serialization.DefaultContractResolver
    {
        protected override List<System.Reflection.MemberInfo> GetSerializableMembers(Type objectType) => [.. objectType.GetFields(System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.Instance)];

        protected override Newtonsoft.Json.Serialization.JsonProperty CreateProperty(System.Reflection.MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            property.ShouldSerialize = owner => property.ValueProvider!.GetValue(owner) is not ("" or System.Collections.ICollection { Count: 0 });
            return property;
        }
    }
}
