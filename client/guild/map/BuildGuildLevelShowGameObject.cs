/*
 * Picks the sign's model by guild level through Grown, and sets the model name again when this
 * building is upgraded or the player's guild changes.
 */
namespace Town;

/// <summary>A sign that shows the level of the player's guild; on a visit, of the host's.</summary>
[ForBuildings(BuildType.GuildLevelShow)]
public sealed class BuildGuildLevelShowGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, building) =>
        {
            // Ids are compared as text, so the event's value needn't have the same type as
            // GetID().
            if (building is [var id, ..] && $"{id}" == $"{GetID()}") Renew();
        });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, Renew);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_LEVEL_CHANGE, Renew);
    }

    protected override string Grown(BaseGameObjectData data) =>
        Numbered("_level", moduleOtherUser.Viewing ? moduleOtherUser.account?.guildLevel ?? 0 : moduleGuild.GetGuildLevel());

    void Renew() => SetModelName(m_data.GetResName());
}
