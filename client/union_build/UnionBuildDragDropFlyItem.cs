namespace Town;

/// <summary>What flies when something is given: the good into the building, and from there sparks to the bar.</summary>
public sealed class UnionBuildDragDropFlyItem : Component
{
    const float FLIGHT = 0.5f, HIGH = 150, SHRINKS_AT = 0.3f, SHRINKS = 0.2f, SPARKS_AT = 0.4f;
    const int MOST = 5;

    public Image icon;

    /// <summary>One spark; the others are copies.</summary>
    public Node effect;

    readonly List<Node> _effects = [];
    Tween? tweenIcon, tweenDelay;
    Sequence? tweenEffect;

    public void SetData(string itemId) => icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);

    /// <summary>Lets the good fly in an arc to this node, which lies in the building, and then a spark to the bar.</summary>
    public void FlyIcon(Vector3 initPos, Vector3 endPos, Action onEnd)
    {
        Stop();
        icon.Node.Position = initPos;
        var from = icon.Node.LocalPosition;
        icon.Node.LocalScale = Vector3.One;
        icon.Color = Color.White;
        icon.Node.SetActive(true);
        tweenIcon = Tweens.Progress(icon, FLIGHT, part =>
        {
            icon.Node.LocalPosition = from * (1 - part) + new Vector3(0, HIGH * 4 * part * (1 - part), 0);
            float gone = Math.Clamp((part * FLIGHT - SHRINKS_AT) / SHRINKS, 0, 1);
            icon.Node.LocalScale = new(1 - 0.7f * gone);
            icon.Color = Color.White with { A = 1 - gone };
        }).OnComplete(() => icon.Node.SetActive(false));
        tweenDelay = Tweens.Call(Node, SPARKS_AT, () => FlyEffect(Node.Position, endPos, 1, onekey: false, onEnd));
    }

    /// <summary>Lets up to five sparks fly, one soon after the other.</summary>
    public void FlyEffect(Vector3 initPos, Vector3 endPos, int count, bool onekey, Action onEnd)
    {
        if (count < 1) return;
        tweenEffect?.Kill();
        if (_effects.Count == 0) _effects.Add(effect);
        count = Math.Min(count, MOST);
        while (_effects.Count < count) _effects.Add(effect.Copy(effect.Parent));
        foreach (var spark in _effects) spark.SetActive(false);
        var from = effect.Parent!.ToLocal(initPos);
        var to = effect.Parent.ToLocal(endPos);
        tweenEffect = Tweens.Sequence(Node);
        float start = 0, gap = 0.2f;
        for (int i = 0; i < count; i++, gap *= 0.6f)
        {
            tweenEffect.Insert(start, _CreateTween(_effects[i], from, SideOffset(onekey), to, onekey ? 0.5f : 0.4f));
            start += gap * (0.8f + Luck.Dice().NextSingle() * 0.4f);
        }
        tweenEffect.OnComplete(() =>
        {
            foreach (var spark in _effects) spark.SetActive(false);
            onEnd();
        });
    }

    static Vector3 SideOffset(bool onekey)
    {
        int wide = onekey ? -500 : -200;
        int up = Luck.Dice().Next(wide, wide / 2);
        return new(Luck.Dice().Next(wide, 100), onekey && Luck.Dice().NextSingle() <= 0.5f ? -up : up, 0);
    }

    /// <summary>Moves a spark, slowly at first and with a curve to the side.</summary>
    static Tween _CreateTween(Node spark, Vector3 from, Vector3 side, Vector3 to, float time) => Tweens.Progress(spark, time, part =>
    {
        spark.LocalPosition = from * (1 - part * part) + to * (part * part) + side * (4 * part * (1 - part));
        spark.SetActive(part < 1);
    });

    void Stop()
    {
        tweenIcon?.Kill();
        tweenDelay?.Kill();
        tweenEffect?.Kill();
        tweenIcon = null;
        tweenDelay = null;
        tweenEffect = null;
    }

    public void Hide()
    {
        icon.Node.SetActive(false);
        effect.SetActive(false);
        foreach (var spark in _effects) spark.SetActive(false);
    }

    public void Clear()
    {
        Stop();
        Hide();
    }
}
