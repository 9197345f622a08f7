namespace Town;

/// <summary>A sign that shows the level of the player's guild; on a visit, of the host's.</summary>
[ForBuildings(BuildType.GuildLevelShow)]
public sealed class BuildGuildLevelShowGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(ZOZire.moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, building) =>
        {
            if (building is [var id, ..] && $"{id}" == $"{GetID()}") Renew();
        });
        Listen(ZOZire.moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, Renew);
        Listen(ZOZire.moduleGuild, ModuleGuild.EVENT_GUILD_LEVEL_CHANGE, Renew);
    }

    protected override string Grown(BaseGameObjectData data) =>
        Numbered("_level",
            ZOZire.moduleOtherUser.Viewing ? ZOZire.moduleOtherUser.account?.guildLevel ?? 0 : ZOZire.moduleGuild.GetGuildLevel());

    void Renew() => SetModelName(m_data.GetResName());
}
