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
        foreach (string file in source.In("maps", ".txt"))
        {
            MapGrower grown;
            try { grown = Grow(source, file); }
            catch (Exception failure) when (failure is FormatException or KeyNotFoundException)
            {
                source.Problem(file, failure.Message);
                continue;
            }
            string id = Path.GetFileNameWithoutExtension(file);
            byte[] layout = Layout(grown.Plan, grown, id), fog = grown.FirstFog();
            yield return new($"SavedMap/scene_map_{id}", Cache.Mark(layout), () => layout);
            yield return new($"SavedMap/block_data_{id}", Cache.Mark(grown.Cells), () => grown.Cells);
            yield return new($"SavedMap/fog_data_{id}", Cache.Mark(fog), () => fog);
            yield return LandStep.Job(source, grown.Plan, id);
        }
    }

    public static MapGrower Grow(Source source, string file)
    {
        var rows = new MapRows(source);
        return new(new(file, source.Text(file), rows.ResourceOf), rows);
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
