namespace Town;

/// <summary>What a bomb would clear from where it is. All of it pulses while the player aims.
/// Once it is held for the bomb, nothing else can work on it.</summary>
/// <param name="hits">By object, how much of its cost the bomb takes off.</param>
public sealed class Blast(Dictionary<int, int> hits)
{
    /// <summary>What every bomb holds, so that none releases what another one still holds.</summary>
    static readonly Dictionary<Blast, int[]> Held = [];

    Dictionary<int, int> _hits = hits;

    public Blast() : this([]) { }

    public bool IsEmpty => _hits.Count == 0;

    /// <param name="enable">Puts a marker on an object; without it, they are the usual ones.</param>
    public void Aim(Vector2i cell, int power, Action<Node>? enable = null)
    {
        Find(cell, power);
        Mark(enable);
    }

    /// <summary>Finds what would be hit, without showing it. What it holds already can be hit again.</summary>
    public void Find(Vector2i cell, int power)
    {
        Unmark();
        Release();
        _hits = MapManager.Instance.GetBombIds(cell, power);
    }

    public void Mark(Action<Node>? enable = null)
    {
        enable ??= static go => EffectInBombRange.ShowOn(go);
        foreach (var live in Objects)
        {
            live.SetRenderStyle(OBJ_RENDER_STYLE.FADE_IN_FADE_OUT);
            enable(live.Node);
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
        ShareHits();
    }

    public void Release()
    {
        if (Held.Remove(this)) ShareHits();
    }

    public void Clear()
    {
        Unmark();
        _hits = [];
        Release();
    }

    static void ShareHits() => MapManager.Instance.SetBombingResultList([.. Held.Values.SelectMany(static ids => ids).Distinct()]);
}
