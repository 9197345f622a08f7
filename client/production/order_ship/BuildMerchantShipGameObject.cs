namespace Town;

/// <summary>The dock of the merchant ship, with the ship as its timetable says: away, coming in, or moored.
/// One piece of the ground's picture is drawn in front of it.</summary>
[ForBuildings(BuildType.OrderShip)]
public sealed class BuildMerchantShipGameObject : BuildGameObject
{
    /// <summary>The states of the ship's animator.</summary>
    public enum TrainAnimation { stayIn, stayOut, inbound, outbound }

    const int ARRIVAL = 4; // seconds

    readonly PooledHud hud_merchantship_tips = new("hud_merchantship_tips");

    Animator? _trainAnimator;

    /// <summary>The time of the arrival that was shown last, so that none is shown twice.</summary>
    int _arrived;

    /// <summary>The dock of the map on the screen; null for none.</summary>
    public static BuildMerchantShipGameObject? Instance { get => field.OrNull(); private set; }

    static Player.OrderShipInfo? Ship => OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo();

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Instance = this;
        Listen(EventConfig.EVENT_SHIP_TIPS_UPDATE, RefreshBubble);
        hud_merchantship_tips.Show(this, bubble =>
        {
            bubble.OnTap(OnClick);
            RefreshBubble();
        });
    }

    public override void Clear()
    {
        base.Clear();
        if (Instance == this) Instance = null;
        _trainAnimator = null;
    }

    /// <summary>Shows the bubble at home if somebody should be thanked, and in other towns if help is wanted.</summary>
    void RefreshBubble()
    {
        Crates.ShowReason(hud_merchantship_tips.Piece);
        hud_merchantship_tips.Piece?.SetActive(moduleOtherUser.Viewing
            ? moduleOtherUser.GetNeedHelp()
            : moduleOrder.GetIsSendThanksLetter());
    }

    public override bool AnswersVisitors => true;

    public override void OnClick()
    {
        string? refusal = !moduleOtherUser.Viewing ? null
            : !moduleOrder.orderShipOpened ? "ui.merchantship.needopen"
            : !moduleOtherUser.GetIsShowOtherOrderShip() ? "ui.help.noneed"
            : null;
        if (refusal is not null) Tell(UtilsFunc.I18n(refusal), "default", GetHUDWorldPosition(false));
        else MerchantShipView.Show();
    }

    /// <summary>Does nothing: the dock can't be moved.</summary>
    public override void OnEdit() { }

    // ---- the ship

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        _trainAnimator = current_child_obj.OrNull()?.GetBelow<BuildShipNode>(inactiveToo: true)?.Get<Animator>();
        RefreshTrainAnimationState();
    }

    void RefreshTrainAnimationState()
    {
        int now = Now;
        if (Ship is not { } ship || now >= ship.StartTime + ARRIVAL) PlayTrainAnimation(TrainAnimation.stayIn);
        else if (now < ship.StartTime) PlayTrainAnimation(TrainAnimation.stayOut);
        else Arrive(ship);
    }

    void Arrive(Player.OrderShipInfo ship)
    {
        if (_arrived == ship.StartTime) return;
        _arrived = ship.StartTime;
        PlayTrainAnimation(TrainAnimation.inbound);
    }

    public override void UpdatePerSecond()
    {
        var ship = Ship;
        UpdateCurrentOutputHuds(ship is { LastRewardIds.Count: > 0 } ? [Settings.OrderShipGift.ToInt()] : []);
        if (ship is null) return;
        int now = Now;
        if (now < ship.StartTime && IsAt(TrainAnimation.stayIn)) PlayTrainAnimation(TrainAnimation.outbound); // its time here is over
        else if (ship.StartTime <= now && now < ship.StartTime + ARRIVAL) Arrive(ship);
        else if (ship.StartTime <= now && IsAt(TrainAnimation.stayOut)) PlayTrainAnimation(TrainAnimation.stayIn); // its arrival was missed
    }

    bool IsAt(TrainAnimation anim) => _trainAnimator.OrNull()?.IsState($"{anim}") == true;

    public void PlayTrainAnimation(TrainAnimation anim)
    {
        if (_trainAnimator.OrNull() is not { } animator || animator.IsState($"{anim}")) return;
        animator.Play($"{anim}");
        if (anim is TrainAnimation.inbound or TrainAnimation.outbound) SoundManager.Instance.PlayEffect("ferry_horn");
    }
}

/// <summary>The ship on the model of its dock.</summary>
public sealed class BuildShipNode : Component { public Node ship; }
