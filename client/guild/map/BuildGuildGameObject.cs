namespace Town;

/// <summary>The guild house. Once it stands, guilds are open to the player. The badge of their own hangs over its door; on a visit,
/// that of the host's.</summary>
[ForBuildings(BuildType.GuildEntry)]
public sealed class BuildGuildGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, building) =>
        {
            if (building is [var id, ..] && $"{id}" == $"{GetID()}") CheckGuildOpen();
        });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, RefreshBadge);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_LEVEL_CHANGE, RefreshBadge);
        CheckGuildOpen();
    }

    void CheckGuildOpen()
    {
        if (!moduleOtherUser.Viewing && !moduleGuild.IsOpened() && moduleMap.GetMapItem($"{GetID()}") is { IsFinished: true })
            moduleGuild.SetGuildOpen();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshBadge();
    }

    GuildBuildBadge? Badge => current_child_obj.OrNull()?.GetBelow<GuildBuildBadge>(inactiveToo: true);

    void RefreshBadge()
    {
        if (!this.Exists() || Badge is not { } badge) return;
        if (moduleOtherUser is { Viewing: true, account: var host }) badge.Refresh(host?.guildBadge ?? "", host?.guildLevel ?? 0);
        else badge.Refresh(moduleGuild.GetGuildBadge(), moduleGuild.GetGuildLevel());
        if (render_order != 0) SetRenderSortingOrder(render_order); // in front of the house, and behind what stands before it
    }

    public override void SetRenderStyle(OBJ_RENDER_STYLE style, bool forceUpdate = false, bool needFade = false)
    {
        base.SetRenderStyle(style, forceUpdate, needFade);
        RefreshBadge();
    }

    /// <summary>Colours the house, but not the badge.</summary>
    public override void setSpriteRenderColor()
    {
        Badge?.HideRoot();
        base.setSpriteRenderColor();
        RefreshBadge();
    }

    public override bool AnswersVisitors => true;

    public override void OnClick()
    {
        if (!m_data.IsFinished) base.OnClick();
        else GuildMainView.Show();
    }
}
