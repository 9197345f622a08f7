/*
 * Offers the maze in the map window for maps of its type; GoToMaze, handed along with the offer,
 * checks time and level before entering.
 */
namespace Town;

// The maze in the map window.
public sealed partial class ModuleMaze
{
    public override MapOffer? OfferOf(TplMap map) =>
        map.type != QMConfig.MAP_TYPE_MAZE ? null
            : new(_status == RUNNING && map.id == _mapId, () => (GetActName(), GetScheduleInfo()?.endTime ?? 0),
                () => GetScheduleInfo() is { } run && run.startTime <= Now && MapUIItem.PlayerLevel >= run.actTpl?.minLevel, GoToMaze);

    void GoToMaze()
    {
        var schedule = GetScheduleInfo();
        // A start equal to Now counts as begun, an end equal to Now as over.
        if (schedule is null || Now < schedule.startTime) MapUIItem.NotYet();
        else if (MapUIItem.PlayerLevel < schedule.actTpl?.minLevel) MapUIItem.TellLevelNeeded(schedule.actTpl.minLevel);
        else if (Now < schedule.endTime) EnterMap();
        else MapUIItem.Closed();
    }
}
