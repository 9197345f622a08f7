namespace Town;

/// <summary>A paper plane on a slingshot: pull it back, let go, and hold a finger on the screen to burn what little fuel it has.</summary>
public sealed partial class AirPlaneGameView : LayoutBase
{
    const int MAX_BACK = 150;
    const float THRUST = 0.70710677f, REST = 2, FOLLOWS = 5, LEAST_SPEED = 1, THICK = 10, TAIL = 56;

    /// <summary>Where the rubber band is tied to the slingshot, seen from where the plane waits.</summary>
    static readonly Vector2 FORK = new(50, 14);

    /// <summary>The layers of the landscape, from back to front.</summary>
    public AirPlaneLayer[] layers;

    /// <summary>Plane and stars; it moves with the foremost layer.</summary>
    public Node stage;

    /// <summary>A row of stars; more are copies of it.</summary>
    public AirPlaneStarRow starCell;
    public Node slingShot, airPlane, floorMark, brakeMark;

    /// <summary>Takes touches anywhere on the screen.</summary>
    public Node maskLayer;

    /// <summary>Fuel, stars and distance, with the best results so far.</summary>
    public Text textInfo;
    public Text txtStars, txtWay, txtFuel;
    public Slider barFuel;

    /// <summary>The rubber band's two halves, from the slingshot to the tail of the plane.</summary>
    public Node[] rubbers;

    /// <summary>Shown until the first plane is pulled back.</summary>
    public Node hint;
    public Node btnClose;

    readonly List<AirPlaneStarRow> _rows = [];
    Vector2 _a, _v, _p, _bowPos, _pull;
    float _angle;
    bool _onbow = true, _flying, _ground;

    /// <summary>Whether the player knows how to climb. Until then, each flight begins with a hint.</summary>
    bool _hasClimbed;

    /// <summary>What a finger is holding down.</summary>
    Node? _held;
    int _oil, _stars, _maxStar, _maxDist;
    double _stopTime;

    Vector2 View => Node.Rect.Size;

    float Floor => floorMark.LocalPosition.Y;

    public static void Show() => Open<AirPlaneGameView>();

    protected override void OnCreated()
    {
        var plane = EventListener.Get(airPlane);
        plane.onBeginDrag = _ => _pull = default;
        plane.onDrag = (_, delta) => Pull(delta * CanvasScalerEx.scalingRatio);
        plane.onEndDrag = _ => LetGo();
        foreach (var touched in (Node[])[maskLayer, airPlane]) // in flight, holding the plane is as good as holding the screen
        {
            var finger = EventListener.Get(touched);
            finger.onPress = (_, isDown) => Hold(touched, isDown || finger.is_drag); // a finger that has moved is still down
            finger.onEndDrag += _ => Hold(touched, isDown: false);
            touched.OnTap(() => { if (!_flying) moduleView.ShowStaticTipsWithId("ui.plane.pull", HUDController.NEWS); });
        }
        _rows.Add(starCell);
        Tune();
    }

    void Hold(Node touched, bool isDown)
    {
        if (isDown) _held = touched;
        else if (_held == touched) _held = null;
    }

    public override void OnShow() => Begin();

    /// <summary>Prepares another flight. The best results stay.</summary>
    void Begin()
    {
        _bowPos = new(View.X * 0.25f, slingShot.LocalPosition.Y);
        slingShot.LocalPosition = new(_bowPos, 0);
        _p = _bowPos;
        _a = _v = default;
        _angle = 0;
        _oil = _MAX_OIL;
        _stars = 0;
        _stopTime = 0;
        _onbow = true;
        _flying = _ground = false;
        _held = null;
        stage.LocalPosition = default;
        Draw(_p);
        foreach (var layer in layers) layer.Reset(View.X);
        foreach (var (i, row) in _rows.Index()) row.Place(View.X * 0.6f + row.Width * i, 0, AirPlaneStarRow.StarType.FLY);
        hint.SetActive(_maxDist == 0);
        ShowGameInfo();
    }

    // ---- the slingshot

    void Pull(Vector2 by)
    {
        if (_flying || _stopTime > 0) return;
        _pull += by;
        _pull.X = MathF.Min(_pull.X, 0);
        if (_pull.Length() > MAX_BACK) _pull *= MAX_BACK / _pull.Length();
        hint.SetActive(false);
        _p = _bowPos + _pull;
        _angle = Degrees(_pull) + 180;
        Draw(_p);
    }

    void LetGo()
    {
        if (!isShow || _flying || _stopTime > 0 || _pull.Length() < 10) return;
        _onbow = true;
        _flying = true;
        _ground = false;
        _pull = default;
        SoundManager.Instance.PlayEffect("peg");
        if (!_hasClimbed) moduleView.ShowStaticTipsWithId("ui.plane.hold", HUDController.NEWS);
    }

