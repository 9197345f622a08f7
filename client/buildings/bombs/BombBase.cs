using System.Collections;

namespace Town;

/// <summary>What bombs share that lie on the ground: they aim, count down, and go up above everything else.</summary>
public abstract class BombBase : BuildGameObject
{
    protected const int COUNTDOWN = 3;
    const int OVER_EVERYTHING = 30001;

    protected readonly Blast bombResult = new();

    /// <summary>The explosion is on the screen.</summary>
    bool is_show_effect;

    protected Animator? mAnimator => current_child_obj.OrNull()?.GetBelow<Animator>(inactiveToo: true);

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        ZOZire.moduleUser.RegistListener(ModuleUser.EVENT_BUFF_UPDATE, OnBuffUpdate);
    }

    public override void Clear()
    {
        StopAiming();
        base.Clear();
        bombResult.Clear();
    }

    /// <summary>Buffs change what things cost, and so what is hit.</summary>
    protected void StopAiming() => ZOZire.moduleUser.RemoveListener(ModuleUser.EVENT_BUFF_UPDATE, OnBuffUpdate);

    void OnBuffUpdate(string name, params object?[] param) => UpdateBlockGridRender();

    public override void SetRenderSortingOrder(int order) => base.SetRenderSortingOrder(is_show_effect ? OVER_EVERYTHING : order);

    /// <summary>A bomb may lie on buildings and resources.</summary>
    protected bool FitsHere() =>
        MapManager.Instance.GetSelectObjGridRenderer()?.UpdateGrid(GetLogicPosition(), GetSize(), [BlockType.HardBlock, BlockType.Fog], result_only: MapCameraController.instance.CurEditingObj != this) ?? false;

    protected static void SayNothingToBomb(Action? then = null) =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.tips.map.clear"), oneBtn: true, funcOK: then);

    /// <summary>Hiss, then bang, then it is gone.</summary>
    /// <param name="counts">Whether it counts down aloud.</param>
    protected IEnumerator Explode(bool counts)
    {
        var place = GetHUDWorldPosition(false);
        SoundManager.Instance.PlayEffect("bomb_start");
        mAnimator?.SetBool("pre_work", true);
        foreach (var outline in Node.All<Shape>(inactiveToo: true)) outline.Enabled = false;
        for (int left = COUNTDOWN; left > 0; left--)
        {
            if (counts) GUIManager.Instance.HUDController.OrNull()?.AddTips(place, $"{left}", $"{GetID()}{left}");
            yield return Wait.Seconds(1);
        }
        is_show_effect = true;
        SetRenderSortingOrder(render_order);
        SoundManager.Instance.PlayEffect("bomb_explode");
        mAnimator?.SetBool("work", true);
        yield return Wait.Seconds(1);
        yield return base.DestoryGameObjectCo();
    }
}
