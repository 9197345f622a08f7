namespace Town;

/// <summary>The zip at the end of a patch. It leads to the next one.</summary>
[ForBuildings(BuildType.Maze)]
public sealed class BuildMazeGameObject() : BuildWithBubble("hud_maze_info", BubbleRule.Built | BubbleRule.OutOfFog,
    (ZOZire.moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE))
{
    protected override bool HasSomethingToDo => ZOZire.moduleMap.GetMapItem($"{GetID()}") is { IsFinished: true };

    public override void OnClick()
    {
        if (!MapManager.Instance.MayLeave()) return;
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.maze.confirm.finish"), tex: true,
            funcOK: static () => ZOZire.moduleMaze.FinishMazeMap().Forget());
    }
}
