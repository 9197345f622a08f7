using static Town.RespCommon;

namespace Town;

/// <summary>A track of the race: a guild's boat and its score. That of the player's guild also has the buoys that chests hang on.</summary>
public sealed class GuildActItemMatch : Component
{
    /// <summary>A boat is in sight from LEFT to RIGHT; beyond, its score waits at the edge. At MIDDLE the score changes sides.</summary>
    const float LEFT = 330, MIDDLE = 860, RIGHT = 1410;

    /// <summary>How far a boat may stick out of its track, above and below.</summary>
    const float SAIL = 20;

    const int COLOURS = 6;

    public GuildActItemMatchLayer[] layers;
    public GuildActItemLoopPanel scenery;

    /// <summary>Holds the boat and the buoys, and moves sideways along with those of the other tracks.</summary>
    public Node layerScore;
    public Node panelBoat, panelScoreLeft, panelScoreRight, panelFg, panelHill;
    public Text scoreLeft, scoreRight, txtRank, txtName, txtTitle;
    public Image animSpine;
    public Node imageGuild;
    public GuildItemBadge badge;

    /// <summary>The buoys. If there are too few, the first one is copied.</summary>
    public GuildActItemMatchBuoy[] imageRewards;

    readonly List<GuildActItemMatchBuoy> _buoys = [];
    RespGuildActGroupRankData _data = new();
    IGuildActMatchViewInfo? _viewInfo;
    int _score, _reached;

    bool IsEmpty => _data.guildId == "";

    bool IsOwn => !IsEmpty && _data.guildId == moduleGuild.GetGuildId();

    protected override void OnCreated()
    {
        _buoys.AddRange(imageRewards);
        Node.GetOrAddComponent<Mask>().Inset = new(0, -SAIL, 0, -SAIL);
        imageGuild.OnTap(() => _viewInfo?.ShowGuild(imageGuild, _data));
        foreach (var place in (Node[])[panelBoat, panelScoreLeft, panelScoreRight]) place.OnTap(() => _viewInfo?.CenterAtScore(_score));
    }

    public void SetData(RespGuildActGroupRankData data, IGuildActMatchViewInfo viewInfo)
    {
        _data = data;
        _viewInfo = viewInfo;
        _score = _reached = -1;
        string title = TitleOf(data.rank, moduleGuildAct.RoundLevel);
        panelHill.SetActive(title != "");
        txtTitle.Value = title == "" ? "" : UtilsFunc.I18n(title);
        var dice = new Random(data.rank);
        foreach (var layer in layers) layer.SetData(viewInfo.Track, dice.NextSingle());
        scenery.SetData(data.rank);
        foreach (var buoy in _buoys) buoy.Node.SetActive(false);
        foreach (var part in (Node[])[panelBoat, panelScoreLeft, panelScoreRight, imageGuild]) part.SetActive(!IsEmpty);
        panelFg.SetActive(IsOwn);
        if (IsEmpty) return;
        txtRank.Value = $"{data.rank}";
        txtName.Value = data.name;
        badge.SetData(data.badge, data.guildLevel);
        int colour = data.badge.Split('|').ElementAtOrDefault(3)?.ToInt() ?? 0;
        animSpine.Get<Styles>()?.Apply($"{Math.Abs(colour) % COLOURS}");
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(IsOwn ? "self" : "other");
        if (IsOwn) _ShowRewards().Forget();
        Follow();
    }

    /// <summary>The title over the first of the guilds that move up, stay in their league, or move down; "" for the others.</summary>
    static string TitleOf(int rank, int level)
    {
        var season = moduleGuildAct.GetActTpl();
        string Or(string? text, string usual) => string.IsNullOrEmpty(text) ? usual : text;
        bool isTop = level >= ModuleGuildAct.MAX_GUILD_LEVEL;
        if (rank == 1) return Or(season?.title0, isTop ? "ui.guild.act.match.rank.top" : "ui.guild.act.match.rank.desc1");
        if (!isTop && rank == (season?.upRank ?? 3) + 1) return Or(season?.title1, "ui.guild.act.match.rank.desc2");
        if (level > 1 && rank == (season?.downRank ?? 13)) return Or(season?.title2, "ui.guild.act.match.rank.desc3");
        return "";
    }

