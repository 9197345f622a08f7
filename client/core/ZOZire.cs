namespace Town;

/// <summary>
/// The modules, one field each. Their order is the one in which they are created, initialised and updated; they are destroyed from last
/// to first. A new one needs no more than its field at the end: Client.csproj imports them, so "moduleGuild" is enough everywhere.
/// What acts on all of them is called with the name of this class, such as "ZOZire.Tell".
/// </summary>
public static class ZOZire
{
    public static ModuleSDK moduleSDK;
    public static ModuleNet moduleNet;
    public static ModuleLanguage moduleLang;
    public static ModuleUpdate moduleUpdate;
    public static ModuleTemplate moduleTpl;
    public static ModuleUser moduleUser;
    public static ModuleStory moduleStory;
    public static ModuleItem moduleItem;
    public static ModuleMap moduleMap;
    public static ModuleGift moduleGift;
    public static ModuleTask moduleTask;
    public static ModuleView moduleView;
    public static ModuleOrder moduleOrder;
    public static ModuleProduct moduleProduct;
    public static ModuleFavorability moduleFavorability;
    public static ModuleAnalyze moduleAnalyze;
    public static ModulePayment modulePayment;
    public static ModuleRift moduleRift;
    public static ModuleActivity moduleActivity;
    public static ModuleTimeHunting moduleTimeHunting;
    public static ModuleOtherUser moduleOtherUser;
    public static ModuleMarathon moduleMarathon;
    public static ModuleAchievement moduleAchievement;
    public static ModuleStaminaPot moduleStaminaPot;
    public static ModuleFriend moduleFriend;
    public static ModuleFreighter moduleFreighter;
    public static ModuleIndustry moduleIndustry;
    public static ModuleResearchCenter moduleResearchCenter;
    public static ModuleMaze moduleMaze;
    public static ModuleTownMarket moduleTownMarket;
    public static ModuleGuild moduleGuild;
    public static ModuleSeasonPass moduleSeasonPass;
    public static ModuleGreetingCard moduleGreetingCard;
    public static ModuleWishingPool moduleWishingPool;
    public static ModuleBuildingAppearance moduleBuildingAppearance;
    public static ModuleMessageBoard moduleMsgBoard;
    public static ModuleUnionBuild moduleUnionBuild;
    public static ModuleGuildAct moduleGuildAct;
    public static ModuleLimitStore moduleLimitStore;
    public static ModuleAnniversaryStats moduleAnniversaryStats;
    public static ModuleMail moduleMail;
    public static ModuleBuildingQuestion moduleBuildingQuestion;
    public static ModuleExchangeBoard moduleExchangeBoard;
    public static ModuleMapBuilding moduleMapBuilding;
    public static ModuleGarden moduleGarden;
    public static ModuleDressUp moduleDressUp;
    public static ModulePlantTrading modulePlantTrading;
    public static ModuleReagent moduleReagent;
    public static ModuleAd moduleAd;
    public static ModuleCameraPicture moduleCameraPicture;
    public static ModulePiggyBank modulePiggyBank;
    public static ModuleLaser moduleLaser;
    public static ModuleComeBack moduleComeBack;
    public static ModuleQuestionnaire moduleQuestionnaire;
    public static ModuleMinion moduleMinion;
    public static ModuleHomeEvent moduleHomeEvent;
    public static ModuleGuildMine moduleGuildMine;
    public static ModuleWhirlPool moduleWhirlPool;
    public static ModuleDreamStarPlate moduleDreamStarPlate;
    public static ModuleMagnifier moduleMagnifier;
    public static ModuleSlot moduleSlot;
    public static ModuleStarStone moduleStarStone;
    public static ModuleLotteryTurntable moduleLotteryTurntable;
    public static ModuleDailyTask moduleDailyTask;
    public static ModuleTurkeyDraw moduleTurkeyDraw;
    public static ModuleActivityTurntable moduleActivityTurntable;
    public static ModuleFlyingCake moduleFlyingCake;
    public static ModuleWaterSort moduleWaterSort;
    public static ModuleUserFlow moduleUserFlow;

    public static bool isDebugVersion;

    static readonly List<IModule> _modules = [];
    static CancellationTokenSource? _cts;

