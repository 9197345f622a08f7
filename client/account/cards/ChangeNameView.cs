namespace Town;

/// <summary>Lets players change their name.</summary>
public sealed class ChangeNameView : LayoutBase
{
    public Node mask, btnClose, btnConfirm;
    public TextInput inputName;

    /// <summary>Whether a name is being sent, or the player is reading what is wrong with it.</summary>
    bool _isAsking;

    /// <summary>Whether the player is done: then the window closes once the name is accepted.</summary>
    bool _isDone;

    /// <summary>Whether the player closed the window while writing: then the name stays as it was.</summary>
    bool _isLeft;

    public static void Show() => Open<ChangeNameView>();

    protected override void OnCreated()
    {
        btnConfirm.OnTap(Finish);
        inputName.Submitted += _ => Finish();
        inputName.Ended += name =>
        {
            bool isLeaving = _isLeft || PointerEvents.Hit(Input.Position) is { } touched && IsWayOut(touched);
            if (!isLeaving) _OnChangeName(name).Forget();
        };
    }

    public override void OnShow()
    {
        _isDone = _isLeft = false;
        inputName.Text = PlainWords.AsTyped(PlayerDataManager.Instance.Player?.UserName ?? "");
        inputName.StartWriting(anew: true);
    }

    public override void OnHide() => _isLeft = true;

    void Finish()
    {
        _isDone = true;
        _OnChangeName(inputName.Text).Forget();
    }

    async Task _OnChangeName(string name)
    {
        if (_isAsking) return;
        _isAsking = true;
        try
        {
            if (!await Paint(name)) _isDone = false;
        }
        finally { _isAsking = false; }
        if (_isDone && isShow) Hide();
    }

    /// <summary>Checks a name and sends it to the server. False if the player keeps the old one.</summary>
    async Task<bool> Paint(string name)
    {
        var user = ZOZire.moduleUser;
        if (user.account is not { } account) return false;
        if (name == PlainWords.AsTyped(account.name)) return _isDone = true;
        int width = ZOZire.moduleLang.GetCharLength(name), least = ModuleTemplate.GetConfigValue("account.MinNameLength", 0),
            most = ModuleTemplate.GetConfigValue("account.MaxNameLength", int.MaxValue);
        if (width < least || width > most)
        {
            await ZOZire.moduleView.MessageBox(UtilsFunc.I18n("ui.changename.title"), UtilsFunc.I18n("100029", least, most), top: false);
            return false;
        }
        if (await ZOZire.moduleNet.SendAsync(new { op = "changeName", name }) is not { } reply) return false;
        account.name = (string?)reply["name"] ?? PlainWords.Make(name);
        user.DispatchEvent(ModuleUser.EVENT_ACCOUNT_NAME_UPDATE);
        ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.changename.done", account.name), HUDController.NEWS);
        return true;
    }
}
