namespace Town;

// Special places on the maps of the guild mine: bosses, side ways to other maps, and a bowl of milk that lowers the danger level.
public sealed partial class ModuleGuildMine
{
    /// <summary>Milliseconds in which the player sees where the way comes out.</summary>
    const int WALKS = 1000;

    /// <summary>The ways that the cellar offers; null until the player has looked.</summary>
    public string[]? GetCellarQuestionData() => _tempCellarQuestion;

    /// <summary>Plays a turn against a boss (Big Huff), or gives him a treat.</summary>
    /// <param name="costItemId">The treat; null for a turn of the wheel.</param>
    public Task<RespGuildMineBossHuntingData?> HuntingAttribute(string mapId, string itemId, string? costItemId) =>
        moduleNet.SendOnceAsync(new ReqHuntingAttribute(mapId, itemId, costItemId));

    /// <summary>Asks for the ways that the cellar offers, once for each stage.</summary>
    public async Task<bool> GuildMineRandomCellarQuestion(string mapId, string itemId)
    {
        if (_tempCellarQuestion is { Length: > 0 }) return true;
        if (await moduleNet.SendOnceAsync(new ReqGuildMineRandomCellarQuestion(mapId, itemId)) is not { } reply) return false;
        _tempCellarQuestion = reply.cellarQuestion;
        return true;
    }

    /// <summary>Goes through the cellar to another map of the same layer.</summary>
    public async Task<bool> GuildMineEnterMapByCellar(string mapId, string itemId, string questionId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineEnterMapByCellar(mapId, itemId, questionId)) is not { } reply
                || _guildMineMapInfo is not { } layer)
            return false;
        _tempCellarQuestion = null;
        if (layer.currStageId is { Length: > 0 } left) layer.finishStageList = [.. (layer.finishStageList ?? []).Append(left).Distinct()];
        _ClearPosCache(mapId);
        ForgetShops();
        if (reply is not { stageId: { Length: > 0 } stage, mapId.Length: > 0 }) return true;
        GuildMineMapView.Show("", stage, onlyShow: false, showBtnHome: true);
        await Clock.Delay(WALKS);
        if (_guildMineMapInfo != layer) return false; // the player has signed in again meanwhile, or was woken up
        bool hasTurnedBack = moduleMap.curMapId != mapId || moduleView.GetLayout(LayoutType.SwitchSceneView).Exists();
        await Arrive(stage, reply, goesThere: !hasTurnedBack);
        return !hasTurnedBack;
    }

    public async Task<bool> GuildMinePensieve(string mapId, string itemId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMinePensieve(mapId, itemId)) is not { } reply
                || _baseData is not { } data)
            return false;
        data.awakeValue = reply.awakeValue;
        ForgetCosts();
        return true;
    }
}
