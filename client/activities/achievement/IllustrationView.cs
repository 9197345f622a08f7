/*
 * Shows the entries of one album and lets the player claim its chest once the album is full.
 * SetData draws everything from the module and keeps the id in _id, which the taps and the
 * listener read later. The claim isn't awaited here: it is given the same update event that OnShow
 * listens for, and that event makes SetData draw the album and its chest again.
 */
namespace Town;

/// <summary>An open album: the buildings that an activity can bring, and the prize for having them all.</summary>
public sealed class IllustrationView : LayoutBase
{
    public Node btn_help;
    public Text lbl_title, schedule_reward;
    public GridView gridView;
    public Slider slider_reward;
    public Node reward_chest, reward_chest_open, effect1;

    /// <summary>What is in the chest.</summary>
    public Node reward_tips, tips_mask;
    public Picture icon_reward;
    public Text num_reward;

    string _id = "";

    public static void Show(string id) => Open<IllustrationView>(view => view.SetData(id));

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.activityillu.help"));
        tips_mask.Closes(reward_tips);
        reward_chest.OnTap(() =>
        {
            // The closed chest has two uses: it claims when the album is full and unclaimed, and
            // otherwise shows what is inside.
            if (moduleAchievement.IsAlbumClaimable(_id)) moduleAchievement.GetActivityIllustrationReward(_id).Forget();
            else ShowRewardTips();
        });
        reward_chest_open.OnTap(ShowRewardTips);
    }

    public override void OnShow() => Listen(moduleAchievement, ModuleAchievement.EVENT_ACTIVITYILLUSTRATION_UPDATE, () => SetData(_id));

    public override void OnHide() => reward_tips.SetActive(false);

    void SetData(string id)
    {
        _id = id;
        // Entries that the player has come first, so a newly won one moves up at the next redraw.
        var entries = moduleAchievement.GetSortActivityIllustrationLibList(id);
        var own = moduleAchievement.GetActivityIllustrationLib(id);
        lbl_title.Value = UtilsFunc.I18n(moduleTpl.GetActivityIllustrationTpl(id)?.nameId ?? "");
        gridView.Show<ActivityIllustrationLibItem>(entries.Count, (cell, i) => cell.SetData(entries[i], own.Contains(entries[i].id)));
        slider_reward.Value = (float)own.Length / Math.Max(1, entries.Count);
        schedule_reward.Value = $"{own.Length}/{entries.Count}";
        // A status other than 0 counts as claimed. IsAlbumClaimable requires 0, so a chest that
        // can be claimed is shown closed.
        bool isOpen = moduleAchievement.GetActivityIllustrationStatus(id) != 0, canClaim = moduleAchievement.IsAlbumClaimable(id);
        reward_chest.SetActive(!isOpen);
        reward_chest_open.SetActive(isOpen);
        effect1.SetActive(canClaim);
        // SetData runs again at each update, so the old wobble is ended and the angle reset first.
        // Otherwise the chest could stay tilted or keep moving after the claim.
        Tweens.Kill(reward_chest);
        reward_chest.LocalAngles = default;
        if (canClaim) reward_chest.Wobble(1);
    }

    void ShowRewardTips()
    {
        // Only the first reward is shown; without a template or rewards the tips stay as they are.
        if (moduleTpl.GetActivityIllustrationTpl(_id) is not { rewardIds: [var id, ..] } row) return;
        var reward = new RewardItemData(id, row.rewardTypes[0], row.rewardNums[0]);
        icon_reward.SetTexture(reward.icon);
        num_reward.Value = $"x{reward.rewardCount}";
        reward_tips.SetActive(true);
    }
}
