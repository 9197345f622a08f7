namespace Town;

/// <summary>The exit of a maze's map, a zip, which leads to the next map.</summary>
[ForBuildings(BuildType.Maze)]
public sealed class BuildMazeGameObject() : BuildWithBubble("hud_maze_info", BubbleRule.Built | BubbleRule.OutOfFog,
    (moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE))
{
    protected override bool HasSomethingToDo => moduleMap.GetMapItem($"{GetID()}") is { IsFinished: true };

    public override void OnClick()
    {
        if (!MapManager.Instance.MayLeave()) return;
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.maze.confirm.finish"), tex: true,
            funcOK: static () => moduleMaze.FinishMazeMap().Forget());
    }
}
