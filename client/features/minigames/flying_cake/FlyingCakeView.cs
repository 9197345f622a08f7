/*
 * Runs the tower from one layer to the next. OnShow clears the scene, and SetData starts Begin,
 * which settles a game left running and asks the server for a new one. SetNewBlock then hangs a
 * layer in the clamp, LetGo drops it, and Land judges it: a miss goes to Miss, anything else is
 * reported and leads to SuccessFunc, which hangs the next. can_click locks taps between these
 * steps, and info.IsRunning stops steps that finish after the game has ended. Used layers return
 * to a pool.
 */
using System.Collections;

namespace Town;

/// <summary>The stacking game: a layer of cake swings above the tower until a tap lets it fall.
/// A high tower sways, a crooked one more.</summary>
public sealed partial class FlyingCakeView : LayoutBase
{
    const float FIRST_LAYER = 190, LAYER = 74, FALL = 0.5f, SCROLL = 0.4f, SWAY = 5, STEP = 1 / 60f, MOST_SWAY = 0.08f;
    /// <summary>
    /// Counted in landed layers: the scene scrolls from the third on, and the tower sways from the
    /// tenth.
    /// </summary>
    const int TOWN_SINKS = 3, TOWER_SWAYS = 10;

    public Node btn_close, btn_help;

    /// <summary>The play area.</summary>
    public Node bg;

    /// <summary>The town, the tower, and what falls onto it.</summary>
    public Node game_bg, root_base, temp_falldown;
    public FlyingCakeClampItem clamp_item;

    /// <summary>Hidden; layers are copies of them.</summary>
    public Node[] block_item_prefabs;
    public Node obj_pool, top_block, obj_combo;
    public Text lbl_score;

    /// <summary>
    /// The pool holds hidden layers ready for use; the list holds those used for the current tower,
    /// so that InitView can collect them.
    /// </summary>
    readonly Queue<Node> item_pool = [];
    readonly List<Node> item_list = [];
    /// <summary>
    /// From SetData on, this is the module's own object, not a copy: FlyingCakePlay writes the new
    /// score and helps into it.
    /// </summary>
    FlyingCakeInfo info = new();
    TplFlyingCake? tpl;
    string building_item_id = "";
    Node? cur_block;

    /// <summary>Whether the player may let the layer fall.</summary>
    bool can_click;

    /// <summary>The height at which the next layer lands, and how far to the side the last one lies.</summary>
    float bottom_limit, limit_x;

    /// <summary>How crooked the tower is.</summary>
    float offset_swing;
    int height;
    float _sway, _leftToSway;
    bool _isLeaving;

    /// <summary>
    /// Taken from the first prefab for every layer, so prefabs of another width would still be
    /// judged by this one.
    /// </summary>
    float LayerWidth => block_item_prefabs[0].Rect.Width * 0.96f;

    public override bool HideMainMenu => true;

    /// <summary>
    /// Leave shows the main menu itself, so hiding the window must not do it as well.
    /// </summary>
    protected override bool BringsMenuBack => !_isLeaving;

    public static void Show(string building_item_id, string tplId) => Open<FlyingCakeView>(view => view.SetData(building_item_id, tplId));

    /// <summary>Drops the next layer almost exactly in the middle, for tours.</summary>
    [Sample("cake-drop")]
    static void DropWell()
    {
        if (moduleView.GetLayout(LayoutType.FlyingCakeView) is FlyingCakeView open) open.StartRoutine(open.WaitForMiddle());
    }

    IEnumerator WaitForMiddle()
    {
        yield return Wait.Until(() => can_click && MathF.Abs(clamp_item.Node.LocalAngles.Z) < 1.3f);
        LetGo();
    }

    protected override void OnCreated()
    {
        btn_close.OnTap(AskToQuit);
        btn_help.OnTap(() => { if (can_click) HelpItemView.Show("ui.flyingcake.help"); });
        bg.OnTap(LetGo);
        close_mask.LeadsBack(HideCloseTips);
        btn_cancle.OnTap(HideCloseTips);
        btn_quit.OnTap(() =>
        {
            HideCloseTips();
            ClaimReward(is_fail: true).Forget();
        });
    }

    public override void OnShow()
    {
        _isLeaving = false;
        InitView();
        HideCloseTips();
        Listen(EventConfig.BAG_INFO_UPDATE, RefreshItem);
    }

