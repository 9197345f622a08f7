namespace Town;

/// <summary>The maze, while it can be entered or still has rewards.</summary>
public sealed class MazeEntry : MainMenuButton
{
    protected override LayoutType Window => LayoutType.MazeView;

    public override bool IsOpen => ZOZire.moduleMaze.GetStatus() is 2 or 3;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleMaze, ModuleMaze.EVENT_MAZE_STATUS_UPDATE)];

    protected override void OnTapped() => MazeView.Show(MazeView.Tab.Auto);
}
