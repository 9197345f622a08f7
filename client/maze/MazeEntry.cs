namespace Town;

/// <summary>The menu's button for the maze, while that can be entered or still has rewards.</summary>
public sealed class MazeEntry : MainMenuButton
{
    public override bool IsOpen => moduleMaze.GetStatus() is ActivityState.RUNNING or ActivityState.ENDED;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleMaze, ModuleMaze.EVENT_MAZE_STATUS_UPDATE)];

    /// <summary>Whether the maze has ended: after that, the button is only there for the prizes.</summary>
    public override bool HasNews => moduleMaze.GetStatus() == ActivityState.ENDED;

    protected override void Redraw()
    {
        base.Redraw();
        // Inside, goals and shop are what the map is about.
        slot = moduleMaze.IsMazeMap(moduleMap.curMapId, isFirstMap: false) ? "slot_left" : "slot_events";
    }

    protected override void OnTapped() => MazeView.Show(MazeView.Tab.Auto);
}
