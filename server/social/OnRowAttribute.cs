namespace Town.Server;

/// <summary>Marks a static method that takes a player and their row in lists of friends and of guilds,
/// and adds what a feature knows about them.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OnRowAttribute : Attribute
{
    static readonly Action<Account, FriendData>[] Parts =
        [.. Handlers.MethodsWith<OnRowAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account, FriendData>>())];

    internal static void Fill(Account person, FriendData row)
    {
        foreach (var part in Parts) part(person, row);
    }
}

public static class Rows
{
    extension(Account person)
    {
        /// <summary>Makes a player's row, with what everybody may see. The caller adds what is only between two people.</summary>
        public T RowOf<T>() where T : FriendData, new()
        {
            var record = person.Record;
            var garden = Households.GardenOf(person)?.Record;
            var row = new T
            {
                accountId = person.Id, name = record.name, level = record.level, icon = record.icon, gardenOpen = garden is null ? 0 : 1,
                gardenLevel = garden?.level ?? 0
            };
            OnRowAttribute.Fill(person, row);
            row.helpSign = Math.Max(row.freighterHelp, row.shipHelp);
            return row;
        }
    }
}
