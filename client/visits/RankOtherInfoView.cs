namespace Town;

/// <summary>The small card of a player whose name was tapped. It leads to their town, their profile and their guild.</summary>
public sealed class RankOtherInfoView : LayoutBase
{
    public Node mask, btn_close, content, obj_guild, obj_noguild, btn_goother, btn_showinfo, btn_guild, btn_addfriend;
    public GuildItemBadge badge;
    public Image icon;
    public Text lbl_guild_name, lbl_player_name, lbl_friend;

    string _gId = "";

    /// <summary>Makes the next visit instead of this window, for maps that must be left in their own way.
    /// Gets the account, the kind of ranking and the schedule.</summary>
    public static Action<string, int, string>? onClick { get; set; }

    [Sample("who-is-that")] static async void ShowSomebody()
    {
        await moduleFriend.GetRecommendList();
        if (moduleFriend.GetFriendDateByType(QMConfig.FRIEND_TYPE_RECOMMEND) is [var first, ..]) Show(first.accountId);
    }

    /// <param name="type">The kind of ranking in which the player was tapped.</param>
    /// <param name="isActivity">Whether that ranking opens again after a visit.</param>
    public static void Show(string accountId, int type = 0, string scheduleId = "", bool isActivity = false) =>
        Open<RankOtherInfoView>(view => view.SetData(accountId, type, scheduleId, isActivity).Forget());

    public override void OnShow() => Listen(moduleFriend, ModuleFriend.EVENT_FRIENDINFO_UPDATE, ShowFriendship);

    public async Task SetData(string accountId, int type, string scheduleId, bool isActivity)
    {
        content.SetActive(false); // until the server has answered there is nothing but old names
        var person = await Here(moduleOtherUser.GetOtherAccountBaseInfo(accountId, 0));
        _gId = accountId;
        if (person is null)
        {
            Hide();
            return;
        }
        content.SetActive(true);
        bool hasGuild = person.guildId != "";
        icon.SetFace(person.icon);
        lbl_player_name.Value = person.name;
        obj_guild.SetActive(hasGuild);
        obj_noguild.SetActive(!hasGuild);
        badge.SetData(person.guildBadge, person.guildLevel);
        lbl_guild_name.Value = person.guildName;
        btn_guild.Grey(!hasGuild);
        ShowFriendship();
        btn_showinfo.OnTap(() => AccountOtherInfoView.Show(person.gId));
        btn_guild.OnTap(() => ShowGuild(person.guildId));
        btn_goother.OnTap(() => Visit(type, scheduleId, isActivity));
    }

    void ShowFriendship()
    {
        var friends = moduleFriend;
        bool isFriend = friends.GethasFriendById(_gId), hasAsked = friends.GetSendApplyById(_gId);
        btn_addfriend.Grey(isFriend || hasAsked);
        lbl_friend.Value = UtilsFunc.I18n(hasAsked ? "ui.friend.alreadyapply" : "ui.rank.other.addfriend");
        btn_addfriend.OnTap(() =>
        {
            if (isFriend) moduleView.ShowStaticTipsWithId("ui.friend.alreadyfriend");
            else friends.ApplyFriend(_gId, isFull: true).Forget();
        });
    }

    static async Task ShowGuild(string guildId)
    {
        if (guildId == "") moduleView.ShowStaticTipsWithId("ui.rank.other.noguild");
        else if (await moduleGuild.CacheGetGuildInfo(guildId) is { } guild) GuildMainView.Show(GuildMainView.Tab.Search, guild);
    }

    void Visit(int type, string scheduleId, bool isActivity)
    {
        bool isGroup = type == QMConfig.ACTIVITY_RANK_TYPE_GROUP;
        if (isActivity)
        {
            moduleActivity.SetIsGetRankData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GROUP, status: false);
            moduleActivity.SetIsGetRankData(scheduleId, QMConfig.ACTIVITY_RANK_TYPE_GLOBAL, status: false);
        }
        var takeOver = onClick;
        onClick = null;
        Hide(); // a card that only looks closed would keep news waiting
        if (takeOver is not null)
        {
            takeOver(_gId, type, scheduleId);
            return;
        }
        GUIManager.Instance.HideLayout(isGroup ? LayoutType.ScoreActivityGroupRankView : LayoutType.ScoreActivityGlobalRankView);
        Action? back = !isActivity ? null
            : isGroup ? () => ScoreActivityGroupRankView.Show(scheduleId)
            : () => ScoreActivityGlobalRankView.Show(scheduleId);
        moduleOtherUser.ViewHomeMap(_gId, back, isGarden: false);
    }
}
