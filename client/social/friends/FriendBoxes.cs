namespace Town;

/// <summary>Invites a friend by the code that the player types in, and shows the player's own code to pass on.</summary>
public sealed class InviteFriendView : LayoutBase
{
    public Node mask, btn_close, btn_invite, btn_copy;
    public TextInput account_id_input;
    public Text lbl_userId;

    public static void Show() => Open<InviteFriendView>(static view => view.SetData());

    public void SetData()
    {
        string id = moduleUser.userId, code = id[(id.IndexOf('-') + 1)..];
        account_id_input.Text = "";
        lbl_userId.Value = code;
        btn_copy.OnTap(() =>
        {
            Clipboard.Text = code;
            moduleView.ShowStaticTipsWithId("ui.friend.copied", HUDController.NEWS);
        });
        btn_invite.OnTap(() =>
        {
            string typed = account_id_input.Text.Trim();
            Hide();
            moduleFriend.ApplyFriend(typed, isFull: false).Forget();
        });
    }
}

/// <summary>Asks whether the player wants to part with somebody.</summary>
public sealed class DeleteFriendView : LayoutBase
{
    public Node mask, btn_close, btn_delete;
    public Text lbl_title, lbl_delete_desc, lbl_delete;

    [Sample("part-ways")] static void ShowParting() => PartWith("Fern Tuttle", null);

    public static void PartWith(string friend, Action? callback) =>
        Show(UtilsFunc.I18n("ui.title.friend.delete"), UtilsFunc.I18n("ui.certain.delete", friend), callback);

    /// <param name="title">In the player's language, as is <paramref name="desc"/>.</param>
    public static void Show(string title, string desc, Action? callback) =>
        Open<DeleteFriendView>(view => view.setData(title, desc, callback));

    public void setData(string title, string desc, Action? callback)
    {
        lbl_title.Value = title;
        lbl_delete.Value = title;
        lbl_delete_desc.Value = desc;
        btn_close.OnTap(Hide);
        btn_delete.OnTap(() =>
        {
            callback?.Invoke();
            Hide();
        });
    }
}
