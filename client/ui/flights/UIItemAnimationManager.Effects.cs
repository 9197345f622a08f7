namespace Town;

// Short effects over the windows: two plants become one, a countdown, sparks that fill a bar.
public partial class UIItemAnimationManager
{
    const string PROGRESS_EFFECT = "turntable_progress";
    const float SPARK_SCALE = 32;

    readonly Ease[] range = [Ease.InCubic, Ease.InQuad, Ease.InQuart, Ease.InSine];

    /// <summary>Merges two things into a third, which then flies away. All positions are in the world of the windows.</summary>
    public void PlayHybridAnim(string[]? img_l_icon, Vector3 img_l_pos, string[]? img_r_icon, Vector3 img_r_pos, string[]? img_m_icon,
            Vector3 img_m_pos, Vector3 target_pos) =>
        Spawn(hybrid_ani_name, Front, piece =>
        {
            if (piece.Get<UIHybridAnim>() is not { } parts)
            {
                Return(hybrid_ani_name, piece);
                return;
            }
            parts.particles.SetActive(false);
            parts.particles.Position = img_m_pos;
            Place(parts.img_l, img_l_icon, img_l_pos);
            Place(parts.img_r, img_r_icon, img_r_pos);
            var child = parts.img_m;
            child.SetTexture();
            child.Node.Position = img_m_pos;
            child.Node.SetActive(false);
            child.SetTexture(img_m_icon, Merge);

            void Merge()
            {
                child.Color = child.Color with { A = 0 };
                var play = Tweens.Sequence(piece);
                foreach (var parent in (Image[])[parts.img_l, parts.img_r])
                {
                    play.Insert(0, parent.Node.Scale(1.1f, 0.2f));
                    play.Insert(0.4f, parent.Node.Move(img_m_pos, 0.3f));
                    play.Insert(0.5f, parent.Fade(0, 0.2f));
                }
                play.InsertCall(0.7f, () =>
                {
                    parts.particles.SetActive(true);
                    foreach (var system in parts.particles.All<Particles>(inactiveToo: true))
                    {
                        system.Rewind();
                        system.Play();
                    }
                    child.Node.LocalScale = Vector3.Zero;
                    child.Node.SetActive(true);
                });
                play.Insert(0.7f, child.Node.Scale(1.2f, 0.3f));
                play.Insert(0.7f, child.Fade(1, 0.3f));
                play.Insert(1.3f, child.Node.Scale(0.8f, 1));
                play.Insert(1.3f, child.Node.Move(target_pos, 1).SetEase(Ease.InSine));
                play.Insert(1.3f, child.Fade(0, 1).SetEase(Ease.InQuint));
                play.OnComplete(() => Return(hybrid_ani_name, piece));
            }
        });

    static void Place(Image image, string[]? icon, Vector3 at)
    {
        image.SetTexture();
        image.SetTexture(icon);
        image.Node.Position = at;
        image.Node.LocalScale = Vector3.One;
        image.Node.SetActive(true);
    }

    /// <summary>Shows a big text for a moment: a number of a countdown, or the word at its end. A story that begins removes it.</summary>
    /// <param name="anim_type">One of QMConfig.COUNTDOWN_ANIM_TYPE_*: FORWARD falls in and shrinks away, BACKWARD grows in and bursts,
    /// and with STAY they stay a little.</param>
    public void PlayCountDownAnim(string text, int anim_type, float anim_time)
    {
        if (IsStoryPlaying) return;
        Spawn(countdown_ani_name, Windows.ugui_cache_root, piece =>
        {
            if (piece.GetBelow<Text>(inactiveToo: true) is not { } label)
            {
                Return(countdown_ani_name, piece);
                return;
            }
            piece.Get<Canvas>()?.Order = DrawingOrder.FLIGHTS;
            label.Value = text;
            label.Color = label.Color with { A = 0 };
            label.Node.SetActive(true);
            var play = Tweens.Sequence(piece);
            if (anim_type is >= 0 and <= 3) Count(play, label, anim_type, MathF.Max(anim_time, 0.4f));
            play.OnUpdate(() =>
            {
                if (!IsStoryPlaying) return;
                play.Kill();
            });
            play.OnEnd(() =>
            {
                label.Node.SetActive(false);
                Return(countdown_ani_name, piece);
            });
        });
    }

    static bool IsStoryPlaying => StoryDataManager.Instance.IsCurrentStoryPlaying();

