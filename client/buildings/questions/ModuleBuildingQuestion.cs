namespace Town;

/// <summary>Questions that buildings ask, one after the other, and how far the player is with each.</summary>
public sealed partial class ModuleBuildingQuestion : ModuleBase
{
    /// <summary>How far the player is with each building, by map and object.</summary>
    readonly Dictionary<string, BuildingQuestionData> _dictQuestionData = [];

    public override void ClearUserCache() => _dictQuestionData.Clear();

    public override async Task<bool> OnGameInit()
    {
        if (await ZOZire.moduleNet.SendAsync(new { op = "getAllBuildingQuestions" }) is not { } reply) return false;
        foreach (var building in Json.Read<BuildingQuestionLoginData>(reply)?.data ?? [])
            _dictQuestionData[ObjectKey.Of(building.mapId, building.itemId)] = building;
        return true;
    }

    public BuildingQuestionData? GetCurQuestionData(object mapId, object itemId) =>
        _dictQuestionData.GetValueOrDefault(ObjectKey.Of(mapId, itemId));

    /// <summary>Asks the server how far the player is with a building, unless that is known.</summary>
    public async Task<bool> GetBuildingQuestion(object mapId, object itemId)
    {
        if (GetCurQuestionData(mapId, itemId) is not null) return true;
        if (await ZOZire.moduleNet.SendAsync<RespBuildingQuestionData>(
                new { op = "getBuildingQuestion", mapId = $"{mapId}", itemId = $"{itemId}" }) is not { } reply)
            return false;
        _dictQuestionData[ObjectKey.Of(mapId, itemId)] = new()
        {
            mapId = $"{mapId}", itemId = $"{itemId}", currQuestion = reply.currQuestion
        };
        return true;
    }

    /// <param name="index">The answer's index in the table.</param>
    public async Task<bool> AnswerBuildingQuestion(object mapId, object itemId, int index)
    {
        var request = new { op = "answerBuildingQuestion", mapId = $"{mapId}", itemId = $"{itemId}", answer = index };
        if (await ZOZire.moduleNet.SendOnceAsync<RespBuildingQuestionData>(request,
                like: new { request.op, request.itemId }) is not { } reply)
            return false;
        if (GetCurQuestionData(mapId, itemId) is not { } building) return true;
        building.currQuestion = reply.currQuestion;
        if (reply.rewardId != "") building.rewardId = reply.rewardId;
        return true;
    }
}
