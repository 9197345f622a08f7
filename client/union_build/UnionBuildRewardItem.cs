/*
 * Draws one stage's reward chest and lets the player claim it or look inside. Refresh asks
 * _GetStatus for the state and redraws the chest from it: faded or grey before its stage, shaking
 * when it can be claimed, replaced by another picture once taken. The state last drawn is kept in
 * _status, which spares needless redraws and also keeps the shaking routine alive. A tap claims
 * the reward or opens the tip, which lists the rewards of the stage at the chest's position.
 */
using System.Collections;

namespace Town;

/// <summary>A chest beside the bar: the higher it hangs, the more has to be given before it opens.
/// It shakes as long as it can be opened.</summary>
public sealed class UnionBuildRewardItem : Component
{
    /// <summary>
    /// None is not a result of _GetStatus. It marks a chest that has yet to be drawn, so the next
    /// Refresh can't take it for unchanged.
    /// </summary>
    public enum Status { None, NotStart, Started, Finished, CanReward, Rewarded }

    const float _minAlpha = 0.6f, TICK = 0.05f, SWING = 0.1f;
    /// <summary>
    /// Turns around the z axis, one after the other. The first and last take TICK and the four
    /// between them SWING, so a shake lasts 0.5 seconds.
    /// </summary>
    static readonly int[] Swings = [-15, 14, -12, 9, -5, 0];

    public Picture imageReward0;
    public Node imageReward1, imageTime;
    public Text txtTime;

    /// <summary>The tip with what is in a chest: one for all of them.</summary>
    [NonSerialized] public UnionBuildRewardTips? tips;

    /// <summary>Shown while the chest can be opened.</summary>
    public Node ready;

    string _buildId = "";
    int _stage;
    Status _status;
    Routine? _routine;

    protected override void OnCreated()
    {
        imageReward0.OnTap(OnClick);
        imageReward1.OnTap(() => ShowInside(imageReward1));
        imageTime.OnTap(ModuleUnionBuild.ExplainTime);
    }

    public void SetData(string buildId, int stage)
    {
        _buildId = buildId;
        _stage = stage;
        Refresh();
    }

    /// <summary>
    /// A claimed reward comes before everything else. With the building at stage 2, chest 3 is
    /// Started and chest 4 NotStart; chests 1 and 2 are CanReward, or Finished if the player's own
    /// score is below 1.
    /// </summary>
    public Status _GetStatus()
    {
        int current = moduleUnionBuild.GetUnionBuildStage(_buildId);
        if (moduleUnionBuild.IsGetStageReward(_buildId, _stage)) return Status.Rewarded;
        if (current < _stage) return current + 1 < _stage ? Status.NotStart : Status.Started;
        return moduleUnionBuild.GetUnionBuildScore(_buildId) < 1 ? Status.Finished : Status.CanReward;
    }

    public void Refresh()
    {
        var status = _GetStatus();
        // Started is redrawn each time, because its opacity and saved time change with the score
        // while the status stays the same. Skipping the other repeats also lets a running shake go
        // on undisturbed.
        if (status == _status && status != Status.Started) return;
        // Has to be set before _PlayAnim, since Shake goes on only while this is CanReward.
        _status = status;
        _ResetAnim();
        imageTime.SetActive(false);
        ready.SetActive(status == Status.CanReward);
        var row = moduleUnionBuild.GetUnionBuildStageTpl(_buildId, _stage);
        bool isTaken = status == Status.Rewarded;
        imageReward1.SetActive(isTaken);
        imageReward0.Node.SetActive(!isTaken && row is not null);
        if (isTaken || row is null) return;
        imageReward0.SetGreyColor(status is Status.NotStart or Status.Started);
        imageReward0.Color = status == Status.NotStart ? new(1, 1, 1, _minAlpha) : Color.White;
        if (status == Status.Started) ShowWay(row);
        else if (status == Status.CanReward) _PlayAnim();
    }

