namespace Town;

/// <summary>Asks a question before there are windows. Whoever shows it has to hide it.</summary>
public sealed class StartUpConfirmView : Component
{
    public Text uiTitle, uiTips;
    public Node btn_ok, btn_cancel;

    protected override void OnCreated() => Node.Get<Canvas>()!.Order = DrawingOrder.START; // above all windows

    /// <summary>
    /// Makes a dialog without pictures and without texts from tables: the question may be about the very files that hold them.
    /// </summary>
    public static StartUpConfirmView Plain(Node parent)
    {
        var reader = new WindowReader(
            new("""<Looks><Color name="ink" value="#FFFFFF"/><Color name="ground" value="#2B2F5E"/><Color name="button" value="#5F7AD6"/></Looks>"""),
            new(), static _ => null);
        return reader.Read("""
            <Window class="StartUpConfirmView">
              <Image size="fill" color="ground"/>
              <Text name="uiTitle" font="44" size="1600 80" place="center 0 260"/>
              <Text name="uiTips" font="32" lines="9" size="1400 320" place="center 0 20"/>
              <Button name="btn_cancel" size="300 90" place="center -180 -260"><Image color="button" size="fill"/><Text text="No · 否" font="34" size="fill"/></Button>
              <Button name="btn_ok" size="300 90" place="center 180 -260"><Image color="button" size="fill"/><Text text="Yes · 是" font="34" size="fill"/></Button>
            </Window>
            """, nameof(StartUpConfirmView), "").Copy(parent).Get<StartUpConfirmView>()!;
    }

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