    static void Count(Sequence play, Text label, int type, float time)
    {
        var node = label.Node;
        node.LocalScale = new(type is QMConfig.COUNTDOWN_ANIM_TYPE_FORWARD or QMConfig.COUNTDOWN_ANIM_TYPE_FORWARD_STAY ? 10 : 0);
        play.Insert(0, label.Fade(1, 0.1f));
        if (type >= QMConfig.COUNTDOWN_ANIM_TYPE_FORWARD_STAY)
        {
            play.Insert(0.1f, node.Scale(1, 0.2f));
            play.Insert(time + 0.2f, label.Fade(0, 0.3f));
            return;
        }
        bool bursts = type == QMConfig.COUNTDOWN_ANIM_TYPE_BACKWARD;
        play.Insert(0.1f, node.Scale(bursts ? 0.9f : 1.1f, 0.2f));
        play.Insert(0.3f, node.Scale(bursts ? 1.1f : 0.9f, time - 0.4f));
        play.Insert(time - 0.1f, node.Scale(bursts ? 20 : 0, bursts ? 0.4f : 0.2f));
        play.Insert(time - 0.1f, label.Fade(0, bursts ? 0.2f : 0.1f));
    }

    /// <summary>Plays an effect over a window, or over all of them.</summary>
    /// <param name="pos">Local to the root of all windows …</param>
    /// <param name="needConvertPos">… or, if true, in the world of the windows.</param>
    /// <param name="autoRecycle">Whether it returns to its pool when it has ended.
    /// If not, <paramref name="onSpawn"/> has to see to that.</param>
    public void PlayEffectOnUI(string effect_name, Vector3 pos, Node? bindedLayout = null, bool needConvertPos = false,
        bool autoRecycle = true, Action<Node>? onSpawn = null)
    {
        if (Windows.ugui_cache_root is not { } root) return;
        if (needConvertPos) pos = root.ToLocal(pos);
        ObjectPoolManager.Instance.GetObject(effect_name, effect_name, effect =>
        {
            if (effect is null) return;
            if (!root.Exists())
            {
                ObjectPoolManager.Instance.ReturnObject(effect_name, effect_name, effect);
                return;
            }
            effect.SetParent(root, keepPlace: false);
            effect.SetLayerRec(Layers.UI);
            effect.LocalPosition = pos;
            var particles = effect.GetOrAdd<ParticleParentHelper>();
            particles.MatchSorting(bindedLayout is { Active: true }
                ? Windows.GetMaxChildrenPanelDepth(bindedLayout)
                : Windows.GetCurMaxDepth());
            effect.SetActive(false);
            effect.SetActive(true);
            particles.Play();
            onSpawn?.Invoke(effect);
            if (!autoRecycle) return;
            var recycle = effect.GetOrAdd<ParticleAutoRecycle>();
            recycle.bundle_name = effect_name;
            recycle.asset_name = effect_name;
        });
    }

    /// <summary>Sends a spark for each point from where the last reward was won to the bar of the wheel.</summary>
    /// <param name="callback">Called for every spark that arrives, or once and immediately if there is nothing to show.</param>
    public void PlayTurntableProgressEffect(int amount, Action? callback = null)
    {
        var menu = moduleView.GetLayout(LayoutType.MainMenuView);
        if (amount == 0 || cache_world_position == default
            || menu?.Node.FindDeep("btn_turntable")?.FindDeep("sld_progress") is not { Active: true } bar || Camera.Main is not { } eye)
        {
            callback?.Invoke();
            return;
        }
        var from = eye.ToScreen(cache_world_position);
        for (int i = 0; i < amount; i++)
            PlayEffectOnUI(PROGRESS_EFFECT, Windows.ScreenPosToUIPos(from), menu.Node, autoRecycle: false,
                onSpawn: spark => Fly(spark, from, bar, callback));
    }

    void Fly(Node spark, Vector3 from, Node bar, Action? callback)
    {
        if (Windows.m_ui_camera is not { } eye) return;
        Tweens.Kill(spark);
        spark.LocalScale = new(SPARK_SCALE);
        spark.GetOrAdd<DirectionHelper>().RefreshDirection(spark.Position, bar.Position, isInit: true);
        float far = (eye.ToScreen(bar.Position) - from).Length() / CanvasScalerEx.screenSize.Length();
        float duration = (far + 1) * 0.5f * (1.1f + 0.2f * Luck.Dice().NextSingle());
        var flight = Tweens.Sequence(spark);
        flight.AppendCall(() => spark.DOMoveWithEase(bar.Position, duration, easeX: Any(), easeY: Any()));
        flight.AppendPause(duration);
        flight.AppendCall(() =>
        {
            Throb(bar, 0.2f);
            callback?.Invoke();
        });
        flight.Append(spark.Scale(0, 0.3f));
        flight.OnComplete(() =>
        {
            foreach (var trail in spark.All<TrailRenderer>(inactiveToo: true)) trail.Clear();
            ObjectPoolManager.Instance.ReturnObject(PROGRESS_EFFECT, PROGRESS_EFFECT, spark);
        });

        Ease Any() => range[Luck.Dice().Next(range.Length)];
    }
}

/// <summary>The pieces of a merge: two parents, their child, and what bursts when it appears.</summary>
public sealed class UIHybridAnim : Component
{
    public Image img_l, img_r, img_m;
    public Node particles;
}
