namespace Town;

/// <summary>The building of the guild contest's shop.
/// Its bubble says that there are new goods, or, with a check mark, that the player can buy something.</summary>
[ForBuildings(BuildType.GuildShopEntry)]
public sealed class BuildGuildShopGameObject() : BuildWithBubble("hud_guild_shop", BubbleRule.Built | BubbleRule.AtHome,
    (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_SHOP_CHANGE), (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE),
    (moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_HUD_CHANGE), (moduleGuild, ModuleGuild.EVENT_GUILD_OPEN_CHANGE),
    (null, EventConfig.BAG_INFO_UPDATE))
{
    protected override bool HasSomethingToDo =>
        moduleGuildAct.IsShopOpened() && (moduleGuildAct.IsShopHudVisible() || moduleGuildAct.IsGoodsAvaiable());

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        Bubble?.Get<HudGuildShop>()?.Refresh();
    }

    protected override void FillBubble(Node bubble)
    {
        base.FillBubble(bubble);
        bubble.Get<HudGuildShop>()!.Refresh();
    }

    public override void OnClick()
    {
        if (!m_data.IsFinished) base.OnClick();
        else if (!moduleOtherUser.Viewing) GuildActShopView.Show();
    }
}

/// <summary>The bubble over the building of the guild contest's shop.</summary>
public sealed class HudGuildShop : Component
{
    public Node imageFlag;

    public void Refresh() => imageFlag.SetActive(moduleGuildAct.IsGoodsAvaiable());
}
