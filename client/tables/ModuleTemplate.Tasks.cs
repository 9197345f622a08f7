namespace Town;

public partial class ModuleTemplate
{
    public TplTaskMain[] taskMains => Sorted<TplTaskMain>();
    public TplTaskScore[] taskScores => Sorted<TplTaskScore>();

    public TplTaskMain? GetTaskMainTpl(object? key) => Row<TplTaskMain>(key);
    public TplTaskMainDynamic? GetTaskMainDynamicTpl(object? key) => Row<TplTaskMainDynamic>(key);
    public TplTaskSub? GetTaskSubTpl(object? key) => Row<TplTaskSub>(key);
    public TplTaskScore? GetTaskScoreTpl(object? key) => Row<TplTaskScore>(key);
    public TplTaskMap? GetTaskMapTplByMapId(object? key) => Row<TplTaskMap>(key);
    public TplTaskMapSub? GetTaskMapSubTpl(object? key) => Row<TplTaskMapSub>(key);
    public TplGoLogic? GetGoLogicTpl(object? key) => Row<TplGoLogic>(key);
    public TplTaskManual? GetTaskManualTpl(object? key) => Row<TplTaskManual>(key);
    public TplDailyTask? GetDailyTaskTpl(object? key) => Row<TplDailyTask>(key);
}
