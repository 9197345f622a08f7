using Microsoft.Data.Sqlite;

namespace Town.Server;

/// <summary>Changes what is kept, in transactions that do all or nothing, and saves it every second. Only used while the world's lock is
/// held.</summary>
public sealed class Ledger
{
    readonly Store _store;
    readonly Action<string> _log, _tellAll;
    readonly Action<string, string, string, string>? _watch;
    readonly List<State> _states = [];

    /// <summary>The messages to any player that wait until the current request is done; null between requests.</summary>
    List<Action>? _held;

    /// <summary>Whether saving or reading has failed during this second.</summary>
    bool _hasTrouble;

    /// <param name="tellAll">Shows a notice to all players.</param>
    /// <param name="watch">See <see cref="ServerOptions.Watch"/>.</param>
    internal Ledger(Store store, Action<string> log, Action<string> tellAll, Action<string, string, string, string>? watch) =>
        (_store, _log, _tellAll, _watch) = (store, log, tellAll, watch);

    /// <summary>Returns the state of somebody who hasn't been needed since the server started.</summary>
    internal State Open(string owner)
    {
        var state = new State(_store, owner);
        if (_held is not null) state.Begin();
        _states.Add(state);
        return state;
    }

    /// <summary>Answers a request in a transaction: one that fails leaves everything as it was, for
    /// everybody, and nobody hears of it.</summary>
    /// <param name="keeps">Whether its changes are saved before anybody hears of them,
    /// so that no accident takes back what a player was told.</param>
    public T Attempt<T>(Func<T> request, bool keeps = false)
    {
        foreach (var state in _states) state.Begin();
        var held = _held = [];
        bool failed = true;
        try
        {
            var reply = request();
            failed = false;
            return reply;
        }
        finally
        {
            _held = null;
            foreach (var state in _states) state.End(failed);
            if (!failed)
            {
                if (keeps) Save();
                foreach (var tell in held) tell();
            }
        }
    }

    public void Attempt(Action change) => Attempt<object?>(() =>
    {
        change();
        return null;
    });

    /// <summary>Runs steps that happen by themselves. Each is all or nothing, and one that fails doesn't stop the others.</summary>
    public void AttemptEach(Action<Account>[] steps, Account account)
    {
        // As many as possible at once: that saves noting the state before each of them.
        for (int first = 0, end = steps.Length; first < steps.Length;)
        {
            int now = first;
            try
            {
                Attempt(() =>
                {
                    for (; now < end; now++) steps[now](account);
                });
                first = end;
                end = steps.Length;
            }
            catch (Exception) when (now > first) { end = now; } // once more without this step, then this step alone
            catch (Exception failure)
            {
                if (failure is SqliteException trouble) Complain(trouble);
                // A refusal only means that somebody had too little for it.
                else if (failure is not RefusedException)
                    _log($"{steps[now].Method.DeclaringType?.Name}.{steps[now].Method.Name}: {failure}");
                first++;
            }
        }
    }

    /// <summary>Tells clients something: now, or when the current request is done.</summary>
    internal void Tell(Action tell)
    {
        if (_held is null) tell();
        else _held.Add(tell);
    }

    // ---- saving

    /// <summary>Whether nothing can be saved, because the disk is full or can't be read.</summary>
    public bool CannotKeep { get; private set; }

    /// <summary>Saves everything that has changed, or nothing. What finds no room on the disk stays in memory until the next time,
    /// and all players are told.</summary>
    public void Save()
    {
        try
        {
            _store.Change(() =>
            {
                foreach (var state in _states) state.Write();
            });
            foreach (var state in _states) state.Keep(_watch);
        }
        catch (SqliteException failure) { Complain(failure); }
    }

    /// <summary>Once a second: saves what has changed, then does this second's work. Whatever fails, the next second comes.</summary>
    internal void Beat(Action work)
    {
        _hasTrouble = false;
        Save();
        try { work(); }
        catch (SqliteException failure) { Complain(failure); }
        catch (Exception failure) { _log($"this second's work in the town was cut short: {failure}"); }
        if (!CannotKeep || _hasTrouble) return;
        CannotKeep = false;
        _tellAll(Notices.KeptAgain);
    }

    void Complain(SqliteException failure)
    {
        _hasTrouble = true;
        if (CannotKeep) return;
        CannotKeep = true;
        _log($"the state cannot be written or read: {failure.Message}");
        _tellAll(Notices.NothingKept);
    }
}
