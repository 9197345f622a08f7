namespace Town;

/// <summary>A message with one main button. Any other way to close it counts as a no,
/// as does another message that takes its place.</summary>
public abstract class MessageBox : RaisableBox
{
    public Node mask, btnOK;
    public MessageButton main;

    Action? _callback, _onCancel;

    protected override void OnCreated()
    {
        mask.OnTap(() => Close(ok: false));
        btnOK.OnTap(() => Close(ok: true));
    }

    public override void OnHide()
    {
        base.OnHide();
        Ask(null, null);
    }

    protected void Ask(Action? callback, Action? onCancel)
    {
        var unanswered = _onCancel;
        _callback = callback;
        _onCancel = onCancel;
        unanswered?.Invoke();
    }

    protected void Close(bool ok)
    {
        var action = ok ? _callback : _onCancel;
        _callback = null;
        _onCancel = null;
        Hide();
        action?.Invoke();
    }
}
