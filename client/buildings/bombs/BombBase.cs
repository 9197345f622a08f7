using System.Collections;

namespace Town;

/// <summary>The base of bombs that lie on the ground: they aim, count down, and explode above everything else.</summary>
public abstract class BombBase : BuildGameObject
{
    /// <summary>The effect of every explosion.</summary>
    public const string BURST = "20014";

    protected const int COUNTDOWN = 3;
    const float RISE = 7, RISES_IN = 0.4f, TICK = 0.12f;

    public readonly Blast bombResult = new();

    /// <summary>Whether the explosion is being shown.</summary>
    bool _isShowEffect;

    protected Animator? mAnimator => current_child_obj.OrNull()?.GetBelow<Animator>(inactiveToo: true);

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleUser, ModuleUser.EVENT_BUFF_UPDATE, OnBuffUpdate); // buffs change what things cost, and so what is hit
    }

    public override void Clear()
    {
        base.Clear();
        bombResult.Clear();
    }

    void OnBuffUpdate(string name, params object?[] param) => UpdateBlockGridRender();

    public override void SetRenderSortingOrder(int order) => base.SetRenderSortingOrder(_isShowEffect ? DrawingOrder.IN_HAND : order);

    /// <summary>Whether the bomb may lie here. Buildings and resources aren't in its way.</summary>
    protected bool FitsHere() =>
        MapManager.Instance.GetSelectObjGridRenderer()?.UpdateGrid(GetLogicPosition(), GetSize(), [BlockType.HardBlock, BlockType.Fog],
            result_only: !IsInHand) ?? false;

    /// <param name="then">Called however the player closes the message.</param>
    public static void SayNothingToBomb(Action? then = null) =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.tips.map.clear"), oneBtn: true, funcOK: then, funcCancel: then);

    /// <summary>Lets the bomb hiss, rise, explode and disappear.</summary>
    /// <param name="counts">Whether it counts down aloud.</param>
    protected IEnumerator Explode(bool counts)
    {
        var place = GetHUDWorldPosition(false);
        SoundManager.Instance.PlayEffect("bomb_start");
        mAnimator?.SetBool("pre_work", true);
        foreach (var outline in Node.All<Shape>(inactiveToo: true)) outline.Enabled = false;
        for (int left = COUNTDOWN; left > 0; left--)
        {
            if (counts) Tell($"{left}", $"{GetID()}{left}", place);
            Node.PunchScale(new(TICK), RISES_IN, vibrato: 1, elasticity: 0);
            yield return Wait.Seconds(left > 1 ? 1 : 1 - RISES_IN);
        }
        _isShowEffect = true;
        SetRenderSortingOrder(render_order);
        Node.LocalMoveY(Node.LocalPosition.Y + RISE, RISES_IN).SetEase(Ease.InQuad);
        yield return Wait.Seconds(RISES_IN);
        SoundManager.Instance.PlayEffect("bomb_explode");
        mAnimator?.SetBool("work", true);
        moduleView.PlayParticleEffect(BURST, MapManager.Instance.m_map_root_obj, GetCenterWorldPos().xy() + Vector2.UnitY * RISE,
            DrawingOrder.IN_HAND);
        Node.Scale(0, TICK);
        yield return Wait.Seconds(1);
        yield return base.DestoryGameObjectCo();
    }
}
