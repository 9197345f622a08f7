namespace Town;

/// <summary>The main menu's entry for a shop that stays for a few days. Several can be open at once, some only on certain maps.</summary>
public sealed class LimitStoreEntry : MainMenuButton
{
    static ModuleLimitStore Stores => ZOZire.moduleLimitStore;

    string Id => Stores.GetScheduleId().ElementAtOrDefault(Index) ?? "";

    TplLimitStore? Store => ZOZire.moduleTpl.GetLimitStoreTpl(Stores.GetStoreId(Id));

    public override int Count => Stores.GetScheduleId().Count;

    public override bool IsOpen => Stores.IsLimitStoreOpen(Id) && Store is { } store && IsHere(store) && IsUnlocked(store);

    static bool IsHere(TplLimitStore store) =>
        store.bindedMapIds is not { Length: > 0 } maps || maps.Contains(ZOZire.moduleMap.curMapId);

    static bool IsUnlocked(TplLimitStore store) =>
        string.IsNullOrEmpty(store.unlockTaskId) || TaskDataManager.Instance.IsFinishMainTask(store.unlockTaskId.ToInt());

    protected override string[]? Icon => Store?.icon;

    protected override string? Title => Store?.nameId;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Stores, ModuleLimitStore.EVENT_LIMIT_STORE_STATUS_UPDATE), (ZOZire.moduleTask, ModuleTask.EVENT_MAINTASK_DONE_UPDATE)];

    protected override void OnTapped() => LimitStoreView.Show(Id, "");
}
