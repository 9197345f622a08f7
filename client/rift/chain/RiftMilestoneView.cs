/*
 * Lists the milestones with their first players, lets the player claim, and shows a prize won in a
 * window of its own. RiftMilestoneView draws through Refresh and does so again on
 * EVENT_RIFT_MILESTONE_REWARD_UPDATE, so the claim button does no redrawing itself.
 * RiftMilestoneItem takes its state from two answers of moduleRift: who finished first, and
 * whether a claim is possible. RiftGlobalRewardView stands apart from the list: it is given a
 * reply, and its button passes the loot to the bag and asks for a further prize.
 */
namespace Town;

/// <summary>The milestones among the chains: who reached them first, and what everybody gets for it.</summary>
public sealed class RiftMilestoneView : LayoutBase
{
    public Node mask, btn_close;
    public GridView gridView_common;

    public static void Show() => Open<RiftMilestoneView>(static view => view.Refresh());

    public override void OnShow() => Listen(moduleRift, ModuleRift.EVENT_RIFT_MILESTONE_REWARD_UPDATE, Refresh);

    void Refresh()
    {
        var rows = moduleTpl.GetRiftGlobalRewardTpls();
        // Shows some rows beyond the finished ones, but aims for no less than the minimum: with a
        // minimum of 5, 4 finished and 3 ahead it is 7 rows, and Min cuts that to 6 if there are
        // just 6 templates.
        int count = Math.Max(moduleRift.baseTpl.milestoneMinShowCount,
            moduleRift.GetRiftMilestoneFinishedRewardChapterCount() + moduleRift.baseTpl.milestoneMaxShowUnfinishedCount);
        gridView_common.Show<RiftMilestoneItem>(Math.Min(count, rows.Count), (cell, index) => cell.SetData(rows[index]));
    }
}

/// <summary>A milestone among the chains.</summary>
public sealed class RiftMilestoneItem : Component
{
    public Picture[] player_icons, reward_icons;
    public Text[] reward_nums;
    public Node obj_2to5, obj_name, done_root, undone_root, btn_claim, txt_unclaimed;
    public Text txt_desc, txt_desc_unclaimed, txt_name, txt_time;
    public Picture img_reward;

    protected override void OnCreated() => img_reward.SetPair(Settings.RiftMilestoneRewardBoxIcon);

    public void SetData(TplRiftGlobalReward tpl)
    {
        int chapter = tpl.id.ToInt();
        for (int i = 0; i < reward_icons.Length; i++)
        {
            bool isThere = i < tpl.allRewardIds.Length;
            reward_icons[i].Node.SetActive(isThere);
            reward_nums[i].Node.SetActive(isThere);
            if (!isThere) continue;
            reward_icons[i].SetTexture(new RewardItemData(tpl.allRewardIds[i], tpl.allRewardTypes[i], tpl.allRewardNums[i]).icon);
            reward_nums[i].Value = $"x{tpl.allRewardNums[i]}";
        }
        txt_desc.Value = txt_desc_unclaimed.Value = UtilsFunc.I18n("ui.rift.milestone.text.chaptertop5", chapter + 1);
        btn_claim.OnTap(() => moduleRift.GetMapRiftFirstFinishReward(chapter).Forget());

        var players = moduleRift.GetRiftMilestoneTopPlayerData(chapter) ?? [];
        // Three states come from this: nobody there yet (open, no button), reached and claimable
        // (open, with the button), reached and not claimable (done).
        bool isReached = players.Length > 0, isOpen = !isReached || moduleRift.CanClaimRiftFirstFinishReward(chapter);
        foreach (var part in (Node[])[txt_unclaimed, txt_desc_unclaimed.Node, img_reward.Node]) part.SetActive(!isReached);
        foreach (var part in (Node[])[txt_desc.Node, obj_name, obj_2to5]) part.SetActive(isReached);
        undone_root.SetActive(isOpen);
        done_root.SetActive(!isOpen);
        btn_claim.SetActive(isReached && isOpen);
        ShowPlayers(players);
        moduleView.BindCommonRewardTips(img_reward.Node, tpl.RewardItems, UtilsFunc.I18n("ui.rift.globalreward.chest.title"),
            UtilsFunc.I18n("ui.rift.globalreward.chest.desc"));
    }

    void ShowPlayers(RespCommon.RespRiftTopFinishPlayerData[] players)
    {
        if (players is [var first, ..])
        {
            txt_name.Value = first.name;
            txt_time.Value = UtilsFunc.GetDateStringForCurLang(first.time, "G");
        }
        player_icons.Show(players.Length, (cell, i) =>
        {
            string id = players[i].playerId;
            cell.SetFace(players[i].icon);
            cell.OnTap(id == moduleUser.userId ? null : () => RankOtherInfoView.Show(id));
        });
    }
}

/// <summary>The prize for being one of the first at a milestone.</summary>
public sealed class RiftGlobalRewardView : LayoutBase
{
    const float PUNCH = 0.6f, PAUSE = 5;

    public Text txtDesc;
    public Node btnOK, fw_l, fw_r;
    public CommonItem[] rewardItems;

    /// <summary>
    /// Stays null until the first SetData. Later calls find it set, so a second endless loop
    /// doesn't start on the same nodes.
    /// </summary>
    Sequence? seq;

    public static void Show(int chapter, RespGetCommonReward rewards) => Open<RiftGlobalRewardView>(view => view.SetData(chapter, rewards));

    [Sample("yawn-first")]
    static void ShowSample()
    {
        var prizes = new RespCommon.RewardsInfo();
        prizes.AddReward("1601", QMConfig.MAPITEM_TYPE_ITEM, 40);
        prizes.AddReward("1501", QMConfig.MAPITEM_TYPE_ITEM, 2);
        Show(1, new() { rewards = prizes });
    }

    public void SetData(int chapter, RespGetCommonReward reply)
    {
        txtDesc.Value = UtilsFunc.I18n("ui.riftglobalreward.text.desc", chapter + 1);
        RewardItemData[] rewards = [.. reply.rewards?.AsPlayerRewardList() ?? []];
        rewardItems.Show(rewards, static (cell, reward) => cell.SetData(reward));
        // The loot goes to the bag at this tap and not before. The callback then looks for the
        // next such prize; it is static and doesn't need this window, which is hidden right away.
        btnOK.OnTap(() =>
        {
            BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM,
                static () => moduleRift.TryGetRiftGlobalReward().Forget());
            Hide();
        });
        if (seq is null) PlayLoopAnim();
    }

    /// <summary>Lets the trophies beside the prizes bounce now and then.</summary>
    public void PlayLoopAnim()
    {
        fw_l.LocalScale = Vector3.One;
        // The scale of -1 mirrors fw_r, so its punch is negative in x as well: -1 - 0.1 widens it
        // just as 1 + 0.1 widens fw_l.
        fw_r.LocalScale = new(-1, 1, 1);
        seq = Tweens.Sequence(this);
        // Insert at 0 lets both bounce at once instead of in turn. A round lasts 0.6 + 5 = 5.6
        // seconds and repeats without end.
        seq.Append(fw_l.PunchScale(new(0.1f), PUNCH, 7, 1)).Insert(0, fw_r.PunchScale(new(-0.1f, 0.1f, 0.1f), PUNCH, 7, 1))
            .AppendPause(PAUSE).SetLoops(-1);
    }
}
