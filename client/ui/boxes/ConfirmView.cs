namespace Town;

/// <summary>A question with one or two answers and the face of somebody who asks it. It takes texts, not keys.</summary>
public sealed class ConfirmView : RaisableBox
{
    static readonly string[] DefaultFace = ["npcicon", "1016"];

    sealed record Question(string Title, string Tips, bool Tex, Action? OK, bool OneBtn, string BtnOK, string BtnCancel, Action? Cancel,
        string[]? TexInfo, string HelpId);

    public Node mask, btn_close, btn_help, btn_ok, btn_cancel, tips_sprite;
    public Text lbl_title, lbl_desc, lbl_btn_ok, lbl_btn_cancel;
    public RawImage tips_tex, tips_tex_custom;

    /// <summary>Questions that a later one has replaced; they return after it.</summary>
    readonly Stack<Question> _waiting = [];
    Question? _asked;

    /// <param name="tex">Whether to show the box's own picture instead of somebody's face.</param>
    /// <param name="tex_info">Another picture: its bundle and name.</param>
    public static void Show(string title, string tips, bool tex = false, Action? funcOK = null, bool oneBtn = false, string btnOK = "",
        string btnCancel = "", Action? funcCancel = null, string[]? tex_info = null, string helpId = "")
    {
        if (btnOK == "") btnOK = UtilsFunc.I18n(oneBtn ? "ui.ok" : "ui.yes");
        if (btnCancel == "") btnCancel = UtilsFunc.I18n("ui.no");
        Open<ConfirmView>(view => view.SetData(title, tips, tex, funcOK, oneBtn, btnOK, btnCancel, funcCancel, tex_info, helpId));
    }

    public void SetData(string title, string tips, bool tex, Action? funcOK, bool oneBtn, string btnOK, string btnCancel,
        Action? funcCancel, string[]? tex_info, string helpId)
    {
        if (_asked is not null) _waiting.Push(_asked);
        Ask(new(title, tips, tex, funcOK, oneBtn, btnOK, btnCancel, funcCancel, tex_info, helpId));
    }

    public override void OnShow()
    {
        base.OnShow();
        foreach (var way in new[] { mask, btn_close, btn_cancel }) way.OnTap(() => Answer(_asked?.Cancel));
        btn_ok.OnTap(() => Answer(_asked?.OK));
    }

    public override void OnHide()
    {
        base.OnHide();
        _asked = null;
        _waiting.Clear();
    }

    void Ask(Question question)
    {
        _asked = question;
        AnswersFrom = Math.Max(AnswersFrom, Clock.Time);
        lbl_title.Value = question.Title;
        lbl_desc.Value = question.Tips;
        lbl_btn_ok.Value = question.BtnOK;
        lbl_btn_cancel.Value = question.BtnCancel;
        lbl_title.Node.SetActive(question.Title != "");
        btn_cancel.SetActive(!question.OneBtn);

        bool isOwn = !question.Tex && question.TexInfo is { Length: 2 };
        tips_sprite.SetActive(question.Tex);
        tips_tex.Node.SetActive(!question.Tex && !isOwn);
        tips_tex_custom.Node.SetActive(isOwn);
        if (isOwn) tips_tex_custom.SetTexture(question.TexInfo!);
        else if (!question.Tex) tips_tex.SetTexture(DefaultFace);

        btn_help.SetActive(question.HelpId != "");
        if (question.HelpId != "") btn_help.OnTap(() => HelpItemView.Show(question.HelpId, ""));
    }

    /// <summary>Acts on the answer. The box stays open if that leads to another question.</summary>
    void Answer(Action? action)
    {
        _asked = null;
        action?.Invoke();
        if (_asked is not null || GUIManager.Instance.IsComing(LayoutType.ConfirmView)) return;
        if (_waiting.TryPop(out var earlier)) Ask(earlier);
        else Hide();
    }
}
