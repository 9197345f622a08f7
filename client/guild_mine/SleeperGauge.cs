namespace Town;

/// <summary>The gauge for a run's danger level: the Hill's sleeping face in a ring that fills. It jolts when the value has risen.</summary>
public sealed class SleeperGauge : Component
{
    const float JOLT = 3;

    public Node bg_awakeble, bg_awake_shield;
    public Image slider_awakable, fill_awake_shield;
    public Text lbl_awakable_level;

    /// <summary>Shows the current danger level, and returns it. Null while that isn't known: then nothing changes.</summary>
    public Restlessness? Refresh()
    {
        if (moduleGuildMine.GetTplGuildMine() is not { } season || moduleGuildMine.GetBaseData() is not { } data) return null;
        if (data.awakeIncrease) Jolt();
        data.awakeIncrease = false;
        var now = Restlessness.Of(season, data.awakeValue);
        slider_awakable.FillAmount = now.Share;
        lbl_awakable_level.Value = $"{now.Level}";
        bg_awake_shield.SetActive(now.Value < 0);
        fill_awake_shield.FillAmount = Math.Min(-now.Value / 100f, 1);
        return now;
    }

    void Jolt()
    {
        Tweens.Kill(bg_awakeble);
        bg_awakeble.LocalAngles = default;
        bg_awakeble.PunchRotation(new(0, 0, 10), JOLT).SetEase(Ease.Linear).OnEnd(() => bg_awakeble.LocalAngles = default);
    }
}
