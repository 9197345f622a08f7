using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>Reads what the server says.</summary>
public static class MessageReading
{
    extension(Json)
    {
        /// <summary>Reads a message, or a part of one. If it doesn't fit the record, the log names it, and the game goes on without it.</summary>
        public static T? Read<T>(JToken? token)
        {
            try { return token is null ? default : (T?)Json.Read(token, typeof(T)); }
            catch (JsonException failure)
            {
                var message = token!.AncestorsAndSelf().OfType<JObject>().Last();
                Log.Error($"\"{message["op"]}\" is no {typeof(T).Name}", failure);
                return default;
            }
        }
    }
}
