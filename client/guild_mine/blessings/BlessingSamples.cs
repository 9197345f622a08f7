/*
 * Fills the guild mine module with made-up state, so that its windows can be opened without a run.
 * Each sample calls FillSamples first, as the windows read the map and the blessings from the
 * module.
 */
namespace Town;

// Opens the windows of blessings with sample data, even outside the guild mine.
public sealed partial class ModuleGuildMine
{
    static void FillSamples()
    {
        string[] maps = [.. moduleTpl.Rows<TplGuildMineMap>().Keys], held = ["28011", "28041", "28042", "28051", "28141"],
            offered = ["28021", "28043", "28052"];
        // Set only if there is no map info yet, so that of a real run stays. Maps repeat over the
        // stages: with 3 maps, index 4 gets maps[1].
        moduleGuildMine._guildMineMapInfo ??= new()
        {
            layer = 1,
            currStageId = "302",
            mapList = [.. moduleTpl.Rows<TplGuildMineMapStage>().Keys
                .Select((stage, i) => new GuildMineMapList { stageId = stage, mapId = maps[i % maps.Length] })]
        };
        // TryAdd keeps blessings that are there already, while the offer below is replaced each
        // time.
        foreach (string id in held) moduleGuildMine._dictBuffData.TryAdd(id, new() { tplId = id, layer = GuildMineBuffRules.FOREVER });
        moduleGuildMine._tempBuffList = [.. offered.Select(static id => new GuildMineBuffData { tplId = id, stage = 2 })];
        moduleGuildMine.RaiseBuffsChanged();
    }

    [Sample("wishes")]
    static void ShowBlessings()
    {
        FillSamples();
        GuildMineBuffView.Show(null, null, isProfiteer: false);
    }

    [Sample("wishes-mine")]
    static void ShowOwnBlessings()
    {
        FillSamples();
        GuildMineBuffShowView.Show();
    }

    [Sample("orlo-asleep")]
    static void ShowProfiteer()
    {
        FillSamples();
        GuildMineProfiteerView.Show("712", "7411");
    }

    [Sample("mirror")]
    static void ShowMirror()
    {
        FillSamples();
        GuildMineMirrorView.Show("7432", "2428204");
    }
}
