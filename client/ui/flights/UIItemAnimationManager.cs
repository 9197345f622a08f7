namespace Town;

/// <summary>
/// Lets things fly: what is won to its counter, what is paid to where it goes. This file has what all flights share: their pieces come from
/// pools and go back exactly once, and whatever they reach throbs. Flights are only for show: nothing in the game may depend on one
/// arriving.
/// </summary>
public sealed partial class UIItemAnimationManager
{
    const string cost_item_ani_name = "UIItemCostAnimEx", cost_gold_ani_name = "UIGoldCostAnim", purple_guide_name = "purple_guide",
        claim_item_ani_name = "UIClaimItemAnim", top_claim_item_ani_name = "UITopClaimItemAnim", reward_item_ani_name = "UIRewardAnim",
        hybrid_ani_name = "UIHybridAnim", score_ani_name = "UIScoreItemAnim", countdown_ani_name = "UICountDownAnim";

    /// <summary>Milliseconds until the buttons of an opening menu are in their places.</summary>
    const int MENU_SLIDES_MS = 300;

    static readonly Vector3 PUSH = new(0.2f);

    /// <summary>Where on the map the last reward was won, and the chest that was tapped last.</summary>
    public Vector3 cache_world_position;
    public int cache_chest_id;

    public static UIItemAnimationManager Instance { get; } = new();

    static GUIManager Windows => GUIManager.Instance;

    /// <summary>The open main menu. Without one there is nowhere to fly.</summary>
    static LayoutBase? Menu => Windows.GetLayoutData(Windows.MainMenuType)?.LayoutIntance.OrNull();

    /// <summary>The main menu. Waits for one that is about to open, so that the player still sees what was won in between.</summary>
    static async Task<LayoutBase?> ComingMenu()
    {
        if (Menu is { } open) return open;
        while (Menu is null && Windows.IsComing(Windows.MainMenuType)) await Clock.Delay(1);
        if (Menu is not null) await Delay(MENU_SLIDES_MS);
        return Menu;
    }

    static Node? Front => Windows.HUDController?.FrontPanel;

    // ---- pieces

    /// <summary>Takes a piece from its pool and resets whatever its last flight has changed.</summary>
    /// <param name="lost">Called instead of <paramref name="fly"/> if there is no such piece, or no place for it any more.</param>
    static void Spawn(string template, Node? parent, Action<Node> fly, Action? lost = null) =>
        ObjectPoolManager.Instance.GetObject(template.ToLowerInvariant(), template, piece =>
        {
            if (piece is null || !parent.Exists())
            {
                if (piece is not null) Return(template, piece);
                lost?.Invoke();
                return;
            }
            piece.SetParent(parent, keepPlace: false);
            piece.ResetPlace();
            piece.Get<Canvas>()?.Order = parent == Front ? DrawingOrder.FLIGHTS : DrawingOrder.MENU;
            foreach (var part in piece.All<IColored>(inactiveToo: true)) part.Color = part.Color with { A = 1 };
            IconOf(piece)?.SetTexture();
            fly(piece);
        }, is_ui: true);

    static void Return(string template, Node piece) =>
        ObjectPoolManager.Instance.ReturnObject(template.ToLowerInvariant(), template, piece, is_ui: true);

    /// <summary>The picture of what flies.</summary>
    static Image? IconOf(Node piece) => piece.FindDeep("RawImage")?.Get<Image>();

    static void Write(Node piece, string text) => piece.GetBelow<Text>(inactiveToo: true)?.Value = text;

    /// <summary>The node's position, local to the root of all windows.</summary>
    static Vector3 InRoot(Node node) => Windows.ugui_cache_root?.ToLocal(node.Position) ?? default;

    // ---- when

    static void After(float seconds, Action call)
    {
        if (seconds <= 0) call();
        else TimerManager.Instance.DelayCallFunc(_ => call(), seconds);
    }

    /// <summary>Seconds between the starts of two things; the more there are, the shorter.</summary>
    static float Interval(int count, float shortest = 0.1f, float longest = 0.3f) => Math.Clamp(1f / count, shortest, longest);

    // ---- motions

    /// <summary>Up and down, a smaller hop, a moment of rest, and then home.</summary>
    static void Bounce(Sequence flight, Node piece, float start, Vector3 middle, Vector3 to)
    {
        float high = 138.58192f * (1 + Luck.Dice().NextSingle() / 2);
        flight.Insert(start, piece.LocalMoveX(middle.X, 0.75f).SetEase(Ease.Linear));
        flight.Insert(start, piece.LocalMoveY(middle.Y + high, 0.25f).SetEase(Ease.OutCubic));
        flight.Insert(start + 0.25f, piece.LocalMoveY(middle.Y, 0.25f).SetEase(Ease.InQuad));
        flight.Insert(start + 0.5f, piece.LocalMoveY(middle.Y + 0.4f * high, 0.125f).SetEase(Ease.OutCubic));
        flight.Insert(start + 0.625f, piece.LocalMoveY(middle.Y, 0.125f).SetEase(Ease.InQuad));
        Fall(flight, piece, start + 0.95f, to);
    }

    static void Fall(Sequence flight, Node piece, float start, Vector3 to)
    {
        flight.Insert(start, piece.LocalMoveX(to.X, 0.6f).SetEase(Ease.Linear));
        flight.Insert(start, piece.LocalMoveY(to.Y, 0.6f).SetEase(Ease.InQuad));
    }

    /// <param name="anew">Whether to start again if the target is already moving; otherwise it is left alone.</param>
    static void Throb(Node? target, float duration, bool anew = false)
    {
        if (!target.Exists() || (!anew && Tweens.IsTweening(target))) return;
        Tweens.Kill(target, complete: true);
        target.LocalScale = Vector3.One;
        target.PunchScale(PUSH, duration, vibrato: 1, elasticity: 0);
    }
}
