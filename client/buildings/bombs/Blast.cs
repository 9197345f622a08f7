namespace Town;

/// <summary>What a bomb would take with it from where it is: all of it pulses while the player aims.
/// What is about to go is kept from other work.</summary>
/// <param name="hits">By object, the share of its cost.</param>
public sealed class Blast(Dictionary<int, int> hits)
{
    /// <summary>Of all bombs: one must not give free what another holds.</summary>
    static readonly Dictionary<Blast, int[]> Held = [];

    Dictionary<int, int> _hits = hits;

    public Blast() : this([]) { }

    public bool IsEmpty => _hits.Count == 0;

    /// <param name="miniBombId">The map whose small bomb it is; empty for all others.</param>
    public void Aim(Vector2i cell, int power, string miniBombId = "")
    {
        Find(cell, power);
        Mark(miniBombId);
    }

    /// <summary>Finds what would be hit without showing it. What it holds itself is no obstacle.</summary>
    public void Find(Vector2i cell, int power)
    {
        Unmark();
        Release();
        _hits = MapManager.Instance.GetBombIds(cell, power);
    }

    public void Mark(string miniBombId = "")
    {
        foreach (var live in Objects)
        {
            live.SetRenderStyle(OBJ_RENDER_STYLE.FADE_IN_FADE_OUT);
            live.Node.GetOrAdd<EffectInBombRange>().Show(miniBombId);
        }
    }

    void Unmark()
    {
        foreach (var live in Objects)
        {
            live.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
            live.Get<EffectInBombRange>()?.Hide();
        }
    }

    IEnumerable<BaseGameObject> Objects =>
        _hits.Keys.Select(static id => MapManager.Instance.GetGameObjectData(id)?.mBaseGameObject).OfType<BaseGameObject>();

    public void Hold()
    {
        Held[this] = [.. _hits.Keys];
        Tell();
    }

    public void Release()
    {
        if (Held.Remove(this)) Tell();
    }

    public void Clear()
    {
        Unmark();
        _hits = [];
        Release();
    }

    static void Tell() => MapManager.Instance.SetBombingResultList([.. Held.Values.SelectMany(static ids => ids).Distinct()]);
}
