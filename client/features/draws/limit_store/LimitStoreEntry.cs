namespace Town;

/// <summary>The main menu's entry for a shop that stays for a few days. Several can be open at once, some only on certain maps.</summary>
public sealed class LimitStoreEntry : MainMenuButton
{
    string Id => moduleLimitStore.GetScheduleId().ElementAtOrDefault(Index) ?? "";

    TplLimitStore? Store => moduleTpl.GetLimitStoreTpl(moduleLimitStore.GetStoreId(Id));

    public override int Count => moduleLimitStore.GetScheduleId().Count;

    public override bool IsOpen => moduleLimitStore.IsLimitStoreOpen(Id) && Store is { } store && IsHere(store) && IsUnlocked(store);

    static bool IsHere(TplLimitStore store) =>
        store.bindedMapIds is not { Length: > 0 } maps || maps.Contains(moduleMap.curMapId);

    static bool IsUnlocked(TplLimitStore store) =>
        string.IsNullOrEmpty(store.unlockTaskId) || TaskDataManager.Instance.IsFinishMainTask(store.unlockTaskId.ToInt());

    protected override string[]? Icon => Store?.icon;

    protected override string? Title => Store?.nameId;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_STATUS_UPDATE), (moduleTask, ModuleTask.EVENT_MAINTASK_DONE_UPDATE)];

    protected override void OnTapped() => LimitStoreView.Show(Id, "");
}
