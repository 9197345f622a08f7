using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>
/// A key-value store for the saved state: one row for each part of each owner, in a SQLite file and in a copy beside it. Every change goes
/// into both, and at each start the newer of two rows counts, so what can't be read in one file isn't lost. If somebody has put back a file
/// that they had saved, it alone counts.
/// </summary>
sealed class Store : IDisposable
{
    const long MOST_PAGES = 4294967294;
    const string COLUMNS = "owner, part, turn, seal, json", ASIDE = " (damaged ";

    readonly SqliteConnection _file;
    readonly Action<string> _log;
    long _turn;

    /// <summary>Whether an older file was put back. Each start gives both files the same new mark, so then their marks differ.</summary>
    readonly bool _isPutBack;

    /// <summary>Whether the two files agree. Nothing is written before that, and it takes room for the copy.</summary>
    bool _isCompared;

    /// <summary>The files without a bad page: the first one is read, all are written. The next start mends the other.</summary>
    string[] _whole = ["main", "copy"];

    /// <param name="isFull">See <see cref="IsFull"/>.</param>
    public Store(string path, Action<string> log, bool isFull = false)
    {
        _log = log;
        string copy = path + ".copy";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        bool hasCopy = File.Exists(copy) && !StoreFile.Mend(copy, log);
        bool isOther = StoreFile.MarkOf(copy) is > 0 and var mark && StoreFile.MarkOf(path) is >= 0 and var own && own != mark;
        if (isOther) File.Delete(path + "-wal"); // the journal of the file that was there before
        bool isMended = StoreFile.Mend(path, log);
        HasGaps = isMended && !hasCopy;
        bool hasAll = !File.Exists(copy) || (!isOther && StoreFile.MarkOf(path) >= 0); // else the copy alone may know what is missing here
        _file = StoreFile.Open(path);
        _file.Run("ATTACH $1 AS copy", copy);
        StoreFile.Prepare(_file, "main");
        _isPutBack = isOther && !isMended && _file.Run("SELECT 1 FROM main.state WHERE owner <> '' LIMIT 1") is not null;
        if (_isPutBack) log($"{path} was restored from a backup: the town goes on as it was then");
        IsFull = isFull;
        try { Compare(); }
        catch (SqliteException failure)
        {
            log($"{copy} cannot be written: {failure.Message}");
            if (hasAll || _isPutBack) return;
            Dispose();
            throw; // players would start over now, and that would be saved as soon as there is room
        }
    }

    /// <summary>Copies the newer rows of each file into the other and gives both a new mark, before anything else is written.</summary>
    void Compare()
    {
        StoreFile.Prepare(_file, "copy");
        if (_isPutBack) _file.Run("DELETE FROM copy.state");
        foreach (var (from, to) in ((string, string)[])[("copy", "main"), ("main", "copy")])
            _file.Run($"""
                INSERT OR REPLACE INTO {to}.state ({COLUMNS}) SELECT {COLUMNS} FROM {from}.state AS one
                WHERE NOT EXISTS (SELECT 1 FROM {to}.state AS other WHERE other.owner = one.owner AND other.part = one.part AND other.turn >= one.turn)
                """);
        _turn = (long)_file.Run("SELECT ifnull(max(turn), 0) FROM state")!;
        long mark = (long)_file.Run("SELECT abs(random() % 2147483646) + 1")!;
        foreach (string schema in (string[])["main", "copy"]) StoreFile.Mark(_file, schema, mark);
        _isCompared = true;
    }

    /// <summary>Whether something was lost when the files were opened. Nobody can say what.</summary>
    public bool HasGaps { get; }

    /// <summary>For tests: whether the disk is full from now on.</summary>
    public bool IsFull { set => _file.Run($"PRAGMA max_page_count = {(value ? 1 : MOST_PAGES)}"); }

    /// <summary>For tests: whether reading and writing fail from now on.</summary>
    public bool IsBroken { set => SQLitePCL.raw.sqlite3_progress_handler(_file.Handle, value ? 1 : 0, static _ => 1, null); }

    /// <summary>Reads or writes. If a page of one file has gone bad meanwhile, tries again with the other file alone.</summary>
    T Attempt<T>(Func<T> work)
    {
        try { return work(); }
        catch (SqliteException failure) when (failure.SqliteErrorCode == SQLitePCL.raw.SQLITE_CORRUPT && _isCompared)
        {
            if (Array.Find(_whole, IsWhole) is not { } whole) throw;
            _whole = [whole];
            _log($"part of the saved town is damaged, so only the file \"{whole}\" is used until the next start: {failure.Message}");
            return work();
        }
    }

    bool IsWhole(string schema)
    {
        try { return (string?)_file.Run($"PRAGMA {schema}.quick_check(1)") == "ok"; }
        catch (SqliteException) { return false; }
    }

    public bool Has(string owner) =>
        Attempt(() => _file.Run($"SELECT 1 FROM {_whole[0]}.state WHERE owner = $1 LIMIT 1", owner)) is not null;

    /// <summary>Returns the text of a part, empty if there is none. If it has gone bad since the start, the copy still has it.</summary>
    public string Read(string owner, string part) => Attempt(() =>
    {
        const string ROW = "state WHERE owner = $1 AND part = $2";
        bool isBad = _isCompared
            && _file.Run($"SELECT 1 FROM {_whole[0]}.{ROW} AND seal <> seal(owner, part, turn, json)", owner, part) is not null;
        return (string?)_file.Run($"SELECT json FROM {_whole[isBad ? ^1 : 0]}.{ROW}", owner, part) ?? "";
    });

    /// <summary>Returns this part of every owner that has one, by owner.</summary>
    public Dictionary<string, string> ReadAll(string part)
    {
        using var command = _file.CreateCommand();
        command.CommandText = "SELECT owner, json FROM state WHERE part = $1";
        command.Parameters.AddWithValue("$1", part);
        using var rows = command.ExecuteReader();
        var found = new Dictionary<string, string>();
        while (rows.Read()) found[rows.GetString(0)] = rows.GetString(1);
        return found;
    }

    /// <summary>The names of all parts that anybody has, without those that were put aside.</summary>
    public string[] Parts =>
        (_file.Run($"SELECT group_concat(DISTINCT part) FROM state WHERE part NOT LIKE '%{ASIDE}%'") as string)?.Split(',') ?? [];

    public void Write(string owner, string part, string json)
    {
        foreach (string schema in _whole)
            _file.Run($"INSERT OR REPLACE INTO {schema}.state ({COLUMNS}) VALUES ($1, $2, $3, seal($1, $2, $3, $4), $4)",
                owner, part, _turn, json);
    }

    /// <summary>Keeps a part that cannot be read, beside those that were put aside before.</summary>
    public void SetAside(string owner, string part, string json, string why)
    {
        string name = Enumerable.Range(1, int.MaxValue).Select(i => $"{part}{ASIDE}{i})").First(name => Read(owner, name) == "");
        _log($"{part} of \"{owner}\" cannot be read and starts anew; the old text is kept as \"{name}\": {why}");
        Write(owner, name, json);
    }

    /// <summary>Saves everything that <paramref name="write"/> writes, or nothing.</summary>
    public void Change(Action write) => Attempt<object?>(() =>
    {
        if (!_isCompared) Compare();
        _turn++;
        using var changes = _file.BeginTransaction();
        write();
        changes.Commit();
        return null;
    });

    public void Dispose() => _file.Dispose();
}
