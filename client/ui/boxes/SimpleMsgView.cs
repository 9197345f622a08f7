namespace Town;

/// <summary>One sentence and one button. It takes text keys.</summary>
public sealed class SimpleMsgView : MessageBox
{
    public Text txtDesc;

    public static void Show(string descId, string btnId, bool red = false, Action? callback = null, Action? onCancel = null) =>
        Open<SimpleMsgView>(view => view.SetData(descId, btnId, red, callback, onCancel));

    /// <summary>Shows the sentence and returns whether the player pressed the button.</summary>
    public static Task<bool> ShowAsync(string descId, string btnId, bool red = false)
    {
        var answer = new TaskCompletionSource<bool>();
        Show(descId, btnId, red, () => answer.TrySetResult(true), () => answer.TrySetResult(false));
        return answer.Task;
    }

    public void SetData(string descId, string btnId, bool red, Action? callback, Action? onCancel)
    {
        txtDesc.Value = UtilsFunc.I18n(descId);
        main.SetStyle(UtilsFunc.I18n(btnId), red);
        Ask(callback, onCancel);
    }
}
