namespace Town;

/// <summary>Lets players change their name.</summary>
public sealed class ChangeNameView : LayoutBase
{
    public Node mask, btnClose, btnConfirm;
    public TextInput inputName;

    /// <summary>Whether a name is being sent, or the player is reading what is wrong with it.</summary>
    bool _isAsking;

    /// <summary>Whether the player closed the window while writing: then the name stays as it was.</summary>
    bool _isLeft;

    public static void Show() => Open<ChangeNameView>();

    protected override void OnCreated()
    {
        btnConfirm.OnTap(() => _OnChangeName(inputName.Text));
        inputName.Submitted += name => _OnChangeName(name).Forget();
        inputName.Ended += name =>
        {
            bool isLeaving = _isLeft || (PointerEvents.Hit(Input.Position) is { } touched && IsWayOut(touched));
            if (!isLeaving) _OnChangeName(name).Forget();
        };
    }

    public override void OnShow()
    {
        _isLeft = false;
        inputName.Text = PlainWords.AsTyped(PlayerDataManager.Instance.Player?.UserName ?? "");
        inputName.StartWriting(anew: true);
    }

    public override void OnHide() => _isLeft = true;

    /// <summary>Sends another name to the server. If it is the old one, the player is done.</summary>
    async Task _OnChangeName(string name)
    {
        if (_isAsking || moduleUser.account is not { } account) return;
        if (name == PlainWords.AsTyped(account.name))
        {
            Hide();
            return;
        }
        using (Meanwhile.On(on => _isAsking = on)) await Paint(account, name);
    }

    /// <summary>Checks a name, and paints it on the letterbox if the server accepts it.</summary>
    async Task Paint(RespGameInit.Account account, string name)
    {
        int width = moduleLang.GetCharLength(name), least = Settings.MinNameLength, most = Settings.MaxNameLength;
        if (width < least || width > most)
        {
            await moduleView.MessageBox(UtilsFunc.I18n(CommonTexts.SERVICE), UtilsFunc.I18n(CommonTexts.NAME_LENGTH, least, most),
                top: false);
            return;
        }
        if (await moduleNet.SendAsync(new ReqChangeName(name)) is not { } reply) return;
        account.name = reply.name ?? PlainWords.Make(name);
        if (inputName.Text == name) inputName.Text = PlainWords.AsTyped(account.name); // without the blanks at its ends
        moduleUser.DispatchEvent(ModuleUser.EVENT_ACCOUNT_NAME_UPDATE);
        moduleView.ShowStaticTips(UtilsFunc.I18n("ui.changename.done", account.name), HUDController.NEWS);
    }
}
