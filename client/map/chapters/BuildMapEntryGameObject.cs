namespace Town;

/// <summary>A way to another map, for those who may go there.</summary>
[ForBuildings(BuildType.MapEntry)]
public class BuildMapEntryGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (!MapManager.Instance.MayLeave()) return;
        if (this.MapBehind(QMConfig.LOGIC_TYPE_MAPENTRY) is not { } target)
        {
            base.OnClick();
            return;
        }
        string text = moduleTpl.GetMapBuildingParamTpl(GetConfigID())?.mapEntryTips ?? "ui.switchscene.tips";
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n(text), tex: true, () =>
        {
            MapChapterDataManager.Instance.RequestSwitchMap(target);
            GUIManager.Instance.HideLayout(LayoutType.ChapterView);
        }, oneBtn: false, UtilsFunc.I18n("button.goto"), UtilsFunc.I18n("ui.time.not"));
    }
}

/// <summary>Shows the way to another map.</summary>
[ForBuildings(BuildType.Portal)]
public class BuildPortalGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (this.MapBehind(QMConfig.LOGIC_TYPE_PORTAL) is { } target) TaskDataManager.Instance.GotoMapID(target);
        else base.OnClick();
    }
}

static class MapDoors
{
    extension(BuildGameObject door)
    {
        /// <summary>The map to which a door leads; null while the player may not go there.
        /// The way to the guild mine is always given: it says itself why not.</summary>
        public int? MapBehind(string logic)
        {
            if (moduleTpl.GetMapBuildingTpl(door.GetConfigID()) is not { gotoMapId: not "" and var map } row || row.logic != logic)
                return null;
            bool isOpen = moduleMap.GetMapInfo(map) is { status: QMConfig.MAP_STATUS_UNLOCK } && !ModuleMap.IsAwaited(map);
            bool isToGuildMine = moduleTpl.GetMapTpl(map) is { type: QMConfig.MAP_TYPE_GUILDMINE_ENTER };
            return isOpen || isToGuildMine ? map.ToInt() : null;
        }
    }
}
