namespace Town;

/// <summary>What a player agrees to before the first game.</summary>
public sealed class UserAgreementView : LayoutBase
{
    public Node btnClose, btnAgree;
    public Text lblAgree;
    public LoopList listView;

    (bool IsTitle, string Id)[] list_texts = [];
    Action? _goOn;

    /// <param name="goOn">What the player wanted to do. It is done if they agree.</param>
    public static void Show(Action goOn) => Open<UserAgreementView>(view =>
    {
        view._goOn = goOn;
        view.lblAgree.Value = UtilsFunc.I18n("ui.agreement.play");
    });

    public override void OnShow()
    {
        btnAgree.OnTap(() => Decide(1));
        btnClose.OnTap(() => Decide(0));
        lblAgree.Value = UtilsFunc.I18n("ui.agreement.agree");
        list_texts =
        [
            .. from section in ModuleTemplate.GetConfigValue("account.PolicyNameId", "").Split('|', StringSplitOptions.RemoveEmptyEntries)
               from line in section.Split(',').Index()
               select (line.Index == 0, line.Item)
        ];
        listView.Show<UserAgreementItem>(list_texts.Length,
            (cell, row) => cell.SetData(ZOZire.moduleLang.GetText(list_texts[row].Id), list_texts[row].IsTitle));
    }

    public override void OnHide()
    {
        _goOn = null;
        EventManager.Instance.PostEvent(EventConfig.USERAGREEMENT_UPDATE);
    }

    void Decide(int answer)
    {
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", answer);
        var goOn = answer == 1 ? _goOn : null;
        Hide();
        goOn?.Invoke();
    }
}

/// <summary>A line of the agreement or of a notice. It grows with its text.</summary>
public sealed class UserAgreementItem : Component
{
    public Text lblTitle, lblValue;

    public void SetData(string text, bool isTitle)
    {
        lblTitle.Node.SetActive(isTitle);
        lblValue.Node.SetActive(!isTitle);
        (isTitle ? lblTitle : lblValue).Value = text;
    }
}
