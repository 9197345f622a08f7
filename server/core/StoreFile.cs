using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>A SQLite file of <see cref="Store"/>. Each row has a seal, a checksum of all that it says:
/// whatever has happened to the file, nobody is given what belongs to somebody else.</summary>
static class StoreFile
{
    /// <summary>Errors for which the file isn't to blame: another program holds it, or the disk is full or out of reach.</summary>
    static readonly int[] Troubles = [5, 6, 10, 13, 14];

    const int UNKNOWN = -1;

    /// <param name="Turn">Counts up with every save: of two different rows the one with the higher turn is newer.</param>
    readonly record struct Row(string Owner, string Part, long Turn, string Json);

    /// <summary>Opens a file for this program alone. Then it can be read even when the disk is full.</summary>
    public static SqliteConnection Open(string path)
    {
        var file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        file.Open();
        file.Run("PRAGMA locking_mode = EXCLUSIVE");
        file.CreateFunction<string, string, long, string, long>("seal", Seal, isDeterministic: true);
        return file;
    }

    public static object? Run(this SqliteConnection file, string sql, params object[] values)
    {
        using var command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command.ExecuteScalar();
    }

    public static void Prepare(SqliteConnection file, string schema) =>
        file.Run($"PRAGMA {schema}.journal_mode = WAL; PRAGMA {schema}.synchronous = NORMAL; CREATE TABLE IF NOT EXISTS {schema}.state (owner TEXT, part TEXT, turn INTEGER, seal INTEGER, json TEXT, PRIMARY KEY (owner, part)) WITHOUT ROWID");

    /// <summary>Writes a mark into the file itself, not only into its journal. The journal is empty afterwards.</summary>
    public static void Mark(SqliteConnection file, string schema, long mark)
    {
        file.Run($"PRAGMA {schema}.wal_checkpoint(TRUNCATE)");
        file.Run(
            $"PRAGMA {schema}.user_version = {mark}; PRAGMA {schema}.application_id = {mark}; PRAGMA {schema}.wal_checkpoint(TRUNCATE)");
    }

    /// <summary>Reads the mark in the file itself, whatever its journal says. 0: it never had one. Less: nobody can tell.</summary>
    public static int MarkOf(string path)
    {
        const int FIRST = 60, SECOND = 68; // where every SQLite file has these two numbers
        byte[] head = new byte[SECOND + sizeof(int)];
        if (!File.Exists(path)) return UNKNOWN;
        using var file = File.OpenRead(path);
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length) return UNKNOWN;
        int mark = BinaryPrimitives.ReadInt32BigEndian(head.AsSpan(FIRST));
        return mark == BinaryPrimitives.ReadInt32BigEndian(head.AsSpan(SECOND)) ? mark : UNKNOWN;
    }

    /// <summary>Sets a damaged file aside and goes on with a new one that has all its readable rows.
    /// Returns false if there was nothing to mend.</summary>
    public static bool Mend(string path, Action<string> log)
    {
        if (!File.Exists(path) || Fault(path) is not { } fault) return false;
        string aside = Enumerable.Range(1, int.MaxValue).Select(i => $"{path}.damaged{(i == 1 ? "" : $"-{i}")}")
                .First(static name => !File.Exists(name)),
            mended = path + ".mended";
        var rows = Rescue(path);
        Delete(mended);
        using (var file = Open(mended))
        {
            Prepare(file, "main");
            using var all = file.BeginTransaction();
            foreach (var row in rows)
                file.Run("INSERT INTO state VALUES ($1, $2, $3, seal($1, $2, $3, $4), $4)", row.Owner, row.Part, row.Turn, row.Json);
            all.Commit();
            Mark(file, "main", UNKNOWN); // so that the rows it lacks are taken from the other file
        }
        File.Move(path, aside);
        Delete(path); // its journal
        File.Move(mended, path);
        log($"{path} is damaged and is kept as {aside}; a new file has its {rows.Count} readable rows: {fault.ReplaceLineEndings(" ")}");
        return true;
    }

    static void Delete(string path)
    {
        foreach (string rest in (string[])["", "-wal", "-shm"]) File.Delete(path + rest);
    }

    /// <summary>Checks a whole file at the start, rather than in the middle of a game. Returns what is wrong with it, or null.
    /// Old files get what they lack.</summary>
    static string? Fault(string path)
    {
        try
        {
            using var file = Open(path);
            Prepare(file, "main");
            if ((string?)file.Run("PRAGMA quick_check(1)") is not "ok" and var finding) return finding;
            if (file.Run("SELECT 1 FROM pragma_table_info('state') WHERE name = 'seal'") is null) // written before there were seals
                file.Run("BEGIN; ALTER TABLE state ADD turn INTEGER; ALTER TABLE state ADD seal INTEGER; UPDATE state SET turn = 0, seal = seal(owner, part, 0, json); COMMIT");
            return (string?)file.Run(
                "SELECT 'the seal of ' || owner || ' ' || part FROM state WHERE seal IS NOT seal(owner, part, turn, json) LIMIT 1");
        }
        catch (SqliteException failure) when (!Troubles.Contains(failure.SqliteErrorCode)) { return failure.Message; }
    }

    /// <summary>Reads the rows of a damaged file from both ends, as far as possible.</summary>
    static List<Row> Rescue(string path)
    {
        var rows = new Dictionary<(string, string), Row>();
        foreach (string way in (string[])["ASC", "DESC"])
            try
            {
                using var file = Open(path);
                using var command = file.CreateCommand();
                command.CommandText = $"SELECT * FROM state ORDER BY owner {way}, part {way}";
                using var found = command.ExecuteReader();
                while (found.Read())
                {
                    string[] texts = [.. ((string[])["owner", "part", "json"]).Select(name => found[name] as string ?? "")];
                    long turn = found.FieldCount > 3 ? found["turn"] as long? ?? 0 : 0;
                    if (found.FieldCount == 3 || found["seal"] as long? == Seal(texts[0], texts[1], turn, texts[2]))
                        rows[(texts[0], texts[1])] = new(texts[0], texts[1], turn, texts[2]);
                }
            }
            catch (SqliteException) { }
        return [.. rows.Values];
    }

    static long Seal(string owner, string part, long turn, string json) =>
        BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes($"{owner}\n{part}\n{turn}\n{json}")));
}
