/*
 * Turns a stone pillar by one step per click and settles its whole group once each member shows
 * its correct style. A click runs Turn, which takes the map-wide rotation flag in ModuleMap, plays
 * the turn, asks SolvedGroup for the result, opens fog if solved, and then reports to the server.
 * The flag is released only after that report, so no other pillar can start in between.
 */
namespace Town;

/// <summary>A pillar that is turned until all of its group look the right way.
/// Then the group stands still for good, and its fog opens.</summary>
[ForBuildings(BuildType.StonePillar)]
public class BuildStonePillarGameObject : BuildBaseStaminaCostGameObject
{
    const int PAUSE = 1000;

    public override bool IsWorking() => m_data.IsFinished;

    [ForScripts] public void UpdateShowStatus() => SetModelName(m_data.GetResName());

    public override void OnClick() => Turn().Forget();

    async Task Turn()
    {
        var module = moduleMap;
        if (moduleOtherUser.Viewing || module.IsPillarRotating()) return;
        var row = moduleTpl.GetMapBuildingTpl(GetConfigID());
        if (m_data.IsFinished)
        {
            base.OnClick();
            return;
        }
        // Both refusals come before the flag is taken, so they leave nothing to release.
        if (row is null || !CheckCost()) return;
        module.StartRotatePillar();
        // Kept from before the waits, so that later checks compare against the map where the turn
        // began.
        string mapId = module.curMapId;
        // The style changes halfway through this spin; SolvedGroup and the request below need the
        // new value.
        await this.TurnOnce(row);
        if (!module.IsStillOn(mapId)) return; // entering a map frees the next turn
        var found = new MapManager.TriggerParams();
        var group = SolvedGroup();
        if (group.Length > 0)
        {
            foreach (var pillar in group)
            {
                pillar.status = Construction.FINISHED;
                (pillar.mBaseGameObject as BuildGameObject)?.PlayAnimation("click2").Forget();
            }
            SoundManager.Instance.PlayEffect("discover");
            await Clock.Delay(PAUSE);
            if (!module.IsStillOn(mapId)) return;
            foreach (var pillar in group)
                if (moduleTpl.GetMapBuildingTpl(pillar.resource_id) is { unlockFog: > 0 })
                    FogManager.Instance.CheckUnlockFog(pillar, found);
        }
        string fogData = found.fog_changed ? ModuleMap.FogText : "";
        Log.Info($"start rotating pillar, mapId:{mapId}, itemId:{GetID()}, newStyle:{m_data.style}, checkFinish:{group.Length > 0}, fogData:{fogData}");
        if (await module.RotatingStonePillar(mapId, $"{GetID()}", m_data.style, group.Length > 0, found, fogData))
            TellSolved(found.triggered_story_id);
        module.EndRotatePillar();
    }

    /// <summary>
    /// Runs after every successful request, even if the group is still unsolved; only a positive id
    /// starts a story.
    /// </summary>
    static void TellSolved(int story)
    {
        CsNetworkHandler.CheckEnengyChange(false);
        FogManager.Instance.UpdateFogEdgeEffect();
        if (story <= 0) return;
        StoryDataManager.Instance.InitStory(story);
        StoryDataManager.Instance.CheckOpenFogTriggered(story);
    }

    /// <summary>The pillars of this one's group when all look the right way; else none.</summary>
    BaseGameObjectData[] SolvedGroup()
    {
        var map = MapManager.Instance;
        if (!map.StonePillars.TryGetValue(GetID(), out var own)
                || Array.Find(map.StonePillarData, group => group.groupId == own.groupId) is not { } group)
            return [];
        var pillars = group.pillars.Select(pillar => (pillar.correctStyle, Data: map.GetGameObjectData(pillar.id))).ToArray();
        // A pillar without data has a null style and fails the match, so the result holds no
        // nulls. Styles 2 and 0 against correct 2 and 1 give an empty array.
        return pillars.All(static pillar => pillar.Data?.style == pillar.correctStyle)
            ? [.. pillars.Select(static pillar => pillar.Data!)]
            : [];
    }
}
