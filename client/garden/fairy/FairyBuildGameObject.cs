namespace Town;

/// <summary>A fairy of the garden, a moth that fetches pollen.
/// It stays about its nest, flies to a plant when it is called, and home to sleep when it is tired.</summary>
[ForBuildings(BuildType.Fairy)]
public partial class FairyBuildGameObject : BuildGameObject
{
    const int MOMENT = 100; // milliseconds

    readonly PooledHud hud_fairy_tips = new("hud_fairy_tips");
    readonly PooledPiece _dust = new();

    /// <summary>The module's own record, so that changes from the server are seen at once.</summary>
    public RespGarden.FairyData? fairyData { get; private set; }

    /// <summary>Whether it has just come back from a plant, and can't be sent again yet.</summary>
    public bool isResetting { get; private set; }

    /// <summary>Its home; (0, 0) while it has none.</summary>
    Vector2i init_pos;

    float _secondsLeft;
    string _gId = "";
    bool isCollect, _isVisible = true;

    public override bool IsFlying => true;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        move_speed = ModuleGarden.FairyNormalSpeed;
    }

    public void SetFairyData(RespGarden.FairyData data, Vector2i logic_pos) => (fairyData, init_pos) = (data, logic_pos);

    /// <summary>Shows the dust that it leaves, in one of two colours, and no more, as fairies don't work or rest like buildings.</summary>
    public override void UpdatePerSecond()
    {
        string dust = fairyData is null || !_isVisible ? "" : fairyData.idx % 2 == 0 ? "moth_green" : "moth_purple";
        _dust.Show(dust, () => current_child_obj, _ => SetRenderSortingOrder(render_order));
    }

    public override void OnModelRecycle()
    {
        _dust.Hide(); // it hangs in the model that goes back to its pool
        base.OnModelRecycle();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        animator = current_child_obj.OrNull()?.GetBelow<Animator>(inactiveToo: true);
        if (animator is not null) CheckDir();
        ShowModel();
        SetAIStart();
        SetRenderSortingOrder(render_order);
    }

    protected override bool HasStyles => false;

    public override void OnClick()
    {
        if (!moduleOtherUser.Viewing && fairyData is not null) Say(hud => hud.SetData(fairyData));
    }

    public override void OnHold() { }

    public override void OnEdit() { }

    /// <summary>Fills its bubble, which is loaded when there is first something to say.</summary>
    void Say(Action<HudFairy> fill)
    {
        if (hud_fairy_tips.Piece?.Get<HudFairy>() is { } hud) fill(hud);
        else hud_fairy_tips.Show(this, piece => fill(piece.Get<HudFairy>()!));
    }

    public override void Clear()
    {
        base.Clear();
        _secondsLeft = 0;
        animator = null;
    }

    // ---- at a plant

    public void StartCollect(string gId)
    {
        animator?.SetBool("Movement", false);
        animator?.SetBool("Eat", true);
        _secondsLeft = Settings.FairyCollectTime;
        _gId = gId;
        isCollect = true;
        SoundManager.Instance.PlayEffect("moth");
    }

    protected override void Update()
    {
        if (!isCollect || _secondsLeft <= 0) return;
        _secondsLeft = MathF.Max(0, _secondsLeft - Clock.Delta);
        Say(hud => hud.SetProgress(Math.Clamp(1 - _secondsLeft / Math.Max(Settings.FairyCollectTime, 1), 0, 1), _secondsLeft));
        if (_secondsLeft <= 0) FinishCollect().Forget();
    }

    async Task FinishCollect()
    {
        string plant = _gId;
        if (plant != "" && fairyData is { idx: >= 1 } record)
        {
            await moduleGarden.CollectPollen(plant, $"{record.idx}");
            moduleGarden.EndErrand(plant);
            if (!this.Exists()) return;
            if (record.leftCost > 0) moduleGarden.SetFairyWorkStatus(record.idx, status: false);
        }
        _gId = "";
        isCollect = false;
        MoveToTarget(init_pos, () => ComeBack().Forget());
    }

    async Task ComeBack()
    {
        using var resetting = Meanwhile.On(on => isResetting = on);
        await Here(Delay(MOMENT));
        ResetAllSettings();
        if (fairyData is { leftCost: < 1 } tired)
        {
            GoHome();
            moduleGarden.SetFairyWorkStatus(tired.idx, status: false);
        }
        else BackToField();
    }

    // ---- home

    /// <summary>Sends it home to sleep, unless it is no longer tired by the time it gets there.</summary>
    public void GoHome()
    {
        if (init_pos == Vector2i.zero) Sleep();
        else MoveToTarget(init_pos, () =>
        {
            if (fairyData is { leftCost: 0 }) Sleep();
            else WakeUp().Forget();
        });

        void Sleep()
        {
            SetVisibility(false);
            force_moving = false;
        }
    }

    async Task WakeUp()
    {
        await Here(Delay(MOMENT));
        ResetAllSettings();
        BackToField();
    }

    public void BackToField()
    {
        SetLogicPosition(init_pos);
        force_moving = false;
        SetVisibility(true);
        MapManager.Instance.UpdateAllUnitSortingOrder();
        OnModelChanged();
    }

    public bool IsAsleep => !_isVisible;

    void SetVisibility(bool isVisible)
    {
        if (!isVisible)
        {
            if (fairyData is { } record) moduleGarden.SetFairyWorkStatus(record.idx, status: false);
            hud_fairy_tips.Hide();
        }
        _isVisible = isVisible;
        ShowModel();
    }

    void ShowModel() => current_child_obj.OrNull()?.SetActive(_isVisible);
}
