namespace Town;

// From one point to another: prices that are paid, points that are won, things that pass from hand to hand.
public partial class UIItemAnimationManager
{
    static readonly (Color Text, Color Edge)
        GAIN = (Color.Parse("#69FA37"), Color.Parse("#0F9441")),
        LOSS = (Color.Parse("#FF2F0D"), Color.Parse("#871818"));

    /// <summary>Moves an icon from one place to another, both in the world of the windows.</summary>
    public void PlaySimpleRewardsAnim(Vector3 from, Vector3 to, string[]? icon, Action? onComplete = null) =>
        Spawn(claim_item_ani_name, Front, piece =>
        {
            IconOf(piece)?.SetTexture(icon);
            piece.Position = from;
            piece.Move(to, 1).SetEase(Ease.Linear).OnComplete(() =>
            {
                Return(claim_item_ani_name, piece);
                onComplete?.Invoke();
            });
        });

    /// <summary>Moves an icon with its number, fading on the way.</summary>
    /// <param name="fromUI">Whether both ends are in the world of the windows; otherwise they are local to the root of all windows.</param>
    public void PlayCloverAnim(Vector3 from, Vector3 to, string[]? icon, int count, Action? onComplete = null,
        bool fromUI = false, string prefix = "")
    {
        var root = Windows.ugui_cache_root;
        if (!fromUI && root is not null)
        {
            from = root.ToWorld(from);
            to = root.ToWorld(to);
        }
        Spawn(reward_item_ani_name, fromUI ? Front : root, piece =>
        {
            piece.Position = from;
            Write(piece, $"{prefix}{count}");
            IconOf(piece)?.SetTexture(icon, () => Fade(piece, 0, 1, Ease.InQuint));
            piece.Move(to, 1).SetEase(Ease.InSine).OnComplete(() =>
            {
                Return(reward_item_ani_name, piece);
                onComplete?.Invoke();
            });
        });
    }

    /// <summary>Shows something being used up where it is needed.</summary>
    /// <param name="end_pos">Local to the root of all windows.</param>
    public void PlayItemCostAnim(string b_name, string a_name, Vector3 end_pos) =>
        Spawn(cost_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            Decorate(piece);
            IconOf(piece)?.SetTexture(b_name, a_name, () => Fade(piece, 0.5f, 0.5f, Ease.OutQuad));
            piece.LocalPosition = end_pos + new Vector3(0, 200, 0);
            piece.Scale(0.4f, 0.5f);
            piece.LocalMove(end_pos, 0.5f).OnComplete(() => Return(cost_item_ani_name, piece));
        });

    /// <param name="start_pos">Local to the root of all windows.</param>
    public void PlayGoldCostAnim(int cost, Vector3 start_pos) =>
        Spawn(cost_gold_ani_name, Windows.ugui_cache_root, piece =>
        {
            Write(piece, $"-{cost}");
            piece.LocalPosition = start_pos;
            IconOf(piece)?.SetTexture(ItemConfig.GetRow(2)?.icon, () => Fade(piece, 0.5f, 0.5f, Ease.OutQuad));
            piece.LocalMove(start_pos + new Vector3(0, 100, 0), 0.5f).OnComplete(() => Return(cost_gold_ani_name, piece));
        });

    /// <summary>Points rise over something on the map and fade.</summary>
    public void PlaySimpleScoreAnim(Vector3 worldPos, int offsetY, string[]? icon, int score, float animTime, Action? onComplete = null)
    {
        if (score == 0) return;
        Spawn(score_ani_name, Windows.HUDController?.CostPanel, piece =>
        {
            piece.SetActive(false);
            if (IconOf(piece) is not { } picture) return;
            picture.Node.LocalPosition = default;
            picture.SetTexture(icon, () =>
            {
                piece.GetOrAdd<hud_score_display>().SetData(worldPos);
                Write(piece, score > 0 ? $"+{score}" : $"{score}");
                if (piece.GetBelow<Text>(inactiveToo: true) is { } number)
                {
                    var (color, edge) = score > 0 ? GAIN : LOSS;
                    number.Color = color;
                    number.Get<Outline>()?.Color = edge;
                }
                piece.SetActive(true);
                Fade(piece, 0, animTime, Ease.InQuad);
                picture.Node.LocalMoveY(offsetY, animTime).SetEase(Ease.OutQuad).OnComplete(() =>
                {
                    Return(score_ani_name, piece);
                    onComplete?.Invoke();
                });
            });
        });
    }

    /// <summary>Fades picture and words from full to this opacity. The edges of words fade with them.</summary>
    static void Fade(Node piece, float to, float duration, Ease ease)
    {
        foreach (var part in piece.All<Graphic>(inactiveToo: true))
        {
            part.Color = part.Color with { A = 1 };
            part.Fade(to, duration).SetEase(ease);
        }
    }
}