    async Task _ShowRewards()
    {
        var data = _data;
        var (players, level) = (await Here(moduleGuildAct.GetPlayerNum()), await Here(moduleGuildAct.GetGuildJoinLevel(-1)));
        if (data != _data) return;
        TplGuildActivityScoreReward[] tiers =
            [.. (moduleGuildAct.GetScoreRewardTpls() ?? []).Where(tier => tier.level <= level).OrderBy(tier => tier.Threshold(players))];
        while (_buoys.Count < tiers.Length) _buoys.Add(_buoys[0].Node.Copy(_buoys[0].Node.Parent).Get<GuildActItemMatchBuoy>()!);
        for (int i = 0; i < tiers.Length; i++) _buoys[i].SetData(tiers[i].Threshold(players), _viewInfo!);
        _reached = -1;
        panelBoat.SetAsLast();
        CountBuoys();
    }

    protected override void LateUpdate() => Follow();

    void Follow()
    {
        if (_viewInfo is not { } view || IsEmpty) return;
        float offset = view.Track.Offset;
        layerScore.Rect.AnchoredPosition = new(offset, 0);
        int score = view.GetScore(_data.rank);
        if (score != _score)
        {
            _score = score;
            scoreLeft.Value = scoreRight.Value = UtilsFunc.Number(score);
            if (IsOwn) CountBuoys();
        }
        float boat = view.Track.PositionOf(_score), seen = boat + offset;
        panelBoat.Rect.AnchoredPosition = new(boat, 0);
        panelScoreLeft.SetActive(seen > MIDDLE - 1);
        panelScoreRight.SetActive(seen <= MIDDLE - 1);
        panelScoreLeft.Rect.AnchoredPosition = new(MathF.Min(seen, RIGHT) - offset, 0);
        panelScoreRight.Rect.AnchoredPosition = new(MathF.Max(seen, LEFT) - offset, 0);
    }

    /// <summary>Marks the buoys that the boat has passed. One that was passed since the last count flies to the chests.</summary>
    void CountBuoys()
    {
        int score = _viewInfo!.GetFinalScore(_data.rank);
        List<GuildActItemMatchBuoy> passed = [];
        foreach (var buoy in _buoys.Where(static buoy => buoy.Node.ActiveSelf))
            if (buoy.Show(score)) passed.Add(buoy);
        if (_reached >= 0 && passed.Count > _reached) _viewInfo.PlayGuildActScoreRewardAnim(passed[^1].Node, passed[^1].Threshold);
        _reached = passed.Count;
    }
}

/// <summary>A buoy: whoever passes it wins a chest.</summary>
public sealed class GuildActItemMatchBuoy : Component
{
    public Image imageBuoy;
    public Text txtScore;

    public int Threshold { get; private set; }

    public void SetData(int threshold, IGuildActMatchViewInfo view)
    {
        Threshold = threshold;
        txtScore.Value = UtilsFunc.Number(threshold);
        Node.Rect.AnchoredPosition = new(view.Track.PositionOf(threshold), 0);
        Node.SetActive(true);
        Node.OnTap(() => view.ShowRewardTip(Node));
    }

    /// <returns>Whether the boat has passed it.</returns>
    public bool Show(int score)
    {
        bool isPassed = score >= Threshold;
        imageBuoy.SetGreyColor(!isPassed);
        imageBuoy.Color = Color.White with { A = isPassed ? 1 : 0.75f };
        return isPassed;
    }
}

/// <summary>Ripples on a track: they pass by with it, a little slower, and drift by themselves.</summary>
public sealed class GuildActItemMatchLayer : Component
{
    /// <summary>A bit more than the width of a track, so that no ripple appears out of nowhere.</summary>
    const float WIDTH = 1720, BEFORE = 150;

    /// <summary>How fast the ripples pass by; 1 is as fast as the boats.</summary>
    public float speed = 1;

    /// <summary>How fast the ripples drift by themselves, in units a second.</summary>
    public float autoMove;

    public Node[] ripples;

    RaceTrack? _track;
    float _offset;

    /// <param name="offset">From 0 to 1, so that no two tracks look alike.</param>
    public void SetData(RaceTrack track, float offset) => (_track, _offset) = (track, offset * WIDTH);

    protected override void LateUpdate()
    {
        if (_track is not { } track) return;
        float moved = _offset + speed * track.Offset - autoMove * (float)(Clock.RealSeconds % 100_000);
        for (int i = 0; i < ripples.Length; i++)
        {
            float at = (moved + i * WIDTH / ripples.Length) % WIDTH;
            ripples[i].Rect.AnchoredPosition = ripples[i].Rect.AnchoredPosition with { X = (at < 0 ? at + WIDTH : at) - BEFORE };
        }
    }
}