    void SetData(string buildingItemId, string tplId)
    {
        string helpKey = $"FlyingCakePopHelp_{moduleUser.userId}";
        if (Preferences.GetInt(helpKey) != 1) HelpItemView.Show("ui.flyingcake.help");
        Preferences.Set(helpKey, 1);
        building_item_id = buildingItemId;
        tpl = moduleTpl.GetFlyingCakeTpl(tplId);
        if (tpl is null) return;
        info = moduleFlyingCake.GetFlyingCakeData();
        RefreshItem();
        Begin().Forget();
    }

    void InitView()
    {
        StopAllRoutines();
        foreach (var layer in item_list.ToArray()) returnItemHandler(layer, disapper_ani: false);
        item_list.Clear();
        height = 0;
        bottom_limit = FIRST_LAYER;
        limit_x = 0;
        offset_swing = 0;
        _sway = MOST_SWAY;
        _leftToSway = 0;
        can_click = false;
        cur_block = null;
        foreach (var part in (Node[])[game_bg, root_base, temp_falldown])
        {
            Tweens.Kill(part);
            part.Rect.AnchoredPosition = default;
        }
        root_base.LocalAngles = default;
        clamp_item.Node.SetActive(true);
        clamp_item.Init();
        top_block.SetActive(false);
        obj_combo.LocalScale = default;
        lbl_score.Value = "0";
    }

    /// <summary>Begins a game, after paying out one that was left running.</summary>
    async Task Begin()
    {
        // Comes before the counters are cleared, because ClaimReward works out the old game's
        // reward from info.score.
        if (info.IsRunning) await Here(ClaimReward(is_fail: false));
        info.score = 0;
        info.doubleScore = 0;
        info.revive = 0;
        info.lifeTimes = 0;
        RefreshItemStatus();
        if (!await Here(moduleFlyingCake.FlyingCakeStart(building_item_id)))
        {
            Leave(); // without a game there is nothing to do here
            return;
        }
        info.status = FlyingCakeRules.RUNNING;
        lbl_score.Value = "0";
        can_click = true;
        SetNewBlock();
        clamp_item.PalySwingAnimation(true);
    }

    // ---- a layer falls

    void LetGo()
    {
        if (!info.IsRunning || !can_click || cur_block is not { } layer) return;
        // Locked at once, so a second tap can't drop the same layer. cur_block still names it
        // while it falls, which lets Crown clear it away if the player quits.
        can_click = false;
        clamp_item.PutDown(() =>
        {
            layer.SetParent(temp_falldown);
            layer.LocalRotate(default, FALL);
            // Only Y is animated; the sideways place at release decides how the layer lands.
            Tweens.Value(layer, FALL, () => layer.Rect.AnchoredPosition.Y,
                    y => layer.Rect.AnchoredPosition = layer.Rect.AnchoredPosition with { Y = y }, bottom_limit)
                .SetEase(Ease.InQuad).OnComplete(() => Land(layer).Forget());
        });
    }

    async Task Land(Node layer)
    {
        info = moduleFlyingCake.GetFlyingCakeData();
        if (!info.IsRunning) return; // the player quit while it was falling
        layer.SetParent(root_base);
        // Read after the change of parent, so that it is in the tower's own coordinates, like
        // limit_x.
        float x = layer.Rect.AnchoredPosition.X;
        // Measured from the last layer, not from the middle: with that one at 10 and this one at
        // -5, the distance is 15.
        int result = FlyingCakeRules.Judge(tpl!, MathF.Abs(limit_x - x), LayerWidth);
        if (result == FlyingCakeRules.MISSED)
        {
            Miss(layer);
            return;
        }
        // The differences cancel out, leaving the last layer's place with its sign turned: landing
        // at 10 and then at 4 gives -10, then -4.
        offset_swing = offset_swing + limit_x - x;
        limit_x = x;
        height++;
        layer.LocalRotate(default, 0.2f);
        Tweens.Sequence(layer).Append(layer.Scale(new Vector3(1.1f, 0.9f, 1), 0.1f)).Append(layer.Scale(new Vector3(0.96f, 1.06f, 1), 0.1f))
            .Append(layer.Scale(1, 0.1f));
        SoundManager.Instance.PlayEffect(result == FlyingCakeRules.PERFECT ? "flyingcake_combo" : "flyingcake_down");
        if (result == FlyingCakeRules.PERFECT) Praise();
        await Here(moduleFlyingCake.FlyingCakePlay(building_item_id, result));
        // The player may have quit during the request; then no new layer may appear.
        if (info.IsRunning) SuccessFunc(is_continue: false);
    }