    public static IReadOnlyList<IModule> Modules => _modules;

    /// <inheritdoc cref="GameSettings"/>
    public static GameSettings Settings => moduleTpl.Settings;

    /// <summary>Creates and initialises the modules that the content update needs, before anything else can be loaded.</summary>
    public static async Task InitForUpdate(IProgress<float>? progress)
    {
        _cts = new();
        CreateUpTo(nameof(moduleUpdate));
        foreach (var module in _modules.ToArray()) module.Init();
        ModuleUpdate.ReportStartupInfo("加载语言包");
        await moduleLang.Load(progress);
    }

    public static async Task ModuleInit(IProgress<float>? progress)
    {
        var initialised = _modules.ToHashSet();
        CreateUpTo(null);
        foreach (var module in _modules.ToArray())
            if (!initialised.Contains(module)) module.Init();
        ModuleUpdate.ReportStartupInfo("加载模板数据");
        await moduleTpl.Load(progress);
    }

    /// <summary>Starts the game after a login. All modules ask the server at once; one that reports false is named in the log.</summary>
    public static async Task<bool> GameInit(IProgress<float>? progress)
    {
        ModuleUpdate.ReportStartupInfo("发送其他协议");
        foreach (var module in _modules.ToArray()) module.ClearUserCache();
        int finished = 0, all = _modules.Count;
        bool[] results = await Task.WhenAll(_modules.ToArray().Select(Start));
        if (!results.All(static ok => ok)) return false;
        ModuleUpdate.ReportStartupInfo("游戏启动完成");
        return true;

        async Task<bool> Start(IModule module)
        {
            bool ok = await module.OnGameInit();
            if (!ok) Log.Warning($"{module.GetType().Name} couldn't get ready for the game");
            progress?.Report(++finished / (float)all);
            return ok;
        }
    }

    /// <summary>Updates all modules. One that fails is logged, and those after it are still updated.</summary>
    public static void Update()
    {
        for (int i = 0; i < _modules.Count; i++) Guard(_modules[i], static module => module.OnUpdate());
    }

    public static void Destroy()
    {
        _cts?.Cancel();
        _cts?.Dispose();
        _cts = null;
        for (int i = _modules.Count - 1; i >= 0; i--) Guard(_modules[i], static module => module.OnDestroy());
        _modules.Clear();
        Input.UnblockAll();
        isDebugVersion = false;
    }

    /// <summary>Calls something on all modules. One that fails is logged, and those after it are still called.</summary>
    public static void Tell(Action<ModuleBase> call)
    {
        foreach (var module in _modules.OfType<ModuleBase>().ToArray()) Guard(module, _ => call(module));
    }

    static void CreateUpTo(string? last)
    {
        foreach (var field in typeof(ZOZire).GetFields().Where(static field => field.FieldType.IsAssignableTo(typeof(IModule)))
            .OrderBy(static field => field.MetadataToken))
        {
            field.SetValue(null, Create(field.FieldType));
            if (field.Name == last) return;
        }
    }

    static void Guard(IModule module, Action<IModule> call)
    {
        try { call(module); }
        catch (Exception failure) { Log.Error(module.GetType().Name, failure); }
    }

    /// <summary>A delay that is cancelled when the client restarts.</summary>
    public static Task Delay(int millisecondsDelay) => Clock.Delay(millisecondsDelay, _cts?.Token ?? default);

    /// <summary>Returns the module of this kind. If there is none, it is created and put last.</summary>
    [ForScripts] public static T Create<T>() where T : class, IModule, new() => (T)Create(typeof(T));

    static IModule Create(Type kind)
    {
        if (_modules.Find(kind.IsInstanceOfType) is { } present) return present;
        var module = (IModule)Activator.CreateInstance(kind)!;
        _modules.Add(module);
        return module;
    }

    /// <summary>Puts a fresh, initialised module in the place of the old one.</summary>
    public static T Replace<T>() where T : class, IModule, new()
    {
        int index = _modules.FindIndex(static module => module is T);
        var module = new T();
        if (index < 0) _modules.Add(module);
        else
        {
            _modules[index].OnDestroy();
            _modules[index] = module;
        }
        module.Init();
        return module;
    }
}