    /// <summary>Shows the next chest, which becomes clearer as it comes nearer, with the waiting time that its stage saves.</summary>
    void ShowWay(TplUnionBuildStage row)
    {
        if (moduleUnionBuild.GetUnionBuildCurrStageTpl(_buildId) is not { } current) return;
        // The share of the way from the current stage's score to this one's. From 100 to 300 with
        // a total of 150 it is 0.25, which gives an opacity of 0.7. Math.Max prevents a division
        // by zero when both scores are equal.
        float part = (moduleUnionBuild.GetUnionBuildTotalScore(_buildId) - current.score) / (float)Math.Max(1, row.score - current.score);
        imageReward0.Color = new(1, 1, 1, _minAlpha + (1 - _minAlpha) * Math.Clamp(part, 0, 1));
        // Only what this stage adds to the saving of the current one. The label appears if that is
        // above zero and the next opening is still ahead; without a schedule the comparison is
        // false.
        int saved = row.TimeSaved() - current.TimeSaved();
        bool isAwaited = saved > 0 && moduleUnionBuild.GetSecondScheculeInfo(_buildId)?.startTime > Now;
        imageTime.SetActive(isAwaited);
        if (isAwaited) txtTime.Value = $"-{UtilsFunc.FormatH2M2S2Trim(saved, -1)}";
    }

    async Task OnClick()
    {
        // The status is worked out anew here, as the one last drawn may be out of date.
        if (_GetStatus() == Status.CanReward) await moduleUnionBuild.GetUnionBuildScoreReward(_buildId, _stage);
        else ShowInside(imageReward0.Node);
    }

    void ShowInside(Node chest) => tips?.SetData(moduleUnionBuild.GetUnionBuildStageTpl(_buildId, _stage), chest);

    // ---- shaking

    void _PlayAnim()
    {
        _ResetAnim();
        _routine = StartRoutine(Shake());

        IEnumerator Shake()
        {
            while (_status == Status.CanReward)
            {
                int side = Luck.Dice().NextSingle() > 0.5f ? 1 : -1;
                var swing = Tweens.Sequence(imageReward0.Node);
                for (int i = 0; i < Swings.Length; i++)
                    swing.Append(imageReward0.Node.LocalRotate(new(0, 0, side * Swings[i]),
                        i == 0 || i == Swings.Length - 1 ? TICK : SWING));
                // The pause of 4 to 8 seconds is counted from the start of the shake, so it covers
                // the 0.5 seconds of movement too.
                yield return Wait.Seconds(4 + Luck.Dice().NextSingle() * 4);
            }
            _routine = null;
        }
    }

    /// <summary>
    /// The routine is stopped first so that it can't begin another shake. Ending the tween may
    /// leave the chest tilted, hence the angles are set back last.
    /// </summary>
    void _ResetAnim()
    {
        _routine?.Stop();
        _routine = null;
        Tweens.Kill(imageReward0.Node);
        imageReward0.Node.LocalAngles = Vector3.Zero;
    }

    protected override void OnDisabled()
    {
        _ResetAnim();
        // Disabling has stopped the shake, so the status is forgotten as well; otherwise Refresh
        // would see no change and not start it again.
        _status = Status.None;
    }
}

/// <summary>A tip with what is in a chest.</summary>
public sealed class UnionBuildRewardTips : Component
{
    public Picture[] rawImages;
    public Text[] counts;
    public Node mask, imageBg;

    protected override void OnCreated() => mask.Closes(Node);

    public void SetData(TplUnionBuildStage? tpl, Node target)
    {
        if (tpl is not null) Show(tpl.rewardIds, tpl.rewardTypes, tpl.rewardNums, target);
    }

    [ForScripts] public void SetData(TplUnionBuildRank tpl, Node target) => Show(tpl.rewardIds, tpl.rewardTypes, tpl.rewardNums, target);

    /// <summary>
    /// The three arrays run in parallel: index i is one reward in each of them, and counts needs a
    /// text at that index too.
    /// </summary>
    void Show(string[] ids, int[] types, int[] nums, Node target)
    {
        Node.SetActive(true);
        imageBg.Position = target.Position;
        rawImages.Show(ids.Length, (cell, i) =>
        {
            cell.SetTexture(new RewardItemData(ids[i], types[i], nums[i]).icon);
            counts[i].Value = $"x{nums[i]}";
        });
    }
}
