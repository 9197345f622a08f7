namespace Town;

/// <summary>A question with one or two answers.</summary>
public sealed class ConfirmView : Component
{
    public static void Show(string title, string tips, bool tex = false, Action? funcOK = null, bool oneBtn = false, string btnOK = "", string btnCancel = "", Action? funcCancel = null) { }
}
