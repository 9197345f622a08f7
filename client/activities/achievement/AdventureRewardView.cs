/*
 * Announces a chest with the picture of its first reward and the points it takes; one button only
 * closes the window, the other leads on to AdventureView.
 */
namespace Town;

/// <summary>Says that a chest of the adventurer has been reached. It waits in the adventurer's window.</summary>
public sealed class AdventureRewardView : LayoutBase
{
    public Picture icon_reward;
    public Text lbl_desc;
    public Node btn_certain, btn_open;

    public static void Show(string id) => Open<AdventureRewardView>(view => view.SetData(id));

    [Sample("button-chest")] static void ShowSample() => Show("3702");

    protected override void OnCreated()
    {
        btn_certain.OnTap(Hide);
        btn_open.OnTap(() =>
        {
            Hide();
            AdventureView.Show();
        });
    }

    void SetData(string id)
    {
        // Needs a template with at least one reward, and reads the type and number at the same
        // index 0. Otherwise the picture and text are left untouched.
        if (moduleTpl.GetAdventurerRewardTpl(id) is not { rewardIds: [var first, ..] } chest) return;
        icon_reward.SetTexture(new RewardItemData(first, chest.rewardTypes[0], chest.rewardNums[0], useBigIcon: true).icon);
        lbl_desc.Value = UtilsFunc.I18n("ui.button.chest.text", chest.score);
    }

    /// <summary>Closes when a story begins.</summary>
    protected override void Update()
    {
        // Testing isShow keeps a window that is already hidden from being hidden again.
        if (isShow && StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
