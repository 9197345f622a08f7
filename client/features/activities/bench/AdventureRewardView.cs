/*
 * Shows the first reward of an adventurer chest as a picture. Show opens the view and passes the
 * id to SetData; both buttons hide it, and btn_open then goes on to AdventureView.
 */
namespace Town;

/// <summary>A chest of the adventurer has been reached.</summary>
public sealed class AdventureRewardView : LayoutBase
{
    public Picture icon_reward;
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
        // The three arrays are read at the same index. With no template or no reward ids, the
        // picture stays as it is.
        if (ZOZire.moduleTpl.GetAdventurerRewardTpl(id) is { rewardIds: [var first, ..] } chest) icon_reward.SetTexture(new RewardItemData(first, chest.rewardTypes[0], chest.rewardNums[0], useBigIcon: true).icon);
    }

    /// <summary>It never lies over a story.</summary>
    protected override void Update()
    {
        if (isShow && StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
