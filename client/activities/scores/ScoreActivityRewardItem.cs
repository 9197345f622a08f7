namespace Town;

/// <summary>A chest for a certain score: not reached yet, reached, or open and gone.</summary>
public sealed class ScoreActivityRewardItem : Component
{
    const float PRESSED = 3, SPREAD = 90, STEP = 0.5f;
    const int BURST_MS = 500;

    public Picture image_reach, image_not_reach;
    public Node score_root;
    public Text lbl_score;
    public ScoreRewardTips rewardTips;
    public RewardFlyAnimationPart animationPart;

    /// <summary>The light in which it bursts.</summary>
    public Node ef_1, ef_2;

    [NonSerialized] public RespCommon.RewardTargetList rewardTpl;

    /// <param name="isActivityTerminate">Whether the contest is over, so that a tap on a reached chest opens all of them.</param>
    /// <param name="isShowRewardAni">Whether it was opened.</param>
    public void SetData(RespCommon.RewardTargetList tpl, bool isActivityTerminate, string scheduleId, bool isShowRewardAni)
    {
        rewardTpl = tpl;
        rewardTips.Node.SetActive(false);
        bool isReached = moduleActivity.GetScoreInfo(scheduleId).score >= tpl.score;
        Tweens.Kill(image_reach.Node);
        image_reach.Node.LocalScale = Vector3.One;
        image_reach.Node.SetActive(isReached && !isShowRewardAni);
        image_not_reach.Node.SetActive(!isReached);
        score_root.SetActive(!isReached);
        lbl_score.Value = $"{tpl.score}";
        if (tpl.icon is { Length: >= 2 })
        {
            image_reach.SetTexture(tpl.icon);
            image_not_reach.SetTexture(tpl.icon);
        }
        SetObjEvent(image_not_reach.Node, tpl);
        if (!isActivityTerminate) SetObjEvent(image_reach.Node, tpl);
    }

    /// <summary>Makes the chest give way a little when pressed, and show what is in it after a tap.</summary>
    public void SetObjEvent(Node obj, RespCommon.RewardTargetList tpl)
    {
        var touches = EventListener.Get(obj);
        float rest = obj.LocalPosition.Y;
        touches.onPress = (_, isPressed) =>
        {
            if (!EventListener.CheckIsStory()) obj.LocalPosition = obj.LocalPosition with { Y = isPressed ? rest - PRESSED : rest };
        };
        touches.onClick = _ => rewardTips.SetData(tpl, null, Node);
    }

    /// <summary>Lets the chest burst. Its prizes hang in the air until the last one of the page is open; then all land together.</summary>
    /// <param name="num">How many chests follow the first one of the page.</param>
    /// <param name="curInd">Which one of the page this is, counted from 0.</param>
    /// <param name="obj">The node in which the prizes fly.</param>
    public async Task ShowAni(int num, int curInd, Node obj)
    {
        SoundManager.Instance.PlayEffect("click_chest");
        ef_1.SetActive(true);
        ef_2.SetActive(true);
        image_reach.Node.PunchScale(new(0.25f), STEP, vibrato: 4);
        float unit = Node.WorldScale.X;
        List<RewardItemData> rewards = [.. rewardTpl.RewardItems];
        animationPart.FlyOver(obj, rewards, Node.Position, (num - curInd + 1) * STEP,
            i => Node.Position + Place(i, rewards.Count) * SPREAD * unit);
        await Delay(BURST_MS);
        if (!this.Exists()) return;
        foreach (var gone in (Node[])[image_reach.Node, ef_1, ef_2]) gone.SetActive(false);

        // Three side by side, the others above them.
        static Vector3 Place(int i, int count) => i < 3 ? new(i - (Math.Min(count, 3) - 1) / 2f, 0, 0) : new(i - 3, 1, 0);
    }
}
