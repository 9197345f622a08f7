using System.Collections;

namespace Town;

/// <summary>A window over the map in which the player spends stamina,
/// or energy in the guild mine, and sees what is left being counted down.</summary>
public abstract class PowerCountingView : LayoutBase
{
    const float COUNT_TIME = 2, BAR_TIME = 0.15f;
    const int FEW = 5;
    static readonly Color PLENTY = Color.White, ENOUGH = new(17 / 255f, 238 / 255f, 0), LITTLE = new(241 / 255f, 52 / 255f, 1 / 255f);

    /// <summary>Whether no change is being counted.</summary>
    protected bool isFinishAni { get; private set; } = true;

    protected abstract (Text Label, Slider Bar) PowerBar { get; }

    static bool IsInGuildMine => moduleMap.IsGuildMineMap();

    protected static int Power => IsInGuildMine ? moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL) : moduleUser.account?.stamina ?? 0;

    protected static int MaxPower => Math.Max(IsInGuildMine ? moduleGuildMine.GetMaxSpiritual() : moduleUser.account?.maxStamina ?? 0, 1);

    /// <summary>Shows what the player has now. Whatever was being counted when the window was last closed is over.</summary>
    protected void ShowPower()
    {
        isFinishAni = true;
        ShowPower(Power, MaxPower);
    }

    void ShowPower(float power, float max)
    {
        PowerBar.Label.Value = power < max ? $"{power}/{max}" : $"{power}";
        SetPowerColor(power, max);
        PowerBar.Bar.MoveValue(power / max, BAR_TIME);
    }

    public void SetPowerColor(float old_powers, float max_power) =>
        PowerBar.Label.Color = old_powers >= max_power ? ENOUGH : old_powers <= FEW ? LITTLE : PLENTY;

    public virtual void OnPowerChange(object?[] param)
    {
        if (isFinishAni) CheckPowerAni();
    }

    /// <summary>Counts the oldest change that hasn't been shown yet.</summary>
    public void CheckPowerAni()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || !Node.Active) return;
        if (IsInGuildMine && ModuleUser.spritual_change_queue.TryDequeue(out var spiritual))
            StartRoutine(PlayPowerAni(spiritual.old_spritual, spiritual.new_spritual, MaxPower));
        else if (!IsInGuildMine && CsNetworkHandler.energy_change_queue.TryDequeue(out var stamina))
            StartRoutine(PlayPowerAni(stamina.old_energy, stamina.new_energy, stamina.new_max_energy));
    }

    public IEnumerator PlayPowerAni(float old_energy, float new_energy, float max_power)
    {
        isFinishAni = false;
        float speed = MathF.Abs(new_energy - old_energy) / COUNT_TIME, way = MathF.Sign(new_energy - old_energy), shown = old_energy;
        for (float time = 0; time < COUNT_TIME && shown != new_energy; time += Clock.Delta)
        {
            shown += way * MathF.Ceiling(time * speed);
            if ((new_energy - shown) * way <= 0) shown = new_energy;
            ShowPower(shown, max_power);
            yield return Wait.EndOfFrame;
        }
        isFinishAni = true;
        CheckPowerAni();
    }
}
