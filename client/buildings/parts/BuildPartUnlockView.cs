/*
 * Shows the icon and name of a part just unlocked. One button only closes the window, the other
 * goes on to the decoration window with that part already selected.
 */
namespace Town;

/// <summary>Announces a new part for a building, and leads to it.</summary>
public sealed class BuildPartUnlockView : LayoutBase
{
    public Node mask, btnSet, btnOK;
    public Image rawIcon;
    public Text txtDesc;

    TplMapBuildingPart? _tplPart;

    /// <summary>Opens the window, unless a story is playing.</summary>
    public static void Show(string partId)
    {
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) Open<BuildPartUnlockView>(view => view._SetData(partId));
    }

    protected override void OnCreated()
    {
        btnOK.OnTap(Hide);
        btnSet.OnTap(() =>
        {
            Hide();
            if (_tplPart is { } part) BuildDecorateView.Show(part.buildingId, part.id);
        });
        // Show has checked this too, but a story can be playing by the time the window is created;
        // it then closes itself after 0.1 seconds.
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) TimerManager.Instance.DelayCallFunc(_ => Hide(), 0.1f);
    }

    void _SetData(string partId)
    {
        _tplPart = moduleTpl.GetMapBuildingPartTpl(partId);
        // For an unknown id the field stays null, and btnSet then only closes the window.
        if (_tplPart is not { } part) return;
        rawIcon.SetTexture(part.icon);
        txtDesc.Value = UtilsFunc.I18n("ui.icon.unlock.desc", UtilsFunc.I18n(part.nameId));
        Unwrap([rawIcon.Node], [btnSet, btnOK]);
    }
}
