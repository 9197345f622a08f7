/*
 * Shows the faces that the player owns or can earn now. A tap on an owned face only stores its id
 * in moduleUser's cache, and the grid marks it as chosen; OnHide reads the cache, empties it and
 * sends the change to the server. Locked faces explain themselves through objTips instead.
 */
namespace Town;

/// <summary>Lets players choose the face that others see. The choice takes effect when the window closes.</summary>
public sealed class AccountIconView : LayoutBase
{
    public Node mask, btnClose;
    public GridView gvHeads;
    public AccountIconTips objTips;

    List<TplAccountIcon> _icons = [];

    public static void Show() => Open<AccountIconView>(static view => view.Refresh());

    public override void OnShow()
    {
        objTips.Node.SetActive(false);
        var user = moduleUser;
        Listen(user, ModuleUser.EVENT_ACCOUNT_ICON_UPDATE, Refresh);
        // false sorts before true, so owned faces come first, each group by index. A face already
        // owned is listed even if it is hidden or its event is over.
        _icons = [.. moduleTpl.accountIcons.Where(tpl => user.IsAccountIconUnlock(tpl.id)
                || AccountBadgeView.IsOffered(tpl.hide, tpl.actId))
            .OrderBy(tpl => !user.IsAccountIconUnlock(tpl.id)).ThenBy(static tpl => tpl.index)];
    }

    public override void OnHide()
    {
        // Read before the cache is cleared, or the choice would be lost.
        string chosen = moduleUser.GetCacheAccountIconId();
        moduleUser.ClearCacheAccountIconId();
        // Nothing is sent if no face was tapped or the current one was chosen again. The window
        // doesn't wait for the answer.
        if (chosen != "" && chosen != moduleUser.GetCurrentAccountIconTpl()?.id) moduleUser.SetAccountIcon(chosen).Forget();
    }

    /// <summary>
    /// Handlers are assigned, not added, so drawing a cell again replaces the old ones and a tap
    /// runs once.
    /// </summary>
    void Refresh(string name = "", params object?[] param) => gvHeads.Show<AccountIconItem>(_icons.Count, (cell, index) =>
    {
        cell.SetData(_icons[index]);
        var listener = EventListener.Get(cell.Node);
        listener.onClick = _ => OnTap(cell, _icons[index]);
        // The tips stay visible while the press lasts and vanish when isDown becomes false.
        listener.onLongPress = (_, isDown) => ShowTips(cell, _icons[index], isDown);
    });

    void OnTap(AccountIconItem cell, TplAccountIcon tpl)
    {
        moduleUser.CheckAccountIcon(tpl.id);
        AccountBadgeView.Bounce(cell.Node);
        // A locked face can't be chosen: the tap shows how to earn it and leaves the cached choice
        // as it was.
        if (!moduleUser.IsAccountIconUnlock(tpl.id))
        {
            ShowTips(cell, tpl, isShown: true);
            return;
        }
        moduleUser.SetCacheAccountIconId(tpl.id);
        Refresh();
    }

    void ShowTips(AccountIconItem cell, TplAccountIcon tpl, bool isShown)
    {
        if (isShown) objTips.SetData(tpl.nameId, tpl.unlockDescId, cell.Node);
        else objTips.Node.SetActive(false);
    }
}

public sealed class AccountIconItem : Component
{
    public Image icon;
    public Node isNew, select;

    public void SetData(TplAccountIcon tpl)
    {
        icon.SetTexture(tpl.icon);
        icon.SetGreyColor(!moduleUser.IsAccountIconUnlock(tpl.id));
        isNew.SetActive(moduleUser.GetAccountIconData(tpl.id) is { isNew: true });
        string chosen = moduleUser.GetCacheAccountIconId();
        // The cached choice goes before the face in use, so the mark moves at once, before the
        // server knows of it.
        select.SetActive(tpl.id == (chosen != "" ? chosen : moduleUser.GetCurrentAccountIconTpl()?.id));
    }
}

/// <summary>Says beside a face or badge how to earn it.</summary>
public sealed class AccountIconTips : Component
{
    public Node mask, trans_Bg;
    public Text lblName, lblDesc;

    protected override void OnCreated() => mask.Closes(Node);

    public void SetData(string nameId, string descId, Node target)
    {
        Node.SetActive(true);
        lblName.Value = UtilsFunc.I18n(nameId);
        lblDesc.Value = UtilsFunc.I18n(descId);
        trans_Bg.Position = target.Position;
    }
}
