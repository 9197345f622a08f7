namespace Town;

/// <summary>Visits in another town: who is being visited, the way there, and the way home.</summary>
public sealed partial class ModuleOtherUser : ModuleBase
{
    /// <summary>Another town is on the screen, or its host is more liked than before.</summary>
    public const string EVENT_OTHER_INFO_UPDATE = nameof(EVENT_OTHER_INFO_UPDATE);

    RespCommon.OtherAccount? _account;

    /// <summary>The window from which the visit began; <see cref="NOWHERE"/>: none.</summary>
    LayoutType _fromLayout = NOWHERE;
    Action? _onBackHome;

    /// <summary>Somebody has knocked, and nobody has opened yet.</summary>
    bool _waitPlayerData;

    const LayoutType NOWHERE = 0;

    /// <summary>What is on the screen, or about to be, belongs to somebody else.</summary>
    public bool Viewing => _account is not null;

    /// <summary>Who is being visited.</summary>
    public RespCommon.OtherAccount? account => _account;

    /// <summary>The map that is being visited, or was last.</summary>
    public string viewMapId { get; set; } = "";

    public override void Init() => WatchProtocol("setLiked", _setLikedUpdate);

    public override void ClearUserCache()
    {
        (_account, _onBackHome, _fromLayout, _waitPlayerData) = (null, null, NOWHERE, false);
        RankOtherInfoView.onClick = null; // a window that was open when the game began anew has never closed
        ForgetTown();
        ForgetBadges();
    }

    /// <summary>What the card of another player shows.</summary>
    public async Task<RespCommon.OtherAccount?> GetOtherAccountBaseInfo(string accountId, int hideStatistics) =>
        Json.Read<RespCommon.OtherAccount>(
            (await ZOZire.moduleNet.SendAsync(new { op = "getOtherPlayerBaseData", accountId, hideStatistics }))?["data"]);

    /// <summary>The host may have left his guild, or found one, since the player came.</summary>
    public async Task AskForGuild(RespCommon.OtherAccount host)
    {
        if (await GetOtherAccountBaseInfo(host.gId, 0) is { } now) (host.guildId, host.guildOpen) = (now.guildId, now.guildOpen);
    }

    // ---- the way there

    /// <param name="fromLayout">Hidden during the visit, and open again when the player is back in his town.</param>
    public void ViewHomeMap(string accountId, LayoutType fromLayout, bool isGarden) =>
        Visit(accountId, fromLayout, null, isGarden).Forget();

    /// <param name="onBackHome">Runs on the way home.</param>
    public void ViewHomeMap(string accountId, Action? onBackHome, bool isGarden) =>
        Visit(accountId, NOWHERE, onBackHome, isGarden).Forget();

    async Task Visit(string accountId, LayoutType fromLayout, Action? onBackHome, bool isGarden)
    {
        if (accountId == ZOZire.moduleUser.userId || _waitPlayerData) return;
        bool isStory = StoryDataManager.Instance.IsCurrentStoryPlaying();
        ForgetBadges();
        string from = ZOZire.moduleMap.curMapId;
        var host = accountId == QMConfig.ACCOUNT_NPC ? _npcAccountInfo : await Knock(accountId);
        if (host is null || !ZOZire.moduleMap.IsStillOn(from)) return; // nobody is fetched back from his way to another map
        ForgetTown(); // whatever the next town doesn't tell of must not be that of the last one
        (_account, _fromLayout, _onBackHome) = (host, fromLayout, onBackHome);
        if (accountId == QMConfig.ACCOUNT_NPC)
        {
            await GetNPCHomeData();
            foreach (string badge in ModuleTemplate.GetConfigValue<string[]>("account.npcBadgeIds", [])) WearBadge(badge, 0);
        }
        else
        {
            for (int i = 0; i < host.showBadgeIds?.Length; i++)
                WearBadge(host.showBadgeIds[i], host.showBadgeUnlockTime?.ElementAtOrDefault(i) ?? 0);
            if (fromLayout == NOWHERE) await AskNeighbour(host);
        }
        if (_account != host) return; // the player has gone elsewhere meanwhile
        if (!ZOZire.moduleNet.isConnected || !isStory && StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            _account = null; // the way back to the server ends at home, and there is told what has begun meanwhile
            return;
        }
        ZOZire.moduleMap.SwitchMap(MapOf(accountId, isGarden), force: true);
        if (_fromLayout != NOWHERE) GUIManager.Instance.HideLayout(_fromLayout);
        DispatchEvent(EVENT_OTHER_INFO_UPDATE);
    }

