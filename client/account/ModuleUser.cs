/*
 * Ties the account to the life cycle of a module. Init registers a handler for each kind of
 * message that the server pushes; OnGameInit then requests the stored records, and LoadRecords
 * sorts the replies into dictionaries by id or key. OnUpdate drives the timed work: ping,
 * real-name check and online gifts. ClearUserCache empties the records but leaves the login alone,
 * while OnDestroy drops the ticket and the login replies as well. The remaining methods clear the
 * managers outside the modules and help with support and development.
 */
using System.Globalization;
using System.IO.Compression;
using System.Text;

namespace Town;

/// <summary>The player's account: the way into the game, the record with level, money and stamina, and everything the server keeps for this
/// player. Each topic has a file.</summary>
public sealed partial class ModuleUser : ModuleBase
{
    /// <summary>
    /// Each value equals its own name through nameof, so renaming a constant also changes the
    /// event's string. The remarks beside some of them name the argument that goes with the event.
    /// </summary>
    public const string
        EVENT_USER_LEVEL_UP = nameof(EVENT_USER_LEVEL_UP),
        EVENT_ACCOUNT_BADGE_UPDATE = nameof(EVENT_ACCOUNT_BADGE_UPDATE), // badge id
        EVENT_ACCOUNT_BADGE_UNLOCK = nameof(EVENT_ACCOUNT_BADGE_UNLOCK), // badge id
        EVENT_ACCOUNT_ICON_UPDATE = nameof(EVENT_ACCOUNT_ICON_UPDATE), // icon text
        EVENT_ACCOUNT_ICON_UNLOCK = nameof(EVENT_ACCOUNT_ICON_UNLOCK), // icon id
        EVENT_ACCOUNT_STATISTICS_UPDATE = nameof(EVENT_ACCOUNT_STATISTICS_UPDATE),
        EVENT_ACCOUNT_NAME_UPDATE = nameof(EVENT_ACCOUNT_NAME_UPDATE),
        EVENT_ACCOUNT_GET_LIKED = nameof(EVENT_ACCOUNT_GET_LIKED),
        EVENT_PICTURE_UPDATE = nameof(EVENT_PICTURE_UPDATE), // picture id
        EVENT_PUSH_CONFIG_UPDATE = nameof(EVENT_PUSH_CONFIG_UPDATE), // switch id
        EVENT_NEW_DAY = nameof(EVENT_NEW_DAY),
        EVENT_REALNAME_UPDATE = nameof(EVENT_REALNAME_UPDATE),
        EVENT_ONESTROKE_STAGECLEAR = nameof(EVENT_ONESTROKE_STAGECLEAR), // map item id
        EVENT_GIFTONLINE_UPDATE = nameof(EVENT_GIFTONLINE_UPDATE),
        EVENT_BUFF_UPDATE = nameof(EVENT_BUFF_UPDATE), // buff id
        EVENT_PAY_CLOSED_UPDATE = nameof(EVENT_PAY_CLOSED_UPDATE),
        EVENT_STAMINAPOT_VAL_UPDATE = nameof(EVENT_STAMINAPOT_VAL_UPDATE),
        EVENT_STAMINAPOT_MAX_UPDATE = nameof(EVENT_STAMINAPOT_MAX_UPDATE);

    /// <summary>
    /// Connects message types with handlers that are spread over the topics of this class. A new
    /// kind of push needs a line here, or its handler isn't called.
    /// </summary>
    public override void Init()
    {
        Watch<RespAccountUpdate>(_OnAccountUpdate);
        WatchState<RespFinanceUpdate>(_OnFinanceUpdate);
        WatchState<RespGmReplyCommunicate>(_GmReplyCommunicate);
        WatchState<RespAccountIcon.RespUnlockAccountIcon>(_OnUnlockAccountIcon);
        WatchState<RespAccountBadge.RespUnlockAccountBadge>(_OnUnlockAccountBadge);
        Watch<RespLogout>(_OnServerLogout);
        Watch<RespPingTest>(_OnPingTest);
        Watch<RespLikedData>(_OnOtherSetLiked);
        WatchState<RespCommon.PictureData>(_OnPictureUpdate);
        WatchState<RespCommon.PushSwitch>(_OnPushConfigUpdate);
        Watch<RespNewDay>(_OnNewDay);
        Watch<RespAdjustCustomEvent>(_OnAdjustCustomEvent);
        WatchState<RespCommon.Buff>(_AccountBuffUpdate);
        Watch<RespGameInit>(_PayClosedUpdate);
        Watch<RespServerNotice>(static news => moduleView.ShowStaticTips(UtilsFunc.I18n(news.text), HUDController.NEWS));
    }

