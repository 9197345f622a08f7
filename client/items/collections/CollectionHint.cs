/*
 * Shows the icon of a set that the bag check found newly completed; one button just closes it, the
 * other opens the list of sets as well.
 */
namespace Town;

/// <summary>Announces that a set has become complete.</summary>
public sealed class CollectionHint : LayoutBase
{
    public Node mask, btnClose, btnExchange, btnSure;
    public Picture texIcon;

    [Sample("whole-set")] static void ShowSample() => Show(moduleTpl.collections[0].icon);

    public static void Show(string[] icon) => Open<CollectionHint>(view => view.SetData(icon));

    public void SetData(string[] icon) => texIcon.SetTexture(icon);

    protected override void OnCreated()
    {
        btnSure.OnTap(Hide);
        btnExchange.OnTap(() =>
        {
            ItemCollectionView.Show(1);
            Hide();
        });
    }

    protected override void Update()
    {
        // Checked in each update, because a story can begin after the window has opened.
        if (isShow && StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
