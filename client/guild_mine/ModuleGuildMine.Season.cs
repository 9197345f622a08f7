namespace Town;

// The season of the guild mine, its layers, and the requests that begin, continue and end a run.
public sealed partial class ModuleGuildMine
{
    readonly List<string> _unlockJumpLayerIdList = [];
    RespGuildMineMapInfo? _guildMineMapInfo;

    /// <summary>Whether the data that only matters inside the mine has been loaded since the login.</summary>
    bool isInit;

    /// <summary>The guild whose altar and milestones are known.</summary>
    string _guildId = "";

    /// <summary>Whether a run has just ended, so that there are results to show at the entrance.</summary>
    bool finishMap;

    /// <summary>The energy (hush) that a blessing gave on entering the map, until the player has been told.</summary>
    int _buffAddSpiritual;

    /// <summary>The deepest layer at which a run may begin.</summary>
    public string? maxTplId { get; private set; }

    void ForgetSeason()
    {
        _guildMineMapInfo = null;
        isInit = false;
        _buffAddSpiritual = 0;
        _unlockJumpLayerIdList.Clear();
    }

    /// <param name="getMap">Whether to leave out a season that has ended.</param>
    public TplGuildMine? GetTplGuildMine(bool getMap = false) =>
        moduleTpl.GetGuildMineTpl(moduleActivity.GetActivityGuildMineData(getMap)?.actTpl?.seasonId);

