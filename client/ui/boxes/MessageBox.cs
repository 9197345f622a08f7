namespace Town;

/// <summary>A message with one thing to do. Every other way out is a no.</summary>
public abstract class MessageBox : RaisableBox
{
    public Node mask, btnOK;
    public MessageButton main;

    protected Action? _callback, _onCancel;

    protected override void OnCreated()
    {
        mask.OnTap(() => Close(ok: false));
        btnOK.OnTap(() => Close(ok: true));
    }

    protected void Close(bool ok)
    {
        var action = ok ? _callback : _onCancel;
        (_callback, _onCancel) = (null, null);
        Hide();
        action?.Invoke();
    }
}
