using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>The SQLite file behind all state: one row for each part of each owner.</summary>
sealed class Store : IDisposable
{
    const int CORRUPT = 11, NOT_A_DATABASE = 26;
    const long MOST_PAGES = 4294967294;

    readonly SqliteConnection _file;

    public Store(string path, Action<string> log)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _file = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try { Open(); }
        catch (SqliteException damage) when (damage.SqliteErrorCode is CORRUPT or NOT_A_DATABASE)
        {
            log($"{path} is damaged; it is kept aside, and everybody begins anew: {damage.Message}");
            _file.Close();
            File.Move(path, path + ".damaged", overwrite: true);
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