    /// <summary>Forgets the player's data, but not the login: a reconnect needs the ticket again.</summary>
    public override void ClearUserCache()
    {
        // LoadRecords only adds entries or overwrites those with the same key. Without clearing,
        // an amount from the previous player would survive if the next one has no such finance id.
        _finances.Clear();
        _icons.Clear();
        _badges.Clear();
        _newIcons.new_icon_list.Clear();
        _clientConfig.Clear();
        _pictures.Clear();
        _pushSwitches.Clear();
        _oneStrokes.Clear();
        _buffGroups.Clear();
        hasCommunicateSign = false;
        hasOpenCommunicate = false;
        _hasFetchedCommunicate = false;
        // With this at null, OnUpdate leaves out RealNameUpdate until new data has arrived.
        _realNameData = null;
        _ageGrade = 0;
        _realNmaeHoliday = _showViewByFiveMin = false;
        _giftOnlineTpls = null;
        giftOnlineTimes = [];
        giftOnlineCurStage = _giftBaseTime = 0;
    }

    /// <summary>Asks for everything that the account needs. If one of the replies is missing,
    /// none is used and the result is false.</summary>
    public override async Task<bool> OnGameInit()
    {
        // Waited for only if the real-name check is switched on. Neither this step nor the
        // statistics can make the result false; LoadRecords alone decides that.
        if (IsOpenRealName()) await GetRealNameConfirm();
        await GetStatisticsData();
        // Returning here keeps the tasks, the market tags and the online gifts from being set up
        // on top of incomplete records.
        if (!await LoadRecords()) return false;
        TaskDataManager.Instance.LoadNewTasks();
        MarketDataManager.Instance.LoadNewTags();
        // Expects account to be set before OnGameInit is called, since LoadRecords doesn't fill
        // it.
        InitOnlineTimeReward(account!.lastLoginTime);
        return true;
    }

    /// <summary>
    /// Need callbacks read their reply without a null check, so they are for data the account can't
    /// do without. For callbacks accept a null reply and then store nothing. Choose between the two
    /// by that rule when adding a request.
    /// </summary>
    Task<bool> LoadRecords() => Load(
        Need(new ReqGetFinanceData(), reply => { foreach (var finance in reply.data) _finances[finance.financeId] = finance.amount; }),
        Need(new ReqGetCommunicateSign(), reply => hasCommunicateSign = reply.communicateSign),
        Need(new ReqGetIconList(), reply =>
        {
            // Must come before the loop, which looks up each icon id in the list of new icons to
            // set isNew.
            LoadNewIcons();
            foreach (var icon in reply.data)
            {
                icon.isNew = _newIcons.new_icon_list.Contains(icon.iconId);
                _icons[icon.iconId] = icon;
            }
        }),
        Need(new ReqGetBadgeList(), reply => { foreach (var badge in reply.data) _badges[badge.badgeId] = badge; }),
        For(new ReqGetClientCfgData(), reply => { foreach (var setting in reply?.data ?? []) _clientConfig[setting.key] = setting.val; }),
        For(new ReqGetPictureData(), reply => { foreach (var picture in reply?.list ?? []) Keep(picture); }),
        For(new ReqGetPushConfig(), reply => { foreach (var push in reply?.data ?? []) _pushSwitches[push.type] = push.status; }),
        For(new ReqGetOneStrokeData(), reply => { foreach (var puzzle in reply?.data ?? []) Keep(puzzle); }),
        For(new ReqGetAccountBuffs(), reply => { foreach (var buff in reply?.data ?? []) Keep(buff); }));

