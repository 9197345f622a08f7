namespace Town;

/// <summary>The wheel of fortune of an event. What it gives bursts out of its hub.</summary>
public abstract class ActivityTurntableItem : TurntableItem
{
    const int MOST_ICONS = 20;
    const float ICON_FLIES = 1.45f, ICON_START = 110, ICON_END = 80;

    /// <summary>Where the prize flies to.</summary>
    public Node animTarget;

    protected string _mapId = "", _itemId = "";
    protected int _rate = 1;
    string[] _fields = [];
    Action? _onStart, _onAnimEnd;

    public void SetOnStart(Action call) => _onStart = call;

    /// <param name="call">Runs when the turn is over and its prize has been seen, or when nothing was drawn.</param>
    public void SetOnAnimEnd(Action call) => _onAnimEnd = call;

    public void SetRate(int rate) => _rate = rate;

    /// <param name="fields">The prizes with the ids of their rows. If there are none, the wheel stays as it is.</param>
    protected void Lay(string mapId, string itemId, IReadOnlyCollection<(string Id, RewardItemData Prize)> fields)
    {
        _mapId = mapId;
        _itemId = itemId;
        if (fields.Count == 0) return;
        _fields = [.. fields.Select(static field => field.Id)];
        InitRewards([.. fields.Select(static field => new TurntableReward { data = field.Prize })]);
    }

    protected override Task OnStart()
    {
        _onStart?.Invoke();
        return Task.CompletedTask;
    }

    protected override void ReportFinish(bool isSuccess)
    {
        if (!isSuccess) _onAnimEnd?.Invoke();
        moduleActivityTurntable.ReportSpinFinish();
    }

    protected override int GetStopIndex() => Math.Max(0, Array.IndexOf(_fields, moduleActivityTurntable.GetLastResult(_mapId, _itemId)));

    protected abstract RespGetCommonReward Won { get; }

    protected override void ShowReward()
    {
        if (Node.Active && Won.rewards?.AsPlayerRewardList() is [{ rewardCount: > 0 } prize, ..])
        {
            if (prize.rewardType != QMConfig.MAPITEM_TYPE_BUILD)
            {
                Burst(prize);
                return;
            }
            moduleView.ShowBuildingReward(prize.rewardId, prize.rewardType, prize.rewardCount);
        }
        _onAnimEnd?.Invoke();
    }

    void Burst(RewardItemData prize)
    {
        int count = Math.Min(MOST_ICONS, prize.rewardCount), turn = Turn;
        float interval = Math.Clamp(1f / count, 0.075f, 0.15f);
        UIItemAnimationManager.Instance.PlayCustomBounceItemAnim([.. Enumerable.Repeat(prize.icon, count)], obj_turntable.Position,
            [animTarget], ICON_START, ICON_END, useGlow: true, callback: () => { if (turn == Turn) _onAnimEnd?.Invoke(); },
            callbackDelay: interval * count + ICON_FLIES, bindedLayout: Node.GetAbove<LayoutBase>()!.Node);
    }
}

/// <summary>The event wheel that gives prizes (Ebb's wheel): eight fields, and lights that run along the rim as fast as it turns.</summary>
public sealed class RewardTurntableItem : ActivityTurntableItem
{
    const float ROUND = 36;

    public Node objLight;

    /// <summary>Degrees from light to light.</summary>
    public float lightPerAngle = 10;
    public float minAcc = 0.01f, maxAcc = 0.1f, effAcc = 1;

    float _cycleBase, _lastAngle;
    string _tplId = "";

    public void Refresh(string mapId, string itemId, string tplId, string libId, int rate)
    {
        _tplId = tplId;
        Lay(mapId, itemId, [.. (moduleTpl.GetRewardTurntableLibTplByLibId(libId) ?? [])
            .Select(field => (field.id, new RewardItemData(field.rewardId, field.rewardType, rate * field.rewardNum)))]);
    }

    protected override Task<bool> GetResult() => moduleActivityTurntable.PlayRewardTurntable(_mapId, _itemId, _rate, _tplId);

    protected override RespGetCommonReward Won => moduleActivityTurntable.GetRewardTurntableLastAnimReward();

    protected override void FixedUpdate()
    {
        float angle = obj_turntable.LocalAngles.Z;
        _cycleBase += Math.Clamp(MathF.Abs(angle - _lastAngle) / effAcc, minAcc, maxAcc);
        if (_cycleBase > ROUND) _cycleBase = 0;
        objLight.LocalAngles = new(0, 0, lightPerAngle * (int)_cycleBase);
        _lastAngle = angle;
    }
}

/// <summary>The event wheel whose prizes are of the same item as its price (Granny's card table).</summary>
public sealed class GamblingTableTurntableItem : ActivityTurntableItem
{
    string _costId = "";

    public void Refresh(string mapId, string itemId, string costId, string libId, int rate)
    {
        _costId = costId;
        Lay(mapId, itemId,
            [.. (moduleTpl.GetGamblingTableTurntableLibTplByLibId(libId) ?? []).Select(field => (field.id, Card(field, rate)))]);
    }

    RewardItemData Card(TplGamblingTableTurntableLib field, int rate)
    {
        var card = new RewardItemData(_costId, QMConfig.MAPITEM_TYPE_ITEM, rate * field.rewardNum);
        if (field.icon.Length == 2) card.icon = field.icon;
        return card;
    }

    protected override Task<bool> GetResult() => moduleActivityTurntable.PlayGamblingTableTurntable(_mapId, _itemId, _rate, _costId);

    protected override RespGetCommonReward Won => moduleActivityTurntable.GetGamblingTableLastAnimReward();
}
