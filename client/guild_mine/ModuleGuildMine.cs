namespace Town;

/// <summary>The guild mine, called dreams in the game: a seasonal dungeon that guild members explore map by map, layer by layer.
/// Each kind of thing that they meet there has a file of its own.</summary>
public sealed partial class ModuleGuildMine : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_SCORE_UPDATE = nameof(EVENT_SCORE_UPDATE),
        EVENT_MILEPOST_UPDATE = nameof(EVENT_MILEPOST_UPDATE), EVENT_BUFF_UPDATE = nameof(EVENT_BUFF_UPDATE),
        EVENT_SHOP_UPDATE = nameof(EVENT_SHOP_UPDATE), EVENT_TOOLSLEVEL_UPDATE = nameof(EVENT_TOOLSLEVEL_UPDATE),
        EVENT_TARGET_UPDATE = nameof(EVENT_TARGET_UPDATE), EVENT_MIRROR_UPDATE = nameof(EVENT_MIRROR_UPDATE),
        EVENT_MAP_UPDATE = nameof(EVENT_MAP_UPDATE), EVENT_JUMP_LAYER_UPDATE = nameof(EVENT_JUMP_LAYER_UPDATE),
        EVENT_GUILDMINE_UPDATE = nameof(EVENT_GUILDMINE_UPDATE), EVENT_GUILDMINE_RANK_UPDATE = nameof(EVENT_GUILDMINE_RANK_UPDATE);

    const int UNCHANGED = -1, AWAKE_UNCHANGED = int.MinValue;

    RespGuildMineBaseData? _baseData;

    /// <summary>The player's state in this season; null until the server has sent it.</summary>
    public RespGuildMineBaseData? GetBaseData() => _baseData;

    public override void Init()
    {
        Watch<RespGuildMineBaseData>(_OnUpdateBaseData);
        Watch<RespUpdateMapList>(_OnUpdateMapList);
        WatchBlessings();
        WatchAltar();
    }

    public override void ClearUserCache()
    {
        _baseData = null;
        ForgetSeason();
        ForgetFinds();
        ForgetBlessings();
        ForgetAltar();
        ForgetTools();
        ForgetCosts();
    }

    /// <summary>Loads the player's state. The game also starts without it, as there may be no season.</summary>
    public override async Task<bool> OnGameInit()
    {
        await GuildMineGetBuffData();
        await GuildMineGetMapInfo();
        await GuildMineGetBaseData();
        return true;
    }

    public override void OnMapReady() => GetGuildMineDataAsync().Forget();

    public override void OnUpdate() => GrowStale(Clock.Delta);

    public async Task<bool> GuildMineGetBaseData()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetBaseData()) is not { } data) return false;
        _baseData = data;
        ForgetCosts();
        AddUnlockJumpLayerId(data.maxLayer);
        return true;
    }

    void _OnUpdateBaseData(JObject? body)
    {
        if (_baseData is not { } data || body is null || Json.Read<RespGuildMineBaseData>(body) is not { } news) return;
        if (news.awakeValue != AWAKE_UNCHANGED) StoreAwakeValue(data, news.awakeValue);
        if (news.buySpiritualTimes != UNCHANGED) data.buySpiritualTimes = news.buySpiritualTimes;
        if (news.maxLayer != UNCHANGED)
        {
            data.maxLayer = news.maxLayer;
            AddUnlockJumpLayerId(news.maxLayer);
        }
        if (news.itemCount != UNCHANGED) data.itemCount = news.itemCount;
        if (news.status != UNCHANGED)
        {
            data.status = news.status;
            // The season is over, or the player has left their guild.
            if (news.status != QMConfig.GUILDMINE_STATUS_TYPE_JOIN && _guildMineMapInfo is not null) ForgetRun();
            // Even if it's the same: whoever has just joined a guild has it already, but only now is the way there open.
            ModuleActivity.TellWhenFree(moduleActivity.CheckActivityOpenStory);
        }
        data.recoverySign = news.recoverySign;
        ForgetCosts();
        DispatchEvent(EVENT_BASE_UPDATE);
    }

    static void StoreAwakeValue(RespGuildMineBaseData data, int awakeValue)
    {
        int change = awakeValue - data.awakeValue;
        if (change > 0) data.awakeIncrease = true;
        data.awakeValue = awakeValue;
        if (awakeValue >= 1 && change != 0)
            GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.guildmine.awake.change",
                    change > 0 ? $"+{change}" : $"{change}"),
                "default", change > 0 ? "FFB0A0" : "C4EE8A");
    }
}
