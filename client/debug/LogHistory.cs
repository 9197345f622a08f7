using System.Text;

namespace Town;

/// <summary>The last lines of the log, for players who send it to the support.</summary>
public static class LogHistory
{
    const int MOST_LINES = 3000;

    static readonly Queue<string> Lines = new();

    public static string Text
    {
        get
        {
            lock (Lines) return new StringBuilder().AppendJoin("", Lines).ToString();
        }
    }

    /// <summary>Begins to collect the log. Lines may come from several threads.</summary>
    public static void Begin() => Log.Written += static (text, stack, kind) =>
    {
        lock (Lines)
        {
            Lines.Enqueue($"[{(kind == LogKind.Info ? "Log" : kind)}] {text.Trim()}\n{stack}\n");
            if (Lines.Count > MOST_LINES) Lines.Dequeue();
        }
    };
}
