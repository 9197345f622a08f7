namespace Town;

/// <summary>Gives the player another name.</summary>
public sealed class ChangeNameView : LayoutBase
{
    public Node mask, btnClose, btnConfirm;
    public TextInput inputName;

    public static void Show() => Open<ChangeNameView>();

    protected override void OnCreated()
    {
        btnConfirm.OnTap(() => _OnChangeName(inputName.Text));
        inputName.Submitted += name => _OnChangeName(name).Forget();
    }

    public override void OnShow()
    {
        inputName.Text = PlainWords.AsTyped(PlayerDataManager.Instance.Player?.UserName ?? "");
        inputName.StartWriting(anew: true);
    }

    async Task _OnChangeName(string name)
    {
        var user = ZOZire.moduleUser;
        if (user.account is not { } account || name == PlainWords.AsTyped(account.name))
        {
            Hide();
            return;
        }
        int width = ZOZire.moduleLang.GetCharLength(name), least = ModuleTemplate.GetConfigValue("account.MinNameLength", 0), most = ModuleTemplate.GetConfigValue("account.MaxNameLength", int.MaxValue);
        if (width < least || width > most)
        {
            await ZOZire.moduleView.MessageBox(UtilsFunc.I18n("ui.changename.title"), UtilsFunc.I18n("100029", least, most), false);
            return;
        }
        if (ZOZire.moduleNet.GetWaitProtos(new { op = "changeName" }).Count > 0) return;
        if (await ZOZire.moduleNet.SendAsync(new { op = "changeName", name }) is not { } reply) return;
        account.name = (string?)reply["name"] ?? PlainWords.Make(name);
        user.DispatchEvent(ModuleUser.EVENT_ACCOUNT_NAME_UPDATE);
        ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.changename.done", account.name), HUDController.NEWS);
    }
}
