using System.Collections;

namespace Town;

/// <summary>The level of the adventurer: what gives points, and the chests that these points open, one after the other.</summary>
public sealed class AdventureView : LayoutBase
{
    const float STEP = 1;

    public Node btn_help;
    public GridView gv_target;
    public Slider slider_score;
    public Text lbl_level, lbl_score;
    public Picture icon_level;
    public AdventurerRewardItem[] rewards;

    /// <summary>What is in a chest.</summary>
    public Node reward_tips, tips_mask;
    public Picture icon_reward;
    public Text num_reward;
    public AdventurerUITips target_tips;

    /// <summary>Whether chests are opening by themselves. The player can't close the window meanwhile.</summary>
    bool _isShowRewardAnim;

    /// <summary>Whether chests may open. They may not while a claim is on its way, nor after a refusal:
    /// the same ones would open for ever, and the window could never be closed.</summary>
    bool _mayOpen;

    public static void Show() => Open<AdventureView>(static view => view.Begin().Forget());

    protected override void OnCreated()
    {
        btn_help.OnTap(() => { if (!_isShowRewardAnim) HelpItemView.Show("ui.adventurelvl.help"); });
        tips_mask.Closes(reward_tips);
    }

    public override void OnShow()
    {
        Listen(moduleAchievement, ModuleAchievement.EVENT_ADVENTURER_UPDATE, Refresh);
        moduleAchievement.isAdvShow = _mayOpen = true;
    }

    /// <summary>Also claims the chests opened so far, as a story may have closed the window between two of them.</summary>
    public override void OnHide()
    {
        reward_tips.SetActive(false);
        target_tips.Node.SetActive(false);
        moduleAchievement.isAdvShow = _isShowRewardAnim = false;
        StopAllRoutines();
        Settle().Forget();
    }

    protected override void CloseByHand()
    {
        if (!_isShowRewardAnim) Hide();
    }

    async Task Begin()
    {
        Refresh();
        if (await Here(moduleAchievement.GetAdventurerListData())) Refresh();
    }

    void Refresh()
    {
        ShowLevel();
        var targets = moduleAchievement.GetAdventurerDataList();
        gv_target.Show<AdventureItem>(targets.Count,
            (cell, i) => cell.SetData(targets[i], from => target_tips.SetData(targets[i], from, i < gv_target.colLimit)));
        if (!_mayOpen || _isShowRewardAnim || !moduleAchievement.GetHasAdvReward()) return;
        _isShowRewardAnim = true;
        StartRoutine(OpenChests());
    }

    /// <summary>Shows the level and its chests. An earlier level whose chests are still to be opened comes first, and looks full.</summary>
    void ShowLevel()
    {
        var player = moduleAchievement.GetAdvLevelData();
        bool isEarlier = moduleAchievement.NextChest is { } next && next.Level < player.level;
        int level = isEarlier ? moduleAchievement.NextChest!.Value.Level : player.level,
            length = Math.Max(1, moduleTpl.GetCurrLevelMaxScore(level)), score = isEarlier ? length : Math.Min(player.exp, length);
        lbl_level.Value = $"{level}";
        lbl_score.Value = $"{score}/{length}";
        slider_score.Value = (float)score / length;
        var row = moduleTpl.GetAdventurerLevelTpl(level);
        if (row?.icon is { Length: > 0 } icon) icon_level.SetTexture(icon);
        for (int i = 0; i < rewards.Length; i++)
        {
            string? id = row?.rewardList.ElementAtOrDefault(i);
            rewards[i].Node.SetActive(id is not null);
            if (id is null || moduleTpl.GetAdventurerRewardTpl(id) is not { } chest) continue;
            rewards[i].SetData(chest, score >= chest.score, player.rewardIdx >= id.ToInt());
            var slot = rewards[i].Node;
            slot.Rect.AnchorMin = slot.Rect.AnchorMax = new((float)chest.score / length, 0.5f);
            slot.OnTap(() => ShowRewardTips(chest, slot));
        }
    }

    IEnumerator OpenChests()
    {
        yield return Wait.Seconds(STEP);
        while (moduleAchievement.GetHasAdvReward())
        {
            ShowLevel();
            rewards.ElementAtOrDefault(moduleAchievement.GetNextRewardIdx("realIndex"))?.PlayRewardAnim();
            moduleAchievement.SetAdvRewardId();
            yield return Wait.Seconds(STEP);
        }
        _isShowRewardAnim = false;
        Settle().Forget();
    }

    async Task Settle()
    {
        if (!moduleAchievement.HasOpenedChests) return;
        _mayOpen = false;
        if (!await Here(moduleAchievement.GetAdventurerReward())) return;
        _mayOpen = true;
        Refresh(); // another chest may have been reached meanwhile
    }

    void ShowRewardTips(TplAdventurerReward chest, Node slot)
    {
        if (chest.rewardIds is not [var id, ..]) return;
        var reward = new RewardItemData(id, chest.rewardTypes[0], chest.rewardNums[0]);
        icon_reward.SetTexture(reward.icon);
        num_reward.Value = $"x{reward.rewardCount}";
        reward_tips.SetActive(true);
        reward_tips.Position = slot.Position;
    }
}
