/*
 * Runs the score board of the mole game and the building that starts it. While a hunt is open,
 * each FixedUpdate compares ModuleMap's score with the number on show and counts towards it; once
 * less than a second remains, it shows the final score and ends the hunt. The start building opens
 * WhackAMoleView, unless a hunt is running or a reward is being claimed.
 */
namespace Town;

/// <summary>Counts the score of a hunt up, and ends it when the time is over.</summary>
[ForBuildings(BuildType.WamScoreBoard)]
public class BuildMoleScoreGameObject : BuildGameObject
{
    const float COUNT_TIME = 0.5f;

    int _showingScore;
    bool _animating;

    public hud_mole_info? hud_mole_info => field.OrNull() ?? (field = Node.GetBelow<hud_mole_info>(inactiveToo: true));

    protected override void FixedUpdate()
    {
        if (moduleMap.IsMoleHuntOpen)
        {
            int score = moduleMap.GetWhackingMoleScore();
            if (moduleMap.GetWhackingMoleRemainTime() < 1)
            {
                Tweens.Kill(this); // it would go on counting to an older score
                _animating = false;
                _showingScore = score;
                moduleMap.EndWhackingMole();
            }
            else if (score != _showingScore && !_animating)
            {
                // A score that changes during a count waits for its end; the next tick then counts
                // on from the number on show.
                _animating = true;
                Tweens.Value(this, COUNT_TIME, () => (long)_showingScore, value => _showingScore = (int)value, score)
                    .OnComplete(() => _animating = false);
            }
            hud_mole_info?.Node.SetActive(true);
        }
        // Stands outside the check, so the last score stays on the board after the hunt.
        hud_mole_info?.SetData(_showingScore);
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        hud_mole_info?.SetData(0);
    }

    public override void Clear()
    {
        base.Clear();
        _showingScore = 0;
    }
}

/// <summary>Where a hunt is started.</summary>
[ForBuildings(BuildType.WamGame)]
public class BuildMoleStartGameObject : BuildGameObject
{
    public override void OnClick()
    {
        // IsClaimingWhackAMoleReward shows its own tip, so nothing more is said here.
        if (!m_data.IsFinished || moduleMap.IsClaimingWhackAMoleReward()) return;
        if (moduleMap.IsWhackingMole()) moduleView.ShowStaticTipsWithId("ui.whackamole.tips.ingame");
        else WhackAMoleView.Show(GetID());
    }
}
