namespace Town;

/// <summary>The task of the map that the player is on, until it is done and paid.</summary>
public sealed class MapTaskEntry : MainMenuButton
{
    public override bool IsOpen => moduleTask.GetTaskMapData(moduleTpl.GetMainMapId(moduleMap.curMapId)) is { status: not TaskState.OVER };

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleTask, ModuleTask.EVENT_TASKMAP_UPDATE)];

    protected override void OnTapped() => TaskMapView.ShowTaskMap(moduleMap.curMapId);
}
