namespace Town;

/// <summary>The menu's button for the day's tasks, with the time until there are new ones.</summary>
public sealed class DailyTaskEntry : MainMenuButton
{
    public override bool IsOpen => ZOZire.moduleDailyTask.IsDailyTaskOpen();

    public override bool IsEverywhere => true;

    public override bool HasNews => ZOZire.moduleDailyTask.CanClaimAnyTaskRewards();

    public override string Info => UtilsFunc.formatH2M2S2Timer(ZOZire.moduleDailyTask.GetRemainTime());

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleDailyTask, ModuleDailyTask.EVENT_TASK_UPDATE)];

    protected override void OnTapped() => DailyTaskView.Show();
}
