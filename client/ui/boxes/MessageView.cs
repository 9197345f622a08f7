namespace Town;

/// <summary>A text of any length with one main button. It takes text keys; a description that isn't a key is shown as it is.</summary>
public sealed class MessageView : MessageBox
{
    const float LOWEST = 400, HIGHEST = 620;

    public Node paper, btnClose, btnCancel;
    public Text txtTitle, txtDesc, txtCancel;
    public ScrollArea scrollView;

    public static void Show(string titleId, string descId, string btnId, Action? callback = null, bool top = false, bool center = false) =>
        Open<MessageView>(view =>
        {
            view.SetData(titleId, descId, btnId, callback, red: false, center, cancel: false, "");
            if (top) view.BringTop();
        });

    /// <summary>Shows the message and returns whether the player chose the main button.</summary>
    public static Task<bool> ShowAsync(string titleId, string descId, string btnId, bool red = false, bool center = false,
        bool cancel = false, string cancelId = "")
    {
        var answer = new TaskCompletionSource<bool>();
        Open<MessageView>(view =>
        {
            view.SetData(titleId, descId, btnId, null, red, center, cancel, cancelId);
            view.Ask(() => answer.TrySetResult(true), () => answer.TrySetResult(false));
        });
        return answer.Task;
    }

    public void SetData(string titleId, string descId, string btnId, Action? callback, bool red, bool center, bool cancel, string cancelId)
    {
        txtTitle.Value = UtilsFunc.I18n(titleId);
        txtDesc.Value = moduleLang.Knows(descId) ? UtilsFunc.I18n(descId) : descId;
        main.SetStyle(UtilsFunc.I18n(btnId), red);
        txtCancel.Value = UtilsFunc.I18n(cancelId == "" ? "ui.btn.cancel" : cancelId);
        btnCancel.SetActive(cancel);
        btnCancel.Get<Styles>()?.Apply(red ? "safe" : "other"); // the way out of something dangerous is the green one
        txtDesc.Align = center ? Align.Center : Align.Left;
        Ask(callback, null);
        FitText();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var way in new[] { btnClose, btnCancel }) way.OnTap(() => Close(ok: false));
    }

    /// <summary>Makes the window as high as its text; long ones can be scrolled.</summary>
    void FitText()
    {
        Layouts.Run(); // a window that opens has no sizes yet
        var view = scrollView.Node.Rect.Size;
        var size = paper.Rect.Size;
        float height = txtDesc.Measure(view.X).Y + txtDesc.FontSize;
        paper.Rect.Size = size with { Y = Math.Clamp(size.Y - view.Y + height, LOWEST, HIGHEST) };
        Layouts.Run();
        view = scrollView.Node.Rect.Size;
        txtDesc.Node.Rect.Size = new(view.X, MathF.Max(height, view.Y));
        scrollView.Content = txtDesc.Node;
        scrollView.Enabled = view.Y < height;
        scrollView.Position = Vector2.Zero;
    }
}
