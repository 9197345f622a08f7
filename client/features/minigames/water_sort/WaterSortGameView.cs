/*
 * Runs the puzzle on screen, while WaterSortData holds the jars' contents, the clock and the
 * prize. RefreshView loads the data, lays out the jars and sets _status to Running; only in that
 * state do the clock, the taps and the helps work. Taps go from OnClickPlace to OnClickBottle,
 * which changes the data first and then animates the jars. After each pour, and when time runs
 * out, CheckResult decides whether the game is over.
 */
namespace Town;

/// <summary>The sorting puzzle: jars of coloured layers. A tap lifts one, a tap on another pours.
/// The sooner all are sorted, the better the prize.</summary>
public sealed partial class WaterSortGameView : LayoutBase
{
    enum Status { Running, Paused, Passed, Timedout }

    const int ONE_ROW = 5;
    const float UPPER = 240, LOWER = 0, ALONE = 120, MAKE_ROOM = 0.5f;

    public Node btnHelp, btnClose;

    /// <summary>Hidden; each jar is a copy of it.</summary>
    public WaterSortBottleItem objBottle;

    /// <summary>Planks under the jars: the upper and the lower.</summary>
    public Node[] shelves;

    /// <summary>The wall behind the jars. It takes their taps, as one that begins while a jar is away may end when it is back.</summary>
    public Node bg;
    public Text txtNumAdd;

    public Slider sliderTime;
    public Image[] imgTimeStars;
    public Node imgItemBg;
    public Picture imgItemIcon;
    public Text txtTimeAdd;

    public Node imgBuy, imgAdd;
    public Text txtCost, txtTime;
    public Node txtFree;

    /// <summary>
    /// Grows as needed and never shrinks. Jars beyond the current count are hidden and used again
    /// later, so code that walks this list must skip inactive ones.
    /// </summary>
    readonly List<WaterSortBottleItem> _bottles = [];
    ModuleWaterSort.WaterSortData? _data;
    /// <summary>
    /// The jar that is lifted now, or null.
    /// </summary>
    WaterSortBottleItem? _lastClick;

    Status _status = Status.Paused;
    string _itemId = "";
    bool _goesOn;

    public override bool HideMainMenu => true;

    protected override bool BringsMenuBack => !_goesOn;

    public static void Show(string itemId) => Open<WaterSortGameView>(view => view.SetData(itemId));

    [Sample("jars")] static void ShowSample() => Show("24200");

    protected override void OnCreated()
    {
        txtCost.Value = $"{ModuleWaterSort.BottleCost}";
        txtTime.Value = $"+{ModuleWaterSort.TimeAdd}s";
        EventListener.Get(bg).clickCDTime = 0; // each jar is a button of its own
        bg.OnTap(() => OnClickPlace(Canvas.ToLocal(bg, Input.Position)));
        btnHelp.OnTap(static () => HelpItemView.Show("ui.watersort.help"));
        imgBuy.OnTap(OnBuyBottle);
        imgAdd.OnTap(OnAddTime);
        btnReward.OnTap(OnGetReward);
    }

    public override void OnShow() => _goesOn = false;

    void SetData(string itemId)
    {
        _itemId = itemId;
        RefreshView();
    }

    /// <summary>Begins with a fresh clock, and with the same jars until their reward is claimed.</summary>
    void RefreshView()
    {
        // Routines of the previous round, such as a result or a new jar, must not run on into this
        // one.
        StopAllRoutines();
        _lastClick = null;
        _status = Status.Paused;
        foreach (var part in (Node[])[panelReward, txtNumAdd.Node, txtTimeAdd.Node]) part.SetActive(false);
        _data = moduleWaterSort.GenerateData(_itemId);
        foreach (var bottle in _bottles.Skip(_data?.BottleCount ?? 0)) bottle.Node.SetActive(false);
        // Without data the status stays Paused, so neither the clock nor a tap does anything.
        if (_data is null) return;

        imgItemIcon.SetTexture(_data.GetIconForExtra());
        PlaceAtTime(imgItemBg, _data.GetPercentForExtra());
        for (int i = 0; i < imgTimeStars.Length; i++) PlaceAtTime(imgTimeStars[i].Node, _data.GetPercentForReward(i));
        int count = _data.BottleCount;
        for (int i = 0; i < count; i++) BottleAt(i).Init(_data, i, GetBottlePos(i, count));
        for (int i = 0; i < shelves.Length; i++) shelves[i].Rect.AnchoredPosition = new(0, ShelfAt(i, count));
        RefreshSlider();
        RefreshHelps();
        _status = Status.Running;
        CheckResult(); // a game that waits for its reward is already sorted
    }

    WaterSortBottleItem BottleAt(int index)
    {
        // A new jar is appended, so an index beyond the list must be exactly its Count; the
        // callers see to that by going upwards without gaps.
        if (index < _bottles.Count) return _bottles[index];
        var bottle = objBottle.Node.Copy(objBottle.Node.Parent, $"Bottle{index + 1}").Get<WaterSortBottleItem>()!;
        _bottles.Add(bottle);
        return bottle;
    }

    /// <summary>Up to five jars stand in one row, more of them in two staggered rows.</summary>
    static Vector2 GetBottlePos(int index, int total) =>
        total <= ONE_ROW
            ? new(240 * index - 120 * (total - 1), ALONE)
            : new(120 * index - 60 * (total - 1), index % 2 == 1 ? UPPER : LOWER);

    /// <summary>
    /// With a single row both planks lie at the same height and look like one.
    /// </summary>
    static float ShelfAt(int shelf, int total) => total <= ONE_ROW ? ALONE : shelf == 0 ? UPPER : LOWER;

