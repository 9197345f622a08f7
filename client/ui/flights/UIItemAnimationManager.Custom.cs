namespace Town;

// Symbols, coins and tokens that burst out of a wheel and fly to places of its own window.
public partial class UIItemAnimationManager
{
    /// <summary>The flights under way.</summary>
    readonly List<Tween> customDropQueue = [];

    /// <param name="icons">Each a bundle and a picture; null leaves a gap in the series.</param>
    /// <param name="from">The start, in the world of the windows.</param>
    /// <param name="to">A target for each icon; the last one also takes the rest.</param>
    /// <param name="initPixels">How wide an icon is at the start …</param>
    /// <param name="pixels">… and at the end.</param>
    /// <param name="bindedLayout">While this window is hidden, nothing more starts.</param>
    public void PlayCustomBounceItemAnim(List<string[]?> icons, Vector3 from, List<Node> to, float initPixels, float pixels,
        bool useGlow = false, Action? callback = null, float callbackDelay = 0, Action? onPerComplete = null, Node? bindedLayout = null)
    {
        if (icons.Count == 0 || to.Count == 0 || Windows.ugui_cache_root is not { } root) return;
        var start = root.ToLocal(from);
        float interval = Interval(icons.Count, 0.075f, 0.15f);
        for (int i = 0; i < icons.Count; i++)
        {
            var icon = icons[i];
            var target = to[Math.Min(i, to.Count - 1)];
            var middle = start + Scatter.Around(aside: true);
            if (icon is null) continue;
            var end = InRoot(target);
            After(i * interval, () =>
            {
                if (bindedLayout is null || (bindedLayout.Exists() && bindedLayout.Active))
                    CustomDropItemAniFunc(start, middle, end, target, icon, initPixels, pixels, isDrop: true, useGlow, needWait: false,
                        onPerComplete, bindedLayout);
            });
        }
        if (callback is not null) After(callbackDelay, callback);
    }

    /// <summary>Lets one icon fly. All positions are local to the root of all windows.</summary>
    /// <param name="isDrop">Whether it bounces on its way.</param>
    /// <param name="needWait">Whether it first grows out of nothing.</param>
    public void CustomDropItemAniFunc(Vector3 from, Vector3 middle, Vector3 to, Node target, string[]? icon, float initPixels, float pixels,
        bool isDrop, bool useGlow, bool needWait, Action? onComplete = null, Node? bindedLayout = null)
    {
        if (icon is null) return;
        Spawn(cost_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            piece.Get<Canvas>()?.Order = bindedLayout.Exists() ? Windows.GetMaxChildrenPanelDepth(bindedLayout) : Windows.GetCurMaxDepth();
            piece.LocalPosition = from;
            Decorate(piece, useGlow);
            var picture = IconOf(piece);
            picture?.SetTexture(icon);
            float width = picture?.Node.Rect.Width ?? initPixels, start = needWait ? 0.1f : 0;
            piece.LocalScale = new(needWait ? 0 : initPixels / width);

            var flight = Tweens.Sequence(piece);
            if (needWait) flight.Insert(0, piece.Scale(initPixels / width, 0.1f));
            flight.Insert(isDrop ? start + 0.75f : start, piece.Scale(pixels / width, 0.2f));
            if (isDrop) Bounce(flight, piece, start, middle, to);
            else Fall(flight, piece, start, to);
            customDropQueue.Add(flight);
            flight.OnComplete(() =>
            {
                customDropQueue.Remove(flight);
                Return(cost_item_ani_name, piece);
                Throb(target, needWait ? 0.1f : 0.067f);
                onComplete?.Invoke();
            });
        });
    }

    /// <summary>Lets everything land at once, because the window is closing.</summary>
    public void ClearCustomDropQueue()
    {
        foreach (var flight in customDropQueue.ToArray()) flight.Kill(complete: true);
        customDropQueue.Clear();
    }
}
