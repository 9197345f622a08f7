/*
 * Fills one row of a member list and sets what a tap on it does. In the player's own row, level,
 * name and picture come from moduleUser instead of the member record. Each call sets the texts,
 * looks and tap handlers anew, so a row can be given another member.
 */
namespace Town;

/// <summary>A member of a guild. A tap opens a menu: visit, view, change the role, remove.</summary>
public sealed class GuildItemMember : Component
{
    public Node imageBg, imageAct;
    public Image imageHead;
    public Text txtLevel, txtName, txtRole, txtHelp;

    /// <param name="resp">The guild that is shown; null for the player's own.</param>
    public void SetData(RespCommon.GuildMemberInfo member, RespGuildGetInfoByOther? resp)
    {
        bool isSelf = member.accountId == moduleUser.userId;
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(isSelf ? "self" : "other");
        txtLevel.Value = $"{(isSelf ? moduleUser.GetLevel() : member.level)}";
        txtName.Value = isSelf ? moduleUser.account!.name : member.name;
        imageHead.SetTexture((isSelf ? moduleUser.GetCurrentAccountIconTpl() : moduleUser.GetAccountIcon(member.icon))?.icon);
        txtRole.Value = ModuleGuild.GetRoleDesc(member.role);
        txtHelp.Value = $"{member.helpResTimes}";
        // A sign of 1 shows the mark only while the season is Active.
        imageAct.SetActive(member.currActSign == 1 && moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active);
        imageAct.OnTap(() => GuildMainView.Current?.tipsSearch.Show("ui.guild.mark.race", imageAct));
        Node.OnTap(() =>
        {
            if (isSelf) AccountInfoView.Show();
            if (isSelf || GuildMainView.Current is not { } view) return;
            // Read at the tap, so that the callback leads back to the tab where the menu was
            // opened. With resp it also shows that guild again; null leaves just the tab.
            var tab = view.GetCurrentTab();
            view.tipsMenu.Show(member.accountId, member.name, () => GuildMainView.Show(tab, resp), Node, -100);
        });
    }
}
