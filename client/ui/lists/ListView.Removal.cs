using System.Collections;

namespace Town;

/// <summary>Lets items whose data has gone fade; then those behind them close the gaps, one after the other.</summary>
public sealed partial class ListView
{
    const float FADE_TIME = 0.2f, STEP_TIME = 0.1f;

    /// <summary>Called at every refresh. Returns the shown items that have gone from the data since the last one.</summary>
    public Func<List<int>?>? RefreshRemoveIndex;

    /// <summary>Removes a cell with an animation of its own.
    /// It calls back when the cell is gone, and returns the seconds to wait.</summary>
    public Func<Node, Action, float>? RefreshMoveAni;

    bool _isRemoving, _reloadsLater;

    protected override bool MayReload()
    {
        _reloadsLater |= _isRemoving;
        return !_isRemoving;
    }

    protected override void OnDisabled()
    {
        if (!_isRemoving) return;
        _isRemoving = false;
        _reloadsLater = false;
        StopAllRoutines();
        foreach (var cell in currentItems.Values) Restore(cell);
    }

    bool TryRemove(bool forceRefresh)
    {
        if (!IsRunning || RefreshRemoveIndex?.Invoke() is not { Count: > 0 } gone) return false;
        _isRemoving = true;
        StartRoutine(Remove([.. gone.Order()], forceRefresh));
        return true;
    }

    IEnumerator Remove(int[] gone, bool forceRefresh)
    {
        float wait = FADE_TIME + 0.05f;
        foreach (int index in gone)
            if (GetItemByIndex(index) is { } cell) wait = TakeAway(cell, index) ?? wait;
        yield return Wait.Seconds(wait);

        var (from, to) = CalcVisibleItemRange();
        for (int i = from; i < Math.Min(to, Count); i++) // more may have gone meanwhile
        {
            bool isKnown = currentItems.TryGetValue(i, out var cell), isGap = isKnown && cell is null;
            if (!isKnown) ShowItem(i);
            if (isGap) cell = TakeNext(i, to);
            if (isGap && cell is null) _reloadsLater = true;
            if (cell is null || (!isGap && !forceRefresh)) continue;
            UpdateItem(cell, i, is_move: true);
            yield return Wait.Seconds(STEP_TIME);
        }
        yield return Wait.Seconds(STEP_TIME);
        _isRemoving = false;
        if (!_reloadsLater) yield break;
        _reloadsLater = false;
        ReloadData();
    }

    /// <summary>Moves the next cell behind a gap into it, which leaves a gap there.</summary>
    Node? TakeNext(int gap, int to)
    {
        int next = gap + 1;
        while (next < to && currentItems.TryGetValue(next, out var other) && other is null) next++;
        if (GetItemByIndex(next) is not { } cell) return null;
        currentItems[gap] = cell;
        currentItems[next] = null;
        NameItem(cell, gap);
        return cell;
    }

    /// <summary>Removes a cell. Returns the seconds that it takes if it has an animation of its own.</summary>
    float? TakeAway(Node cell, int index)
    {
        if (RefreshMoveAni is { } own) return own(cell, Done);
        var group = cell.GetOrAdd<AlphaGroup>();
        Tweens.Kill(group);
        group.Alpha = 1;
        group.Fade(0, FADE_TIME).OnComplete(Done);
        return null;

        void Done()
        {
            if (!_isRemoving || GetItemByIndex(index) != cell) return; // shown again meanwhile
            currentItems[index] = null;
            Restore(cell);
            ReturnItem(cell);
        }
    }

    static void Restore(Node? cell)
    {
        if (cell.OrNull()?.Get<AlphaGroup>() is not { } group) return;
        Tweens.Kill(group);
        group.Alpha = 1;
    }
}
