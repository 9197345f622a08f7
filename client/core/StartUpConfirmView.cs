namespace Town;

/// <summary>Asks one question before there are windows. Whoever shows it hides it.</summary>
public sealed class StartUpConfirmView : Component
{
    public Text uiTitle, uiTips;
    public Node btn_ok, btn_cancel;

    /// <summary>Takes finished texts. Each call replaces the handlers of the one before.</summary>
    public void Show(string title, string tips, Action ok_handler, Action cancel_handler)
    {
        if (!this.Exists()) return;
        Node.SetActive(true);
        uiTitle.Value = title;
        uiTips.Value = tips;
        btn_ok.OnTap(ok_handler);
        btn_cancel.OnTap(cancel_handler);
        foreach (var answer in (Node[])[btn_ok, btn_cancel]) EventListener.Get(answer).answersWhileBusy = true;
    }

    /// <summary>Takes text keys; true for OK.</summary>
    public Task<bool> Show(string title, string tips) => Ask(UtilsFunc.I18n(title), UtilsFunc.I18n(tips));

    /// <summary>Takes finished texts; true for OK.</summary>
    public Task<bool> Ask(string title, string tips)
    {
        var answer = new TaskCompletionSource<bool>();
        Show(title, tips, () => answer.TrySetResult(true), () => answer.TrySetResult(false));
        return answer.Task;
    }

    public void Hide() => Node.SetActive(false);
}
