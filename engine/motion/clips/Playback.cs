using System.Numerics;

namespace Town.Engine;

/// <summary>Shows clips on one node: finds what they move once, and remembers how it was before.</summary>
sealed class Playback(Node node)
{
    readonly Dictionary<(string, string), Mover?> _movers = [];
    readonly Dictionary<Clip, (Track, Mover)[]> _bound = [];

    public void Show(Clip clip, double time)
    {
        float point = clip.PointAt(time);
        foreach (var (track, mover) in Bind(clip)) mover.Show(track, point);
    }

    /// <summary>Raises the events between two times of a running clip, the second time included;
    /// every pass of a loop has its own events.</summary>
    /// <param name="from">Below 0 if the clip begins only now.</param>
    /// <param name="isOver">Asked after each call: it may have stopped the clip.</param>
    public void RaiseEvents(Clip clip, double from, double to, Func<bool> isOver)
    {
        if (clip.Events.Length == 0) return;
        double length = Math.Max(clip.Length, 0.001);
        for (double start = clip.Loops && from > 0 ? Math.Floor(from / length) * length : 0; start <= to; start += length)
        {
            foreach (var one in clip.Events)
                if (start + one.At > from && start + one.At <= to)
                {
                    Messages.Send(node, one.Method);
                    if (isOver()) return;
                }
            if (!clip.Loops) return;
        }
    }

    /// <summary>Puts back what a clip has moved, except what the next one moves itself.</summary>
    public void Restore(Clip clip, Clip? next = null)
    {
        foreach (var (track, mover) in Bind(clip))
            if (next is null || !next.Tracks.Any(other => (other.Node, other.What) == (track.Node, track.What))) mover.Restore();
    }

    (Track, Mover)[] Bind(Clip clip)
    {
        if (!_bound.TryGetValue(clip, out var bound))
            _bound[clip] = bound =
                [.. clip.Tracks.Select(track => (Track: track, Mover: Find(track))).Where(static pair => pair.Mover is not null)!];
        return bound;
    }

    Mover? Find(Track track)
    {
        if (_movers.TryGetValue((track.Node, track.What), out var mover)) return mover;
        if ((track.Node == "" ? node : node.Find(track.Node)) is { } target)
            mover = track.What == "sprite" ? PictureMover.Of(target)
                : Property.Find(target, track.What) is { } property ? new ValueMover(property)
                : null;
        if (mover is null) Log.Warning($"a clip of {node.Path} animates {track.Node}.{track.What}, which it doesn't have");
        return _movers[(track.Node, track.What)] = mover;
    }

    abstract class Mover
    {
        public abstract void Show(Track track, float time);
        public abstract void Restore();
    }

    sealed class ValueMover(Property property) : Mover
    {
        readonly Vector4 _rest = property.Value;

        public override void Show(Track track, float time)
        {
            var value = track.ValueAt(time);
            property.Value = Vector4.ConditionalSelect(Vector4.Equals(value, value), value, _rest); // numbers that the clip leaves open
        }

        public override void Restore() => property.Value = _rest;
    }

    sealed class PictureMover(Func<Sprite?> get, Action<Sprite?> set) : Mover
    {
        readonly Sprite? _rest = get();

        public static PictureMover? Of(Node node) =>
            node.Get<SpriteRenderer>() is { } renderer ? new(() => renderer.Sprite, sprite => renderer.Sprite = sprite) :
            node.Get<Image>() is { } image ? new(() => image.Sprite, sprite => image.Sprite = sprite) : null;

        public override void Show(Track track, float time) => set(track.Frames[track.KeyAt(time)]);
        public override void Restore() => set(_rest);
    }
}
