using System.Numerics;
using System.Reflection;

namespace Town.Engine;

/// <summary>The motions that windows and map objects are made of. Each belongs to the node,
/// component or material it is called on.</summary>
public static class TweenMoves
{
    // ---- nodes

    public static Tween Move(this Node node, Vector3 to, float duration) =>
        Tweens.Value(node, duration, () => node.Position, value => node.Position = value, to);

    public static Tween LocalMove(this Node node, Vector3 to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalPosition, value => node.LocalPosition = value, to);

    public static Tween LocalMoveX(this Node node, float to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalPosition.X, value => node.LocalPosition = node.LocalPosition with { X = value }, to);

    public static Tween LocalMoveY(this Node node, float to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalPosition.Y, value => node.LocalPosition = node.LocalPosition with { Y = value }, to);

    public static Tween AnchorMove(this Node node, Vector2 to, float duration) =>
        Tweens.Value(node, duration, () => node.Rect.AnchoredPosition, value => node.Rect.AnchoredPosition = value, to);

    public static Tween AnchorMoveX(this Node node, float to, float duration) =>
        Tweens.Value(node, duration, () => node.Rect.AnchoredPosition.X,
            value => node.Rect.AnchoredPosition = node.Rect.AnchoredPosition with { X = value }, to);

    public static Tween Resize(this Node node, Vector2 to, float duration) =>
        Tweens.Value(node, duration, () => node.Rect.SizeDelta, value => node.Rect.SizeDelta = value, to);

    public static Tween Scale(this Node node, float to, float duration) => node.Scale(new Vector3(to), duration);

    public static Tween Scale(this Node node, Vector3 to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalScale, value => node.LocalScale = value, to);

    public static Tween ScaleX(this Node node, float to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalScale.X, value => node.LocalScale = node.LocalScale with { X = value }, to);

    public static Tween ScaleY(this Node node, float to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalScale.Y, value => node.LocalScale = node.LocalScale with { Y = value }, to);

    /// <summary>To angles relative to the parent, the shortest way round on each axis.</summary>
    public static Tween LocalRotate(this Node node, Vector3 to, float duration)
    {
        Vector3 from = default, way = default;
        return Tweens.Progress(node, duration, t => node.LocalAngles = from + way * t, () =>
        {
            from = node.LocalAngles;
            way = new(Shortest(to.X - from.X), Shortest(to.Y - from.Y), Shortest(to.Z - from.Z));
        });
    }

    /// <summary>To exactly these angles relative to the parent, by the long way and whole turns if need be.</summary>
    public static Tween LocalRotateFar(this Node node, Vector3 to, float duration) =>
        Tweens.Value(node, duration, () => node.LocalAngles, value => node.LocalAngles = value, to);

    /// <summary>Turns it by a number of degrees, whole turns included.</summary>
    public static Tween Spin(this Node node, Vector3 by, float duration)
    {
        Vector3 from = default;
        return Tweens.Progress(node, duration, t => node.LocalAngles = from + by * t, () => from = node.LocalAngles);
    }

    /// <summary>A push that springs back, then weaker ones. Vibrato: pushes per second, 0 or 1 is a single one; elasticity: how far every
    /// second one goes to the other side.</summary>
    public static Tween PunchScale(this Node node, Vector3 push, float duration, int vibrato = 10, float elasticity = 1) =>
        Punch(node, duration, push, vibrato, elasticity, () => node.LocalScale, value => node.LocalScale = value);

    public static Tween PunchPosition(this Node node, Vector3 push, float duration, int vibrato = 10, float elasticity = 1) =>
        Punch(node, duration, push, vibrato, elasticity, () => node.LocalPosition, value => node.LocalPosition = value);

    public static Tween PunchRotation(this Node node, Vector3 push, float duration, int vibrato = 10, float elasticity = 1) =>
        Punch(node, duration, push, vibrato, elasticity, () => node.LocalAngles, value => node.LocalAngles = value);

