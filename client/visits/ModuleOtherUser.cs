namespace Town;

/// <summary>Visits in another town: who is being visited, the way there, and the way home.</summary>
public sealed partial class ModuleOtherUser : ModuleBase
{
    /// <summary>Raised when another town is on the screen, or when the likes of its host change.</summary>
    public const string EVENT_OTHER_INFO_UPDATE = nameof(EVENT_OTHER_INFO_UPDATE);

    RespCommon.OtherAccount? _account;

    /// <summary>The window from which the visit began; <see cref="NOWHERE"/>: none.</summary>
    LayoutType _fromLayout = NOWHERE;
    Action? _onBackHome;

    /// <summary>Whether the player wants to visit somebody and the server hasn't answered yet.</summary>
    bool _waitPlayerData;

    const LayoutType NOWHERE = 0;

    /// <summary>Whether the map on the screen, or the one about to come, belongs to somebody else.</summary>
    public bool Viewing => _account is not null;

    /// <summary>Who is being visited; null at home.</summary>
    public RespCommon.OtherAccount? account => _account;

    /// <summary>The map that is being visited, or was last.</summary>
    public string viewMapId { get; set; } = "";

    public override void Init() => WatchProtocol("setLiked", _setLikedUpdate);

    public override void ClearUserCache()
    {
        _account = null;
        _onBackHome = null;
        _fromLayout = NOWHERE;
        _waitPlayerData = false;
        RankOtherInfoView.onClick = null; // a window that was open when the game restarted has never closed
        ForgetTown();
        ForgetBadges();
    }

    /// <summary>Loads what the card of another player shows.</summary>
    public async Task<RespCommon.OtherAccount?> GetOtherAccountBaseInfo(string accountId, int hideStatistics) =>
        (await moduleNet.SendAsync(new ReqGetOtherPlayerBaseData(accountId, hideStatistics)))?.data;

    /// <summary>Asks again for the host's guild, which may have changed since the player came.</summary>
    public async Task AskForGuild(RespCommon.OtherAccount host)
    {
        if (await GetOtherAccountBaseInfo(host.gId, 0) is { } now)
        {
            host.guildId = now.guildId;
            host.guildOpen = now.guildOpen;
        }
    }

    // ---- the way there

    /// <param name="fromLayout">The window to hide during the visit, and to open again when the player is back at home.</param>
    [ForScripts] public void ViewHomeMap(string accountId, LayoutType fromLayout, bool isGarden) =>
        Visit(accountId, fromLayout, null, isGarden).Forget();

    /// <param name="onBackHome">Runs on the way home.</param>
    public void ViewHomeMap(string accountId, Action? onBackHome, bool isGarden) =>
        Visit(accountId, NOWHERE, onBackHome, isGarden).Forget();

    async Task Visit(string accountId, LayoutType fromLayout, Action? onBackHome, bool isGarden)
    {
        if (accountId == moduleUser.userId || _waitPlayerData) return;
        bool isStory = StoryDataManager.Instance.IsCurrentStoryPlaying();
        ForgetBadges();
        string from = moduleMap.curMapId;
        var host = accountId == QMConfig.ACCOUNT_NPC ? _npcAccountInfo : await FetchHost(accountId);
        if (host is null || !moduleMap.IsStillOn(from)) return; // players on their way to another map aren't called back
        ForgetTown(); // what isn't sent for the next town must not be left over from the last one
        _account = host;
        _fromLayout = fromLayout;
        _onBackHome = onBackHome;
        if (accountId == QMConfig.ACCOUNT_NPC)
        {
            await GetNPCHomeData();
            foreach (string badge in Settings.NpcBadgeIds) WearBadge(badge, 0);
        }
        else
        {
            for (int i = 0; i < host.showBadgeIds?.Length; i++)
                WearBadge(host.showBadgeIds[i], host.showBadgeUnlockTime?.ElementAtOrDefault(i) ?? 0);
            if (fromLayout == NOWHERE)
            {
                if (moduleGuild.GetMemberInfo(host.gId) is not null) moduleHomeEvent.TryCacheGuildMemberSharedChest(host.gId, "").Forget();
                foreach (var module in ZOZire.Modules.OfType<ModuleBase>().ToArray()) await module.OnVisit(host);
            }
        }
        if (_account != host) return; // the player has gone elsewhere meanwhile
        if (!moduleNet.isConnected || (!isStory && StoryDataManager.Instance.IsCurrentStoryPlaying()))
        {
            _account = null; // a new connection leads home, and a story that has begun meanwhile is told there
            return;
        }
        moduleMap.SwitchMap(MapOf(accountId, isGarden), force: true);
        if (_fromLayout != NOWHERE) GUIManager.Instance.HideLayout(_fromLayout);
        DispatchEvent(EVENT_OTHER_INFO_UPDATE);
    }

