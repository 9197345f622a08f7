/*
 * Opens an unused box on a tap: the model is squeezed, springs back, and only then does Open send
 * the request. _is_click is set from the tap until that request has returned, so taps in between
 * do nothing.
 */
namespace Town;

/// <summary>A box that is opened with a tap.</summary>
[ForBuildings(BuildType.Box)]
public class BuildBoxGameObject : BuildGameObject
{
    const float SQUEEZED = 0.9f, SPRING_TIME = 0.3f;

    bool _is_click;

    /// <summary>Half way up to where its label hangs.</summary>
    Vector3 Middle => current_child_obj.OrNull()?.GetBelow<ObjHudNode>(inactiveToo: true)?.Node is { } anchor
        ? anchor.Position - new Vector3(0, anchor.LocalPosition.Y / 2, 0)
        : new(MapManager.Logic2WorldPos(m_data.logic_pos), 0);

    public override void OnClick()
    {
        if (_is_click) return;
        if (m_data.status != Construction.UNUSED)
        {
            base.OnClick();
            return;
        }
        // Left before _is_click is set, so a box without a sprite doesn't stay locked.
        if (Node.GetBelow<SpriteRenderer>()?.Node is not { } model) return;
        _is_click = true;
        SoundManager.Instance.PlayEffect("click_chest");
        // Read before the squeeze, because the spring has to end at the full size: 1 goes to 0.9
        // and back to 1.
        var scale = model.LocalScale;
        model.LocalScale = scale * SQUEEZED;
        model.Scale(scale, SPRING_TIME).SetEase(Ease.OutBack).OnComplete(() => Open().Forget());
    }

    async Task Open()
    {
        var flights = UIItemAnimationManager.Instance;
        flights.cache_world_position = Middle;
        flights.cache_chest_id = GetConfigID();
        if (moduleMap.IsMapSettled()) await moduleMap.OpenBuildingBox(GetID()); // the line may have broken since the tap
        _is_click = false;
    }
}
