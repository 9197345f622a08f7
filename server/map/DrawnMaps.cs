using System.Runtime.CompilerServices;

namespace Town.Server;

/// <summary>The maps of rifts and mazes, where everything that lies about is drawn by lot for each player.
/// All other maps are the same for everybody.</summary>
public static class DrawnMaps
{
    sealed class Drawings
    {
        public Dictionary<string, (int Time, MapFile File)> maps = [];
    }

    static readonly ConditionalWeakTable<Account, Drawings> All = [];

    public static MapFile Lay(Account account, MapFile file, string mapId)
    {
        var drawing = account.Tables.Row<TplMap>(mapId)?.type switch
        {
            QMConfig.MAP_TYPE_RIFT => Rifts.RandomLayoutOf(account, mapId),
            QMConfig.MAP_TYPE_MAZE => Mazes.RandomLayoutOf(account, mapId),
            _ => null
        };
        if (drawing is null) return file;
        var maps = All.GetOrCreateValue(account).maps;
        if (maps.TryGetValue(mapId, out var known) && known.Time == drawing.time) return known.File;
        var layout = Json.Read<MapLayout<MapObject>>(Json.Write(file.Layout))!; // a copy: everybody else's stays as it was
        account.Tables.SetRiftResources(layout, drawing);
        var drawn = new MapFile(layout, file.Ground, file.Fog);
        maps[mapId] = (drawing.time, drawn);
        return drawn;
    }

    public static void Forget(Account account) => All.Remove(account);

    /// <summary>Draws by lot, for each group of things on a map, what takes the place of what.</summary>
    /// <param name="types">The types of things that may grow there; null: the same that are replaced.</param>
    public static Dictionary<string, Dictionary<string, int>> Draw(Account account, string mapId,
        MapLayout<MapObject> layout, string[]? types)
    {
        var replacements = account.Tables.Sorted<TplRiftResReplace>()
            .Where(row => row.resReplaceId == account.Need<TplRiftMap>(mapId).resReplaceId).ToArray();
        types ??= [.. replacements.SelectMany(static row => row.series).Distinct()];
        // Dealt like cards, so that nothing is missing that the key has promised.
        var deals = replacements.ToDictionary(static row => row.id, _ => types.OrderBy(_ => account.World.Dice().Next()).ToArray());
        return layout.obj_json_data.Select(static one => one.group_id).Where(static group => group > 0).Distinct().Index()
            .ToDictionary(static group => $"{group.Item}",
                group => deals.ToDictionary(static deal => deal.Key, deal => deal.Value[group.Index % types.Length].ToInt()));
    }
}
