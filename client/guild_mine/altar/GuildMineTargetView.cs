namespace Town;

/// <summary>The player's own goals in a season of the guild mine, with their rewards.</summary>
public sealed class GuildMineTargetView : LayoutBase
{
    public Node mask, btn_close;
    public GridView list_view;

    List<TplGuildMineTarget> _targetList = [];

    public override bool HideMainMenu => true;

    [Sample("dream-goals")] public static void Show() => Open<GuildMineTargetView>();

    public override void OnShow()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_TARGET_UPDATE, Refresh);
        SetData().Forget();
    }

    void Refresh()
    {
        _targetList = moduleGuildMine.GetSortGuildMineTargetList();
        list_view.Show<GuildMineTargetItem>(_targetList.Count, (cell, i) => cell.SetData(_targetList[i], i));
    }

    /// <summary>Loads the goals. After the season, all their rewards are claimed at once.</summary>
    async Task SetData()
    {
        Refresh();
        await Here(moduleGuildMine.GuildMineGetTargetData());
        if (moduleActivity.GetActivityGuildMineData(getMap: false) is { status: ActivityState.ENDED }
                && moduleGuildMine.GetHasRewardTarget())
            await moduleGuildMine.GuildMineGetAllTargetReward();
    }
}

/// <summary>A goal, the progress, and the rewards.</summary>
public sealed class GuildMineTargetItem : Component
{
    public Picture icon;
    public Text lbl_name, lbl_desc, lbl_schedule;
    public Slider slider_schedule;

    /// <summary>The marks for a claimed goal, and for one that isn't reached yet.</summary>
    public Node obj_done, lbl_undone;
    public Node btn_reward, obj_reward;
    public Picture[] icon_reward;
    public Text[] lbl_reward_num;

    /// <param name="index">The goal's place in the list. The tips of the first one open downwards.</param>
    public void SetData(TplGuildMineTarget tpl, int index)
    {
        var data = moduleGuildMine.GetGuildMineTargetData(tpl.id);
        int current = data?.curr ?? 0;
        bool isReached = current >= tpl.count, isTaken = isReached && data?.status == Claims.CLAIMED;
        icon.SetTexture(tpl.icon);
        lbl_name.Value = UtilsFunc.I18n(tpl.nameId);
        lbl_desc.Value = UtilsFunc.I18n(tpl.desc, tpl.count);
        lbl_schedule.Value = $"{Math.Min(current, tpl.count)}/{tpl.count}";
        slider_schedule.Value = (float)current / Math.Max(1, tpl.count);
        obj_done.SetActive(isTaken);
        obj_reward.SetActive(!isTaken);
        lbl_undone.SetActive(!isReached);
        btn_reward.SetActive(isReached && !isTaken);
        var rewards = tpl.RewardItems;
        for (int i = 0; i < icon_reward.Length; i++)
        {
            icon_reward[i].Node.SetActive(i < rewards.Length);
            lbl_reward_num[i].Node.SetActive(i < rewards.Length);
            if (i >= rewards.Length) continue;
            var reward = rewards[i];
            icon_reward[i].SetTexture(reward.icon);
            lbl_reward_num[i].Value = $"x{reward.rewardCount}";
            moduleView.BindTipsForReward(icon_reward[i].Node, reward.rewardId, reward.rewardType, reward.rewardCount, isTop: index == 0);
        }
        foreach (var place in (Node[])[btn_reward, Node])
            place.OnTap(isReached && !isTaken ? () => moduleGuildMine.GuildMineGetTargetReward(tpl.id).Forget() : null);
    }
}
