using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>The SQLite file behind all state: one row for each part of each owner.</summary>
sealed class Store : IDisposable
{
    const int CORRUPT = 11, NOT_A_DATABASE = 26;
    const long MOST_PAGES = 4294967294;

    readonly SqliteConnection _file;
    readonly Action<string> _log;

    public Store(string path, Action<string> log)
    {
        _log = log;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _file = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try { Open(); }
        catch (SqliteException damage) when (damage.SqliteErrorCode is CORRUPT or NOT_A_DATABASE)
        {
            string aside = Enumerable.Range(1, int.MaxValue).Select(i => $"{path}.damaged{(i == 1 ? "" : $"-{i}")}").First(static name => !File.Exists(name));
            log($"{path} is damaged; it is kept as {aside}, and everybody begins anew: {damage.Message}");
            _file.Close();
            File.Move(path, aside);
            foreach (string rest in (string[])["-wal", "-shm"]) File.Delete(path + rest);
            Open();
        }
    }

    void Open()
    {
        _file.Open();
        Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; CREATE TABLE IF NOT EXISTS state (owner TEXT, part TEXT, json TEXT, PRIMARY KEY (owner, part)) WITHOUT ROWID");
        if ((string?)Run("PRAGMA quick_check") is not "ok" and var finding) throw new SqliteException(finding, CORRUPT); // better now than in the middle of a game
    }

    /// <summary>For tests: from now on there is no room for more, or there is again.</summary>
    public bool IsFull { set => Run($"PRAGMA max_page_count = {(value ? 1 : MOST_PAGES)}"); }

    public bool Has(string owner) => Run("SELECT 1 FROM state WHERE owner = $1 LIMIT 1", owner) is not null;

    public string Read(string owner, string part) => (string?)Run("SELECT json FROM state WHERE owner = $1 AND part = $2", owner, part) ?? "";

    public void Write(string owner, string part, string json) => Run("INSERT OR REPLACE INTO state VALUES ($1, $2, $3)", owner, part, json);

    /// <summary>Keeps a part that cannot be read, beside those that were put aside before.</summary>
    public void SetAside(string owner, string part, string json, string why)
    {
        string name = Enumerable.Range(1, int.MaxValue).Select(i => $"{part} (damaged {i})").First(name => Read(owner, name) == "");
        _log($"{part} of \"{owner}\" cannot be read and begins anew; it is kept as \"{name}\": {why}");
        Write(owner, name, json);
    }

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
