using System.Collections;

namespace Town.Tests;

// One run through the guild mine in each visit, for as long as the energy (hush) lasts, and home with what was found.
public sealed partial class Regular
{
    static int Hush => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL);

    /// <summary>Starts a run once in a visit, if there is enough energy.</summary>
    IEnumerator? Dream() =>
        moduleGuildMine.GetBaseData() is { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN }
        && moduleGuildMine.GetGuildMineEntryMapId() is > 0 and var bed
        && Hush >= Math.Max(GuildMineEntryView.MinSpiritual, moduleGuildMine.GetMaxSpiritual() / 2) && _refused.Add("dream")
            ? Sleep(bed)
            : null;

    IEnumerator Sleep(int bed)
    {
        yield return Shortcut.ToMap(bed);
        yield return WakeUp(); // there may be something from last time
        if (moduleGuildMine.OpenDream is { } left) yield return Shortcut.ToMap(left.ToInt());
        else yield return GoOn("", "");
        int dreams = 0;
        for (string? before = null; moduleGuildMine.OpenDream is not null && moduleGuildMine.GetCurStageId() != before; dreams++)
        {
            before = moduleGuildMine.GetCurStageId();
            if (moduleGuildMine.GetMapBuffList() is { Length: > 0 }) yield return moduleGuildMine.GuildMineSelectBuffForMap(0).AsEnum();
            yield return _hands.Listen();
            yield return FindWayOut();
            if (WayOut is not { } exit || exit.IsInFog()) continue;
            string[] next =
                [.. moduleTpl.GetGuildMineMapStageTpl(before)?.nextIds.Except(moduleGuildMine.GetMapInfo()?.emptyStageIds ?? []) ?? []];
            yield return GoOn($"{exit.id}", next.FirstOrDefault() ?? "");
        }
        today.News.Add($"{dreams} dreams to layer {moduleGuildMine.GetBaseData()?.maxLayer}");
        if (moduleGuildMine.OpenDream is not null)
        {
            var awake = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
            yield return moduleGuildMine.GuildMineFinishMap().AsEnum();
            yield return awake.AsEnum();
            yield return WakeUp();
        }
        yield return Shortcut.ToMap(HOME);
    }

    /// <summary>Goes on to the next map through a way out, or from the entrance if none is given.</summary>
    IEnumerator GoOn(string way, string stage)
    {
        var arrived = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        var step = moduleGuildMine.GuildMineEnterMap(way, stage, "", autoBuy: false);
        yield return step.AsEnum();
        if (step.Result) yield return arrived.AsEnum();
        else today.News.Add("REFUSED dream");
    }

    static BaseGameObjectData? WayOut =>
        Map.GetGameObjectDict().Values.FirstOrDefault(static data => data.type == OBJECT_TYPE.BUILD
            && MapBuildingConfig.GetRow(data.resource_id)?.type == (int)BuildType.GMineExit);

    /// <summary>Clears a path to the way out, as long as there is energy for what is in the way.</summary>
    IEnumerator FindWayOut()
    {
        while (WayOut is { } exit && exit.IsInFog())
        {
            var next = Map.GetGameObjectDict().Values
                .Where(static thing => thing is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !thing.IsInFog())
                .MinBy(thing => (thing.logic_pos - exit.logic_pos).sqrMagnitude);
            if (next is null || Map.CalGuildMineRealCost(next) > Hush) yield break;
            today.Count("hush");
            yield return Map.RequestMine(MapManager.CurMapId, next.id).AsEnum();
            yield return Wait.Seconds(3 * pace);
            yield return _hands.Listen(AT_WORK); // somebody may have seen the way out
        }
    }

    /// <summary>Takes the best finds home, and gives what the guild's altar takes.</summary>
    IEnumerator WakeUp()
    {
        yield return _hands.Listen();
        if (moduleGuildMine.GetBaseData() is { recoverySign: not 0 })
        {
            moduleGuildMine.AutoSelectRecovery(moduleGuildMine.GetPocketSize(),
                moduleItem.GetGuildMineItemList(ModuleGuildMine.FIND, sort: false) ?? []);
            yield return moduleGuildMine.GuildMineRecoveryItem().AsEnum();
        }
        yield return _hands.Listen();
        if (moduleGuildMine.HasScoreItem())
        {
            today.Count("pillow");
            yield return moduleGuildMine.GuildMineUpgradeScoreBuilding("", 0).AsEnum();
        }
        if (moduleGuildMine.HasAltarReward()) yield return moduleGuildMine.GuildMineGetAllScoreReward().AsEnum();
        yield return _hands.Listen();
    }
}
