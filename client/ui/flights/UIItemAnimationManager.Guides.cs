namespace Town;

// Arrows over what the player was led to.
public partial class UIItemAnimationManager
{
    /// <summary>Shows an arrow over each object. It follows the object and disappears by itself.</summary>
    public void PlayPurpleGuideArrow(List<BaseGameObject> obj_list)
    {
        foreach (var target in obj_list) ShowArrow(arrow => arrow.Show(target));
    }

    /// <param name="pos_list">Points of the map.</param>
    public void PlayPurpleGuideArrow(List<Vector3> pos_list)
    {
        foreach (var point in pos_list) ShowArrow(arrow => arrow.Show(point));
    }

    static void ShowArrow(Action<PurpleGuideArrow> show) => Spawn(purple_guide_name, Windows.HUDController?.CostPanel, piece =>
    {
        if (piece.GetBelow<PurpleGuideArrow>(inactiveToo: true) is { } arrow) show(arrow);
        else Return(purple_guide_name, piece);
    });
}

public enum UIFingerAnimType { click_top, click_bottom, drag_top, drag_bottom, crop_plant, crop_harvest, market_drag,
    compose_guide, drag_up }

/// <summary>The finger that shows a gesture.</summary>
public sealed class UIFingerAnim : Component
{
    public Animator animator;

    /// <summary>Plays a gesture from its beginning, even if it is already playing.</summary>
    public void SetShowFinger(UIFingerAnimType type) => animator.Play($"{type}", 0);
}
