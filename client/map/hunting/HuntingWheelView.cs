namespace Town;

/// <summary>The base of windows in which an opponent (a Huff) is worn down:
/// how much bad temper he has left, and a wheel that says how much a turn takes off.</summary>
public abstract class HuntingWheelView : PowerCountingView
{
    internal const string HIT = "20041", GONE = "20042";
    const int CYCLES = 2;
    const float DURATION = 3, DRAIN = 0.25f, FADE = 0.5f;
    protected static readonly Color LIT = Color.White;
    static readonly Color DIM = new(143 / 255f, 143 / 255f, 143 / 255f);

    public Node mask, btn_turntable, turntable, btn_Power, obj_old_cost, obj_up, obj_down;
    public Picture turntable_costImg;
    public Text lbl_turntable_cost, lbl_title, lbl_power, lbl_old_cost;
    public Text[] hurts = [];
    public Slider cur_HP, cur_Power;

    protected BaseGameObjectData? m_building_data;

    /// <summary>What each field of the wheel does by itself.</summary>
    protected int[] _damages = [];

    int _nextHurtIdx;
    protected Vector3 hitPos;
    ObjHuntNode? _objHunt;
    Tween? _turning;

    public override bool HideMainMenu => true;

    protected override (Text Label, Slider Bar) PowerBar => (lbl_power, cur_Power);

    /// <summary>Whether no wheel is turning, here or over another target.</summary>
    protected static bool isPause => moduleMap.huntingBuildingId == 0;

    protected static bool IsInGuildMine => moduleMap.IsGuildMineMap();

    protected TplMapBuilding? Row => moduleTpl.GetMapBuildingTpl(m_building_data?.resource_id);

    protected TplMapBuildingParam? Param => moduleTpl.GetMapBuildingParamTpl(m_building_data?.resource_id);

    /// <summary>Whether it is paid for with the energy of the guild mine, on whatever map it stands.</summary>
    protected bool TakesSpiritual => Param?.huntingType == 1;

    public override void OnShow()
    {
        foreach (string change in Changes) Listen(change, EventUpdate);
        foreach (string power in Powers) Listen(power, OnPowerChange);
        StoryMask.FadeIn(0.4f, 0.5f, 0.5f, FADE, over_ui: false);
        ShowPower();
    }

    static readonly string[] Changes = [EventConfig.PLAYER_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.MAP_INFO_UPDATE],
        Powers = [EventConfig.PLAYER_POWER_CHANGE, EventConfig.PLAYER_SPIRITUAL_CHANGE];

    public override void OnHide()
    {
        StopAllRoutines();
        StoryMask.FadeOut(FADE);
    }

    /// <summary>Takes on a target. If it has gone meanwhile, closes the window and returns false.</summary>
    protected bool SetTarget(BaseGameObjectData data)
    {
        if (data.mBaseGameObject is not { } live)
        {
            Log.Info("mBaseGameObject is destoried, hide targeting view!!!!");
            Hide();
            return false;
        }
        m_building_data = data;
        _damages = moduleTpl.Row<TplNumber>(Row?.huntingDamageDictId)?.valList ?? [];
        _nextHurtIdx = 0;
        turntable.LocalAngles = default;
        LightUp(isPause ? _nextHurtIdx : -1);
        _objHunt = live.Node.GetBelow<ObjHuntNode>();
        hitPos = _objHunt?.Node.Position ?? live.GetBaseWorldPos();
        return true;
    }

    /// <param name="index">-1: none, while the wheel turns.</param>
    void LightUp(int index)
    {
        for (int i = 0; i < hurts.Length; i++) hurts[i].Color = i == index ? LIT : DIM;
    }

    // ---- what a turn costs

    protected static int CostOf(TplMapBuilding row) =>
        IsInGuildMine ? GuildMineRules.TurnCost(row, moduleGuildMine.GetAwakeDebuff()) : row.huntingCost;

    void EventUpdate(object?[] param)
    {
        if (Node.Active) UpdateInfos();
    }

