/*
 * Shows an item and waits for a choice: the use button hides the window and calls one callback,
 * closing by hand the other. The toggle's state is saved for each user, and IsSilent reads it
 * back.
 */
namespace Town;

/// <summary>Asks before an item is used in the stacking game, until the player no longer wants to be asked.</summary>
public sealed class FlyingCakeUseItemView : LayoutBase
{
    public Node mask, btn_use;
    public Picture icon_item;
    public Text lbl_title, lbl_item_info;
    public Toggle no_show_toggle;

    Action? _use, _dismissed;

    static string Key => $"FlyingCakeUseItem_{moduleUser.userId}";

    public static bool IsSilent => Preferences.GetInt(Key) == 1;

    /// <summary>
    /// This opens the window even if IsSilent is true; the caller has to check that first, as
    /// UseItem does.
    /// </summary>
    public static void Show(string item_id, Action? func, Action? faild_func) =>
        Open<FlyingCakeUseItemView>(view => view.SetData(item_id, func, faild_func));

    protected override void OnCreated()
    {
        // Saved as soon as it changes, so it holds even if the player then closes the window
        // without using the item.
        no_show_toggle.Changed += static isOn => Preferences.Set(Key, isOn ? 1 : 0);
        btn_use.OnTap(() =>
        {
            Hide();
            _use?.Invoke();
        });
    }

    void SetData(string item_id, Action? func, Action? faild_func)
    {
        _use = func;
        _dismissed = faild_func;
        no_show_toggle.On = IsSilent;
        if (moduleTpl.GetItemTpl(item_id) is not { } item) return;
        lbl_title.Value = UtilsFunc.I18n(item.nameId);
        lbl_item_info.Value = UtilsFunc.I18n(item.desc);
        icon_item.SetTexture(item.icon);
    }

    protected override void CloseByHand()
    {
        Hide();
        _dismissed?.Invoke();
    }
}
