namespace Town;

// The finger that waits where the player is led: the next tap there reaches what it shows.
public partial class MapManager
{
    /// <summary>Points at an object. One that can be cleared shows its price, as after a first tap,
    /// but no work begins, however often the player is led there.</summary>
    public void PointOut(BaseGameObject target)
    {
        CheckClickSimpleModel(target);
        if (target.m_data.type == OBJECT_TYPE.RESOURCE) SelectResObject(target, show_nearby: false, begins: false);
        GuideArrow.Show(target, needOffset: false, needMove: false, needHide: true);
    }

    /// <summary>Whether a tap at the tip of the finger reaches a thing.</summary>
    public static bool IsInFront(BaseGameObject thing) => IsInFront(thing, Vector2.Zero);

    /// <param name="beside">How far from the tip of the finger.</param>
    static bool IsInFront(BaseGameObject thing, Vector2 beside) =>
        !Shapes.At(thing.Tip.xy() + beside, 1 << Layers.MapUnit).Exists(shape => shape.Node.GetAbove<BaseGameObject>() is { } other
            && other != thing && other.render_order > thing.render_order && StaysInFront(other));

    /// <summary>How far from the tip of the finger people tap.</summary>
    static readonly Vector2[] Beside = [new(-0.7f, -0.4f), new(0.7f, -0.4f), new(-0.7f, 0.4f), new(0.7f, 0.4f)];

    /// <summary>Those of the things that a tap can reach, if possible even without much care.</summary>
    public static List<BaseGameObjectData> Reachable(IEnumerable<BaseGameObjectData> things)
    {
        List<BaseGameObjectData> all = [.. things.Where(static data => data.mBaseGameObject.OrNull() is { } live && IsInFront(live))];
        return all.FindAll(static data => Array.TrueForAll(Beside, way => IsInFront(data.mBaseGameObject!, way))) is { Count: > 0 } easy
            ? easy
            : all;
    }
}