    async Task<RespCommon.OtherAccount?> FetchHost(string accountId)
    {
        using (Meanwhile.On(on => _waitPlayerData = on)) return await GetOtherAccountBaseInfo(accountId, 0);
    }

    /// <summary>The map to visit. All players live on maps of the same id, only Granny has her own.</summary>
    string MapOf(string accountId, bool isGarden) => (accountId == QMConfig.ACCOUNT_NPC, isGarden) switch
    {
        (true, true) => _npcGardenMapId,
        (true, false) => npcHomeMapId,
        (_, true) => moduleTpl.GetGardenMapId(),
        _ => moduleTpl.GetHomeMapId()
    };

    // ---- the way home

    /// <param name="isGarden">Whether to go to the player's garden, not the town. What the visit has interrupted stays closed then.</param>
    public void BackToSelfMap(bool isGarden)
    {
        EndVisit();
        var (window, resume) = isGarden ? (NOWHERE, null) : (_fromLayout, _onBackHome);
        _fromLayout = NOWHERE;
        _onBackHome = null;
        // A window that opens now lies below the loading screen, and is there when that goes.
        moduleMap.SwitchMap(isGarden ? moduleTpl.GetGardenMapId() : moduleTpl.GetHomeMapId(), force: true, whenCovered: resume);
        if (window == NOWHERE) return;
        moduleMap.RegistListenerOnce(ModuleMap.EVENT_MAP_INIT_FINISH, (_, _) => { if (!Viewing) GUIManager.Instance.ShowLayout(window); });
    }

    void EndVisit()
    {
        _account = null;
        _turkeyDrawData = [];
        _orderShipStatus = 0;
        _dictProduct = null;
        _dictMapItem = null;
        _poultryYardData = null;
        GUIManager.Instance.HideLayout(LayoutType.OtherMainMenuView);
        moduleUser.TellAgain();
        moduleProduct.TellAgain();
    }

    /// <summary>Leads the player home when the host's town can't be loaded.</summary>
    void TurnBack()
    {
        BackToSelfMap(isGarden: false);
        moduleMap.RegistListenerOnce(ModuleMap.EVENT_MAP_INIT_FINISH, static (_, _) => moduleView.ShowStaticTipsWithId("ui.visit.nobody"));
    }

    // ---- likes

    public void PraiseFriend(string accountId)
    {
        if (moduleNet.IsWaiting<ReqSetLiked>()) return;
        moduleNet.SendAsync(new ReqSetLiked(accountId == "" ? QMConfig.ACCOUNT_NPC : accountId)).Forget();
    }

    /// <summary>Takes over the host's likes. The answer to the player's own like comes here, too; a refusal has no number.</summary>
    void _setLikedUpdate(JObject? body)
    {
        if (body?["liked"] is null || Json.Read<RespLikedData>(body) is not { } push || _account is null
                || (push.Default && _account.setLiked != 0))
            return;
        AddPraiseCount(push.liked, push.Default);
    }

    /// <param name="isDefault">Whether it is the player's own like.</param>
    public void AddPraiseCount(int liked, bool isDefault)
    {
        if (_account is null) return;
        _account.liked = liked;
        if (isDefault) _account.setLiked = 1;
        DispatchEvent(EVENT_OTHER_INFO_UPDATE);
    }

    public int GetOtherLikedCount() => _account?.liked ?? 0;

    /// <summary>Whether the player likes the town that they visit.</summary>
    public bool GetPraisedFriendById([ForScripts] string accountId) => _account is { setLiked: QMConfig.FRIEND_PRAISE_TYPE_PRAISE };
}
