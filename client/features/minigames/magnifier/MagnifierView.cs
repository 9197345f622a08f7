/*
 * Shows one hidden-object picture and its progress, both read from moduleMagnifier through Data.
 * SetData checks the template, sets the bar and asks the pool for the picture, whose callback
 * starts the MagnifierEffect on it. Each find then arrives as an event in Refresh, which updates
 * picture, count and bar. OnHide gives the picture back to the pool.
 */
namespace Town;

/// <summary>A hidden-object game: a picture under a lens, and how much of what is hidden in it was found.</summary>
public sealed class MagnifierView : LayoutBase
{
    public Node mask, btnHelp, btnClose;
    public Text lblTitle, lblFound, lblProgress;
    public Slider slider;

    /// <summary>Points at the close button once everything is found.</summary>
    public UIFingerAnim ef_finger;

    /// <summary>Holds the picture, which is a template of its own.</summary>
    public Node pfb_parent;

    (string Name, Node Piece)? _picture;
    string _mapId = "", _itemId = "";

    public static void Show(string mapId, string itemId) => Open<MagnifierView>(view => view.SetData(mapId, itemId));

    [Sample("glasses")] static void ShowSample() => Show("1", "24610");

    protected override void OnCreated() => btnHelp.OnTap(static () => HelpItemView.Show("ui.magnifier.help"));

    public override void OnShow()
    {
        ef_finger.Node.SetActive(false);
        Listen(moduleMagnifier, ModuleMagnifier.EVENT_MAGNIFIER_UPDATE, Refresh);
    }

    public override void OnHide()
    {
        MapCameraController.instance.MoveZPosRevert();
        if (_picture is { } picture && picture.Piece.Exists())
            ObjectPoolManager.Instance.ReturnObject(picture.Name, picture.Name, picture.Piece, is_ui: true);
        _picture = null;
    }

    /// <summary>
    /// The module creates an empty record for unknown ids, so what can be missing is the template;
    /// hence the tests for tpl.
    /// </summary>
    RespCommon.MagnifierData Data => moduleMagnifier.GetMagnifierData(_mapId, _itemId);

    void SetData(string mapId, string itemId)
    {
        _mapId = mapId;
        _itemId = itemId;
        if (Data is not { tpl: { } row } data)
        {
            Hide();
            return;
        }
        slider.Value = (float)data.magnifierItems.Length / row.itemIds.Length;
        ShowCount();
        string name = row.prefab;
        ObjectPoolManager.Instance.GetObject(name, name, piece =>
        {
            if (piece is null) return;
            // The picture may arrive after the window has closed or when one is already in place;
            // it then goes straight back to the pool.
            if (!isShow || _picture is not null)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, piece, is_ui: true);
                return;
            }
            _picture = (name, piece);
            piece.SetParent(pfb_parent, keepPlace: false);
            piece.SetActive(true);
            // Data is read again, since the module may have replaced its list while the picture
            // was loading.
            piece.Get<MagnifierEffect>()!.SetData(Data, isInit: true);
        }, is_ui: true);
    }

    /// <param name="isFilling">Whether the bar is still filling up.</param>
    void ShowCount(bool isFilling = false)
    {
        if (Data is not { tpl: { } row } data) return;
        lblTitle.Value = UtilsFunc.I18n(row.title);
        // With 5 of 5 found, "5/5" stays until the bar is full; only then does the completed text
        // appear.
        bool isAll = data.magnifierItems.Length == row.itemIds.Length && !isFilling;
        lblFound.Node.SetActive(!isAll);
        lblProgress.Value = isAll ? UtilsFunc.I18n("ui.achievement.completed") : $"{data.magnifierItems.Length}/{row.itemIds.Length}";
    }

    /// <summary>Shows a new find, or takes back one that the server refused.</summary>
    void Refresh()
    {
        if (Data is not { tpl: { } row } data) Hide();
        else
        {
            _picture?.Piece.Get<MagnifierEffect>()?.SetData(data, isInit: false);
            float share = (float)data.magnifierItems.Length / row.itemIds.Length;
            // Taken before the bar moves. The last find sends a second event once the server has
            // answered; by then the bar is at 1, so the celebration does not repeat.
            bool isMore = slider.Value < share;
            // A refused last find drops the share below 1, and the finger must go again.
            if (share < 1) ef_finger.Node.SetActive(false);
            ShowCount(isFilling: isMore);
            slider.MoveValue(share, 0.6f).OnComplete(() =>
            {
                if (!isMore || share < 1) return;
                ShowCount();
                lblProgress.Node.PunchScale(new(0.25f), 0.3f, vibrato: 1, elasticity: 0);
                SoundManager.Instance.PlayEffect("win");
                ef_finger.Node.SetActive(true);
                ef_finger.SetShowFinger(UIFingerAnimType.click_bottom);
                _picture?.Piece.Get<MagnifierEffect>()?.Blink();
            });
        }
    }
}
