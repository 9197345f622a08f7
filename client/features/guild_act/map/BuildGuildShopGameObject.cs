namespace Town;

/// <summary>The stall that takes the guild's coins. Its bubble says that there are new goods.</summary>
[ForBuildings(BuildType.GuildShopEntry)]
public sealed class BuildGuildShopGameObject() : BuildWithBubble("hud_guild_shop", BubbleRule.Built | BubbleRule.AtHome,
    (Contest, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE), (Contest, ModuleGuildAct.EVENT_GUILD_ACT_SHOP_CHANGE), (ZOZire.moduleGuild, ModuleGuild.EVENT_GUILD_OPEN_CHANGE))
{
    static ModuleGuildAct Contest => ZOZire.moduleGuildAct;

    protected override bool HasSomethingToDo => Contest.IsShopOpened() && Contest.IsShopHudVisible();

    public override void OnClick()
    {
        if (m_data.status != Construction.FINISHED) base.OnClick();
        else if (!ZOZire.moduleOtherUser.Viewing) GuildActShopView.Show();
    }
}