    static float Degrees(Vector2 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    void Draw(Vector2 at)
    {
        airPlane.LocalPosition = new(at, 0);
        airPlane.LocalAngles = new(0, 0, _angle);
        var held = _onbow && at.X <= _bowPos.X
            ? at - new Vector2(MathF.Cos(_angle * MathF.PI / 180), MathF.Sin(_angle * MathF.PI / 180)) * TAIL
            : _bowPos;
        for (int i = 0; i < rubbers.Length; i++)
        {
            Vector2 tip = _bowPos + new Vector2(i == 0 ? -FORK.X : FORK.X, FORK.Y), way = held - tip;
            rubbers[i].Rect.Size = new(way.Length() + THICK, THICK);
            rubbers[i].LocalPosition = new((tip + held) / 2, 0);
            rubbers[i].LocalAngles = new(0, 0, Degrees(way));
        }
    }

    // ---- the flight, in steps

    protected override void FixedUpdate()
    {
        if (!_flying) return;
        _p += _v;
        if (_p.Y < Floor)
        {
            _ground = true;
            _p.Y = Floor;
        }
        _v += _a;
        if (_ground)
        {
            _v.Y = 0;
            if (MathF.Abs(_v.X) < LEAST_SPEED)
            {
                _flying = false;
                _stopTime = Clock.Time;
            }
        }
        if (_v != default) Turn();
        _a = Force() / _Mass;
        HitStar();
    }

    /// <summary>Turns the plane's nose to where it flies. Out of fuel, it levels out above the ground.</summary>
    void Turn()
    {
        float brake = brakeMark.LocalPosition.Y;
        if (_oil < 1 && !_ground && _p.Y < brake) _angle *= 1 - MathF.Pow((brake - _p.Y) / (brake - Floor), 2);
        else _angle = Degrees(_v);
    }

    Vector2 Force()
    {
        Vector2 force = -_v * _R_AIR;
        float weight = _Mass * _G;
        if (_ground) force.X -= weight * _R_FLOOR;
        else force += new Vector2(-_v.Y, _v.X) * _R_WING - new Vector2(0, weight);
        _onbow &= _p.X <= _bowPos.X;
        if (_onbow) force += (_bowPos - _p) * _MAX_FORCE / MAX_BACK;
        else if (_held is not null && _oil > 0 && !_ground)
        {
            _oil--;
            _hasClimbed = true;
            force += new Vector2(_R_ENGINE * THRUST * weight);
        }
        return force;
    }

    void HitStar()
    {
        if (_rows.SelectMany(static row => row.Shown).FirstOrDefault(star => star.IsHitBy(airPlane)) is not { } star) return;
        star.Collide();
        _stars++;
        SoundManager.Instance.PlayEffect("star");
    }

    protected override void Update()
    {
        if (_flying)
        {
            Follow();
            Draw(_p + _v * (float)((Clock.Time - Clock.FixedTime) / Clock.FixedDelta));
        }
        else if (_stopTime > 0 && Clock.Time - _stopTime > REST) Begin();
        if (!_onbow) ShowGameInfo(); // also after the landing, for the last few pixels
    }

    int Way => (int)MathF.Abs(_p.X - _bowPos.X);

    void ShowGameInfo()
    {
        _maxDist = Math.Max(_maxDist, Way);
        _maxStar = Math.Max(_maxStar, _stars);
        txtFuel.Value = $"{_oil}";
        txtStars.Value = $"{_stars}";
        txtWay.Value = UtilsFunc.Number(Way);
        barFuel.Value = _oil / (float)_MAX_OIL;
        textInfo.Value = UtilsFunc.I18n("ui.plane.info", _oil, _stars, _maxStar, UtilsFunc.Number(Way), UtilsFunc.Number(_maxDist));
    }

    // ---- the land goes by

    void Follow()
    {
        Vector2 wanted = Vector2.Min(default, View / 2 - _p), now = stage.LocalPosition.xy();
        now += (wanted - now) * MathF.Min(1, Clock.Delta * FOLLOWS);
        stage.LocalPosition = new(now, 0);
        foreach (var layer in layers) layer.Move(now, View.X);
        float right = _rows.Max(static row => row.Right);
        var kind = _ground ? AirPlaneStarRow.StarType.LAND : AirPlaneStarRow.StarType.GLIDE;
        if (_rows.Find(row => row.Right + now.X <= 0) is { } gone) right = gone.Place(right, now.Y, kind).Right;
        if (right + now.X < View.X)
            _rows.Add(starCell.Node.Copy(starCell.Node.Parent, $"Row{_rows.Count}").Get<AirPlaneStarRow>()!.Place(right, now.Y, kind));
        foreach (var row in _rows)
            if (row.Left + now.X >= View.X) row.KeepTo(now.Y); // until it comes into sight
    }
}
