/*
 * Shows the player's stamina, or the spiritual currency when InDreams is true, and counts queued
 * changes one after another. CheckPowerAni takes one change and starts PlayPowerAni, which clears
 * isFinishAni, counts, sets it again and calls CheckPowerAni for the next. OnPowerChange starts
 * this chain only when no count is running.
 */
using System.Collections;

namespace Town;

// What is left of the player's pep, or of his hush in the dreams.
public sealed partial class TargetingView
{
    const float COUNT_TIME = 2, BAR_TIME = 0.15f;
    const int FEW = 5;
    static readonly Color ENOUGH = new(17 / 255f, 238 / 255f, 0), LITTLE = new(241 / 255f, 52 / 255f, 1 / 255f);

    /// <summary>No change is being counted.</summary>
    bool isFinishAni = true;

    static int Power => InDreams ? ZOZire.moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL) : ZOZire.moduleUser.account?.stamina ?? 0;

    /// <summary>
    /// At least 1, because ShowPower divides by it.
    /// </summary>
    static int MaxPower => Math.Max(InDreams ? ZOZire.moduleGuildMine.GetMaxSpiritual() : ZOZire.moduleUser.account?.maxStamina ?? 0, 1);

    void ShowPower(float power, float max)
    {
        lbl_power.Value = power < max ? $"{power}/{max}" : $"{power}";
        SetPowerColor(power, max);
        cur_Power.MoveValue(power / max, BAR_TIME);
    }

    /// <summary>
    /// Full is tested first: 3 of 3 gets ENOUGH, although 3 is also within FEW.
    /// </summary>
    public void SetPowerColor(float old_powers, float max_power) => lbl_power.Color = old_powers >= max_power ? ENOUGH : old_powers <= FEW ? LITTLE : LIT;

    public void OnPowerChange(object?[] param)
    {
        if (isFinishAni) CheckPowerAni();
    }

    /// <summary>Counts the oldest change that nobody has shown yet.</summary>
    public void CheckPowerAni()
    {
        // Leaving here keeps the change in its queue for a later call.
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || !Node.Active) return;
        if (InDreams && ModuleUser.spritual_change_queue.TryDequeue(out var hush)) StartRoutine(PlayPowerAni(hush.old_spritual, hush.new_spritual, MaxPower));
        else if (!InDreams && CsNetworkHandler.energy_change_queue.TryDequeue(out var pep)) StartRoutine(PlayPowerAni(pep.old_energy, pep.new_energy, pep.new_max_energy));
    }

    public IEnumerator PlayPowerAni(float old_energy, float new_energy, float max_power)
    {
        isFinishAni = false;
        float speed = MathF.Abs(new_energy - old_energy) / COUNT_TIME, way = MathF.Sign(new_energy - old_energy), shown = old_energy;
        for (float time = 0; time < COUNT_TIME && shown != new_energy; time += Clock.Delta)
        {
            // The step grows with time. From 100 to 80 the speed is 10, so the first frame takes
            // off 0 and one at 0.5 seconds takes off 5.
            shown += way * MathF.Ceiling(time * speed);
            // Stops an overshoot in either direction: 78 on the way down to 80 becomes 80.
            if ((new_energy - shown) * way <= 0) shown = new_energy;
            ShowPower(shown, max_power);
            yield return Wait.EndOfFrame;
        }
        isFinishAni = true;
        CheckPowerAni();
    }
}
