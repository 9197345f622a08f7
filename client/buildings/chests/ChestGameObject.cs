using System.Collections;

namespace Town;

/// <summary>A chest on the map. A tap opens it; while one of the map's main characters is near, a marker floats over it.</summary>
public sealed partial class ChestGameObject : BaseGameObject
{
    const float SQUEEZED = 0.9f, SPRING = 0.3f;
    static readonly string[] RESTING_CLIPS = ["building_base_work", "chest_base_work"];

    /// <summary>Whether it is being opened. Further taps do nothing then.</summary>
    bool is_click;

    TplMapChest? Row => moduleTpl.GetMapChestTpl(GetConfigID());

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        _next_check_delay = NextDelay();
        _hide_bubble = Row is { hideBubble: not 0 };
    }

    public override void Clear()
    {
        base.Clear();
        is_click = false;
    }

    public override void OnClick()
    {
        if (is_click) return;
        if (moduleTpl.GetMapChestParamTpl(GetConfigID()) is { } choice)
        {
            ChestCertainView.Show(choice, m_data);
            return;
        }
        if (moduleMap.IsWhackingMoleChest($"{GetID()}", $"{GetConfigID()}"))
        {
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.whackamole.betterreward.desc"), funcOK: () => GetChest(""));
            return;
        }
        GetChest("");
    }

    /// <summary>Opens the chest. What is in it flies out from here.</summary>
    /// <param name="costId">An item that is spent on it; empty for none.</param>
    public void GetChest(string costId)
    {
        if (is_click || current_child_obj.OrNull()?.GetBelow<SpriteRenderer>(inactiveToo: true) is not { } sprite) return;
        is_click = true;
        SoundManager.Instance.PlayEffect("click_chest");
        if (sprite.Get<Animator>() is { } animator && !animator.AllClips.Any(static clip => RESTING_CLIPS.Contains(clip.Name)))
            StartRoutine(PlayOpening(animator, costId));
        else
        {
            var size = sprite.Node.LocalScale;
            sprite.Node.LocalScale = size * SQUEEZED;
            sprite.Node.Scale(size, SPRING).SetEase(Ease.OutBack).OnComplete(() => Open(costId).Forget());
        }
    }

    IEnumerator PlayOpening(Animator animator, string costId)
    {
        const float PATIENCE = 1;
        animator.SetBool("work", true);
        animator.Play("work");
        for (float waited = 0; !animator.IsState("work") && waited < PATIENCE; waited += Clock.Delta) yield return null;
        yield return Wait.Seconds(animator.ClipLength);
        Open(costId).Forget();
    }

    async Task Open(string costId)
    {
        // Not sooner: while it was opening, something else may have been cleared.
        var flights = UIItemAnimationManager.Instance;
        flights.cache_world_position = new(MapManager.Logic2WorldPos(m_data.logic_pos), 0);
        flights.cache_chest_id = GetConfigID();
        await moduleMap.MapChest(MapManager.Instance.GetSceneID(), GetID(), GetConfigID(), costId);
        chest_ui.Hide();
        is_click = false;
    }
}