    // ---- the clock

    protected override void Update()
    {
        if (_status != Status.Running || _data is null) return;
        _data.AddElapseTime(Clock.Delta);
        RefreshSlider();
        if (_data.IsTimedout()) CheckResult();
    }

    /// <summary>Puts a marker beside the bar, at the point where this share of the time is used.</summary>
    void PlaceAtTime(Node marker, int percent)
    {
        marker.SetActive(percent > 0);
        // The bar's length is its rect's width, although the marker moves along Y. At 30 percent
        // of a bar 500 long, Y is 350; a marker at 0 percent is hidden.
        marker.Rect.AnchoredPosition = marker.Rect.AnchoredPosition with { Y = (1 - percent / 100f) * sliderTime.Node.Rect.Width };
    }

    void RefreshSlider()
    {
        if (_data is null) return;
        // Below zero the clock still has extra time in hand: -12.3 shows as +13s.
        txtTimeAdd.Node.SetActive(_data.ElapseTime < 0);
        txtTimeAdd.Value = $"+{MathF.Ceiling(-_data.ElapseTime)}s";
        sliderTime.Value = 1 - _data.GetElapsePercent() / 100;
        imgItemIcon.SetGreyColor(!_data.CanGetExtraReward());
        int best = _data.GetCanRewardIndex();
        for (int i = 0; i < imgTimeStars.Length; i++) imgTimeStars[i].SetGreyColor(best < i);
    }

    void RefreshHelps()
    {
        imgBuy.Grey(!_data!.CanBuyBottle());
        imgAdd.Grey(!_data.CanAddTimeFree());
        txtFree.SetActive(_data.CanAddTimeFree());
    }

    // ---- pouring

    void OnClickPlace(Vector2 point)
    {
        // The lifted jar is tested first, so it wins where its area overlaps that of another.
        if (_bottles.Prepend<WaterSortBottleItem?>(_lastClick)
                .FirstOrDefault(bottle => bottle is { Node.Active: true } && bottle.IsAt(point)) is { } tapped)
            OnClickBottle(tapped);
    }

    void OnClickBottle(WaterSortBottleItem bottle)
    {
        if (_status != Status.Running || _data is null) return;
        if (_lastClick is null)
        {
            if (bottle.CanMoveUp) (_lastClick = bottle).MoveUp();
            else bottle.Refuse();
        }
        else if (_lastClick == bottle)
        {
            if (!bottle.CanMoveDown) return;
            bottle.MoveDown();
            _lastClick = null;
        }
        else if (_lastClick.CanProvide && bottle.CanReceive && _data.Transfer(_lastClick.Index, bottle.Index))
        {
            bottle.Receive(_lastClick);
            // Cleared before CheckResult, which would otherwise tell the pouring jar to move down.
            _lastClick = null;
            CheckResult();
        }
        else bottle.Refuse();
    }

    // ---- helps

    async Task OnBuyBottle()
    {
        if (_status != Status.Running || _data is not { } game) return;
        if (!game.CanBuyBottle())
        {
            moduleView.ShowStaticTipsWithId("ui.watersort.onejar");
            return;
        }
        // Stops the clock and blocks further taps during the request. After a purchase the game
        // resumes only when the new jar has faded in.
        _status = Status.Paused;
        if (await Here(moduleWaterSort.BuyBottle(_itemId))) StartRoutine(AddBottle(game));
        else _status = Status.Running;
    }

    System.Collections.IEnumerator AddBottle(ModuleWaterSort.WaterSortData game)
    {
        yield return Wait.Until(() => _bottles.TrueForAll(static bottle => !bottle.Node.Active || bottle.CanReward));
        // Taken before game.BuyBottle(), so index is the place after the last jar. Going from 5 to
        // 6 splits the single row in two, and the first jar moves from x -480 to -300.
        int index = game.BottleCount, count = index + 1;
        for (int i = 0; i < index; i++) _bottles[i].MovePos(MAKE_ROOM, GetBottlePos(i, count));
        for (int i = 0; i < shelves.Length; i++) shelves[i].AnchorMove(new(0, ShelfAt(i, count)), MAKE_ROOM);
        game.BuyBottle();
        RefreshHelps();
        var place = GetBottlePos(index, count);
        BottleAt(index).Init(game, index, place).FadeIn(0.2f, 0.5f, () => _status = Status.Running);
        txtNumAdd.Node.SetActive(true);
        txtNumAdd.Node.Rect.AnchoredPosition = place + new Vector2(0, 80);
        txtNumAdd.Color = txtNumAdd.Color with { A = 0 };
        // Visible from 1 s on, and fading out from 2 s.
        txtNumAdd.Fade(1, 0.5f).SetDelay(0.5f);
        txtNumAdd.Fade(0, 0.2f).SetDelay(2);
    }

    void OnAddTime()
    {
        if (_status != Status.Running || _data is null) return;
        if (!_data.CanAddTimeFree())
        {
            moduleView.ShowStaticTipsWithId("ui.watersort.onetime");
            return;
        }
        _data.AddTime();
        RefreshHelps();
        SoundManager.Instance.PlayEffect("star");
        // With time in hand the bar needs no move, so the clock simply runs on. Otherwise it
        // pauses for 0.2 s, as RefreshSlider would overwrite the moving value in each Update.
        if (_data.ElapseTime < 0) return;
        _status = Status.Paused;
        sliderTime.MoveValue(1 - _data.GetElapsePercent() / 100, 0.2f).OnEnd(() =>
        {
            // Resumes only its own pause and leaves any other status alone.
            if (_status == Status.Paused) _status = Status.Running;
        });
    }
}
