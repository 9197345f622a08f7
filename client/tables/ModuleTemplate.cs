namespace Town;

/// <summary>The tables of the game's rules, with the changes that the account's A/B tests bring.
/// The other files hold look-ups, by feature.</summary>
public sealed partial class ModuleTemplate : ModuleBase
{
    readonly Tables _tables;
    RespGameInit.ABTestData[]? _abTestList;

    public ModuleTemplate()
    {
        _tables = new(TextsOf, Log.Error) { Settings = new(GetConfigValue) };
        ClearTplCaches();
    }

    /// <summary>Reports only that it is done: each table is read when it is first asked for.</summary>
    public Task Load(IProgress<float>? progress)
    {
        progress?.Report(1);
        return Task.CompletedTask;
    }

    /// <inheritdoc cref="Tables.Row"/>
    public T? Row<T>(object? key) where T : class => _tables.Row<T>(key);

    /// <inheritdoc cref="Tables.Rows"/>
    public IReadOnlyDictionary<string, T> Rows<T>() where T : class => _tables.Rows<T>();

    /// <inheritdoc cref="Tables.Sorted"/>
    public T[] Sorted<T>() where T : class => _tables.Sorted<T>();

    /// <inheritdoc cref="Tables.Group"/>
    public RowGroups<T> Group<T>(Func<T, object?> keyOf, Func<T, IComparable>? orderBy = null) where T : class =>
        _tables.Group(keyOf, orderBy);

    /// <inheritdoc cref="Tables.Owner"/>
    public T? Owner<T>(object? id, Func<T, string[]> idsOf) where T : class => _tables.Owner(id, idsOf);

    /// <inheritdoc cref="Tables.Part"/>
    public T? Part<T>(object? whole, int part, int per) where T : class => _tables.Part<T>(whole, part, per);

    public GameSettings Settings => _tables.Settings;

    /// <summary>A text, a number or an array of them, as the setting's type says. Null when there is none. All settings are read through
    /// this, so a script that replaces it can change any of them.</summary>
    public object? GetConfigValue(object? key) => _tables.SettingRow(key)?.realVal;

    // ---- A/B tests, which give some accounts other rows

    /// <summary>Whether the account now takes part in other A/B tests than the tables were read for.</summary>
    public bool NeedReloadTpl(RespGameInit.ABTestData[]? abTestList) => !Sorted(abTestList).SequenceEqual(Sorted(_abTestList));

    static IEnumerable<(string, int)> Sorted(RespGameInit.ABTestData[]? tests) =>
        (tests ?? []).Select(static test => (test.tplId, test.groupId)).Order();

    /// <summary>Must be called before any table is read, because tables that have been read don't change.</summary>
    public void SetABTestList(RespGameInit.ABTestData[]? abTestList) => _abTestList = abTestList;

    /// <summary>Clears what other classes have made of the rows of an earlier instance.</summary>
    public void ClearTplCaches()
    {
        MapBuildingConfig.config.Clear();
        ItemConfig.config.Clear();
    }

    /// <summary>The table itself, then the rows of each A/B test that has some for it. The last one wins.</summary>
    IEnumerable<string> TextsOf(string table)
    {
        yield return moduleUpdate.ReadAllText($"Template/{table}.json");
        foreach (var test in _abTestList ?? [])
        {
            string changes = $"Template/{table}_{test.tplId}_{test.groupId}.json";
            if (moduleUpdate.TemplateExist(changes)) yield return moduleUpdate.ReadAllText(changes);
        }
    }
}
