/*
 * Runs the painting window around one kite, whose strokes and undo steps live in root. SetData
 * finds the kite for a building and loads the work saved under the current schedule's key.
 * Swatches and the colour panel set the brush, and a clicked part is then painted with it. Submit
 * passes the finished painting to the choosing window if this is a reproduction, otherwise to the
 * confirming one, while Save runs on hiding.
 */
namespace Town;

/// <summary>The window of the painting game: a blank kite and a colour picker. Unfinished work is kept until the event is over.</summary>
public sealed class TurkeyDrawView : LayoutBase
{
    public Node mask, btnReset, btnSubmit, btnUndo, btnClose, btnHelp;
    public PSColorPanel colorPanel;
    public Text lblTitle;

    /// <summary>The colours to paint with. The first one is whatever was picked on the panel.</summary>
    public Image[] imgPickColors;
    public Toggle[] tglPickColors;
    public TurkeyDrawRootItem root;
    public Color defaultColor = Color.Parse("E5533D");

    string? _tplId;

    /// <summary>The key under which the unfinished kite is saved, one for each festival.</summary>
    string _workKey = "";
    /// <summary>
    /// True at first and after a reconnect, so a picked colour otherwise survives closing and
    /// reopening.
    /// </summary>
    bool _needResetColor = true;

    public override bool HideMainMenu => true;

    public static void Show(int resource_id) => Open<TurkeyDrawView>(view => view.SetData(resource_id));

    protected override void OnCreated()
    {
        var group = Node.GetOrAdd<ToggleGroup>();
        for (int i = 0; i < tglPickColors.Length; i++)
        {
            var swatch = imgPickColors[i];
            tglPickColors[i].Group = group;
            tglPickColors[i].Changed += isOn =>
            {
                if (isOn) root.UpdateCurColor(swatch.Color);
            };
        }
        colorPanel.OnColorChanged += color =>
        {
            // The swatch must change before its toggle turns on, because the toggle's handler
            // reads the brush colour from it. The direct call below covers a toggle that was
            // already on.
            imgPickColors[0].Color = color;
            tglPickColors[0].On = true;
            root.UpdateCurColor(color);
        };
        btnSubmit.OnTap(Submit);
        btnReset.OnTap(() =>
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.turkeydraw.reset.desc"), funcOK: root.ResetColor));
        btnUndo.OnTap(() =>
        {
            if (!root.Undo()) moduleView.ShowStaticTipsWithId("ui.kites.noundo");
        });
        moduleView.RegistListener(ModuleView.EVENT_AUTO_RECONNECT, OnReconnect);
    }

    protected override void OnDestroyed()
    {
        // Pairs with the registration in OnCreated, so the listener lasts as long as the window,
        // not just while it is shown.
        moduleView?.RemoveListener(ModuleView.EVENT_AUTO_RECONNECT, OnReconnect);
        base.OnDestroyed();
    }

    void OnReconnect(string name, params object?[] param) => _needResetColor = true;

    public override void OnShow()
    {
        if (_needResetColor) imgPickColors[0].Color = defaultColor;
        _needResetColor = false;
        var (hue, saturation, value) = PSColorPanel.ToHsv(imgPickColors[0].Color);
        colorPanel.SetColor(hue, saturation, value);
        Listen(moduleTurkeyDraw, ModuleTurkeyDraw.EVENT_DATA_UPDATE, () =>
        {
            if (!moduleTurkeyDraw.CanSubmit(_tplId)) Hide();
        });
        Listen(EventConfig.EVENT_CLICKED_SPRITE_ON_UI, param =>
        {
            // Ignores clicks whose front node is neither this window nor below it, and parts
            // without an Image.
            if (param is [Node part, Node front] && (front == Node || front.IsBelow(Node)) && part.Get<Image>() is { } image)
                root.UpdateSpriteColor(image);
        });
    }

    void SetData(int resource_id)
    {
        _tplId = moduleTurkeyDraw.GetTplIdByBuildingId(resource_id);
        _workKey = moduleActivity.GetCurMapScheduleId() + "_TurkeyDraw";
        btnHelp.OnTap(() => HelpItemView.Show("ui.turkeydraw.help", $"{resource_id}"));
        if (moduleTpl.GetTurkeyDrawTpl(_tplId) is not { } row) return;
        lblTitle.Value = UtilsFunc.I18n(row.nameId);
        root.SetData(_tplId, UtilsFunc.GetString(_workKey));
    }

    void Submit()
    {
        // GetData gives "" until the kite's model has loaded, so an early tap does nothing.
        if (_tplId is null || root.GetData(true) is not { Length: > 0 } content) return;
        if (moduleTurkeyDraw.IsReproduction(_tplId)) TurkeyDrawReproductionView.Show(content, _tplId);
        else TurkeyDrawConfirmView.Show(content, _tplId, isConfirm: true);
    }

    protected override void CloseByHand()
    {
        // Asks only if the painting differs from the saved one; a kite that hasn't loaded can't
        // have been changed.
        if (!root.IsThere || root.Work == UtilsFunc.GetString(_workKey)) Hide();
        else ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.turkeydraw.quit.desc"), funcOK: Hide);
    }

    public override void OnHide() => Save();

    /// <summary>Saves the unfinished kite. One that was handed in has left the easel.</summary>
    internal void Save()
    {
        // Without the IsThere check, closing before the model loads would overwrite the saved work
        // with "", since Work is empty then.
        if (root.IsThere) UtilsFunc.SetString(_workKey, moduleTurkeyDraw.CanSubmit(_tplId) ? root.Work : "");
    }
}
