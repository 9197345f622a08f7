/*
 * Looks up guild badges, chat emojis, resource requests and the stages and ranks of union
 * buildings. Ranks are bands sorted by their start, both ends included, and a negative end leaves
 * a band open: one from 4 to 10 covers rank 7, one from 11 to -1 everything after.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplGuildBadge[] guildBadges => Sorted<TplGuildBadge>();
    public TplGuildChatEmoj[] guildChatEmojs => Sorted<TplGuildChatEmoj>();
    public TplGuildResRequest[] guildResRequests => Sorted<TplGuildResRequest>();

    public TplGuildBadge? GetGuildBadgeTpl(object? key) => Row<TplGuildBadge>(key);
    public TplGuildChatEmoj? GetGuildChatEmojTpl(object? key) => Row<TplGuildChatEmoj>(key);
    public TplGuildResRequest? GetGuildResRequestTpl(object? key) => Row<TplGuildResRequest>(key);

    /// <summary>
    /// Sorted by stage; null for a building without stages.
    /// </summary>
    public TplUnionBuildStage[]? GetUnionBuildStageTpls(object? key) =>
        Group<TplUnionBuildStage>(static row => row.buildId, static row => row.stage)[key];

    /// <summary>The reward of a place among the builders.</summary>
    public TplUnionBuildRank? GetUnionBuildRankTpl(object? buildId, int rank) =>
        Group<TplUnionBuildRank>(static row => row.buildId, static row => row.start)[buildId]?
            .FirstOrDefault(band => band.start <= rank && (band.end < 0 || rank <= band.end));
}
