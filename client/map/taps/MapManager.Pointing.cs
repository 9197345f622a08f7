namespace Town;

// Where somebody is led, a finger waits, and the next tap reaches what it shows.
public partial class MapManager
{
    /// <summary>What can be cleared shows its price, as after a first tap.
    /// Nothing begins by that, however often somebody is led there.</summary>
    public void PointOut(BaseGameObject target)
    {
        CheckClickSimpleModel(target);
        if (target.m_data.type == OBJECT_TYPE.RESOURCE) SelectResObject(target, show_nearby: false, begins: false);
        GuideArrow.Show(target, needOffset: false, needMove: false, needHide: true);
    }

    /// <summary>A tap where the finger shows it reaches it.</summary>
    public static bool IsInFront(BaseGameObject thing) => IsInFront(thing, Vector2.Zero);

    /// <param name="beside">How far from there.</param>
    static bool IsInFront(BaseGameObject thing, Vector2 beside) =>
        !Shapes.At(thing.Tip.xy() + beside, 1 << Layers.MapUnit).Exists(shape => shape.Node.GetAbove<BaseGameObject>() is { } other
            && other != thing && other.render_order > thing.render_order && StaysInFront(other));

    /// <summary>How far from the tip of the finger people tap.</summary>
    static readonly Vector2[] Beside = [new(-0.7f, -0.4f), new(0.7f, -0.4f), new(-0.7f, 0.4f), new(0.7f, 0.4f)];

    /// <summary>Those that a tap can reach, if possible without care.</summary>
    public static List<BaseGameObjectData> Reachable(IEnumerable<BaseGameObjectData> things)
    {
        List<BaseGameObjectData> all = [.. things.Where(static data => data.mBaseGameObject.OrNull() is { } live && IsInFront(live))];
        return all.FindAll(static data => Array.TrueForAll(Beside, way => IsInFront(data.mBaseGameObject!, way))) is { Count: > 0 } easy
            ? easy
            : all;
    }
}
