namespace Town;

/// <summary>The window around the wheel of an event: what a turn costs, how many at once, and the button.</summary>
public abstract class ActivityTurntableWindow : LayoutBase
{
    static readonly Color Chosen = Color.White, Other = new(0.6f, 0.6f, 0.6f);

    public Node mask, btn_close;
    public Picture btn_spin, img_spin_cost;
    public Text txt_spin_cost;

    /// <summary>How many turns at once.</summary>
    public Node obj_rate;
    public Toggle[] tgl_rate;
    public Picture[] img_rate;
    public Text[] txt_rate;

    protected string _mapId = "", _itemId = "";
    protected int _curRate = 1;
    int _curRateIndex;
    int[] _rates = [];
    string _costId = "";
    int _costNum;
    bool _isChoosing;

    /// <summary>What is left after paying for the turn. It is shown until the wheel rests, so that nothing gives the prize away.</summary>
    int? _held;

    public override bool HideMainMenu => true;

    protected static bool IsSpinning
    {
        get => ModuleActivityTurntable.IsSpinning;
        private set => ModuleActivityTurntable.IsSpinning = value;
    }

    protected abstract ActivityTurntableItem Turntable { get; }

    protected int Owned => _held ?? BagDataManager.Instance.GetItemCountById(_costId.ToInt());

    protected int Cost => _costNum * _curRate;

    protected bool CanSpin => Owned >= Cost;

    protected override void OnCreated()
    {
        for (int i = 0; i < tgl_rate.Length; i++)
        {
            int index = i; // here, not in OnShow: the window is used again and again
            tgl_rate[i].Changed += on => { if (!_isChoosing) Choose(on && !IsSpinning ? index : _curRateIndex); };
        }
    }

    public override void OnShow()
    {
        EndTurn();
        btn_spin.OnTap(Spin);
        Turntable.Node.PointsTo(btn_spin.Node);
        Listen(EventConfig.BAG_INFO_UPDATE, () => { if (!IsSpinning) RefreshRate(); });
        Listen(moduleActivityTurntable, ModuleActivityTurntable.EVENT_SPIN_FINISH, OnSpinFinish);
        Turntable.SetOnStart(RefreshRate);
        Turntable.SetOnAnimEnd(End);
    }

    /// <summary>Ends a turn that is still under way, so that taps count again.</summary>
    public override void OnHide()
    {
        Turntable.InstantKill();
        EndTurn();
    }

    void EndTurn() => (IsSpinning, _held) = (false, null);

    /// <summary>The cross is grey while the wheel turns.</summary>
    protected override void CloseByHand()
    {
        if (!IsSpinning) Hide();
    }

    protected void Begin(string mapId, string itemId, string costId, int costNum, int[] rates)
    {
        _mapId = mapId;
        _itemId = itemId;
        _costId = costId;
        _costNum = costNum;
        _rates = rates;
        img_spin_cost.SetTexture(moduleTpl.GetItemTpl(costId)?.icon);
        obj_rate.SetActive(rates.Length > 1);
        for (int i = 0; i < tgl_rate.Length; i++) tgl_rate[i].Node.SetActive(i < rates.Length);
        Choose(Math.Clamp(moduleActivityTurntable.GetRate(mapId, itemId), 0, Math.Min(rates.Length, tgl_rate.Length) - 1));
    }

    void Choose(int index)
    {
        _isChoosing = true;
        for (int i = 0; i < tgl_rate.Length; i++) tgl_rate[i].On = i == index;
        _isChoosing = false;
        if (!IsSpinning)
        {
            moduleActivityTurntable.SaveRate(_mapId, _itemId, index);
            _curRate = _rates[index];
            _curRateIndex = index;
        }
        RefreshRate();
    }

    protected void RefreshRate()
    {
        Turntable.SetRate(_curRate);
        WriteCost();
        for (int i = 0; i < Math.Min(tgl_rate.Length, _rates.Length); i++)
        {
            img_rate[i].SetGreyColor(Owned < _rates[i] * _costNum);
            img_rate[i].Color = i == _curRateIndex ? Chosen : Other;
            txt_rate[i].Value = $"x{_rates[i]}";
        }
        RefreshSpin();
        FillTurntable();
    }

    protected abstract void WriteCost();

    /// <summary>Fills the wheel with the prizes for the chosen rate.</summary>
    protected abstract void FillTurntable();

    protected virtual void RefreshSpin()
    {
        bool isAvailable = CanSpin && !IsSpinning;
        btn_spin.SetSpriteTo(isAvailable ? "available" : "unavailable");
        img_spin_cost.SetGreyColor(!isAvailable);
        btn_close.Grey(IsSpinning);
    }

    protected virtual void Spin()
    {
        if (IsSpinning) return;
        if (!CanSpin)
        {
            moduleView.ShowStaticTipsWithId("ui.insufficient");
            return;
        }
        _held = Owned - Cost;
        IsSpinning = true;
        RefreshRate();
        Turntable.StartSpin();
    }

    protected virtual void OnSpinFinish() => RefreshSpin();

    /// <summary>Ends the turn. If a story has waited for it, it begins, and prizes that still fly land at once.</summary>
    void End()
    {
        EndTurn();
        if (!isShow) return;
        var stories = StoryDataManager.Instance;
        if (TellsStory() || stories.CheckTiggeredWhenRelogin() || stories.CheckEnterMapTriggered(MapManager.CurMapId))
            UIItemAnimationManager.Instance.ClearCustomDropQueue();
        RefreshRate();
    }

    protected abstract bool TellsStory();
}