    void Praise()
    {
        Tweens.Kill(obj_combo);
        obj_combo.Rect.AnchoredPosition = default;
        obj_combo.LocalScale = default;
        obj_combo.Scale(1, 0.3f).SetEase(Ease.OutBack);
        obj_combo.AnchorMove(new(0, 120), 0.55f).SetEase(Ease.OutSine).OnComplete(() => obj_combo.Scale(0, 0.15f).SetDelay(0.15f));
    }

    /// <summary>Goes on with the next layer.</summary>
    /// <param name="is_continue">Whether the last one was forgiven, so that the tower is as it was.</param>
    void SuccessFunc(bool is_continue)
    {
        RefreshItemStatus();
        SetNewBlock();
        if (!is_continue)
        {
            bottom_limit += LAYER;
            lbl_score.Value = $"{info.score}";
            if (height >= TOWN_SINKS)
            {
                // The town sinks by 37 while the tower sinks by 74, which makes it look further
                // away. Taps are unlocked only once the scroll is over.
                game_bg.AnchorMove(game_bg.Rect.AnchoredPosition - new Vector2(0, LAYER / 2), SCROLL)
                    .OnComplete(() => can_click = info.IsRunning);
                // Both parents move alike, so a landing height in one still fits the other. As
                // bottom_limit rises by the same 74, the landing place stays where it is on the
                // screen.
                foreach (var part in (Node[])[root_base, temp_falldown])
                    part.AnchorMove(part.Rect.AnchoredPosition - new Vector2(0, LAYER), SCROLL);
                return;
            }
        }
        can_click = true;
    }

    protected override void Update()
    {
        if (height < TOWER_SWAYS || !info.IsRunning) return;
        // Rounds to the nearest whole step and carries the rest, which may be negative: a frame of
        // 0.016 seconds still makes one step.
        for (_leftToSway += Clock.Delta; _leftToSway > STEP / 2; _leftToSway -= STEP)
        {
            // Brings angles over 180 below zero, so 355 counts as -5. The step grows with the
            // crookedness: 40 gives 0.04 degrees, 80 or more the full 0.08, and 0 no movement.
            float angle = root_base.LocalAngles.Z is > 180 and var turned ? turned - 360 : root_base.LocalAngles.Z,
                step = MathF.Min(MOST_SWAY, MathF.Abs(offset_swing) / 1000);
            // Turns back towards the middle at 5 degrees. Only the sign of _sway matters.
            if (MathF.Abs(angle) >= SWAY) _sway = -MathF.Sign(angle);
            root_base.LocalAngles = new(0, 0, angle + MathF.Sign(_sway) * step);
        }
    }

    // ---- layers are reused

    void SetNewBlock()
    {
        if (!item_pool.TryDequeue(out var layer)) layer = block_item_prefabs[Luck.Dice().Next(block_item_prefabs.Length)].Copy(obj_pool);
        // A forgiven layer can come back within the same tower, so it may be listed already.
        if (!item_list.Contains(layer)) item_list.Add(layer);
        // A reused layer may still be faded or squashed from its last use, so its look is reset
        // here.
        Tweens.Kill(layer);
        layer.SetActive(true);
        layer.LocalScale = Vector3.One;
        layer.GetOrAdd<AlphaGroup>().Alpha = 1;
        clamp_item.Reset(layer);
        cur_block = layer;
    }

    /// <summary>Keeps a layer for reuse, once it has faded out: before that, it would vanish from the mitts.</summary>
    void returnItemHandler(Node? item, bool disapper_ani)
    {
        // A layer queued twice would later be handed out as two.
        if (item is null || item_pool.Contains(item)) return;
        // Without a current layer, LetGo ignores taps until SetNewBlock sets one.
        if (item == cur_block) cur_block = null;
        var look = item.GetOrAdd<AlphaGroup>();
        Tweens.Kill(item);
        Tweens.Kill(look);
        if (disapper_ani) look.Fade(0, 0.4f).OnComplete(Rest);
        else Rest();

        void Rest()
        {
            item_pool.Enqueue(item);
            item.SetActive(false);
            item.SetParent(obj_pool, keepPlace: false);
        }
    }
}
