/*
 * Lists the players whose gardens can be visited, on a tab for the guild and one for friends, and
 * starts the visit. Show opens the window and SetData puts up a waiting text, fetches the friend
 * data and then selects the tab; SetSelect switches the tabs and Refresh fills the grid. The
 * arrays toggles, objs_friend and gridviews_friend go by the same index, so they have to keep the
 * same order and length. Each row is filled by GardenFriendItem.
 */
namespace Town;

/// <summary>Whose garden can be visited: friends and members of the guild. Open gardens come first.</summary>
public sealed class GardenFriendView : LayoutBase, IGuildNews
{
    const int GUILD = 0;

    public Node mask, btn_close, lbl_title, toggles_parent, obj_nofriend;
    public ToggleTag[] toggles;
    public GridView[] gridviews_friend;
    public Node[] objs_friend;
    public Text lbl_friend_desc;

    List<FriendData> _friendDataList = [];

    /// <param name="index">0 for the guild, 1 for friends.</param>
    public static void Show(int index) => Open<GardenFriendView>(view => view.SetData(index).Forget());

    public override void OnShow()
    {
        Listen(moduleFriend, ModuleFriend.EVENT_FRIENDINFO_UPDATE, () => RefreshOpen(1));
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_MEMBER_UPDATE, () => RefreshOpen(GUILD));
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, () => RefreshOpen(GUILD));
        for (int i = 0; i < toggles.Length; i++)
        {
            // Each tap needs its own copy. A lambda that captured i would see its value after the
            // loop, toggles.Length, which is no valid index.
            int tab = i;
            toggles[i].obj.OnTap(() => SetSelect(tab));
        }
        // Without a guild there is nothing to switch between, so a plain title takes the place of
        // the tabs.
        bool isMember = moduleGuild.IsJoined();
        lbl_title.SetActive(!isMember);
        toggles_parent.SetActive(isMember);
        if (isMember) moduleGuild.CheckPush().Forget();
    }

    public override void OnHide() => moduleGuild.CancelPush();

    public async Task SetData(int index)
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            toggles[i].Show(i == index);
            objs_friend[i].SetActive(false);
        }
        // The panel for an empty list also carries the waiting text. Refresh hides it or gives it
        // the text for an empty tab.
        obj_nofriend.SetActive(true);
        lbl_friend_desc.Value = UtilsFunc.I18n("ui.friend.getting");
        await Here(moduleFriend.GetFriendData());
        SetSelect(index);
    }

    public void SetSelect(int index)
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            toggles[i].Show(i == index);
            objs_friend[i].SetActive(i == index);
        }
        Refresh(index);
    }

    /// <summary>
    /// News for a tab that isn't selected can be passed over, because SetSelect reads the data anew
    /// when the player turns to it.
    /// </summary>
    void RefreshOpen(int index)
    {
        if (objs_friend[index].Active) Refresh(index);
    }

    public void Refresh(int index)
    {
        int type = index == GUILD ? QMConfig.FRIEND_TYPE_GUILD : QMConfig.FRIEND_TYPE_FRIEND;
        // Gardens with gardenOpen 1 come before those with 0, and the stable sort keeps the order
        // within each group. Missing data counts as an empty list.
        _friendDataList = [.. (moduleFriend.GetFriendDateByType(type) ?? []).OrderByDescending(static friend => friend.gardenOpen)];
        bool isEmpty = _friendDataList.Count == 0;
        obj_nofriend.SetActive(isEmpty);
        if (isEmpty) lbl_friend_desc.Value = UtilsFunc.I18n(index == GUILD ? "ui.guild.member.empty" : "ui.garden.friend.empty");
        objs_friend[index].SetActive(!isEmpty);
        // The cells read the field and not a copy, so the list has to be replaced before the grid
        // gets its new count.
        gridviews_friend[index]
            .Show<GardenFriendItem>(_friendDataList.Count, (cell, row) => cell.SetData(_friendDataList[row], row, index));
    }
}

public sealed class GardenFriendItem : Component
{
    public Image image_portrait;
    public Text lbl_account_name, lbl_level;
    public Node btn_visit_garden;
    public GuildItemBadge badge;

    /// <param name="type">The tab: 0 for the guild.</param>
    public void SetData(FriendData data, [ForScripts] int index, int type)
    {
        image_portrait.SetFace(data.icon);
        lbl_account_name.Value = data.name;
        lbl_level.Value = $"{data.gardenLevel}";
        badge.Node.SetActive(type == 0);
        // The rows of this tab are members of the player's own guild, so the same badge and level
        // fit all of them.
        if (type == 0) badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());
        // The grey button still takes taps, because the tap explains why there is nothing to
        // visit.
        btn_visit_garden.Grey(data.gardenOpen == 0);
        btn_visit_garden.OnTap(() =>
        {
            if (data.gardenOpen == 0) moduleView.ShowStaticTipsWithId("ui.garden.tips.nogarden");
            else Visit(data.accountId);
        });
        if (data.accountId == QMConfig.ACCOUNT_NPC) Node.OnTap((Action?)null); // Granny Lull has no card
        else Node.OnTap(() => AccountOtherInfoView.Show(data.accountId));
    }

    static void Visit(string accountId)
    {
        GUIManager.Instance.HideLayout(LayoutType.GardenFriendView);
        // If this player is already being viewed, the window just closes and the map isn't loaded
        // a second time.
        if (!moduleOtherUser.Viewing || moduleOtherUser.account?.gId != accountId)
            moduleOtherUser.ViewHomeMap(accountId, null, isGarden: true);
    }
}
