namespace Town;

/// <summary>A chest on the way to the next level.</summary>
public sealed class AdventurerRewardItem : Component
{
    public Node obj_reach, obj_not_reach, img_close, img_open;
    public Text lbl_score;

    TplAdventurerReward? _row;

    /// <param name="isReached">Whether the player has the points for it.</param>
    /// <param name="isTaken">Whether it was claimed and stands open.</param>
    public void SetData(TplAdventurerReward? row, bool isReached, bool isTaken)
    {
        _row = row;
        lbl_score.Value = $"{row?.score}";
        Show(isReached, isTaken);
    }

    void Show(bool isReached, bool isTaken)
    {
        obj_reach.SetActive(isReached);
        obj_not_reach.SetActive(!isReached);
        img_open.SetActive(isTaken);
        img_close.SetActive(!isTaken);
    }

    /// <summary>Opens the chest, and lets its rewards fly to their counters.</summary>
    public void PlayRewardAnim()
    {
        Show(isReached: true, isTaken: true);
        SoundManager.Instance.PlayEffect("click_chest");
        if (_row is not { } row) return;
        for (int i = 0; i < row.rewardIds.Length; i++)
            UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(
                new(row.rewardIds[i], row.rewardTypes[i], row.rewardNums[i]), Node);
    }
}
