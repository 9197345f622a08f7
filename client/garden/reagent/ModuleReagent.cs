namespace Town;

/// <summary>Reagents, the teas that make plants grow and brambles go: the cups in which they brew.</summary>
public sealed class ModuleReagent : ModuleBase
{
    public const string REAGENT_CULTIVATION_UPDATE = nameof(REAGENT_CULTIVATION_UPDATE);

    /// <summary>Stands for the number of a cup that will only come with a higher level of the garden.</summary>
    public const int LOCKED = -1;

    /// <summary>The cups; null until the garden has been loaded.</summary>
    OrderedDictionary<string, ReagentCultivationData>? _dictReagentCultivationData;

    static string KeyOf(string type, int idx) => $"{type}_{idx}";

    public override void Init() => Watch<RespUpdateReagentCultivationData>(news =>
    {
        if (_dictReagentCultivationData is null || news.data is not { } cup) return;
        _dictReagentCultivationData[KeyOf(cup.type, cup.canisterIdx)] = cup;
        DispatchEvent(REAGENT_CULTIVATION_UPDATE);
    });

    public override void ClearUserCache() => _dictReagentCultivationData = null;

    public void SetData(ReagentCultivationData[] reagentOrders)
    {
        _dictReagentCultivationData = [];
        foreach (var cup in reagentOrders) _dictReagentCultivationData[KeyOf(cup.type, cup.canisterIdx)] = cup;
    }

    IEnumerable<ReagentCultivationData> Cups => _dictReagentCultivationData?.Values ?? Enumerable.Empty<ReagentCultivationData>();

    /// <summary>All cups, and the next one behind its lock.</summary>
    public List<ReagentCultivationData> GetReagentData()
    {
        if (_dictReagentCultivationData is null) return [];
        List<ReagentCultivationData> cups = [.. Cups];
        string[] levels = LevelsOf(QMConfig.REAGENT_TYPE_GROWTH);
        if (cups.Count < levels.Length && levels[^1].ToInt() > moduleGarden.GetGardenMaxLevel())
            cups.Add(new() { type = QMConfig.REAGENT_TYPE_GROWTH, canisterIdx = LOCKED, castItemId = [], castItemNum = [] });
        return cups;
    }

    /// <summary>The garden's levels that bring a cup each.</summary>
    static string[] LevelsOf(string type) =>
        moduleTpl.GetNumberTpl(moduleTpl.GetGardenReagentTpl(type)?.orderCountDictId ?? "")?.keyList ?? [];

    /// <summary>The garden's level that brings the next cup; 0 if there is none.</summary>
    public static int NextLevelOf(string type) =>
        LevelsOf(type).Select(static level => level.ToInt()).FirstOrDefault(static level => level > moduleGarden.GetGardenMaxLevel());

    public bool IsWorking() => Cups.Any(static cup => cup.finishTime > Now);

    /// <summary>Whether a cup is empty and the player has everything for its tea.</summary>
    public bool GetCanMake() =>
        Cups.Any(static cup => cup.finishTime == 0
            && cup.castItemId.Zip(cup.castItemNum)
                .All(static cost => BagDataManager.Instance.GetItemCountById(cost.First.ToInt()) >= cost.Second));

    /// <summary>Whether any cup is ready.</summary>
    public bool GetCanCollet() => Cups.Any(static cup => cup.finishTime != 0 && cup.finishTime < Now);

    // ---- requests

    /// <param name="autoBuy">Whether to pay gems for what is missing.</param>
    public async Task<bool> StartReagentCultivation(string type, int idx, bool autoBuy)
    {
        var reply = await moduleNet.SendOnceAsync(new ReqStartReagentCultivation(type, idx, autoBuy));
        return reply is not null && Change(type, idx, reply.finishTime);
    }

    public async Task<bool> SpeedReagentCultivation(string type, int idx) =>
        await moduleNet.SendOnceAsync(new ReqSpeedUpReagentCultivation(type, idx)) && Change(type, idx, Now);

    /// <summary>Takes the tea out of a cup. The empty cup comes with a push.</summary>
    public Task<bool> GetReagentCultivationReward(string type, int idx) => moduleNet.SendOnceAsync(new ReqGetCultivatedReagents(type, idx));

    bool Change(string type, int idx, int finishTime)
    {
        if (_dictReagentCultivationData?.GetValueOrDefault(KeyOf(type, idx)) is not { } cup) return false;
        cup.finishTime = finishTime;
        DispatchEvent(REAGENT_CULTIVATION_UPDATE);
        return true;
    }
}