    public virtual void UpdateInfos()
    {
        if (m_building_data is null) return;
        m_building_data = MapManager.Instance.GetGameObjectData(m_building_data.id);
        if (Row is not { } row)
        {
            if (isPause) Hide();
            return;
        }
        turntable_costImg.SetTexture(TakesSpiritual
            ? moduleTpl.Row<TplFinance>(QMConfig.PRICE_TYPE_SPIRITUAL)?.icon
            : ItemConfig.GetRow(3)?.icon);
        int now = CostOf(row);
        lbl_turntable_cost.Value = $"{now}";
        obj_old_cost.SetActive(now != row.huntingCost);
        lbl_old_cost.Value = $"{row.huntingCost}";
        obj_up.SetActive(now > row.huntingCost);
        obj_down.SetActive(now < row.huntingCost);
    }

    protected static void BuyPower()
    {
        if (IsInGuildMine) BuySpritualView.Show();
        else GemChargeView.Show(GemChargeView.GemCostType.power);
    }

    // ---- a turn

    /// <summary>Turns the wheel twice and stops it softly at what was done.</summary>
    protected void Turn(int damage, Action end)
    {
        _nextHurtIdx = Math.Max(Array.LastIndexOf(_damages, damage), 0);
        LightUp(-1);
        if (isFinishAni) CheckPowerAni();
        SoundManager.Instance.PlayEffect("wheel_spin");
        // Not the window's tween: a player who closes the window must still see the target go.
        float angle = CYCLES * 360 + 360 / Math.Max(hurts.Length, 1) * _nextHurtIdx;
        turntable.LocalAngles = default;
        _turning = Tweens.Progress(null, DURATION, share =>
        {
            if (turntable.Exists()) turntable.LocalAngles = new(0, 0, angle * share);
        }).SetEase(Ease.OutQuad).OnComplete(() =>
        {
            _turning = null;
            end();
        });
    }

    /// <summary>Ends the turn and shows at once what was done, because nobody is watching any more.</summary>
    protected void SkipTurn() => _turning?.Kill(complete: true);

    /// <summary>Shows what a turn has done to the target.</summary>
    /// <param name="remove">Takes the target off the map, and puts there what follows it.</param>
    protected void Hit(int damage, BaseGameObjectData target, bool isDead, Action remove)
    {
        var live = target.mBaseGameObject;
        ShowTip((CountsUp ? "+" : "-") + damage, live);
        if (live is not null) PlayEffect(isDead ? GONE : HIT);
        bool isShown = isShow && m_building_data?.id == target.id;
        if (isDead)
        {
            if (isShown) m_building_data = null;
            remove();
            if (isShown) Hide();
        }
        if (isShown) UpdateCurHP(DRAIN);
    }

    protected async Task EndTurn()
    {
        if (isShow) LightUp(_nextHurtIdx);
        await Clock.Delay(100);
        moduleMap.huntingBuildingId = 0;
        if (isShow && m_building_data is null) Hide(); // the target has gone by itself while the wheel turned
    }

    void ShowTip(string text, BaseGameObject? live)
    {
        if (live is null) moduleView.ShowStaticTips(text, HUDController.NEWS);
        else live.Tell(text, HUDController.NEWS, live.GetHUDWorldPosition(false));
    }

    protected void PlayEffect(string tplId)
    {
        float scale = _objHunt is not { } node ? 1 : tplId == HIT ? node.hitEffectScale * 2 : node.deadEffectScale * 3;
        moduleView.PlayParticleEffect(tplId, MapManager.Instance.MapRoot, hitPos.xy(), DrawingOrder.EFFECTS, scale);
    }

    /// <summary>Whether the bar fills instead of emptying, as it does for some moods.</summary>
    protected virtual bool CountsUp => false;

    /// <param name="drain">Seconds that the bar takes to get there.</param>
    public virtual void UpdateCurHP(float drain = 0)
    {
        float total = Math.Max(MapBuildingConfig.GetRow(m_building_data?.resource_id ?? 0)?.total_cost ?? 0, 1),
            left = m_building_data?.LeftCost ?? 0;
        Tweens.Kill(cur_HP);
        cur_HP.MoveValue(m_building_data is null ? 0 : CountsUp ? 1 - left / total : left / total, drain);
        lbl_title.Value = m_building_data is null ? "0" : CountsUp ? $"{total - left}/{total}" : $"{left}";
    }
}
