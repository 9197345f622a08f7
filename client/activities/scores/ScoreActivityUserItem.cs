namespace Town;

/// <summary>A player in a ranking: place, face, name and points. A tap opens their card.</summary>
public sealed class ScoreActivityUserItem : Component
{
    public Node bg_other, bg_self;

    /// <summary>For the first, the second, the third, and everybody else.</summary>
    public Node[] obj_trophy;
    public Text lbl_rank_num, lbl_user_name, lbl_score_text;
    public Picture? score_icon;
    public Picture icon;

    /// <summary>The marks for a friend, and for a member of the player's own guild.</summary>
    public Node obj_friend, obj_guild;
    public Node obj_empty, obj_info;

    protected override void OnCreated()
    {
        moduleView.BindCommonTips(obj_friend, "", UtilsFunc.I18n("ui.rank.other.friend"));
        moduleView.BindCommonTips(obj_guild, "", UtilsFunc.I18n("ui.rank.other.sameguild"));
    }

    /// <param name="datas">Only the first is shown; null if nobody has this place.</param>
    /// <param name="type">1: among all players.</param>
    /// <param name="isNormal">False if the player's card leads back to this ranking.</param>
    public void SetData(IReadOnlyList<UserRankData?> datas, int type, string scheduleId, [ForScripts] bool self, bool isNormal)
    {
        var player = datas[0];
        if (type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL)
        {
            obj_empty.SetActive(player is null);
            obj_info.SetActive(player is not null);
        }
        if (player is null) return;
        bool isOwn = player.gId == moduleUser.userId;
        bg_self.SetActive(isOwn);
        bg_other.SetActive(!isOwn);
        icon.SetFace(player.icon);
        lbl_user_name.Value = player.name;
        lbl_score_text.Value = $"{player.score}";
        if (moduleActivity.GetActIcon(scheduleId) is { } points) score_icon?.SetTexture(points);
        ClearData();
        obj_trophy[player.rank is >= 1 and <= 3 ? player.rank - 1 : 3].SetActive(true);
        lbl_rank_num.Value = player.rank == 0 ? "···" : $"{player.rank}";
        obj_friend.SetActive(moduleFriend.GethasFriendById(player.gId));
        string guild = moduleGuild.GetGuildId();
        obj_guild.SetActive(!isOwn && guild != "" && player.guildId == guild);
        Node.OnTap(isOwn ? null
            : isNormal ? () => RankOtherInfoView.Show(player.gId)
            : () => RankOtherInfoView.Show(player.gId, type, scheduleId, isActivity: scheduleId != ""));
    }

    public void ClearData()
    {
        foreach (var trophy in obj_trophy) trophy.SetActive(false);
    }
}
