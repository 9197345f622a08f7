/*
 * Plays a short show of a guild's league change, then hides itself and calls back. Show sets the
 * pictures and the text at once and starts Play, which times the boats in real seconds. The
 * running show is kept in _routine so that a new Show or a Hide can stop it; a show that is
 * stopped does not reach onEnd.
 */
using System.Collections;

namespace Town;

/// <summary>A guild changes its league: the old boat sails off, and the next one comes in.</summary>
public sealed class GuildActAnimLevelup : Component
{
    const float LOOK = 0.6f, LEAVE = 0.5f, COME = 0.5f, ENJOY = 1.2f, WAY = 420;

    public Node mask;
    public Picture rawOld, rawNew;
    public Text txtDesc;

    Routine? _routine;

    public void Show(int oldLevel, int newLevel, Action onEnd)
    {
        var before = moduleTpl.GetGuildActivityLevelTpl(oldLevel);
        var now = moduleTpl.GetGuildActivityLevelTpl(newLevel);
        rawOld.SetTexture(before?.icon);
        rawNew.SetTexture(now?.icon);
        txtDesc.Value = UtilsFunc.I18n(newLevel > oldLevel ? "ui.guild.act.match.upgrade"
                : newLevel < oldLevel ? "ui.guild.act.match.downgrade"
                : "ui.guild.act.level.nochange",
            UtilsFunc.I18n(now?.nameId ?? ""));
        txtDesc.Node.SetActive(false); // the new boat comes first
        Node.SetActive(true);
        _routine?.Stop();
        // Only the direction counts: going from league 2 to 5 gives 1 and looks like a single
        // step.
        _routine = StartRoutine(Play(Math.Sign(newLevel - oldLevel), onEnd));
    }

    public void Hide()
    {
        _routine?.Stop();
        _routine = null;
        Node.SetActive(false);
    }

    /// <param name="way">1 for a higher league, -1 for a lower one, 0 for the same.</param>
    IEnumerator Play(int way, Action onEnd)
    {
        // Tweens of a stopped show may still run, and the end of the old one would hide rawOld in
        // the middle of this one.
        foreach (var boat in (Picture[])[rawOld, rawNew]) Tweens.Kill(boat.Node);
        rawNew.Node.SetActive(way == 0);
        rawOld.Node.SetActive(way != 0);
        rawOld.Node.LocalPosition = rawNew.Node.LocalPosition = Vector3.Zero;
        yield return Wait.RealSeconds(LOOK);
        if (way != 0)
        {
            // For way 1 the old boat leaves towards (-420, -105) and the new one comes from (420,
            // 105); for -1 both are mirrored.
            rawOld.Node.LocalMove(new(-way * WAY, -way * WAY / 4, 0), LEAVE).SetEase(Ease.InQuad).OnEnd(() => rawOld.Node.SetActive(false));
            yield return Wait.RealSeconds(LEAVE);
            rawNew.Node.SetActive(true);
            rawNew.Node.LocalPosition = new(way * WAY, way * WAY / 4, 0);
            rawNew.Node.LocalMove(Vector3.Zero, COME).SetEase(Ease.OutBack);
            yield return Wait.RealSeconds(COME);
        }
        rawNew.Node.PunchScale(new(0.2f), 0.4f);
        txtDesc.Node.SetActive(true);
        yield return Wait.RealSeconds(MathF.Max(ENJOY, Reading.Seconds(txtDesc.Value)));
        // Cleared before onEnd, so that the callback finds no show running.
        _routine = null;
        Node.SetActive(false);
        onEnd();
    }
}
