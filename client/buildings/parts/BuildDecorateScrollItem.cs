/*
 * Draws one cell of an endless wheel, which keeps a small pool of cells and calls SetData again as
 * entries move into view. A tap asks the wheel to scroll here, and a long press shows the part's
 * name. The cell stores no selection of its own: it asks the wheel whenever one of the wheel's two
 * events fires.
 */
namespace Town;

/// <summary>A part on its wheel: its picture, whether it is still locked, and whether it is new.</summary>
public sealed class BuildDecorateScrollItem : Component
{
    static readonly Color _halfWhite = new(1, 1, 1, 0.5f);

    public Image imageBg, rawIcon, imageNone;

    /// <summary>The backgrounds for the selected part and for the others.</summary>
    public Node selected, unselect;
    public Node hint_lock, hint_new;

    TplMapBuildingPart? _tpl;
    BuildDecorateScrollCtrl? _handle;
    bool _isSubscribed;

    protected override void OnCreated()
    {
        imageBg.Node.OnTap(() => _handle?.ScrollToItem(Node));
        hint_lock.OnTap(() =>
        {
            if (_tpl is not null) moduleView.ShowStaticTipsWithId(_tpl.desc);
        });
        EventListener.Get(imageBg.Node).onLongPress = (_, isHeld) =>
        {
            var tips = Node.GetAbove<BuildDecorateView>()!.partTips;
            if (isHeld && _tpl is not null) tips.Show(imageBg.Node, _tpl.nameId);
            else tips.Hide();
        };
    }

    protected override void OnEnabled() => Subscribe(true);

    protected override void OnDisabled() => Subscribe(false);

    void Subscribe(bool on)
    {
        // Before the first SetData there is no wheel, so OnEnabled does nothing and SetData
        // subscribes instead. The flag keeps the handlers from being added twice when both ask for
        // it.
        if (_handle is not { } wheel || on == _isSubscribed) return;
        _isSubscribed = on;
        if (on)
        {
            wheel.selectChangeEvent += _RefreshSelectStatus;
            wheel.scrollChangeEvent += _RefreshSelectStatus;
        }
        else
        {
            wheel.selectChangeEvent -= _RefreshSelectStatus;
            wheel.scrollChangeEvent -= _RefreshSelectStatus;
        }
    }

    public void SetData(TplMapBuildingPart? tpl, BuildDecorateScrollCtrl handle)
    {
        if (handle != _handle)
        {
            // Has to come before the field changes, because Subscribe removes the handlers from
            // whatever wheel _handle holds.
            Subscribe(false);
            _handle = handle;
            Subscribe(true);
        }
        _tpl = tpl;
        Refresh();
    }

    public void Refresh()
    {
        // The wheel activates a cell before it calls SetData, so only unused cells are skipped
        // here.
        if (!Node.Active) return;
        _RefreshSelectStatus();
        bool isLocked = _tpl is not null && !moduleMapBuilding.IsPartUnlocked(_tpl.id);
        imageNone.Node.SetActive(_tpl is null);
        rawIcon.Node.SetActive(_tpl is not null);
        hint_lock.SetActive(isLocked);
        hint_new.SetActive(_tpl is not null && !isLocked && moduleMapBuilding.IsNewUnlockedPart(_tpl.id));
        if (_tpl is null) return;
        rawIcon.SetTexture(_tpl.icon);
        rawIcon.SetGreyColor(isLocked);
    }

    /// <summary>
    /// Nothing is highlighted while the wheel turns. At rest, null equals null, so the cell for no
    /// part counts as selected when none is chosen.
    /// </summary>
    void _RefreshSelectStatus() => _SetSelect(_handle is { } wheel && !wheel.IsScrolling() && wheel.GetSelectedData() == _tpl);

    void _SetSelect(bool on)
    {
        selected.SetActive(on);
        unselect.SetActive(!on);
        rawIcon.Color = on ? Color.White : _halfWhite;
    }
}
