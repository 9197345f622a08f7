namespace Town;

// A minute of moles: they look out of their holes, the player hits them, and the chest gets better with the score.
public partial class ModuleMap
{
    static readonly Random Chance = new();

    bool _isWhackingMole, _isWhackingMoleCD;
    int _whackMoleEndTime, _whackMoleScore;
    string _whackMoleChestGId = "";
    readonly Dictionary<int, int> _dictWhackMoleScore = [];
    readonly Dictionary<int, Dictionary<int, int>> _dictWhackMoleOrder = [];
    List<BuildMoleGameObject>? _moles;

    void LeaveMoles()
    {
        ClearWhackMoleData();
        _whackMoleScore = 0;
        _whackMoleChestGId = "";
        _moles = null;
    }

    public List<BuildMoleGameObject> moles => _moles is { Count: > 0 } ? _moles : _moles = MapManager.Instance.FindMoleData();

    public bool IsWhackingMole() => _whackMoleEndTime != 0 && Now <= _whackMoleEndTime && _isWhackingMole;

    /// <summary>Whether a hunt has started and its result hasn't been told yet.
    /// Its time may be over already, as a frame that took too long can skip the last second.</summary>
    public bool IsMoleHuntOpen => _isWhackingMole;

    /// <summary>Whether a hunt is counting down, or has started and its result hasn't been told yet.
    /// A player who waits for a mole keeps still, but has no eyes for anything else.</summary>
    public bool IsMoleHuntComingOrOpen => _isWhackingMoleCD || _isWhackingMole;

    public int GetWhackingMoleScore() => _whackMoleScore;

    public int GetWhackingMoleRemainTime() => TimeManager.Instance.GetRemainTime(_whackMoleEndTime);

    public void ClearWhackMoleData()
    {
        _isWhackingMole = false;
        _whackMoleEndTime = 0;
        _dictWhackMoleScore.Clear();
    }

    TplWhackAMole? MoleRow => moduleTpl.GetWhackAMoleTpl(curMapId);

    static void ShowTip(string key) => moduleView.ShowStaticTipsWithId(key);

    // ---- the hunt

    public void StartWhackingMole() => StartMoles().Forget();

    async Task StartMoles()
    {
        string mapId = curMapId, itemId = _whackMoleChestGId;
        if (moles.Count == 0 || _isWhackingMoleCD) return;
        if (IsWhackingMole())
        {
            ShowTip("ui.whackamole.tips.ingame");
            return;
        }
        if (MoleRow is not { } row || moduleActivity.GetOperationSchedeleDataByMapID(mapId.ToInt()) is not { } schedule
                || itemId == "" || IsClaimingWhackAMoleReward())
            return;

        using var start = Meanwhile.On(on => _isWhackingMoleCD = on);
        await StartWhackAMoleCountDown();
        if (MayPlay() && await SendWhackingMoleStart(schedule.scheduleId, mapId, itemId) && MayPlay()) BeginMoles(row);
        else ClearWhackMoleData();

        bool MayPlay() => !IsCovered && !StoryDataManager.Instance.IsCurrentStoryPlaying() && curMapId == mapId;
    }

    void BeginMoles(TplWhackAMole row)
    {
        _dictWhackMoleScore.Clear();
        foreach (int score in row.scoreNums) _dictWhackMoleScore[score] = 0;
        _whackMoleScore = 0;
        _whackMoleEndTime = Now + row.timer;
        var schedule = MoleSchedule.Draw(row, moles.Count, (int)MathF.Ceiling(moles[0].moleNode?.GetMaxShowTime() ?? 0), Chance,
            out bool isComplete);
        if (!isComplete) Log.Error("打地鼠小游戏无法同时满足同屏上限、总生成数量和游戏总时间，请修改数据！"); // so many moles don't fit into the time
        for (int i = 0; i < moles.Count; i++) moles[i].SetData(row, _dictWhackMoleOrder[i] = schedule[i]);
        _isWhackingMole = true;
    }

    /// <summary>Whether something lies over the map that ends every game.</summary>
    static bool IsCovered =>
        moduleView.GetLayout(LayoutType.ReconnectView).Exists() || moduleView.GetLayout(LayoutType.SwitchSceneView).Exists();