    public override void OnUpdate()
    {
        // A _nextCheckTime of 0 switches the ping off. Otherwise it is a point on the clock of
        // RealSeconds: with 120, the ping goes out at the first update after 120 has passed.
        if (_nextCheckTime > 0 && Clock.RealSeconds > _nextCheckTime) _SendPingTest();
        // Runs only while the check is switched on and initialised, its data is there and no
        // positive result has been reached.
        if (IsOpenRealName() && !realNameResult && realNameInit && _realNameData is not null) RealNameUpdate();
        UpdateOnlineGifts();
    }

    public override void OnDestroy()
    {
        // Goes further than ClearUserCache: with the ticket emptied, the way back into the game
        // starts with a new login.
        auth = null;
        _respLogin = null;
        _respGameInit = null;
        ticket = "";
        urlIndex = 0;
        gameInited = false;
        base.OnDestroy();
    }

    /// <summary>Forgets everything that managers outside the modules keep of this player.</summary>
    public void ClearAllManager()
    {
        money_change_queue.Clear();
        gem_change_queue.Clear();
        spritual_change_queue.Clear();
        CsNetworkHandler.energy_change_queue.Clear();
        StoryDataManager.Instance.Clear();
        // The map manager and the map camera may not exist at this moment, hence OrNull; the other
        // managers are called directly.
        MapManager.Instance.OrNull()?.Clear();
        PlayerDataManager.Instance.Clear();
        BagDataManager.Instance.Clear();
        AnimalDataManager.Instance.Clear();
        ComposeDataManager.Instance.Clear();
        WorkerDataManager.Instance.Clear();
        ResearchDataManager.Instance.Clear();
        CropsDataManager.Instance.Clear();
        TaskDataManager.Instance.ClearData();
        FeedbackManager.Instance.SetChatList(new());
        MapCameraController.instance.OrNull()?.Clear();
    }

    /// <summary>Sends the log of this session to the support. Null if there was no answer.</summary>
    public Task<JObject?> UploadDebugLog()
    {
        // The log is packed in memory, so no temporary file is left behind.
        using var packed = new MemoryStream();
        // Leaving this block closes the entry first and then the archive, which writes the zip's
        // directory only when it is disposed. Reading the bytes earlier would give an incomplete
        // zip. leaveOpen keeps the stream usable for ToArray afterwards.
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true, Encoding.UTF8))
        using (var file = archive.CreateEntry(
                $"{userId}@{Clock.UtcNow.ToString("yyyyMMdd-HHmmss.fff", CultureInfo.InvariantCulture)}.log").Open())
            file.Write(Encoding.UTF8.GetBytes(LogHistory.Text));
        // ToArray copies the bytes before the method returns, so the stream can be disposed while
        // the upload is still running.
        return moduleNet.PostsAsync(QMConfig.URLS_LOG_UPLOAD, new { log = packed.ToArray(), accountId = userId });
    }

    /// <summary>For developers: logs which tables and maps differ from the server's. The result is always 0.</summary>
    public async Task<int> CheckServerTpl(int index)
    {
        // Tries the addresses of the chosen entry in turn. One that gives no reply is skipped; the
        // first that replies ends the loop, whether with an error or with a list.
        foreach (string url in AuthUrlDataList[index].UrlList)
        {
            if (await moduleNet.PostAsync(url.Replace("auth.php", "checkTpl.php"), new { }) is not { } reply) continue;
            if (reply["err"] is not null) break;
            // Names with ".json" are looked for in Template, the others in SavedMap, by file name
            // alone: "a/items.json" becomes Template/items.json. A file that doesn't exist locally
            // isn't reported. The query is lazy, so the hashes are computed once, by ToArray
            // below.
            var different = from entry in reply["list"] ?? new JArray()
                            let name = (string)entry["name"]!
                            let file = Path.Combine(Folders.Content, name.Contains(".json") ? "Template" : "SavedMap",
                                Path.GetFileName(name))
                            where File.Exists(file) && FileManager.GetFileMD5(file) != (string?)entry["md5"]
                            select name;
            if (different.ToArray() is { Length: > 0 } names) Log.Error($"客户端与服务器模板表不一致, 建议同步客户端数据后再登录；{string.Join(',', names)}");
            break;
        }
        return 0;
    }
}
