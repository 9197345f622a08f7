/*
 * While enabled, Check runs once a second. With the banner hidden it lets ShowOnce see whether the
 * time left has entered a band that wasn't announced yet; with it visible it just renews the text
 * from _endTime. Hide, reached by the end of the fade or by disabling, makes the next check look
 * again.
 */
namespace Town;

/// <summary>A warning above the map button that the reward of a rift runs out: ten hours, five hours and one hour before.</summary>
public sealed class MainMenuCountdownTips : Component
{
    const int HOUR_10 = 10 * HOUR, HOUR_5 = 5 * HOUR;
    const float STAYS = 10, FADES = 2;

    public AlphaGroup group;
    public Text txtTime;

    int _endTime;
    Repeat? _check;

    protected override void OnEnabled() => _check = Repeat(Check, 0, 1);

    protected override void OnDisabled()
    {
        _check?.Stop();
        Hide();
    }

    void Check()
    {
        if (!group.Node.ActiveSelf) ShowOnce();
        txtTime.Value = UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(_endTime));
    }

    void ShowOnce()
    {
        // Nine hours left gives band 3, exactly five hours band 2, forty minutes band 1.
        int left = moduleRift.GetRewardRemainTime(), band = left switch { <= 0 or > HOUR_10 => 0, > HOUR_5 => 3, > HOUR => 2, _ => 1 };
        if (band == 0 || moduleRift.IsCountdownShow(band)) return;
        moduleRift.SetCountdownShow(band);
        _endTime = left + Now;
        group.Node.SetActive(true);
        group.Alpha = 1;
        Tweens.Sequence(group).AppendPause(STAYS).Append(group.Fade(0, FADES)).OnComplete(Hide);
    }

    void Hide()
    {
        Tweens.Kill(group);
        group.Node.SetActive(false);
    }
}