    async Task<RespCommon.OtherAccount?> Knock(string accountId)
    {
        _waitPlayerData = true;
        try { return await GetOtherAccountBaseInfo(accountId, 0); }
        finally { _waitPlayerData = false; }
    }

    /// <summary>Friends and members of the own guild show more than others.</summary>
    static async Task AskNeighbour(RespCommon.OtherAccount host)
    {
        if (ZOZire.moduleGuild.GetMemberInfo(host.gId) is not null)
            ZOZire.moduleHomeEvent.TryCacheGuildMemberSharedChest(host.gId, "").Forget();
        if (ZOZire.moduleFriend.GethasFriendById(host.gId)) await ZOZire.moduleLotteryTurntable.GetFriendLotteryTurntableData(host.gId);
    }

    /// <summary>Players live on maps of the same number.</summary>
    string MapOf(string accountId, bool isGarden) => (accountId == QMConfig.ACCOUNT_NPC, isGarden) switch
    {
        (true, true) => _npcGardenMapId,
        (true, false) => npcHomeMapId,
        (_, true) => ZOZire.moduleTpl.GetGardenMapId(),
        _ => ZOZire.moduleTpl.GetHomeMapId()
    };

    // ---- the way home

    /// <param name="isGarden">To the own garden instead of the town. Whatever the visit has interrupted stays closed then.</param>
    public void BackToSelfMap(bool isGarden)
    {
        EndVisit();
        var (window, resume) = isGarden ? (NOWHERE, null) : (_fromLayout, _onBackHome);
        (_fromLayout, _onBackHome) = (NOWHERE, null);
        // A window that opens now lies below the loading screen, and is there when that goes.
        ZOZire.moduleMap.SwitchMap(isGarden ? ZOZire.moduleTpl.GetGardenMapId() : ZOZire.moduleTpl.GetHomeMapId(), force: true,
            whenCovered: resume);
        if (window == NOWHERE) return;
        ZOZire.moduleMap.RegistListenerOnce(ModuleMap.EVENT_MAP_INIT_FINISH,
            (_, _) => { if (!Viewing) GUIManager.Instance.ShowLayout(window); });
    }

    void EndVisit()
    {
        (_turkeyDrawData, _account, _dictProduct, _dictMapItem, _poultryYardData, _orderShipStatus) = ([], null, null, null, null, 0);
        GUIManager.Instance.HideLayout(LayoutType.OtherMainMenuView);
        ZOZire.moduleUser.TellAgain();
        ZOZire.moduleProduct.TellAgain();
    }

    /// <summary>The town doesn't answer: the player must not stand before its closed door for ever.</summary>
    void TurnBack()
    {
        BackToSelfMap(isGarden: false);
        ZOZire.moduleMap.RegistListenerOnce(ModuleMap.EVENT_MAP_INIT_FINISH,
            static (_, _) => ZOZire.moduleView.ShowStaticTipsWithId("ui.visit.nobody"));
    }

    // ---- likes

    public void PraiseFriend(string accountId) =>
        ZOZire.moduleNet.SendOnceAsync(new { op = "setLiked", accountId = accountId == "" ? QMConfig.ACCOUNT_NPC : accountId },
            like: new { op = "setLiked" }).Forget();

    /// <summary>Sees the answer, too. A refusal has no number.</summary>
    void _setLikedUpdate(JObject? body)
    {
        if (body?["liked"] is null || Json.Read<RespLikedData>(body) is not { } push || _account is null
                || push.Default && _account.setLiked != 0)
            return;
        AddPraiseCount(push.liked, push.Default);
    }

    /// <param name="isDefault">The player himself likes it.</param>
    public void AddPraiseCount(int liked, bool isDefault)
    {
        if (_account is null) return;
        _account.liked = liked;
        if (isDefault) _account.setLiked = 1;
        DispatchEvent(EVENT_OTHER_INFO_UPDATE);
    }

    public int GetOtherLikedCount() => _account?.liked ?? 0;

    /// <param name="accountId">Whoever is asked for: it is the host who counts.</param>
    public bool GetPraisedFriendById(string accountId) => _account is { setLiked: QMConfig.FRIEND_PRAISE_TYPE_PRAISE };
}
