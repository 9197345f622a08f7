namespace Town;

/// <summary>The result of a round: the guild's place, its league from now on, and the prizes. A tap takes them.</summary>
public sealed class GuildActItemMatchReward : Component
{
    const float SLIDE = 0.3f;

    public Node paper, rewardMask;
    public Picture imageIcon;
    public Text txtName, txtRank, txtAmount;
    public CommonItem[] rewards;

    public void Hide() => Node.SetActive(false);

    /// <param name="players">How many members have taken part.</param>
    /// <param name="take">Shows how the prizes go into the bag.</param>
    public void SetData(RespGuildGetActivityGroupRankReward reply, int rank, int players, Action take)
    {
        var won = reply.rewards?.AsPlayerRewardList() ?? [];
        var level = moduleTpl.GetGuildActivityLevelTpl(reply.level);
        imageIcon.SetTexture(level?.icon);
        txtRank.Value = UtilsFunc.I18n("ui.guild.act.match.result", rank);
        txtName.Value = UtilsFunc.I18n(level?.nameId ?? "");
        txtAmount.Value = UtilsFunc.I18n("ui.guild.act.match.rowers", players);
        rewards.Show(won.Count, (cell, i) => cell.SetData(won[i], bindTips: false, num_prefix: "x"));
        Node.SetActive(true);
        Tweens.Kill(paper);
        paper.LocalScale = new(0.6f);
        paper.Scale(1, SLIDE).SetEase(Ease.OutBack);
        rewardMask.OnTap(() =>
        {
            if (!Node.ActiveSelf) return;
            Hide();
            take();
        });
    }
}
