/*
 * Turns a RewardsInfo, with its field for each kind, into the list of typed entries in messages
 * and back. The attribute on RewardsInfo makes Json.NET call it wherever rewards occur. ReadJson
 * fills a new record entry by entry, and WriteJson gathers the fields that hold something. Both
 * must know the same kinds, or a reward gets lost on the way.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

public partial class RespCommon
{
    /// <summary>Reads and writes rewards as they are sent: [{"type": 6, "data": [..]}, {"type": 8, "data": 5}].
    /// Of two entries of one kind the later counts.</summary>
    public sealed class RewardsConverter : JsonConverter<RewardsInfo>
    {
        public override RewardsInfo? ReadJson(JsonReader reader, Type objectType, RewardsInfo? existingValue, bool hasExistingValue,
            JsonSerializer serializer)
        {
            var json = JToken.Load(reader);
            if (json.Type == JTokenType.Null) return null;
            var rewards = new RewardsInfo();
            // A lone entry without a list around it is read as a list of one.
            foreach (var entry in json is JArray list ? list : [json])
            {
                var data = entry["data"];
                // A missing type throws, but a kind without a case is skipped, even when its data
                // is missing.
                switch ((int)Present(entry["type"]))
                {
                    case QMConfig.MAPITEM_TYPE_BUILD: rewards.builds = Rows<RewardsInfo.BuildData>(); break;
                    case QMConfig.MAPITEM_TYPE_ITEM: rewards.items = Rows<RewardsInfo.ItemData>(); break;
                    case QMConfig.MAPITEM_TYPE_FINANCE: rewards.finances = Rows<RewardsInfo.FinanceData>(); break;
                    case QMConfig.MAPITEM_TYPE_STAMINA: rewards.stamina = (int)Present(data); break;
                    case QMConfig.MAPITEM_TYPE_EXP: rewards.exp = (int)Present(data); break;
                    case QMConfig.MAPITEM_TYPE_SEED: rewards.seeds = Rows<RewardsInfo.SeedData>(); break;
                    case QMConfig.MAPITEM_TYPE_PLANT: rewards.plants = Rows<RewardsInfo.PlantData>(); break;
                }

                // A JSON null isn't a missing part, so it passes Present and gives null rows.
                T[] Rows<T>() => Present(data).ToObject<T[]>(serializer)!;
            }
            return rewards;

            static JToken Present(JToken? part) => part ?? throw new JsonSerializationException("a reward needs \"type\" and \"data\"");
        }

        public override void WriteJson(JsonWriter writer, RewardsInfo? rewards, JsonSerializer serializer)
        {
            var list = new List<object>();
            if (rewards is not null)
            {
                Add(QMConfig.MAPITEM_TYPE_BUILD, rewards.builds);
                Add(QMConfig.MAPITEM_TYPE_ITEM, rewards.items);
                Add(QMConfig.MAPITEM_TYPE_FINANCE, rewards.finances);
                // With stamina 5 and exp 0 only stamina gets an entry; reading that leaves exp at
                // 0.
                Add(QMConfig.MAPITEM_TYPE_STAMINA, rewards.stamina == 0 ? null : rewards.stamina);
                Add(QMConfig.MAPITEM_TYPE_EXP, rewards.exp == 0 ? null : rewards.exp);
                Add(QMConfig.MAPITEM_TYPE_SEED, rewards.seeds);
                Add(QMConfig.MAPITEM_TYPE_PLANT, rewards.plants);
            }
            serializer.Serialize(writer, list);

            void Add(int type, object? data)
            {
                // These parameter names become the JSON member names, so renaming them changes the
                // message. An empty array isn't null and is still sent.
                if (data is not null) list.Add(new { type, data });
            }
        }
    }
}
