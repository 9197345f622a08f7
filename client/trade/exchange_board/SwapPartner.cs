namespace Town;

/// <summary>Shows who is behind a wish: another player, or somebody from the town. A tap on the face says more.</summary>
static class SwapPartner
{
    public static void Show(Picture face, Text who, string playerId, string icon, string name, string buildId)
    {
        face.SetTexture(ModuleExchangeBoard.FaceOf(playerId, icon));
        if (ModuleExchangeBoard.IsPlayer(playerId))
        {
            who.Value = name;
            face.OnTap(() => RankOtherInfoView.Show(playerId));
            return;
        }
        who.Value = UtilsFunc.I18n(moduleTpl.GetNPCTpl(playerId)?.nameId ?? "");
        string word = Array.FindLast(moduleExchangeBoard.GetExLib(buildId) ?? [], row => row.npcId == playerId)?.desc ?? "";
        face.OnTap(() => moduleView.ShowStaticTips(UtilsFunc.I18n(word)));
    }

    /// <summary>Marks a friend with a heart, or a member of the guild with a lantern, but nobody with both.</summary>
    public static void ShowBadges(Node friend, Node guild, string playerId, bool isTop)
    {
        bool isFriend = playerId != "" && moduleFriend.GethasFriendById(playerId);
        friend.SetActive(isFriend);
        guild.SetActive(!isFriend && playerId != "" && moduleGuild.GetMemberInfo(playerId) is not null);
        moduleView.BindCommonTips(friend, "", $"<color=#633621>{UtilsFunc.I18n("ui.exboard.text.isfriend.desc")}</color>", isTop);
        moduleView.BindCommonTips(guild, "", $"<color=#633621>{UtilsFunc.I18n("ui.exboard.text.isguild.desc")}</color>", isTop);
    }
}
