namespace Town;

/// <summary>The menu's button for the day's tasks, with the time until there are new ones.</summary>
public sealed class DailyTaskEntry : MainMenuButton
{
    public override bool IsOpen => moduleDailyTask.IsDailyTaskOpen();

    public override bool IsEverywhere => true;

    public override bool HasNews => moduleDailyTask.CanClaimAnyTaskRewards();

    public override string Info => UtilsFunc.formatH2M2S2Timer(moduleDailyTask.GetRemainTime());

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleDailyTask, ModuleDailyTask.EVENT_TASK_UPDATE)];

    protected override void OnTapped() => DailyTaskView.Show();
}
