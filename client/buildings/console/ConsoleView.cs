namespace Town;

/// <summary>A bar that asks whether to keep a change on the map. However it closes, exactly one of the caller's actions runs.</summary>
public sealed class ConsoleView : LayoutBase
{
    static readonly Color Off = new(0.5f, 0.5f, 0.5f);

    public Node btn_cancel;
    public Image btn_ok, btn_store, btn_sell;

    bool is_ok_enable = true, is_store_enable = true;
    Func<bool>? cur_ok_condition, cur_store_condition, cur_force_quit_condition;
    Action? cur_cancel;

    /// <summary>Whether closing the bar now cancels the change.</summary>
    bool forceQuit = true;

    public override bool HideMainMenu => true;

    /// <param name="ok_condition">While it returns false, the button is grey, and a tap on it says why.</param>
    /// <param name="force_quit_condition">As soon as it returns true, the change is cancelled.</param>
    public static void Show(Action? ok, Action? cancel, Action? store = null, Func<bool>? ok_condition = null, string ok_unable_tips = "",
            Func<bool>? store_condition = null, string store_unable_tips = "", Action? sell = null,
            Func<bool>? force_quit_condition = null) =>
        Open<ConsoleView>(view =>
            view.SetData(ok, cancel, store, ok_condition, ok_unable_tips, store_condition, store_unable_tips, sell, force_quit_condition));

    public void SetData(Action? ok, Action? cancel, Action? store, Func<bool>? ok_condition, string ok_unable_tips,
        Func<bool>? store_condition, string store_unable_tips, Action? sell, Func<bool>? force_quit_condition)
    {
        cur_ok_condition = ok_condition;
        cur_store_condition = store_condition;
        cur_force_quit_condition = force_quit_condition;
        cur_cancel = cancel;
        Bind(btn_ok.Node, () => is_ok_enable, ok, ok_unable_tips);
        Bind(btn_store.Node, () => is_store_enable, store, store_unable_tips);
        Bind(btn_sell.Node, static () => true, sell, "");
        Bind(btn_cancel, static () => true, cancel, "");
        btn_cancel.SetActive(true);
        CheckConditions();
    }

    void Bind(Node button, Func<bool> isEnabled, Action? action, string unable_tips)
    {
        button.SetActive(action is not null);
        button.OnTap(() =>
        {
            if (isEnabled())
            {
                forceQuit = false;
                Hide();
                action?.Invoke();
            }
            else if (unable_tips != "") moduleView.ShowStaticTipsWithId(unable_tips);
        });
    }

    public void SetOkEnable(bool is_enable) => (is_ok_enable, btn_ok.Color) = (is_enable, is_enable ? Color.White : Off);

    public void SetStoreEnable(bool is_enable) => (is_store_enable, btn_store.Color) = (is_enable, is_enable ? Color.White : Off);

    protected override void Update()
    {
        if (!isShow) return;
        CheckConditions();
        if (cur_force_quit_condition?.Invoke() == true) Hide();
    }

    void CheckConditions()
    {
        SetOkEnable(cur_ok_condition?.Invoke() ?? true);
        SetStoreEnable(cur_store_condition?.Invoke() ?? true);
    }

    public override void OnShow()
    {
        forceQuit = true;
    }

    public override void OnHide()
    {
        var cancel = forceQuit ? cur_cancel : null;
        Clear();
        cancel?.Invoke();
    }

    /// <summary>Forgets the caller's actions: closing runs none of them any more.</summary>
    public void Clear()
    {
        cur_ok_condition = cur_store_condition = cur_force_quit_condition = null;
        cur_cancel = null;
        is_ok_enable = is_store_enable = forceQuit = true;
    }
}
