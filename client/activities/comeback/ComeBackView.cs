using System.Collections;

namespace Town;

/// <summary>A letter for a returning player: an envelope to open, and a chest with it.</summary>
public sealed class ComeBackView : LayoutBase
{
    const float SHRINK = 0.5f, GROW = 0.3f, BETWEEN = 0.1f, APPEAR = 0.8f, SMALL = 0.9f;

    public Node root_envelope, btn_open, btn_claim;
    public AlphaGroup root_letter;
    public Text lbl_name, lbl_desc, lbl_sign, lbl_button;
    public Picture chest_icon;

    public static void Show() => Open<ComeBackView>();

    [Sample("letter-open")] static void ShowOpen() => Open<ComeBackView>(static view => view.StartRoutine(view.PlayOpenAnim()));

    public override void OnShow()
    {
        root_envelope.SetActive(true);
        root_envelope.LocalScale = Vector3.One;
        btn_open.SetActive(true);
        root_letter.Node.SetActive(false);
        btn_open.OnTap(() => StartRoutine(PlayOpenAnim()));
        btn_claim.OnTap(Claim);
        root_envelope.LeadsTo(btn_open);
        chest_icon.Node.LeadsTo(btn_claim);
        Fill();
    }

    public override void OnHide() => StopAllRoutines();

    void Fill()
    {
        if (moduleComeBack.GetComeBackData() is not { } data || moduleTpl.GetComeBackBaseTpl(data.comeBackId) is not { } row) return;
        lbl_name.Value = UtilsFunc.I18n("ui.comeback.dear", PlayerDataManager.Instance.Player?.UserName);
        lbl_desc.Value = UtilsFunc.I18n(row.mailContent, data.GetDays());
        chest_icon.SetTexture(moduleTpl.GetItemTpl(row.chestItemId)?.icon);
        lbl_sign.Value = UtilsFunc.I18n(row.sendName);
        lbl_button.Value = UtilsFunc.I18n(row.buttenDesc);
    }

    IEnumerator PlayOpenAnim()
    {
        btn_open.OnTap((Action?)null);
        SoundManager.Instance.PlayEffect("click_chest");
        yield return root_envelope.Scale(0, SHRINK).SetEase(Ease.InQuint).Task;
        btn_open.SetActive(false);
        var letter = root_letter.Node;
        letter.LocalScale = Vector3.Zero;
        root_letter.Alpha = 0;
        letter.SetActive(true);
        AnswersFrom = Clock.Time + GROW; // a second click would take the chest before anybody has read the letter
        letter.Scale(SMALL, GROW).SetEase(Ease.OutQuint);
        yield return Wait.Seconds(BETWEEN);
        root_envelope.SetActive(false);
        root_letter.Fade(1, APPEAR);
        yield return Wait.Seconds(GROW - BETWEEN);
        letter.Scale(1, APPEAR);
    }

    /// <summary>Claims the chest and closes. If that fails, it comes again with the next map. Then other greetings follow.</summary>
    async Task Claim()
    {
        await Here(moduleComeBack.GetComeBackFreeGift());
        Hide();
        // First the player looks at what was in the chest.
        GUIManager.Instance.WhenFree(static () => MapManager.Instance.CheckTriggerExclusionEvents(checkDeepLink: true)).Forget();
    }
}
