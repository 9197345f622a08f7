namespace Town;

// How much energy (hush) is left, and how high the danger level is.
public sealed partial class GuildMineMenuView
{
    const float VEIL = 1, VEIL_WAITS = 0.2f;

    public Node btn_spiritual, btn_add_spiritual;
    public Text lbl_spiritual;
    public Slider slider_spiritual;

    public SleeperGauge root_awakable;
    public GuildMineMenuAwakeTips awake_tips;

    /// <summary>A veil that comes and goes over the whole screen; the higher the danger level, the darker.</summary>
    public Image mask_awake;

    MenuCounter _spiritual;

    /// <summary>The danger level that the veil shows now.</summary>
    int last_awake_level;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var board in new[] { bg_close, bg_open }) board.HoldLeft();
        counters.Add(_spiritual = MenuCounter.OfHush(ShowSpiritual));
    }

    void OnSpiritualChange(object?[] news) => _spiritual.Land(all: news is [true, ..]);

    void ShowSpiritual(int value)
    {
        int most = moduleGuildMine.GetMaxSpiritual();
        lbl_spiritual.Value = value < most ? $"{value}/{most}" : $"{value}";
        lbl_spiritual.Color = value >= most ? Full : value <= LOW_POWER ? Low : Color.White;
        slider_spiritual.Value = most < 1 ? 1 : Math.Clamp(value / (float)most, 0, 1);
    }

    /// <summary>Leads to more energy: for gems during a run, from drinks before it.</summary>
    static void AddSpiritual()
    {
        if (IsInGuildMine) BuySpritualView.Show();
        else AddSpiritualView.Show();
    }

    void ShowAwake()
    {
        if (!IsInGuildMine)
        {
            mask_awake.Node.SetActive(false);
            last_awake_level = 0;
            return;
        }
        if (root_awakable.Refresh() is not { } now) return;
        awake_tips.SetData(now);
        mask_awake.Node.SetActive(now.Level > 0);
        if (now.Level > 0 && now.Level != last_awake_level) Breathe(now.Level);
        last_awake_level = now.Level;
    }

    void Breathe(int level)
    {
        Tweens.Kill(mask_awake);
        mask_awake.Color = mask_awake.Color with { A = 0 };
        int depth = moduleTpl.GetNumberValue(Settings.GMineAwakeLevelDictId, level) ?? 0;
        mask_awake.Fade(depth / 100f, VEIL).SetDelay(VEIL_WAITS).SetLoops(-1, LoopKind.BackAndForth);
    }
}