    /// <summary>Trembles and calms down. Vibrato: jerks per second; randomness: degrees by which each may miss
    /// the way straight back.</summary>
    public static Tween ShakePosition(this Node node, float duration, Vector3 strength, int vibrato = 10, float randomness = 90) =>
        Shake(node, duration, strength, vibrato, randomness, () => node.LocalPosition, value => node.LocalPosition = value);

    public static Tween ShakeRotation(this Node node, float duration, Vector3 strength, int vibrato = 10, float randomness = 90) =>
        Shake(node, duration, strength, vibrato, randomness, () => node.LocalAngles, value => node.LocalAngles = value);

    // ---- colours and values

    /// <summary>Changes the colour but not its alpha: that is what <see cref="Fade(IColored, float, float)"/> is for.</summary>
    public static Tween Tint(this IColored it, Color to, float duration) =>
        Tweens.Value(it as EngineObject, duration, () => it.Color, value => it.Color = value with { A = it.Color.A }, to);

    public static Tween Fade(this IColored it, float to, float duration) =>
        Tweens.Value(it as EngineObject, duration, () => it.Color.A, value => it.Color = it.Color with { A = value }, to);

    public static Tween Fade(this AlphaGroup group, float to, float duration) =>
        Tweens.Value(group, duration, () => group.Alpha, value => group.Alpha = value, to);

    public static Tween Fill(this Image image, float to, float duration) =>
        Tweens.Value(image, duration, () => image.FillAmount, value => image.FillAmount = value, to);

    public static Tween MoveValue(this Slider slider, float to, float duration) =>
        Tweens.Value(slider, duration, () => slider.Value, value => slider.Value = value, to);

    public static Tween Float(this Material material, string property, float to, float duration) =>
        Tweens.Value(material, duration, () => material.GetFloat(property), value => material.SetFloat(property, value), to);

    static float Shortest(float degrees) => degrees - 360 * MathF.Round(degrees / 360);

    /// <summary>The punches under way: what each moves, and where that was before.</summary>
    static readonly List<(Tween Tween, MethodInfo Part, Vector3 Home)> Punches = [];

    static Tween Punch(Node node, float duration, Vector3 push, int vibrato, float elasticity, Func<Vector3> get, Action<Vector3> set)
    {
        Vector3 rest = default;
        int pushes = Math.Max(1, (int)MathF.Round(vibrato * duration));
        Tween punch = null!;
        return punch = Tweens.Progress(node, duration, t =>
        {
            int now = (int)(t * pushes);
            float strength = (1 - now / (float)pushes) * (now % 2 == 0 ? 1 : -elasticity);
            set(t >= 1 ? rest : rest + push * (strength * MathF.Sin((t * pushes - now) * MathF.PI)));
        }, Begin).SetEase(Ease.Linear);

        // A punch that comes during another ends where that one does. Otherwise the node would stay as it was halfway.
        void Begin()
        {
            Punches.RemoveAll(static other => other.Tween.IsStopped || other.Tween.IsCompleted);
            int before = Punches.FindIndex(other => other.Tween.Target == node && other.Part == set.Method);
            rest = before < 0 ? get() : Punches[before].Home;
            Punches.Add((punch, set.Method, rest));
        }
    }

    static Tween Shake(Node node, float duration, Vector3 strength, int vibrato, float randomness, Func<Vector3> get, Action<Vector3> set)
    {
        Vector3 rest = default, from = default, to = default;
        int jerks = Math.Max(1, (int)(vibrato * duration)), last = -1;
        float angle = Luck.Dice().NextSingle() * 360;
        return Tweens.Progress(node, duration, t =>
        {
            int now = Math.Min((int)(t * jerks), jerks - 1);
            if (now != last)
            {
                last = now;
                from = now == 0 ? Vector3.Zero : to;
                angle += 180 + (Luck.Dice().NextSingle() * 2 - 1) * randomness;
                var (y, x) = MathF.SinCos(angle * MathF.PI / 180);
                to = strength * new Vector3(x, y, now % 2 == 0 ? 1 : -1) * (1 - (now + 1f) / jerks);
            }
            set(t >= 1 ? rest : rest + Vector3.Lerp(from, to, t * jerks - now));
        }, () => rest = get()).SetEase(Ease.Linear);
    }
}
