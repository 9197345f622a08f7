using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>What is kept for one owner: each feature has a class of its own, with public fields, and changes it in place.</summary>
public sealed class State
{
    readonly Store _store;
    readonly string _owner;
    readonly Dictionary<Type, (object Part, string Saved)> _parts = [];
    readonly HashSet<Type> _touched = [];

    internal State(Store store, string owner) => (_store, _owner) = (store, owner);

    /// <summary>The feature's part; new when there is none yet.</summary>
    public T Get<T>() where T : class, new()
    {
        _touched.Add(typeof(T));
        if (_parts.TryGetValue(typeof(T), out var known)) return (T)known.Part;
        string saved = _store.Read(_owner, typeof(T).FullName!);
        var part = saved == "" ? new T() : Json.Read<T>(saved) ?? new T();
        _parts[typeof(T)] = (part, saved);
        return part;
    }

    internal void Save()
    {
        foreach (var type in _touched)
        {
            var (part, saved) = _parts[type];
            string text = Json.Write(part);
            if (text == saved) continue;
            _store.Write(_owner, type.FullName!, text);
            _parts[type] = (part, text);
        }
        _touched.Clear();
    }
}

/// <summary>The SQLite file behind all state: one row for each part of each owner.</summary>
sealed class Store : IDisposable
{
    readonly SqliteConnection _file;

    public Store(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _file = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        _file.Open();
        Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; CREATE TABLE IF NOT EXISTS state (owner TEXT, part TEXT, json TEXT, PRIMARY KEY (owner, part)) WITHOUT ROWID");
    }

    public bool Has(string owner) => Run("SELECT 1 FROM state WHERE owner = $1 LIMIT 1", owner) is not null;

    public string Read(string owner, string part) => (string?)Run("SELECT json FROM state WHERE owner = $1 AND part = $2", owner, part) ?? "";

    public void Write(string owner, string part, string json) => Run("INSERT OR REPLACE INTO state VALUES ($1, $2, $3)", owner, part, json);

    public SqliteTransaction Begin() => _file.BeginTransaction();

    public void Dispose() => _file.Dispose();

    object? Run(string sql, params string[] values)
    {
        using var command = _file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command.ExecuteScalar();
    }
}
