/*
 * Puts a yes-or-no question and gives the result to the callback passed to Show. Only btnOK means
 * yes; the mask, the close button and btnCancel all mean no. Both ways end in Answer, which hides
 * the window first and calls back AFTER seconds later.
 */
using System.Text.RegularExpressions;

namespace Town;

/// <summary>Asks whether adverts may know who is watching. Closing it means no.</summary>
public sealed partial class GDPRAgreementView : LayoutBase
{
    const float AFTER = 0.1f;

    public Node mask, btnClose, btnOK, btnCancel;
    public Text txtMessage;

    Action<bool>? _callback;
    string _linkTargetUrl = "";

    KeywordUnderline linkCtrl => txtMessage.Node.GetOrAdd<KeywordUnderline>();

    public static void Show(Action<bool> callback) => Open<GDPRAgreementView>(view => view.SetData(callback));

    public void SetData(Action<bool> callback) => _callback = callback;

    protected override void OnCreated()
    {
        string text = UtilsFunc.I18n("ui.gdpr.message");
        // Group 1 of the match is the link target, group 2 the words to show. The whole tag is
        // replaced by those words, which also become the keyword of linkCtrl. Without a match the
        // text is shown unchanged.
        if (Link().Match(text) is { Success: true } link)
        {
            _linkTargetUrl = link.Groups[1].Value;
            linkCtrl.keyword = link.Groups[2].Value;
            text = text.Replace(link.Value, link.Groups[2].Value, StringComparison.Ordinal);
            linkCtrl.onClick = () => Browser.Open(_linkTargetUrl);
        }
        txtMessage.Value = text;
    }

    public override void OnShow()
    {
        foreach (var no in (Node[])[mask, btnClose, btnCancel]) no.OnTap(OnCancel);
        btnOK.OnTap(OnOK);
    }

    void OnOK() => Answer(true);

    void OnCancel() => Answer(false);

    void Answer(bool agrees)
    {
        Hide();
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            // Cleared before the call, so that a second tap during the delay cannot give another
            // answer.
            var callback = _callback;
            _callback = null;
            callback?.Invoke(agrees);
        }, AFTER);
    }

    [GeneratedRegex("<u><link=(.*)>(.*)</link></u>")]
    private static partial Regex Link();
}
