namespace Town;

/// <summary>Asks before gems are spent, if the player wants that. Everything that costs gems goes through here.</summary>
public sealed class CostGemConfirmView : LayoutBase
{
    public Node mask;
    public Text lbl_tips_2;
    public Node btn_ok, btn_cancel;

    Action? success_func;
    int _price;

    /// <param name="func">Spends the gems. It isn't called if the player has too few or declines, and the caller isn't told.</param>
    public static void Show(int cost_num, Action? func)
    {
        if (PlayerDataManager.Instance.Player is not { } player) return;
        if (player.GemNum < cost_num)
        {
            if (!moduleUser.payClosed) modulePayment.HandleGemNotEnough();
            else
                GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.appearance.notenough2"),
                    "ui.appearance.notenough2", "FFFFFF");
        }
        else if (cost_num > 0 && SettingManager.Instance.CurGemCostTips)
            Open<CostGemConfirmView>(view => view.SetData(cost_num, func));
        else
        {
            if (cost_num > 0) QuickTaps.IgnoreTapsAfterPaying();
            func?.Invoke();
        }
    }

    /// <summary>Asks in the same way, and returns whether the gems may be spent. They can't if the player has too few.</summary>
    public static async Task<bool> Ask(int gems)
    {
        bool agrees = false;
        Show(gems, () => agrees = true);
        await moduleView.Closed(LayoutType.CostGemConfirmView);
        return agrees;
    }

    /// <summary>Asks whether to end a wait for gems. If it is over before the player answers, nothing is spent.</summary>
    /// <param name="left">The seconds that are left of the wait.</param>
    public static void ShowHurry(int cost_num, int left, Action func)
    {
        int end = Now + left;
        Show(cost_num, () => { if (Now < end) func(); });
    }

    [Sample("spend")] static void ShowSample() => Open<CostGemConfirmView>(static view => view.SetData(30, null));

    public void SetData(int cost_num, Action? func)
    {
        success_func = func;
        _price = cost_num;
        lbl_tips_2.Value = $"{cost_num}?";
    }

    public override void OnShow()
    {
        mask.OnTap(() => // a tap outside decides nothing
        {
            btn_cancel.Pulse();
            btn_ok.Pulse();
        });
        btn_cancel.OnTap(Hide);
        btn_ok.OnTap(() =>
        {
            var spend = success_func;
            success_func = null;
            Hide();
            if (spend is not null && PlayerDataManager.Instance.Player?.GemNum < _price)
                Show(_price, spend); // something else has cost gems meanwhile
            else spend?.Invoke();
        });
    }
}
