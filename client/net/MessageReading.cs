using Newtonsoft.Json.Linq;

namespace Town;

/// <summary>Reads what the server says.</summary>
public static class MessageReading
{
    const string REWARDS = nameof(RespGetCommonReward.rewards);

    extension(Json)
    {
        /// <summary>Reads a message, or a part of one. If it doesn't fit its record, the log names it, and it counts as none.
        /// If only its rewards can't be read, the rest of it counts: the player has got them already.</summary>
        public static T? Read<T>(JToken? token)
        {
            if (token is T asItCame) return asItCame;
            try { return token is not null && Json.Read(token, typeof(T)) is T record ? record : default; }
            catch (Exception failure)
            {
                var message = token!.AncestorsAndSelf().OfType<JObject>().LastOrDefault();
                Log.Error($"\"{message?["op"]}\" is no {typeof(T).Name}", failure);
                if (token is not JObject reply || typeof(T).GetField(REWARDS)?.FieldType != typeof(RespCommon.RewardsInfo)) return default;
                var rest = new JObject(reply);
                return rest.Remove(REWARDS) ? Read<T>(rest) : default;
            }
        }

        /// <summary>Reads a message without which nobody can play. If it doesn't fit its record, signing in fails.</summary>
        public static T Need<T>(JToken? token) where T : class =>
            Read<T>(token) ?? throw new InvalidDataException($"nobody can play without {typeof(T).Name}");
    }
}