    /// <summary>Whether a season runs. If not, says so.</summary>
    public static bool IsDreamTime()
    {
        bool isOn = moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.RUNNING };
        if (!isOn) moduleView.ShowStaticTipsWithId("ui.dream.rests");
        return isOn;
    }

    /// <summary>Whether the season is over and the player in a guild, so that only the rewards are left.</summary>
    public bool HasEnded() =>
        moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.ENDED } && moduleGuild.IsOpened()
        && moduleGuild.IsJoined();

    /// <summary>Whether a story is the season's own. The story module doesn't keep whether that was told.</summary>
    public bool IsGuildMineStoryId(string storyId) => storyId != "" && storyId == Settings.GuildMineActEndStoryId;

    public override bool IsOwnStory(string id) => IsGuildMineStoryId(id);

    public override bool IsTownStory(string id) => false;

    /// <inheritdoc cref="ModuleMap.IsNearDreams"/>
    public bool GetGuildMineMap() => moduleMap.IsNearDreams();

    /// <summary>The map with the entrance; 0 while the player can't go there.</summary>
    public int GetGuildMineEntryMapId()
    {
        if (GetTplGuildMine(getMap: true) is not { } season) return 0;
        bool isRunning = moduleActivity.GetActivityGuildMineData(getMap: true) is { status: ActivityState.RUNNING };
        return isRunning && _baseData is not { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN } ? 0 : season.enterMapId.ToInt();
    }

    public RespGuildMineMapInfo? GetMapInfo() => _guildMineMapInfo;

    /// <summary>The map of the run that the player has left for a moment; null if there is none.</summary>
    public string? OpenDream => _guildMineMapInfo is { currStageId: { Length: > 0 } stage } ? GetMapIdByStageId(stage) : null;

    /// <summary>Takes the player to the entrance, or back into the open run. If neither is possible, says why.</summary>
    public void GoThroughGate()
    {
        var season = moduleActivity.GetActivityGuildMineData(getMap: true);
        if (GetTplGuildMine(getMap: true) is not { } rules || season is not { status: ActivityState.RUNNING })
            moduleView.ShowStaticTipsWithId("ui.dream.rests");
        else if (moduleTpl.GetMapTpl(rules.enterMapId) is { } bed && moduleUser.GetLevel() < bed.unlockLevel)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.requires.level", bed.unlockLevel));
        else if (TakesPart()) moduleMap.SwitchMap(OpenDream ?? rules.enterMapId, force: false);
    }

    /// <summary>Whether the player can start a run in this season. If not, says why.</summary>
    public bool TakesPart()
    {
        bool isMember = moduleGuild.IsJoined();
        if (isMember && _baseData is { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN }) return true;
        if (isMember) moduleView.ShowStaticTipsWithId("ui.guildmine.no.condition");
        else if (!moduleGuild.IsOpened()) moduleView.ShowStaticTipsWithId("ui.guild.locked");
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guildmine.addguild.enter"),
                btnOK: UtilsFunc.I18n("button.goto"), btnCancel: UtilsFunc.I18n("ui.time.not"), funcOK: static () => GuildMainView.Show());
        return false;
    }

    public string? GetMapIdByStageId(string stageId) =>
        Array.Find(_guildMineMapInfo?.mapList ?? [], entry => entry.stageId == stageId)?.mapId;

    public string? GetCurStageId() =>
        _guildMineMapInfo is not { } layer ? null
        : layer.currStageId is { Length: > 0 } stage ? stage
        : layer.mapList?.FirstOrDefault()?.stageId;

    /// <summary>Whether a blessing still works on the next map.</summary>
    internal bool LastsLonger(string buffId) =>
        GetGuildMineBuffData(buffId) is { } buff && (buff.stage > 1 || buff.preStage > 0 || buff.layer != 0);

    // ---- jumps

    public List<string> GetUnlockJumpLayerIdList() => _unlockJumpLayerIdList;

    public void AddUnlockJumpLayerId(int maxLayer)
    {
        var jumps = moduleTpl.guildMineJumpLayer;
        _unlockJumpLayerIdList.Clear();
        _unlockJumpLayerIdList.AddRange(jumps.Where(row => maxLayer >= row.maxLayer).Select(static row => row.id));
        maxTplId = _unlockJumpLayerIdList.LastOrDefault() ?? jumps.FirstOrDefault()?.id;
        DispatchEvent(EVENT_JUMP_LAYER_UPDATE);
    }

    // ---- the layer

    void _OnUpdateMapList(JObject? body)
    {
        if (_guildMineMapInfo is null) return;
        if (Json.Read<RespUpdateMapList>(body) is { mapList: { } list }) _guildMineMapInfo.mapList = list;
        DispatchEvent(EVENT_MAP_UPDATE);
    }

    public async Task<bool> GuildMineGetMapInfo()
    {
        if (await moduleNet.SendAsync(new ReqGuildMineGetMapInfo()) is not { } layer) return false;
        _guildMineMapInfo = layer;
        if (_baseData is { } data && data.maxLayer < layer.layer) data.maxLayer = layer.layer;
        StoreOffers(layer.buffList, layer.cellarQuestion, layer.compassTimes);
        CheckPopBuffView(GetMapIdByStageId(layer.currStageId));
        return true;
    }

    /// <summary>Starts a run, or goes on to another stage or a layer deeper.</summary>
    /// <param name="itemId">The way out that was used; "" at the entrance.</param>
    /// <param name="stageId">The stage to enter; "" for the first one of a layer.</param>
    /// <param name="autoBuy">Whether to pay gems for what the player lacks for a jump.</param>
    public async Task<bool> GuildMineEnterMap(string itemId, string stageId, string jumpLayerId, bool autoBuy)
    {
        if (GetTplGuildMine() is not { } season) return true;
        if (!IsDreamTime()) return false; // the season has ended while the player was asked
        string left = moduleMap.curMapId, leftStage = _guildMineMapInfo?.currStageId ?? "";
        bool isNewLayer = stageId == "" || stageId == season.startStageId;
        if (stageId == "") stageId = season.startStageId;
        var request = new ReqGuildMineEnterMap(left, itemId, stageId, jumpLayerId, autoBuy);
        if (await moduleNet.SendOnceAsync<JObject>(request) is not { } reply) return false;
        _ClearPosCache(left);
        ForgetShops();
        if (isNewLayer) await GuildMineGetMapInfo();
        else if (_guildMineMapInfo is { } walked && leftStage != "")
            walked.finishStageList = [.. (walked.finishStageList ?? []).Append(leftStage).Distinct()];
        await Arrive(stageId, Json.Read<RespEnterMapData>(reply)); // the player is there even if it can't be read
        return true;
    }

    /// <summary>Enters a stage. Its map is laid out again, even where the same one comes twice in a row.</summary>
    /// <param name="goesThere">Whether the player goes there now. Those who have turned back for home find it behind the gate.</param>
    internal async Task Arrive(string stageId, RespEnterMapData? entered, bool goesThere = true)
    {
        // Offers from an earlier map no longer count.
        _dictBuildingBuff.Clear();
        _dictProfiteerData.Clear();
        if (_guildMineMapInfo is { } layer)
        {
            if (entered is { mapId.Length: > 0 } && Array.Find(layer.mapList ?? [], entry => entry.stageId == stageId) is { } found)
                found.mapId = entered.mapId;
            layer.currStageId = stageId;
            if (entered is not null)
            {
                StoreOffers(entered.buffList, null, entered.compassTimes);
                if (entered.haveProfiteer != 0) await GuildMineProfiteerInherentBuff();
                _buffAddSpiritual = entered.buffAddSpiritual;
            }
        }
        if ((GetMapIdByStageId(stageId) ?? entered?.mapId) is not { Length: > 0 } mapId) return;
        _ClearPosCache(mapId);
        if (goesThere) moduleMap.SwitchMap(mapId, force: true);
        CheckPopBuffView(mapId);
        ShowSpiritualReward();
    }

    /// <summary>Ends the run and returns to the entrance.</summary>
    public async Task<bool> GuildMineFinishMap()
    {
        if (!await moduleNet.SendOnceAsync(new ReqGuildMineFinishMap())) return false;
        finishMap = true;
        ForgetRun();
        moduleMap.SwitchMap(GetTplGuildMine()?.enterMapId ?? moduleTpl.GetHomeMapId(), force: false);
        return true;
    }

    void ForgetRun()
    {
        if (_baseData is { } data)
        {
            data.awakeValue = 0;
            data.buySpiritualTimes = 0;
        }
        ForgetBlessings();
        ForgetCosts();
        _guildMineMapInfo = null;
        _ClearPosCache(moduleMap.curMapId);
        ForgetShops();
        moduleWhirlPool.FinishMap();
    }

    static void _ClearPosCache(string mapId) => PersonalLayouts.ForgetPlace(mapId);

    // ---- after every map

    public async Task GetGuildMineDataAsync()
    {
        EndShowActivity().Forget();
        if (!isInit && GetGuildMineMap())
        {
            await GuildMineGetBuffForBuild();
            await GuildMineGetProfiteerData();
            await GuildMineGetToolsAttrData();
            await GetRewardData();
            isInit = true;
        }
        if (_baseData is not { } data || moduleTpl.GetMapTpl(moduleMap.curMapId) is not { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER }) return;
        if (data.recoverySign != 0)
        {
            finishMap = false;
            BringHome();
        }
        else if (finishMap)
        {
            finishMap = false;
            await GuildMineGetStatisticsData();
        }
    }

    public override void OnEventChanged(RespCommon.OperationScheduleData schedule, bool isNew)
    {
        if (schedule.actTpl?.logic != QMConfig.LOGIC_ACTIVITY_GUILDMINE) return;
        if (schedule.status == ActivityState.RUNNING) ResetCacheData();
        else if (schedule.status == ActivityState.ENDED) EndShowActivity(isNews: true).Forget();
    }

    /// <summary>Forgets the last season and loads the new one.</summary>
    public void ResetCacheData()
    {
        ForgetSeason();
        ForgetAltar();
        Renew().Forget();

        async Task Renew()
        {
            await GuildMineGetBaseData();
            await GuildMineGetToolsAttrData();
            await GetRewardData();
        }
    }

    /// <summary>Loads the player's data again after they have joined a guild or left one.</summary>
    public async Task GetBaseDataWhenGuildChange()
    {
        bool isOther = _guildId != moduleGuild.GetGuildId();
        _guildId = moduleGuild.GetGuildId();
        if (isOther) ForgetAltar();
        if (moduleActivity.GetActivityGuildMineData(getMap: true) is null) return;
        await GuildMineGetBaseData();
        if (isOther && isInit) await GetRewardData();
    }

    /// <summary>Loads what the season has left for the player, which is only known after its end.</summary>
    /// <param name="isNews">Whether it has only just ended, perhaps in the middle of something that the player does.</param>
    public async Task EndShowActivity(bool isNews = false)
    {
        if (!HasEnded()) return;
        await GetRewardData();
        DispatchEvent(EVENT_GUILDMINE_UPDATE);
        if (isNews) ModuleActivity.TellWhenFree(moduleActivity.CheckActivityRewardStory);
        else moduleActivity.CheckActivityRewardStory();
    }
}
