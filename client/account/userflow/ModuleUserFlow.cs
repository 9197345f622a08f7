namespace Town;

/// <summary>An invitation to another game of the makers: a gift for going there, and rewards for what the player does there.</summary>
public sealed class ModuleUserFlow : ModuleBase
{
    // The second one comes with a task's id, or with nothing if all tasks may have changed.
    public const string EVENT_FLOW_DATA_UPDATE = nameof(EVENT_FLOW_DATA_UPDATE), EVENT_FLOW_TASK_UPDATE = nameof(EVENT_FLOW_TASK_UPDATE);

    RespInputUserGetData? _flowData;

    /// <summary>Whether the end has been announced.</summary>
    bool _isEnded = true;

    /// <summary>Which tasks show their descriptions.</summary>
    readonly Dictionary<string, bool> _dictShowStatus = [];

    public bool IsUserFlowOpen => _flowData?.IsFlowOpen ?? false;
    public bool IsGiftHasGot => _flowData?.HasGotGift ?? false;
    public bool IsGiftCanGet => _flowData?.CanGetGift ?? false;
    public bool IsRewardCanGet => _flowData?.CanGetAnyReward ?? false;
    public string NewGameId => _flowData?.newGameId ?? "";
    public string NewPlayerId => _flowData?.newPlayerId ?? "";
    public int FlowRemainTime => _flowData?.RemainTime ?? -1;

    public TplRewardLib? GiftTpl => moduleTpl.GetRewardLib(Settings.InputUserGiftId);

    public override Task<bool> OnGameInit() => RequestFlowData();

    public override void OnUpdate()
    {
        if (_flowData is null || _isEnded || FlowRemainTime >= 0 || _flowData.finishTime == 0) return;
        _isEnded = true;
        DispatchEvent(EVENT_FLOW_DATA_UPDATE);
    }

    public override void ClearUserCache()
    {
        _flowData = null;
        _isEnded = true;
        _dictShowStatus.Clear();
    }

    public RespInputUserGetData.TaskData? GetTaskData(string taskId) => _flowData?.taskList?.FirstOrDefault(task => task.taskId == taskId);

    public bool GetIsShowDesc(string taskId) => _dictShowStatus.GetValueOrDefault(taskId);

    public void SetIsShowDesc(string taskId, bool isShow) => _dictShowStatus[taskId] = isShow;

    public Task<bool> RequestFlowData() => Load(new ReqInputUserGetData(), reply =>
    {
        _flowData = reply?.data;
        _isEnded = FlowRemainTime < 0;
        DispatchEvent(EVENT_FLOW_DATA_UPDATE);
        DispatchEvent(EVENT_FLOW_TASK_UPDATE);
    });

    public async Task<bool> RequestGift()
    {
        if (await moduleNet.SendOnceAsync(new ReqInputUserGetGift()) is not { } reply) return false;
        if (_flowData is not null)
        {
            _flowData.giftStatus = reply.status;
            DispatchEvent(EVENT_FLOW_DATA_UPDATE);
        }
        Play(reply);
        return true;
    }

    public async Task<bool> RequestTaskReward(string taskId)
    {
        if (await moduleNet.SendOnceAsync(new ReqInputUserGetTaskReward(taskId)) is not { } reply) return false;
        foreach (var task in _flowData?.taskList?.Where(task => task.taskId == taskId) ?? [])
        {
            task.status = reply.status;
            DispatchEvent(EVENT_FLOW_TASK_UPDATE, taskId);
        }
        Play(reply);
        return true;
    }

    static void Play(RespGetCommonReward reply) =>
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);

    /// <summary>Leaves the player's id for the other game, and opens the page where that can be downloaded.</summary>
    public void Flow()
    {
        if (moduleUser.userId is not { Length: > 0 } id) return;
        App.RequestCrossStoragePermission(UtilsFunc.I18n("ui.inputuser.getpermission"), granted =>
        {
            if (!granted)
            {
                moduleView.ShowStaticTipsWithId("ui.inputuser.nopermission");
                return;
            }
            CrossStorage.Sets(["oldGameId", "oldPlayerId"], [QMConfig.FLOW_GAMEID_TH, id]);
            if (Settings.InputUserStorePage is { Length: > 0 } page) Browser.Open(page);
            else moduleView.ShowStaticTipsWithId("ui.inputuser.notinstalled");
        });
    }

    /// <summary>Starts the story that invites the player, if nothing else is going on. True if it begins.</summary>
    public bool CheckUserFlowGuideStory()
    {
        var stories = StoryDataManager.Instance;
        if (!IsUserFlowOpen || stories.IsCurrentStoryPlaying() || moduleOtherUser.Viewing
                || GUIManager.Instance.HasViewOpenExceptMainMenu())
            return false;
        string story = Settings.InputUserGuideStoryId;
        if (!int.TryParse(story, out int id) || stories.IsStoryFinish(id)) return false;
        stories.TriggerStoryById(story);
        return true;
    }
}
