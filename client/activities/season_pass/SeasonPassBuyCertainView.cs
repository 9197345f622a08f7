/*
 * Puts the given price into a question and runs the caller's callback only if the player confirms;
 * cancelling just hides the window.
 */
namespace Town;

/// <summary>Asks before the player pays for the season pass.</summary>
public sealed class SeasonPassBuyCertainView : LayoutBase
{
    public Node btn_cancel, btn_certain;
    public Text lbl_buy_desc;

    /// <param name="count">The price.</param>
    public static void Show(string count, Action? callback) => Open<SeasonPassBuyCertainView>(view => view.SetData(count, callback));

    void SetData(string count, Action? callback)
    {
        lbl_buy_desc.Value = UtilsFunc.I18n("ui.seasonpass.buycertain", count);
        btn_cancel.OnTap(Hide);
        // Wired on each opening, as each brings its own callback.
        btn_certain.OnTap(() =>
        {
            callback?.Invoke();
            Hide();
        });
    }
}
