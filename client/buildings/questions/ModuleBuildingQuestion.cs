namespace Town;

/// <summary>Questions that buildings ask, one after the other, and how far the player is with each.</summary>
public sealed partial class ModuleBuildingQuestion : ModuleBase
{
    /// <summary>How far the player is with each building, by map and object.</summary>
    readonly Dictionary<string, BuildingQuestionData> _dictQuestionData = [];

    public override void ClearUserCache() => _dictQuestionData.Clear();

    public override Task<bool> OnGameInit() => Load(new ReqGetAllBuildingQuestions(), reply =>
    {
        foreach (var building in reply?.data ?? []) _dictQuestionData[ObjectKey.Of(building.mapId, building.itemId)] = building;
    });

    public BuildingQuestionData? GetCurQuestionData(object mapId, object itemId) =>
        _dictQuestionData.GetValueOrDefault(ObjectKey.Of(mapId, itemId));

    /// <summary>Asks the server how far the player is with a building, unless that is known.</summary>
    public async Task<bool> GetBuildingQuestion(object mapId, object itemId)
    {
        if (GetCurQuestionData(mapId, itemId) is not null) return true;
        if (await moduleNet.SendAsync(new ReqGetBuildingQuestion($"{mapId}", $"{itemId}")) is not { } reply) return false;
        _dictQuestionData[ObjectKey.Of(mapId, itemId)] = new()
        {
            mapId = $"{mapId}", itemId = $"{itemId}", currQuestion = reply.currQuestion
        };
        return true;
    }

    /// <param name="index">The answer's index in the table.</param>
    public async Task<bool> AnswerBuildingQuestion(object mapId, object itemId, int index)
    {
        if (moduleNet.IsWaiting<ReqAnswerBuildingQuestion>(ask => ask.itemId == $"{itemId}")
                || await moduleNet.SendAsync(new ReqAnswerBuildingQuestion($"{mapId}", $"{itemId}", index)) is not { } reply)
            return false;
        if (GetCurQuestionData(mapId, itemId) is not { } building) return true;
        building.currQuestion = reply.currQuestion;
        if (reply.rewardId != "") building.rewardId = reply.rewardId;
        return true;
    }
}
