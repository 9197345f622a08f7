namespace Town;

/// <summary>What a player agrees to before the first game.</summary>
public sealed class UserAgreementView : LayoutBase
{
    /// <summary>The preference with the player's answer: 1 for yes.</summary>
    internal const string ANSWER = "QZ_CHECK_USER_AGREEMENT";

    public Node btnClose, btnAgree;
    public LoopList listView;

    (bool IsTitle, string Id)[] list_texts = [];

    public override void OnShow()
    {
        btnAgree.OnTap(() => Decide(1));
        btnClose.OnTap(() => Decide(0));
        list_texts =
        [
            .. from section in Settings.PolicyNameId.Split('|', StringSplitOptions.RemoveEmptyEntries)
               from line in section.Split(',').Index()
               select (line.Index == 0, line.Item)
        ];
        listView.Show<UserAgreementItem>(list_texts.Length,
            (cell, row) => cell.SetData(moduleLang.GetText(list_texts[row].Id), list_texts[row].IsTitle));
    }

    public override void OnHide() => EventManager.Instance.PostEvent(EventConfig.USERAGREEMENT_UPDATE);

    void Decide(int answer)
    {
        Preferences.Set(ANSWER, answer);
        Hide();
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