    /// <summary>Moves the view to the holes and counts down to the start.</summary>
    public async Task StartWhackAMoleCountDown()
    {
        const int SECOND = 1000;
        var middle = MapManager.Instance.GetGroupCenterPos([.. moles.Select(static hole => hole.m_data)]);
        var size = moles[0].GetSize();
        if (middle != Vector2i.zero)
            MapCameraController.instance.MoveToPosLerp(middle + new Vector2i(size.x / 2, size.y / 2), 0, ZoomType.Stay);
        await Clock.Delay(200);
        if (IsCovered) return;
        InputBlockView.Show(3 * SECOND);
        foreach (string number in new[] { "3", "2", "1" })
        {
            UIItemAnimationManager.Instance.PlayCountDownAnim(number, QMConfig.COUNTDOWN_ANIM_TYPE_BACKWARD, 1);
            SoundManager.Instance.PlayEffect("claim_item");
            await Clock.Delay(SECOND);
            if (IsCovered) return;
        }
        UIItemAnimationManager.Instance.PlayCountDownAnim(UtilsFunc.I18n("ui.lottery.start") + "!",
            QMConfig.COUNTDOWN_ANIM_TYPE_BACKWARD_STAY, 1);
        SoundManager.Instance.PlayEffect("click_chest");
        GUIManager.Instance.HideLayout(LayoutType.InputBlockView);
    }

    /// <param name="index">What the mole is worth.</param>
    public void AddMoleHitCount(int index)
    {
        if (_whackMoleEndTime == 0 || Now >= _whackMoleEndTime) return;
        _dictWhackMoleScore[index] = _dictWhackMoleScore.GetValueOrDefault(index) + 1;
        _whackMoleScore = Math.Max(0, _whackMoleScore + index);
    }

    public void EndWhackingMole() => EndMoles().Forget();

    async Task EndMoles()
    {
        if (_whackMoleEndTime == 0 || moles.Count == 0)
        {
            ClearWhackMoleData();
            return;
        }
        if (MoleRow is not { } row) return;
        foreach (var hole in moles) hole.ResetMoleStatus();
        if (moduleActivity.GetOperationSchedeleDataByMapID(curMapId.ToInt()) is not { } schedule || _whackMoleChestGId == "")
        {
            ClearWhackMoleData();
            return;
        }
        int planned = row.count.Zip(row.scoreNums).Where(static kind => kind.Second > 0).Sum(static kind => kind.First);
        int hits = _dictWhackMoleScore.Where(static kind => kind.Key > 0).Sum(static kind => kind.Value);
        bool counts = await SendWhackingMoleResult(schedule.scheduleId, curMapId, _whackMoleChestGId, _whackMoleScore, planned - hits,
            hits == 0);
        if (counts || !IsWhackingMole()) ClearWhackMoleData();
    }

    public Task<bool> SendWhackingMoleStart(string scheduleId, string mapId, string itemId) =>
        moduleNet.SendOnceAsync(new ReqWamGameStart(scheduleId, mapId, itemId));

    /// <param name="misses">Moles that were worth something and got away.</param>
    public Task<bool> SendWhackingMoleResult(string scheduleId, string mapId, string itemId, int score, int misses, bool isFullMiss) =>
        moduleNet.SendOnceAsync(new ReqWamGameFinish(scheduleId, mapId, itemId, score, misses, isFullMiss));

    // ---- its chest

    /// <summary>Whether another hunt could make this chest better.</summary>
    public bool IsWhackingMoleChest(string gId, string resourceId) =>
        _whackMoleChestGId != "" && _whackMoleChestGId == gId && MoleRow is { } row
        && (row.chestRewardIds is [] || resourceId != row.chestRewardIds[^1]);

    public bool HasWhackingMoleUnclaimedChest() =>
        _whackMoleChestGId != "" && MoleRow is { } row && MapManager.Instance.GetGameObjectData(_whackMoleChestGId.ToInt()) is { } chest
        && row.chestRewardIds.Contains($"{chest.resource_id}");

    /// <summary>Whether the chest is being claimed already. If so, it tells the player.</summary>
    public bool IsClaimingWhackAMoleReward()
    {
        if (!moduleNet.IsWaiting<ReqReceiveChest>(ask => ask.mapId == curMapId && ask.itemId == _whackMoleChestGId)) return false;
        ShowTip("ui.whackamole.tips.claimingreward");
        return true;
    }
}
