/*
 * Offers the gate to the dreams in the map window and decides what a tap on it does. OfferOf
 * passes functions, so time, lock state and season are read when they are called. GoToDreams then
 * checks the season again.
 */
namespace Town;

// The way to the dreams in the map window.
public sealed partial class ModuleGuildMine
{
    static RespCommon.OperationScheduleData? Season => ZOZire.moduleActivity.GetActivityGuildMineData(getMap: true);

    public override MapOffer? OfferOf(TplMap map)
    {
        if (map.type != QMConfig.MAP_TYPE_GUILDMINE_ENTER) return null;
        int id = map.id.ToInt();
        // The time is the start of a pending season, otherwise the end, and 0 without a season.
        return new(id == GetGuildMineEntryMapId(),
            () => (UtilsFunc.I18n(map.nameId), (Season is { status: ModuleActivity.PENDING } next ? next.startTime : Season?.endTime) ?? 0),
            () => MapChapterDataManager.Instance.GetMapStatusByID(id) == QMConfig.MAP_STATUS_UNLOCK, () => GoToDreams(map));
    }

    /// <summary>
    /// The first check that fails answers, so order matters: a player below the level hears of the
    /// level even after the end. With start 100 and end 200, 100 passes and 200 is closed.
    /// </summary>
    void GoToDreams(TplMap gate)
    {
        if (Season is not { } season) MapUIItem.Closed();
        else if (Now < season.startTime)
        {
            if (ZOZire.moduleGuild.IsOpened() && ZOZire.moduleGuild.IsJoined()) MapUIItem.NotYet();
            else ZOZire.moduleView.ShowStaticTipsWithId("ui.guildmine.addguild.enter");
        }
        else if (MapUIItem.PlayerLevel < gate.unlockLevel) MapUIItem.TellLevelNeeded(gate.unlockLevel);
        else if (season.endTime <= Now) MapUIItem.Closed();
        else if (MapChapterDataManager.Instance.GetMapInfo(gate.id.ToInt()) is { IsEnter: false })
            MapUIItem.AskToGo(
                UtilsFunc.I18n("ui.somedays.land", UtilsFunc.I18n(gate.nameId), UtilsFunc.formatH2M2S2Timer(season.endTime - Now)),
                () => MapUIItem.Switch(gate.id.ToInt()));
        else if (_baseData is { status: QMConfig.GUILDMINE_STATUS_TYPE_JOIN }) MapUIItem.Switch((OpenDream ?? gate.id).ToInt());
        else ZOZire.moduleView.ShowStaticTipsWithId("ui.guildmine.no.condition");
    }
}
